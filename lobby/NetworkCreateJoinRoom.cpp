/*
 * Offers a bare screen for entering a room: type a name to create one, or pick from a page of
 * joinable rooms that is rebuilt every frame. Both ways meet in Enter, which shows a progress
 * popup and sends the request; the answer comes back through events subscribed in Created. A seat
 * won goes to the character select with the room's name, and a failure turns the popup into an
 * error.
 */
#include "lobby/NetworkCreateJoinRoom.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "frontend/select/NetworkCharSelectOnRoom.h"
#include "gui/loading/SaveScreen.h"
#include "gui/menu/GUIState.h"
#include "lobby/LobbyController.h"
#include "lobby/RoomNames.h"
#include "network/NetworkEventManager.h"
#include "stage/session/SceneNames.h"

DESCRIBE(NetworkCreateJoinRoom, Component,
         FIELDS(roomInputField, listRoomJoinBtn, prevBtn, nextBtn, roomNotFound, popUp, popUpBtn,
                popUpDescTxt, popUpTitleTxt),
         METHODS(OnCreateBtn, OnRoom1Btn, OnRoom2Btn, OnRoom3Btn, OnNextBtn, OnPrevBtn, ClosePopup))

void NetworkCreateJoinRoom::Created() {
    NetworkSessionManager::PlayInOnlineMode();
    GameState::isOnline = true;
    NetworkEventManager::Provide().CurrentOnlineGameState = NetworkEventManager::OnlineGameState::Lobby;
    ClosePopup();
    if (SaveScreenController::NextLevel.empty())
        SaveScreenController::NextLevel = GameState::currentLocalGameMode = SceneName::Level01;
    // Takes the message and swallows whatever follows, so one lambda fits three events whose other
    // arguments differ.
    const auto showError = [this](const std::string& message, const auto&...) { ShowError(message); };
    NetworkSessionManager::OnRoomCreatedJoinedFailedEvent.Add(*this, showError);
    NetworkSessionManager::OnRoomErrorMsg.Add(*this, showError);
    NetworkSessionManager::OnAuthenticationFailedEvent.Add(*this, showError);
    NetworkEventManager::OnPlayerSlotRequestEvent.Add<&NetworkCreateJoinRoom::RoomCreatedSuccessfulEvent>(
        *this);
}

void NetworkCreateJoinRoom::Started() {
    CallLater(0.1f, [this] { roomInputField->SetFocus(true); });
    OnlineScreen::LobbyController::ClearPlayerProperties();
    if (Rooms::GetState() != Rooms::State::Disconnected) return;
    ShowProgress("Conectando...");
    // The answer may come after this screen is gone, hence the Ref that is tested before use.
    StartRoutine(NetworkSessionManager::Connect([self = Ref(this)](bool success, const std::string& msg) {
        if (!self) return;
        if (success)
            self->ClosePopup();
        else
            self->ShowError(msg);
    }));
}

void NetworkCreateJoinRoom::Frame() {
    ListRooms();
    ReadInput();
}

void NetworkCreateJoinRoom::ReadInput() {
    MasterInput& input = *PlatformEnvironment::GetMasterInput();
    input.UpdatePressingInputs();
    PlatformInput device;
    // While the name is being typed, keys belong to the field, so back neither closes the popup
    // nor leaves.
    if (GUIState::IsAllInputBlocked() || roomInputField->HasFocus()) return;
    if (!input.GUIBackPress(device)) {
        if (input.StartPress(device)) OnRoom1Btn();
    } else if (popUp->IsActiveSelf()) {
        ClosePopup();
    } else {
        Scenes::Load(SceneName::TitleScreen);
    }
}

void NetworkCreateJoinRoom::ListRooms() {
    rooms.clear();
    for (const auto& [name, room] : Rooms::List())
        if (room.isOpen && room.isVisible &&
            room.properties.Get<int>(NetworkSessionManager::KEY_NUM_PLAYERS) <= 1)
            rooms.push_back(name);
    const int count = int(rooms.size()), buttons = int(listRoomJoinBtn.size());
    // Brings the page back in range after a button press or when rooms vanish. With 3 buttons and
    // 5 rooms the last page starts at 4 / 3 * 3 = 3, so a page at 6 falls to 3; no rooms give 0.
    // It divides by the number of buttons, so the content needs at least one.
    currentPage = std::clamp(currentPage, 0, std::max(count - 1, 0) / buttons * buttons);
    for (int room = currentPage; const Ref<TextMesh>& label : listRoomJoinBtn) {
        label->Host().Parent()->SetActive(room < count);
        if (room < count) label->text = OnlineScreen::FitToShow(rooms[size_t(room)]);
        ++room;
    }
    prevBtn->SetActive(currentPage > 0);
    nextBtn->SetActive(count - currentPage > buttons);
    roomNotFound->SetActive(rooms.empty() && std::fmod(Clock::SceneTime(), 1) < 0.5f);
}

void NetworkCreateJoinRoom::OnCreateBtn() {
    if (!OnlineScreen::LobbyController::Connected())
        return ShowError("Falha ao conectar ao servidor.\nVerifique sua conexão com a internet.");
    if (roomInputField->Text().empty()) return ShowError("Por favor, digite um\nnome para a sala.");
    Enter(roomInputField->Text(), /*create=*/true);
}

void NetworkCreateJoinRoom::Join(size_t button) {
    const size_t room = size_t(currentPage) + button;
    // An open popup, such as the one Enter shows, refuses the click. The range check covers a
    // button without a room and a page not yet clamped: -3 becomes a huge size_t.
    if (room < rooms.size() && !popUp->IsActiveSelf()) Enter(rooms[room], /*create=*/false);
}

void NetworkCreateJoinRoom::Enter(const std::string& name, bool create) {
    // Kept whole for the event, which brings only seat and actor; FitToShow shapes just the text
    // on the screen.
    curruntRoomName = name;
    ShowProgress((create ? "Criando sala " : "Entrando na sala ") + OnlineScreen::FitToShow(name) + "...");
    NetworkSessionManager::CreateOrJoinToRoom(name, create);
}

void NetworkCreateJoinRoom::RoomCreatedSuccessfulEvent(int seat, int actor) {
    // In a room, seats given to other players are ignored; outside one, the answer is taken as
    // this player's.
    if (Rooms::InRoom() && actor != Rooms::Me().id) return;
    if (seat < 0)
        return ShowError("Falha ao entrar na sala " + OnlineScreen::FitToShow(curruntRoomName) + ".");
    NetworkCharSelectOnRoom::SlotReserved = seat;
    NetworkCharSelectOnRoom::RoomName = curruntRoomName;
    Scenes::Load(SceneName::CharacterSelect);
}

void NetworkCreateJoinRoom::ShowProgress(const std::string& text) {
    popUp->SetActive(true);
    popUpBtn->SetActive(false);
    popUpTitleTxt->text = "Atenção";
    popUpDescTxt->text = text;
}

void NetworkCreateJoinRoom::ShowError(const std::string& text) {
    // ShowProgress comes first because it hides the button and sets the other title.
    ShowProgress(text);
    popUpBtn->SetActive(true);
    popUpTitleTxt->text = "Erro";
}
