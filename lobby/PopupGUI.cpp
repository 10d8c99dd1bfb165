/*
 * Shows one state at a time, with its texts and buttons. Show stores state and error, restarts the
 * clock, blocks input where needed and redraws; UpdateState, called by LobbyGUI while the popup is
 * up, then retries the search, gives up on a wait that lasts too long, or turns input into a
 * click. Texts come from a list matched on state and error, unless a server message or the asked
 * server's name replaces them.
 */
#include "lobby/PopupGUI.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/input/TextEntry.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "gui/menu/GUIState.h"
#include "lobby/LobbyGUI.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "network/OnlineSettings.h"
#include "platform/PlatformEnvironment.h"

namespace OnlineScreen {

DESCRIBE_RECORD(PopupGUI::PopUpMessage, state, errorType, TitleID, DescriptionID)
DESCRIBE(PopupGUI, Component,
         FIELDS(m_pane, m_genericPopUpTitle, m_genericPopUpDescription, m_genericPopUpDotAnimation,
                m_genericPopUpButton, waysOut, m_errorBtn, m_popUpMessageList),
         METHODS(OnErrorConfirmBtn, OnBackBtn))

static constexpr float FINDING_ROOM_NEXT_TRY_SECONDS = 4, LONGEST_WAIT = 10;

void PopupGUI::Show(State state, ErrorType errorType) {
    m_state = state;
    m_errorType = errorType;
    shownSince_ = Clock::SceneTime();
    // Only connecting, creating and joining block input. An error needs its button, and a search
    // needs its way out.
    const bool waitsForService = state != State::None && state != State::Error && state != State::FindingRoom;
    GUIState::SetAllInputBlocked(waitsForService, *this);
    Refresh();
}

void PopupGUI::SetServerMessage(const std::string& text) {
    constexpr int MOST = 160;
    m_serverMaintenanceText = TextEntry::FirstLetters(text, MOST);
    // Line breaks and other control bytes become spaces. The byte is unsigned so that UTF-8 bytes
    // above 127 don't count as negative and get replaced.
    std::ranges::replace_if(
        m_serverMaintenanceText, [](unsigned char byte) { return byte < ' '; }, ' ');
}

std::string PopupGUI::Describe(const PopUpMessage& line) const {
    const std::string& asked = OnlineSettings::askedServer;
    if (m_errorType == ErrorType::ServerMaintenance && !m_serverMaintenanceText.empty())
        return m_serverMaintenanceText;
    if (m_errorType == ErrorType::Internet && !asked.empty())
        return LocalizationTool::Format(IDS_ONLINE_LOBBY_ERROR_NO_ANSWER,
                                        {asked, LocalizationTool::GetText(IDS_MENU_ONLINE_GAME)});
    return LocalizationTool::GetText(line.DescriptionID);
}

void PopupGUI::Refresh() {
    m_pane->SetActive(m_state != State::None);
    const auto found = std::ranges::find_if(m_popUpMessageList, [&](const PopUpMessage& line) {
        return line.state == m_state && line.errorType == m_errorType;
    });
    const PopUpMessage line = found == m_popUpMessageList.end() ? PopUpMessage{} : *found;
    m_genericPopUpTitle->text =
        LocalizationTool::GetText(line.TitleID == NO_TEXT ? IDS_ONLINE_LOBBY_ERROR : line.TitleID);
    m_genericPopUpDescription->text = Describe(line);
    m_genericPopUpDotAnimation->SetActive(m_state != State::Error);
    m_genericPopUpButton->SetActive(m_state == State::Error);
    waysOut->SetActive(m_state == State::FindingRoom);
    m_errorBtn->ShowSelector(!PlatformEnvironment::SupportsTouchGUI());
}

void PopupGUI::UpdateState() {
    // A search has no limit; the other waits end after ten seconds: shown at 30, given up once the
    // clock passes 40.
    if (m_state == State::FindingRoom)
        TryQuickMatch();
    else if (m_state != State::Error && Clock::SceneTime() - shownSince_ > LONGEST_WAIT)
        return GiveUp();
    if (GUIState::IsAllInputBlocked()) return;
    MasterInput& input = *PlatformEnvironment::GetMasterInput();
    PlatformInput device;
    if (m_state == State::Error && (input.GUIBackPress(device) || input.GUIActionPress(device)))
        m_errorBtn->SimulateClick();
    else if (m_state == State::FindingRoom && input.GUIBackPress(device))
        OnBackBtn();
}

void PopupGUI::OnBackBtn() { LobbyGUI::Instance->OnBackBtn(); }

void PopupGUI::TryQuickMatch() {
    // The time starts at 0 and Show leaves it alone, so the first try waits until the scene's
    // clock passes 4, and a reopened search keeps the old pace.
    if (Clock::SceneTime() <= lastFindingRoomTime + FINDING_ROOM_NEXT_TRY_SECONDS) return;
    lastFindingRoomTime = Clock::SceneTime();
    const std::optional<Data> room = LobbyController::SearchEarlierRoom();
    if (!room) return;
    // Closed before the room opens, so that a popup which entering it may bring up isn't wiped.
    Show(State::None);
    LobbyGUI::Instance->EnterInRoomInfo(*room);
}

void PopupGUI::GiveUp() {
    Rooms::Leave();
    // The state is read before Show overwrites it. After Connecting, confirming the error leaves
    // the lobby; after creating or joining, it returns to the list.
    LobbyGUI::Instance->OpenErrorPopup(m_state == State::Connecting ? ErrorType::Internet
                                                                    : ErrorType::EnteringRoom);
}

void PopupGUI::OnErrorConfirmBtn() {
    using enum ErrorType;
    if (GUIState::IsAllInputBlocked()) return;
    MenuSound::Select();
    // Name and password errors just uncover the view below for another try; a failed room returns
    // to the list; the rest, such as Internet, leave the lobby with the popup still up.
    switch (m_errorType) {
        case RoomNameEmpty:
        case RoomNameAlreadyUsed:
        case RoomNameInvalid:
        case PasswordIncorrect:
            return Show(State::None);
        case RoomFull:
        case EnteringRoom:
        case JoinFailedInvalidRoom:
            Show(State::None);
            return LobbyGUI::Instance->SwitchState(LobbyGUI::ViewState::RoomListView);
        default:
            return LobbyGUI::Instance->LoadPreviousScene();
    }
}

}  // namespace OnlineScreen
