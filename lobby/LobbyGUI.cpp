/*
 * Runs the lobby scene: opens the view its mode asks for, then in each frame checks the connection
 * and hands over to the popup or, when none is up, to the current view. SwitchState closes the old
 * view before it opens the new one. A quick match starts with no view, and the search popup stands
 * in until a room is found. Leaving goes through ChangeToScene, after which Frame does nothing
 * more.
 */
#include "lobby/LobbyGUI.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "frontend/select/NetworkCharSelectOnRoom.h"
#include "gui/loading/LoadingLevel.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/MenuScreen.h"
#include "lobby/views/Forms.h"
#include "lobby/views/RoomInfoGUI.h"
#include "lobby/views/RoomListGUI.h"
#include "network/NetworkEventManager.h"
#include "stage/session/SceneNames.h"

namespace OnlineScreen {

DESCRIBE(LobbyGUI, Component,
         FIELDS(m_controller, m_createRoomManager, m_searchManager, m_roomListManager, m_roomInfoManager,
                m_insertPasswordManager, m_popupManager),
         METHODS(OnBackBtn))

void LobbyGUI::Started() {
    ClosePopup();
    if (m_mode == Mode::None) m_mode = Mode::JoinRoom;
    if (m_mode == Mode::CreateRoom) SwitchState(ViewState::CreateRoomView);
    if (m_mode == Mode::JoinRoom) SwitchState(ViewState::RoomListView);
    // The exchange clears the flag, so the error shows once and not on the next visit. It comes
    // after ClosePopup, which would otherwise wipe it.
    if (std::exchange(NetworkCharSelectOnRoom::HasRoomEnded, false))
        OpenErrorPopup(PopupGUI::ErrorType::JoinFailedInvalidRoom);
}

void LobbyGUI::Frame() {
    if (isLeaving_) return;
    PlatformEnvironment::GetMasterInput()->UpdatePressingInputs();
    FollowConnection();
    m_timer -= Clock::Delta();
    GUIState::SetAllInputBlocked(m_timer > 0, *this);
    if (SearchingMatch() && !IsOnPopup()) OpenPopup(PopupGUI::State::FindingRoom);
    if (IsOnPopup()) {
        m_roomListManager->ListenToKeys(false);
        m_popupManager->UpdateState();
    } else if (LobbyView* view = ViewOf(m_curViewState)) {
        view->UpdateState();
    }
}

void LobbyGUI::FollowConnection() {
    constexpr float LINGERS = 2;
    const PopupGUI::State popup = m_popupManager->CurrentState();
    if (!LobbyController::Connected()) {
        timeToClose = 0;
        // Connecting is left alone because showing it again would restart its time, and its limit
        // would never come. An error stays until it is confirmed.
        if (popup != PopupGUI::State::Connecting && popup != PopupGUI::State::Error)
            OpenPopup(PopupGUI::State::Connecting);
    } else if (popup == PopupGUI::State::Connecting) {
        timeToClose += Clock::Delta();
        if (timeToClose >= LINGERS) ClosePopup();
    }
}

void LobbyGUI::OpenErrorPopup(PopupGUI::ErrorType aErrorType) {
    if (isLeaving_) return;
    // Compared before Show replaces the error, so the same one reported again while it is up makes
    // no second sound.
    if (m_popupManager->CurrentError() != aErrorType) MenuSound::Refuse();
    m_popupManager->Show(PopupGUI::State::Error, aErrorType);
}

// ---- The views

LobbyView* LobbyGUI::ViewOf(ViewState state) const {
    LobbyView* const views[] = {nullptr,
                                m_createRoomManager.Get(),
                                m_roomListManager.Get(),
                                m_roomInfoManager.Get(),
                                m_insertPasswordManager.Get(),
                                m_searchManager.Get()};
    // Indexed by ViewState, so the array must keep the enum's order: RoomListView is 2 and finds
    // the list. None gives null, which callers check.
    return views[int(state)];
}

void LobbyGUI::SwitchState(ViewState aState) {
    constexpr float TIME_TO_BLOCK_INPUT = 0.15f;
    Log::Info("switch state: " + NameOf(m_curViewState) + " -> " + NameOf(aState));
    if (aState == m_curViewState) return;
    if (LobbyView* old = ViewOf(m_curViewState)) old->Close();
    m_curViewState = aState;
    m_timer = TIME_TO_BLOCK_INPUT;
    // Blocks at once; Frame lifts it when the timer runs out. At 0.04 s a frame, 0.15 falls to
    // 0.11, 0.07, 0.03 and then -0.01, so the fourth frame lifts it.
    GUIState::SetAllInputBlocked(true, *this);
    if (LobbyView* view = ViewOf(aState)) view->Open();
}

void LobbyGUI::EnterInRoomInfo(const Data& aRoomData) {
    if (m_roomInfoManager->SetRoomData(aRoomData))
        SwitchState(ViewState::RoomInfoView);
    else
        RoomClose();
}

void LobbyGUI::EnterInInsertPassword(const Data& aRoomData) {
    // Set first, since SwitchState opens the view at once.
    m_insertPasswordManager->m_roomData = aRoomData;
    SwitchState(ViewState::InsertPasswordView);
}

void LobbyGUI::EnterInGame(const Data& aRoomData) {
    // Popup first: an error raised within JoinRoom then replaces it instead of being covered.
    OpenPopup(PopupGUI::State::JoiningRoom);
    m_controller->JoinRoom(aRoomData);
}

void LobbyGUI::EnterInListWithNewSearchFilter(const std::optional<Data>& aFilterData) {
    filterData = aFilterData;
    SwitchState(ViewState::RoomListView);
}

void LobbyGUI::RoomClose() {
    if (m_mode == Mode::QuickMatch) return LoadPreviousScene();
    m_roomListManager->m_forceListRefresh = true;
    SwitchState(ViewState::RoomListView);
}

// ---- Out

void LobbyGUI::OnBackBtn() {
    if (GUIState::IsAllInputBlocked()) return;
    MenuSound::Select();
    LoadPreviousScene();
}

void LobbyGUI::ChangeToScene(const std::string& aScene) {
    if (isLeaving_) return;
    isLeaving_ = true;
    StartRoutine(FadeAndLoad(aScene));
}

// Takes the name by value, because the routine outlives the caller's string across the fade.
Routine LobbyGUI::FadeAndLoad(std::string scene) {
    GUIState::SetAllInputBlocked(true, *this);  // also when the fade-in ends meanwhile
    co_await MenuScreen::Instance->FadeOut();
    if (scene == SceneName::TitleScreen) {
        NetworkEventManager::Provide().playerLeftRoom = true;
        co_return NetworkEventManager::instance->BackToMainMenu();
    }
    Rooms::SetPaused(true);
    LoadingLevel::Load(scene);
}

}  // namespace OnlineScreen
