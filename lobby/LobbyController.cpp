/*
 * Brings the player from the first connection to a seat in a room. Connect asks the status server
 * and then the session, whose answer ends in ConnectionCallback. CreateRoom and JoinRoom note the
 * wanted room in m_currentRoom; the outcome comes through the events bound in Created, either as
 * an error or as a seat number in PlayerTryingJoinOnRoomEvent, which stores the settings and moves
 * on to character select. Static members carry mode, settings and the friends' room from one visit
 * to the next.
 */
#include "lobby/LobbyController.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/service/Http.h"
#include "frontend/select/NetworkCharSelectOnRoom.h"
#include "lobby/LobbyGUI.h"
#include "lobby/RoomNames.h"
#include "lobby/ServerStatus.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "network/HomeServer.h"
#include "network/NetworkEventManager.h"
#include "network/OnlineSettings.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/BuildVersion.h"
#include "stage/session/SceneNames.h"

namespace OnlineScreen {

using Session = NetworkSessionManager;

DESCRIBE(LobbyController, Component, FIELDS(), METHODS())

void LobbyController::Created() {
    Session::PlayInOnlineMode();
    GameState::isOnline = true;
    GameState::currentPlayMode = s_lastMode;
    NetworkEventManager::Provide().CurrentOnlineGameState = NetworkEventManager::OnlineGameState::Lobby;
    ClearPlayerProperties();
    // Friends may still be playing there unlisted, so OfferedName must not offer that name again.
    if (!s_friendsRoom.empty()) namesInPlay_.insert(s_friendsRoom);
    Session::OnRoomCreatedJoinedFailedEvent.Add<&LobbyController::CreatedOrJoinedRoomFailedEvent>(*this);
    Session::OnRoomErrorMsg.Add<&LobbyController::OnRoomErrorCallback>(*this);
    Session::OnAuthenticationFailedEvent.Add<&LobbyController::AuthenticationFailedEvent>(*this);
    Session::OnDisconnect.Add<&LobbyController::Disconnected>(*this);
    NetworkEventManager::OnPlayerSlotRequestEvent.Add<&LobbyController::PlayerTryingJoinOnRoomEvent>(*this);
}

// A game that has begun isn't listed, but may go on without this player.
void LobbyController::WatchWhoStays() {
    // Static, as the watch goes on after this lobby is gone. Each visit removes the old handler
    // before adding one, so they don't pile up.
    static const Object watcher;
    const auto look = [](const RoomPlayer&) { s_friendsRoom = Rooms::Others().empty() ? "" : Rooms::Name(); };
    for (auto* change : {&Rooms::PLAYER_CAME, &Rooms::PLAYER_LEFT}) {
        change->Remove(watcher);
        change->Add(watcher, look);
    }
    look({});
}

void LobbyController::ClearPlayerProperties() {
    Properties none = Rooms::Me().properties;
    // The keys stay and their values are emptied, so that the change names each old property; a
    // key left out would say nothing about it.
    for (auto& [key, value] : none) value = Value();
    if (!none.empty()) Rooms::ChangeMe(none);
}

// ---- Connecting

void LobbyController::Connect() {
    // A second call drops the attempt under way, so two don't run side by side.
    StopRoutine(connecting_);
    connecting_ = StartRoutine(CheckingServer());
}

Routine LobbyController::CheckingServer() {
    co_await NextFrame{};
    co_await AskingServer();
    // Just a clear no stops it: an empty mayPlay_ isn't equal to false. The other two are looked
    // at after the wait, during which the player may have connected or begun to leave.
    if (mayPlay_ == false || Rooms::GetState() != Rooms::State::Disconnected ||
        LobbyGUI::Instance->IsLeaving())
        co_return;
    // Has a name of its own, since GCC 12 destroys twice what is made within a co_await.
    Session::JoinedOrFailedToConnect callback = [self = Ref(this)](bool success, const std::string&) {
        // The answer may come after the lobby is gone, and then does nothing.
        if (self) self->ConnectionCallback(success);
    };
    co_await Session::Connect(std::move(callback));
}

// Leaves mayPlay_ empty when there is no address, no answer in time or a status other than 200;
// sets it to true when nothing speaks against playing, and to false, with a message, when the
// server objects.
Routine LobbyController::AskingServer() {
    constexpr double PATIENCE = 4;  // a silent status server stops nobody
    mayPlay_.reset();
    const std::string address = s_devServerURL.empty() ? OnlineSettings::StatusAddress() : s_devServerURL;
    if (address.empty()) co_return;
    const std::string url = address +
                            "?service=" + std::to_string(int(PlatformEnvironment::OnlineServiceType())) +
                            "&gameVersion=" + BuildVersion::releaseVersion;
    Log::Info("url: " + url);
    const Object asker;
    std::optional<Http::Answer> answer;
    Http::Get(url, asker, [&](const Http::Answer& arrived) { answer = arrived; });
    // Looks once a frame; an answer of whatever status ends the wait before the 4 seconds are
    // over.
    for (const double asked = Clock::RealTime(); !answer && Clock::RealTime() - asked < PATIENCE;)
        co_await NextFrame{};
    if (!answer || answer->status != 200) co_return;
    const auto objection = ReadServerStatus(answer->body);
    mayPlay_ = !objection;
    if (objection) ShowErrorMessage(objection->portugueseMessage, objection->englishMessage);
}

void LobbyController::ShowErrorMessage(const std::string& portugueseMessage,
                                       const std::string& englishMessage) {
    LobbyGUI::Instance->m_popupManager->SetServerMessage(LocalizationTool::IsPortuguese() ? portugueseMessage
                                                                                          : englishMessage);
    LobbyGUI::Instance->OpenErrorPopup(ErrorType::ServerMaintenance);
}

void LobbyController::ConnectionCallback(bool success) {
    if (!success) {
        Log::Error("[LobbyController.ConnectionCallback] No answer from " + Rooms::CurrentSettings().server);
        return LobbyGUI::Instance->OpenErrorPopup(ErrorType::Internet);
    }
    // That a room is gone stays to be read.
    if (LobbyGUI::Instance->m_popupManager->CurrentError() != ErrorType::JoinFailedInvalidRoom)
        LobbyGUI::Instance->ClosePopup();
    ClearPlayerProperties();
    OnServerConnected();
    // Tests whether there is an answer at all, not whether it was yes, so a no isn't asked for
    // twice. The connection stands meanwhile; a late objection just brings up its message.
    if (!mayPlay_) StartRoutine(AskingServer());  // a server that was just starting answers only now
}

void LobbyController::Reconnect() {
    LobbyGUI::Instance->OpenPopup(PopupGUI::State::Connecting);
    // Connecting again is left to Frame, once wantsToReconnect_ is set and the cooldown is over.
    Rooms::Disconnect();
}

void LobbyController::LookForFriends() {
    if (!HomeServer::IsAlone()) return;
    StopRoutine(looking_);
    looking_ = StartRoutine(LookingForFriends());
}

Routine LobbyController::LookingForFriends() {
    std::unique_ptr<Rooms::Knock> friends;
    co_await HomeServer::Find(friends, HomeServer::OTHERS_LOOK);
    // The search takes time, so the conditions are tested again: by now others may have come in,
    // or a popup may be open.
    if (!friends || !HomeServer::IsAlone() || LobbyGUI::Instance->IsOnPopup()) co_return;
    Rooms::Enter(*friends);
    // Entering this way goes around Session::Connect, so its callback has to be called by hand.
    ConnectionCallback(/*success=*/true);
}

void LobbyController::Frame() {
    constexpr float COOLDOWN = 4;
    if (m_reconnectCooldown > 0) m_reconnectCooldown -= Clock::Delta();
    // The wish is kept while the cooldown runs: one that comes 1 second after an attempt is met
    // about 3 seconds later.
    if (!wantsToReconnect_ || m_reconnectCooldown > 0) return;
    wantsToReconnect_ = false;
    m_reconnectCooldown = COOLDOWN;
    Connect();
}

void LobbyController::AuthenticationFailedEvent(const std::string& message) {
    Log::Info(message);
    // Already in the player's language, so it goes in for both.
    const std::string text = LocalizationTool::GetText(IDS_ONLINE_LOBBY_ERROR_VERSION);
    ShowErrorMessage(text, text);
}

void LobbyController::OnRoomErrorCallback(const std::string&, ErrorType aErrorType) {
    Log::Error("[LobbyController.OnRoomErrorCallback] " + NameOf(aErrorType));
    LobbyGUI::Instance->OpenErrorPopup(aErrorType);
}

// ---- The rooms

bool LobbyController::ValidRoom(const RoomInfo& room, Game_Mode aMode) {
    using enum OnlineService;
    const Properties& table = room.properties;
    const auto players = table.Get<int>(Session::KEY_NUM_PLAYERS), mode = table.Get<int>(Session::KEY_MODE);
    const auto service = table.Get<OnlineService>(Session::KEY_ONLINE_SERVICE);
    // A mode outside the known range passes whatever aMode is; a missing one fails at the test of
    // `mode` below, as a missing service or level fails its comparison.
    const bool isKnownMode = mode >= int(Game_Mode::CAMPAIGN) && mode <= int(Game_Mode::MODETROVALIS);
    return room.isOpen && room.isVisible && players && *players <= 1 &&
           (service == GameCenter || service == AndroidGameServices || service == SteamPlay) && mode &&
           (!isKnownMode || mode == int(aMode)) && table.Get<Level>(Session::KEY_LEVEL) == Level::CharSelect;
}

std::vector<Data> LobbyController::GetFreeRooms() {
    std::vector<Data> rooms;
    for (const auto& [name, room] : Rooms::List())
        if (ValidRoom(room)) rooms.emplace_back(room);
    return rooms;
}

std::optional<RoomInfo> LobbyController::GetRoomInfoByName(const std::string& aRoomName) {
    const auto found = Rooms::List().find(aRoomName);
    // A copy, so it stays valid when the list changes.
    return found == Rooms::List().end() ? std::nullopt : std::optional(found->second);
}

std::optional<Data> LobbyController::SearchEarlierRoom() {
    const std::vector<Data> rooms = GetFreeRooms();
    if (rooms.empty()) return {};
    // Pairs compare by stage first, then by players. Rooms from ValidRoom are at CharSelect, so
    // the one with the fewest taken seats wins, and the first of equals. min needs the non-empty
    // list secured above.
    return std::ranges::min(
        rooms, {}, [](const Data& room) { return std::pair(room.IntStageCompare(), room.PlayerCount()); });
}

std::string LobbyController::OfferedName() const {
    const std::string last = Data(s_lastSettings).m_name;
    std::string name = last;
    // Numbers the plain last name, not the one already numbered: with that name and its number 2
    // taken, number 3 is offered.
    for (int number = 2; Rooms::List().contains(name) || namesInPlay_.contains(name); ++number)
        name = Numbered(last, number);
    return name;
}

// ---- Into one

void LobbyController::CreateRoom(const Data& aRoomData) {
    if (!Connected()) return;
    // Kept for the replies: the retry under another name and the move to character select both
    // read it.
    m_currentRoom = aRoomData;
    Session::CreateOrJoinToRoom(aRoomData.m_name, /*create=*/true, 0, nullptr, aRoomData.SettingHashTable(),
                                aRoomData.m_password);
}

void LobbyController::JoinRoom(const Data& aRoomData) {
    m_currentRoom = aRoomData;
    Log::Info("Entering in room " + aRoomData.m_name);
    // NoStage means that the room told no usable level, so it is tried all the same; one known to
    // be past character select is refused without asking the service.
    if (aRoomData.m_stage != Data::NoStage && aRoomData.m_stage != Data::CharSelect) {
        Log::Error("[LobbyController.JoinRoom]");
        return LobbyGUI::Instance->OpenErrorPopup(ErrorType::EnteringRoom);
    }
    Session::CreateOrJoinToRoom(aRoomData.m_name, /*create=*/false, 0, nullptr, {}, aRoomData.m_password);
}

void LobbyController::CreatedOrJoinedRoomFailedEvent(const std::string&, ErrorType aErrorType,
                                                     const Session::Device&) {
    // Others may play in a room of this name. Only the service knows that.
    if (aErrorType == ErrorType::RoomNameAlreadyUsed && m_currentRoom.m_name == OfferedName()) {
        // Noted first, or OfferedName would give the refused name again and the retries would go
        // round in circles. A refused name other than the offered one is reported instead.
        namesInPlay_.insert(m_currentRoom.m_name);
        m_currentRoom.m_name = OfferedName();
        return CreateRoom(m_currentRoom);
    }
    Log::Error("[LobbyController.CreatedOrJoinedRoomFailedEvent] " + NameOf(aErrorType));
    LobbyGUI::Instance->OpenErrorPopup(aErrorType);
}

void LobbyController::PlayerTryingJoinOnRoomEvent(int slotIdx, int actor) {
    // Who is refused has left the room by now, and has no id any more.
    if (Rooms::InRoom() && actor != Rooms::Me().id) return;
    // Below 0 the slot is an error code and nobody is seated.
    if (slotIdx < 0)
        return LobbyGUI::Instance->OpenErrorPopup(
            slotIdx == Session::ERROR_JOINING_ROOM_FULL      ? ErrorType::RoomFull
            : slotIdx == Session::ERROR_JOINING_ROOM_TIMEOUT ? ErrorType::MaxUser
                                                             : ErrorType::EnteringRoom);
    NetworkCharSelectOnRoom::SlotReserved = slotIdx;
    // After retries m_currentRoom has the name that was accepted in the end, which may differ from
    // the one first asked for.
    NetworkCharSelectOnRoom::RoomName = m_currentRoom.m_name;
    s_lastMode = GameState::currentPlayMode;
    m_currentRoom.m_password.clear();  // each new room is open until one types a password
    // Taken after the password is cleared: when read back, the empty password makes the room count
    // as not private.
    s_lastSettings = m_currentRoom.SettingList();
    WatchWhoStays();
    if (Rooms::IsMaster()) CompleteRoom();
    Rooms::ChangeMe({{Session::KEY_PLATFORM_FLAG, PlatformEnvironment::CurrentPlatformFlag()}});
    LobbyGUI::Instance->ChangeToScene(SceneName::CharacterSelect);
}

// What the host has unlocked is open to both.
void LobbyController::CompleteRoom() {
    const SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
    const Properties& room = Rooms::RoomProperties();
    const Game_Mode mode = room.Get<Game_Mode>(Session::KEY_MODE).value_or(Game_Mode::CAMPAIGN);
    // Outside the campaign the difficulty is fixed at NORMAL; a room without a mode counts as
    // campaign.
    const Game_Difficulty difficulty =
        mode == Game_Mode::CAMPAIGN
            ? room.Get<Game_Difficulty>(Session::KEY_DIFFICULT).value_or(Game_Difficulty::NORMAL)
            : Game_Difficulty::NORMAL;
    // ValidRoom passes over a room without an online service, so that value has to be among those
    // written here.
    Rooms::ChangeRoom({{Session::KEY_DIFFICULT, difficulty},
                       {Session::KEY_LAST_LEVEL_UNLOCK, save.GetStageProgressForMode(mode, difficulty)},
                       {Session::KEY_LEVEL_EX1_UNLOCKED, int(save.IsLevelEX1Unlocked())},
                       {Session::KEY_LEVEL_EX2_UNLOCKED, int(save.IsLevelEX2Unlocked())},
                       {Session::KEY_ONLINE_SERVICE, PlatformEnvironment::OnlineServiceType()}});
}

}  // namespace OnlineScreen
