#include "engine/service/Rooms.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/service/RoomMachine.h"

namespace Rooms {
Event<> CONNECTED, DISCONNECTED, LIST_CHANGED, CREATED, JOINED, LEFT;
Event<const std::string&> CONNECT_FAILED, CONNECTION_LOST;
Event<RoomError, const std::string&> TURNED_AWAY;
Event<RoomError> CREATE_FAILED, JOIN_FAILED;
Event<const Properties&> ROOM_CHANGED;
Event<const RoomPlayer&> PLAYER_CAME, PLAYER_LEFT, MASTER_CHANGED;
Event<const RoomPlayer&, const Properties&> PLAYER_CHANGED;
}  // namespace Rooms

static std::function<std::unique_ptr<RoomLink>(const Rooms::Settings&)> openService;

// ---- machines

std::vector<std::weak_ptr<RoomMachine>>& RoomMachine::All() {
    static auto& machines = *new std::vector<std::weak_ptr<RoomMachine>>;
    return machines;
}

std::shared_ptr<RoomMachine>& RoomMachine::Current() {
    static auto& current = *new std::shared_ptr<RoomMachine>;
    if (!current) {
        current = std::make_shared<RoomMachine>();
        current->isFirst = true;
        All().push_back(current);
    }
    return current;
}

static RoomMachine& Here() { return *RoomMachine::Current(); }

static void ForEachMachine(void (RoomMachine::*act)()) {
    RoomMachine::Current();
    for (size_t i = 0; i < RoomMachine::All().size(); ++i) {
        auto machine = RoomMachine::All()[i].lock();
        if (!machine) continue;
        RoomMachine::Acting acting(machine);
        ((*machine).*act)();
    }
}

void Rooms::Deliver() { ForEachMachine(&RoomMachine::Deliver); }
void Rooms::SendStates() { ForEachMachine(&RoomMachine::SendStates); }

void Rooms::Reset() {
    openService = nullptr;
    CheckBytes(false);
    SetPool(nullptr);
    Here().Close();
    RoomMachine::Current().reset();
}

Rooms::SecondMachine::SecondMachine() : machine_(std::make_shared<RoomMachine>()) {
    RoomMachine::Current();  // the first one comes first
    RoomMachine::All().push_back(machine_);
}
Rooms::SecondMachine::~SecondMachine() {
    machine_->Close();
    std::erase_if(RoomMachine::All(), [&](auto& machine) { return machine.lock() == machine_; });
}
void Rooms::SecondMachine::Do(const std::function<void()>& act) const {
    RoomMachine::Acting acting(machine_);
    act();
}

// ---- the service

void Rooms::SetService(std::function<std::unique_ptr<RoomLink>(const Settings&)> open) {
    openService = std::move(open);
}
bool Rooms::IsOffline() { return Here().isOffline; }
Rooms::State Rooms::GetState() { return Here().state; }
const Rooms::Settings& Rooms::CurrentSettings() { return Here().settings; }
int Rooms::Ping() { return Here().link ? Here().link->Ping() : 0; }
void Rooms::SetPaused(bool paused) { Here().isPaused = paused; }
bool Rooms::IsPaused() { return Here().isPaused; }
const std::vector<RoomInfo>& Rooms::List() { return Here().list; }
int Rooms::UserCount() { return Here().userCount; }

void RoomMachine::Open(std::unique_ptr<RoomLink> way) {
    link = std::move(way);
    state = Rooms::State::Connecting;
    Say(Ask::Enter, settings.gameVersion, settings.authentication.AsValue());
}

void RoomMachine::Close() {
    link.reset();
    ownHall.reset();
    ForgetRoom();
    isOffline = false;
    state = Rooms::State::Disconnected;
    list.clear();
    userCount = 0;
}

void Rooms::Connect(const Settings& settings) {
    RoomMachine& here = Here();
    if (here.state != State::Disconnected) return Log::Warning("Rooms: already connected or connecting");
    here.settings = settings;
    if (auto link = openService ? openService(settings) : nullptr) return here.Open(std::move(link));
    here.news.push_back([&here] { here.Raise(CONNECT_FAILED, std::string("there is no service")); });
}

void Rooms::Disconnect() {
    RoomMachine& here = Here();
    if (here.state == State::Disconnected || here.isOffline) return;
    here.Close();
    here.news.push_back([&here] { here.Raise(DISCONNECTED); });
}

void Rooms::SetOffline(bool offline) {
    RoomMachine& here = Here();
    if (offline == here.isOffline) return;
    if (!offline) return here.Close();
    Disconnect();
    here.isOffline = true;
    here.ownHall = std::make_unique<RoomHall>();
    here.Open(here.ownHall->Open());
}

