#include "network/NetworkSessionManager.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/math/Random.h"
#include "network/HomeServer.h"
#include "network/NetworkEventManager.h"
#include "network/OnlineSettings.h"
#include "network/SeatText.h"
#include "platform/PlatformEnvironment.h"

using Manager = NetworkSessionManager;

Event<const std::string&, Manager::ErrorType> Manager::OnRoomErrorMsg;
Event<const std::string&, Manager::ErrorType, const Manager::Device&> Manager::OnRoomCreatedJoinedFailedEvent;
Event<> Manager::OnRoomCreatedSuccessfulEvent, Manager::OnLeftRoomSucessfulEvent,
    Manager::OnPlayerJoinedLobby, Manager::OnDisconnect;
Event<const Properties&> Manager::OnRoomPropertiesChangedEvent;
Event<const RoomPlayer&, const Properties&> Manager::OnPlayerPropertiesChangedEvent,
    Manager::OnPlayerDisconnectEvent;
Event<const RoomPlayer&> Manager::OnMasterClientSwitchedEvent;
Event<const std::string&> Manager::OnPlayerConnectionFailEvent, Manager::OnAuthenticationFailedEvent;

static RoomInfo RoomForTwo() {
    RoomInfo room;
    room.maxPlayers = GameState::kMaxPlayerSlots;  // a machine without a seat has no business there
    return room;
}

Manager& Manager::GetInstance() {
    static Manager& instance = *new Manager;
    return instance;
}

Manager::NetworkSessionManager() {
    ListenToService();
    ListenToLobby();
    ListenToRoom();
}

// ---- Connecting

Routine Manager::Connect(JoinedOrFailedToConnect callback) {
    const auto hasTicket = std::make_shared<bool>(false);
    PlatformEnvironment::RenewAppOwnerTicket([hasTicket](bool) { *hasTicket = true; });
    while (!*hasTicket) co_await NextFrame{};
    IsQuickMatch = false;
    std::unique_ptr<Rooms::Knock> friends;
    if (OnlineSettings::Server().empty()) co_await HomeServer::Find(friends, HomeServer::NEWCOMER_LOOKS);
    TryConnectOnServer(std::move(callback), friends.get());
}

void Manager::TryConnectOnServer(JoinedOrFailedToConnect callback, Rooms::Knock* friends) {
    PlayInOnlineMode();
    if (callback) GetInstance().storedCallback = callback;
    if (Rooms::GetState() != Rooms::State::Disconnected) {
        Log::Warning("Already connected to a server, or about to be");
        if (callback) callback(false, "Conexão ao servidor em andamento ou já conectado");
        return;
    }
    if (friends) return Rooms::Enter(*friends);
    const std::string server = OnlineSettings::Server();
    Rooms::Connect(OnlineSettings::For(server.empty() ? HomeServer::Provide() : server));
}

void Manager::ConnectToAnyRoom(JoinedOrFailedToConnect callback) {
    IsQuickMatch = true;
    GetInstance().seeksAnyRoom = true;
    GetInstance().customRoomName.clear();
    TryConnectOnServer(std::move(callback));
}

void Manager::ConnectToFriendRoom(const std::string& friendId, JoinedOrFailedToConnect callback) {
    if (!friendId.empty()) return ConnectToAnyRoom(std::move(callback));
    Log::Error("A friend without a name can't be found");
    if (callback) callback(false, "");
}

void Manager::PlayInOfflineMode(JoinedOrFailedToConnect callback) {
    Manager& manager = GetInstance();
    manager.storedCallback = std::move(callback);  // whoever waited for the service waits no more
    if (!Rooms::IsOffline() && Rooms::GetState() != Rooms::State::Disconnected)
        Log::Warning("The game was still connected to the service; check the disconnection's callback.");
    Rooms::SetOffline(true);
    if (!Rooms::InRoom()) Rooms::Create("offline_room");
    manager.Report(true);
}

void Manager::PlayInOnlineMode() { Rooms::SetOffline(false); }

void Manager::Report(bool success, const std::string& msg) {
    const JoinedOrFailedToConnect callback = std::exchange(storedCallback, nullptr);
    if (callback) callback(success, msg);
}

void Manager::OnConnected() {
    if (Rooms::IsOffline()) return;
    Report(true);
    Log::Info("OnJoinedLobby(). Server: " + Rooms::CurrentSettings().server);
    if (playerName.empty()) playerName = "player" + std::to_string(Random::Range(0, 9));
    Rooms::SetMyName(playerName);
    OnPlayerJoinedLobby();
}

void Manager::ListenToService() {
    Rooms::CONNECTED.Add<&Manager::OnConnected>(*this);
    Rooms::CONNECT_FAILED.Add(*this, [this](const std::string&) {
        Report(false, "Falha ao conectar ao servidor.\nVerifique sua conexão com a internet.");
    });
    Rooms::TURNED_AWAY.Add(*this, [this](RoomError error, const std::string& why) {
        storedCallback = nullptr;
        if (error != RoomError::TooManyUsers) return OnAuthenticationFailedEvent(why);
        OnRoomErrorMsg("Número máximo de usuários\nfoi atingido.\nPor favor, tente mais tarde.",
                       ErrorType::MaxUser);
    });
    Rooms::CONNECTION_LOST.Add(*this, [this](const std::string& cause) {
        Log::Info("OnConnectionFail");
        Report(false);
        OnPlayerConnectionFailEvent(cause);
    });
    Rooms::DISCONNECTED.Add(*this, [] {
        OnDisconnect();
        Log::Info("OnDisconnected");
    });
}

// ---- Into a room

static std::vector<std::string> ListedKeys(const std::optional<Properties>& customProperties) {
    std::vector<std::string> keys{Manager::KEY_NUM_PLAYERS, Manager::KEY_ONLINE_SERVICE};
    if (!customProperties) return keys;
    for (const auto& [key, value] : *customProperties) keys.push_back(key);
    keys.insert(keys.end(), {SeatText::Key(0), SeatText::Key(1), Manager::KEY_LEVEL});
    return keys;
}

void Manager::CreateOrJoinToRoom(const std::string& roomName, bool create, int, const Device& input,
                                 const std::optional<Properties>& customProperties,
                                 const std::string& password) {
    if (Rooms::GetState() != Rooms::State::Connected)
        return OnRoomCreatedJoinedFailedEvent(
            "Conexão com servidor ainda nao estabelecida, aguarde o callback. Função abortada",
            ErrorType::Generic, input);
    if (roomName.empty())
        return OnRoomCreatedJoinedFailedEvent("Nome da sala nao informado", ErrorType::RoomNameEmpty, input);
    GetInstance().customRoomName = roomName;
    NetworkEventManager& coordinator = NetworkEventManager::Provide();
    if (Rooms::InRoom()) return coordinator.RPCSendPlayerSlotRequest(Rooms::Me().id, input);
    if (!create) return Rooms::Join(roomName, password);
    RoomInfo room = RoomForTwo();
    room.properties = customProperties.value_or(Properties{});
    Rooms::Create(roomName, room, ListedKeys(customProperties), password);
}

void Manager::OnRoomListArrived() {
    if (!IsQuickMatch || !seeksAnyRoom || Rooms::IsOffline()) return;
    seeksAnyRoom = false;
    for (const auto& [name, room] : Rooms::List())
        if (room.isOpen && room.players < GameState::kMaxPlayerSlots) return Rooms::Join(name);
    Rooms::Create("", RoomForTwo());
}

void Manager::OnJoinFailed(RoomError error) {
    std::string msg = "Falha ao entrar na sala " + customRoomName + ".";
    if (error == RoomError::NotFound) msg += " Sala não existe.";
    if (error == RoomError::Full) msg += " Sala já esta cheia.";
    const ErrorType type = error == RoomError::Full            ? ErrorType::RoomFull
                           : error == RoomError::WrongPassword ? ErrorType::PasswordIncorrect
                                                               : ErrorType::JoinFailedInvalidRoom;
    OnRoomCreatedJoinedFailedEvent(msg, type, nullptr);
}