void RoomMachine::Deliver() {
    for (auto& tell : std::exchange(news, {})) tell();
    Hear();
    if (!link || link->IsOpen() || isPaused) return;
    bool wasConnected = state == Rooms::State::Connected;
    Close();
    Raise(wasConnected ? Rooms::CONNECTION_LOST : Rooms::CONNECT_FAILED, std::string("the connection broke"));
    if (wasConnected) Raise(Rooms::DISCONNECTED);
}

void RoomMachine::Hear() {
    while (link && (isOffline || !isPaused)) {
        std::optional<Bytes> bytes = link->Receive();
        if (!bytes) return;
        auto values = Wire::Read(*bytes);
        ValueStream in(values ? std::move(*values) : Values{});
        if (!Take(in)) Log::Warning("Rooms: dropped a bad message of the service");
    }
}

// ---- rooms and players

void Rooms::Create(const std::string& name, const RoomInfo& room, const std::vector<std::string>& listed) {
    RoomMachine& here = Here();
    if (here.state != State::Connected || here.isInRoom)
        return Log::Warning("Rooms: can't create a room now");
    here.Say(Ask::Create, name, room.isVisible, room.isOpen, room.maxPlayers, room.properties.AsValue(),
             listed, Me().name, Me().properties.AsValue());
}

void Rooms::Join(const std::string& name) {
    RoomMachine& here = Here();
    if (here.state != State::Connected || here.isInRoom) return Log::Warning("Rooms: can't join a room now");
    here.Say(Ask::Join, name, Me().name, Me().properties.AsValue());
}

void Rooms::Leave() {
    if (InRoom()) Here().Say(Ask::Leave);
}

bool Rooms::InRoom() { return Here().isInRoom; }
const std::string& Rooms::Name() { return Here().room.name; }
const Properties& Rooms::RoomProperties() { return Here().room.properties; }
const RoomPlayer& Rooms::Me() { return Here().Me(); }
const RoomPlayer* Rooms::FindPlayer(int id) { return Here().Find(id); }
bool Rooms::IsMaster() { return !InRoom() || Master() == Me().id; }
int Rooms::Master() { return Here().master; }

const std::vector<RoomPlayer>& Rooms::Players() { return Here().players; }

std::vector<RoomPlayer> Rooms::Others() {
    std::vector<RoomPlayer> others = Players();
    std::erase_if(others, [](const RoomPlayer& player) { return player.id == Me().id; });
    return others;
}

void Rooms::SetMaster(int player) {
    if (InRoom()) Here().Say(Ask::Master, player);
}

void Rooms::SetMyName(const std::string& name) {
    Here().Me().name = name;
    Here().Say(Ask::Name, name);
}

void Rooms::ChangeRoom(const Properties& changes, const Properties& expected) {
    if (InRoom()) Here().Change(0, changes, expected);
}

void Rooms::ChangePlayer(int id, const Properties& changes) {
    if (InRoom()) Here().Change(id, changes, {});
}

void Rooms::ChangeMe(const Properties& changes) {
    if (InRoom()) return ChangePlayer(Me().id, changes);
    Here().outside.properties.Change(changes);
}

RoomPlayer* RoomMachine::Find(int player) {
    auto found =
        std::find_if(players.begin(), players.end(), [&](auto& other) { return other.id == player; });
    return found == players.end() ? nullptr : &*found;
}

void RoomMachine::Change(int whose, const Properties& changes, const Properties& expected) {
    bool atOnce = expected.empty() && Apply(whose, changes);
    if (atOnce)
        for (auto& [name, value] : changes) ++underWay[{whose, name}];
    Say(Ask::Properties, whose, changes.AsValue(), expected.AsValue());
    if (atOnce) Announce(whose, changes);
}

bool RoomMachine::Apply(int whose, const Properties& changes) {
    RoomPlayer* player = Find(whose);
    if (whose != 0 && !player) return false;
    (player ? player->properties : room.properties).Change(changes);
    return true;
}

void RoomMachine::Announce(int whose, const Properties& changes) {
    if (whose == 0) return Raise(Rooms::ROOM_CHANGED, changes);
    if (RoomPlayer* player = Find(whose)) Raise(Rooms::PLAYER_CHANGED, RoomPlayer(*player), changes);
}

// What is on its way from here comes later in the room's order than all that arrives before it, and so wins.
void RoomMachine::Heard(int by, int whose, Properties changes) {
    std::erase_if(changes, [&](auto& change) {
        auto mine = underWay.find({whose, change.first});
        if (mine == underWay.end()) return false;
        if (by == myId && --mine->second == 0) underWay.erase(mine);
        return true;
    });
    if (!changes.empty() && Apply(whose, changes)) Announce(whose, changes);
}

void RoomMachine::ForgetRoom() {
    if (isInRoom) {
        outside = Me();
        outside.id = 0;
    }
    isInRoom = false;
    room = {};
    master = myId = 0;
    players.clear();
    underWay.clear();
}

static std::optional<RoomPlayer> ReadPlayer(const Values& values) {
    ValueStream in(values);
    RoomPlayer player;
    Value properties;
    if (!in.Read(player.id, player.name, properties)) return {};
    player.properties = Properties::From(properties);
    return player;
}

bool RoomMachine::EnterRoom(ValueStream& in) {
    bool created;
    int id, whoseRoom;
    Value properties;
    std::vector<Values> all;
    RoomInfo entered;
    if (!in.Read(created, id, whoseRoom, entered.name, entered.maxPlayers, properties, all)) return false;
    std::vector<RoomPlayer> here;
    for (const Values& values : all) {
        auto player = ReadPlayer(values);
        if (!player) return false;
        here.push_back(std::move(*player));
    }
    entered.properties = Properties::From(properties);
    players = std::move(here);
    if (!Find(id)) return players.clear(), false;
    room = std::move(entered);
    myId = id;
    master = whoseRoom;
    isInRoom = true;
    for (auto& [number, view] : views) view->owner_ = 0;
    if (created) Raise(Rooms::CREATED);
    Raise(Rooms::JOINED);
    return true;
}

bool RoomMachine::ReadList(ValueStream& in) {
    int users;
    std::vector<Values> rooms;
    if (!in.Read(users, rooms)) return false;
    userCount = users;
    list.clear();
    for (const Values& values : rooms) {
        ValueStream entry(values);
        RoomInfo info;
        Value properties;
        if (!entry.Read(info.name, info.isVisible, info.isOpen, info.maxPlayers, info.players, properties))
            return false;
        info.properties = Properties::From(properties);
        list.push_back(std::move(info));
    }
    Raise(Rooms::LIST_CHANGED);
    return true;
}

bool RoomMachine::Take(ValueStream& in) {
    Told told{};
    if (!in.Read(told)) return false;
    int id, whose;
    switch (told) {
        case Told::Welcome:
            state = Rooms::State::Connected;
            Raise(Rooms::CONNECTED);
            return true;
        case Told::TurnedAway: {
            RoomError error;
            std::string text;
            if (!in.Read(error, text)) return false;
            Close();
            Raise(Rooms::TURNED_AWAY, error, text);
            return true;
        }
        case Told::Lobby:
            return ReadList(in);
        case Told::Joined:
            return EnterRoom(in);
        case Told::Refused: {
            bool creating;
            RoomError error;
            if (!in.Read(creating, error)) return false;
            Raise(creating ? Rooms::CREATE_FAILED : Rooms::JOIN_FAILED, error);
            return true;
        }
        case Told::Left:
            ForgetRoom();
            Raise(Rooms::LEFT);
            return true;
        case Told::PlayerCame: {
            auto player = ReadPlayer(in.Rest());
            if (!player || Find(player->id)) return false;
            players.push_back(*player);
            Raise(Rooms::PLAYER_CAME, *player);
            return true;
        }
        case Told::PlayerLeft: {
            if (!in.Read(id) || !Find(id) || id == myId) return false;
            RoomPlayer gone = *Find(id);
            std::erase_if(players, [&](auto& player) { return player.id == id; });
            for (auto& [number, view] : views)
                if (view->owner_ == id) view->owner_ = 0;
            Raise(Rooms::PLAYER_LEFT, gone);
            return true;
        }
        case Told::PlayerName: {
            std::string name;
            if (!in.Read(id, name) || !Find(id)) return false;
            if (id != myId) Find(id)->name = name;
            return true;
        }
        case Told::Master:
            if (!in.Read(id) || !Find(id)) return false;
            master = id;
            Raise(Rooms::MASTER_CHANGED, RoomPlayer(*Find(id)));
            return true;
        case Told::Properties: {
            Value changes;
            if (!in.Read(id, whose, changes)) return false;
            Heard(id, whose, Properties::From(changes));
            return true;
        }
        case Told::Message: {
            Bytes message;
            if (!in.Read(id, message)) return false;
            Do(id, message);
            return true;
        }
    }
    return false;
}