void Manager::ListenToLobby() {
    Rooms::LIST_CHANGED.Add<&Manager::OnRoomListArrived>(*this);
    Rooms::CREATED.Add(*this, [] {
        if (IsQuickMatch || Rooms::IsOffline()) return;
        TryAllocateNewSlot(Rooms::Me(), -1);
        OnRoomCreatedSuccessfulEvent();
    });
    Rooms::CREATE_FAILED.Add(*this, [this](RoomError) {
        if (IsQuickMatch) return;
        OnRoomCreatedJoinedFailedEvent(
            "Já existe uma sala com nome " + customRoomName + ". Por favor, escolha outro.",
            ErrorType::RoomNameAlreadyUsed, nullptr);
    });
    Rooms::JOINED.Add(*this, [this] { Report(true); });
    Rooms::JOIN_FAILED.Add<&Manager::OnJoinFailed>(*this);
}

// ---- In the room

void Manager::ListenToRoom() {
    Rooms::PLAYER_CAME.Add(*this, [](const RoomPlayer& player) {
        if (!IsQuickMatch && Rooms::IsMaster() && NetworkEventManager::instance)
            NetworkEventManager::instance->RPCSendPlayerSlotRequest(player.id, nullptr);
    });
    Rooms::PLAYER_LEFT.Add(*this, [](const RoomPlayer& player) {
        Log::Info("OnPlayerDisconnected");
        OnPlayerDisconnectEvent(player, player.properties);
    });
    Rooms::MASTER_CHANGED.Add(*this, [](const RoomPlayer& master) { OnMasterClientSwitchedEvent(master); });
    Rooms::ROOM_CHANGED.Add(*this, [](const Properties& changes) {
        if (!IsQuickMatch) OnRoomPropertiesChangedEvent(changes);
    });
    Rooms::PLAYER_CHANGED.Add(*this, [](const RoomPlayer& player, const Properties& changes) {
        if (!IsQuickMatch) OnPlayerPropertiesChangedEvent(player, changes);
    });
    Rooms::LEFT.Add(*this, [] {
        if (!IsQuickMatch) OnLeftRoomSucessfulEvent();
    });
}

void Manager::TryAllocateNewSlot(const RoomPlayer& player, int playerId) {
    if (!Rooms::IsMaster()) return;
    Log::Info("TryAllocateNewSlot");
    const int actorId = player.id;
    int numPlayers;
    const int seat = AllocateNewSlot(numPlayers, playerId);
    NetworkEventManager::Provide().RPCSendPlayerSlotResponse(seat, actorId);
}

int Manager::AllocateNewSlot(int& numPlayers, int playerId) {
    const Properties& room = Rooms::RoomProperties();
    numPlayers = std::max(0, room.Get<int>(KEY_NUM_PLAYERS).value_or(0));
    for (int seat = 0; seat < GameState::kMaxPlayerSlots && numPlayers < GameState::kMaxPlayerSlots; ++seat) {
        if (SeatText::Of(room, seat).value_or(SeatText{}).state != SeatText::Available) continue;
        ++numPlayers;
        Rooms::ChangeRoom({{KEY_NUM_PLAYERS, numPlayers},
                           {SeatText::Key(seat), SeatText{playerId, SeatText::WaitingInputAction}.Text()}});
        return seat;
    }
    return ERROR_JOINING_ROOM_FULL;
}

// ---- For test scenes

Properties Manager::CreateOrGetRoomCustomProperties() {
    if (Rooms::RoomProperties().empty()) Rooms::ChangeRoom({{"slot0", "-1"}, {"slot1", "-1"}});
    return Rooms::RoomProperties();
}

bool Manager::ChooseCharater(int slot, int characaterIdx) {
    if (!Rooms::InRoom()) {
        Log::Warning("Only in a room can a fighter be chosen");
        return false;
    }
    const Properties before = CreateOrGetRoomCustomProperties();
    const std::string wanted = std::to_string(characaterIdx);
    if (before.Get<std::string>("slot0") == wanted || before.Get<std::string>("slot1") == wanted)
        return false;
    Rooms::ChangeRoom({{"slot" + std::to_string(slot), wanted}}, before);
    return true;
}
