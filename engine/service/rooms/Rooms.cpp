#include "engine/service/Knock.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/service/Printable.h"
#include "engine/service/RoomGuard.h"
#include "engine/service/hall/Packing.h"
#include "engine/service/hall/RoomLimits.h"
#include "engine/service/rooms/NetLink.h"
#include "engine/service/rooms/RoomMachine.h"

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
void Rooms::SendStates() { ForEachMachine(&RoomMachine::EndFrame); }

void Rooms::Reset() {
    openService = nullptr;
    CheckBytes(false);
    SetPool(nullptr);
    RoomGuard::Set(nullptr);
    Here().Close();
    Here().closing.clear();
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
const std::map<std::string, RoomInfo>& Rooms::List() { return Here().list; }
int Rooms::UserCount() { return Here().userCount; }

static Bytes Greeting(const Rooms::Settings& settings) {
    return *Wire::Write({Value(Ask::Enter), ROOM_PROTOCOL, settings.application, settings.gameVersion,
                         settings.authentication.AsValue()});
}

void RoomMachine::Open(std::unique_ptr<RoomLink> way) {
    link = std::move(way);
    state = Rooms::State::Connecting;
    connectingSince = Clock::RealTime();
    link->Send(Greeting(settings));
    if (isOffline) Hear();
}

void RoomMachine::Close() {
    if (link) link->Close();
    if (link && link->IsOpen()) closing.push_back(std::move(link));
    link.reset();
    ownHall.reset();
    password.reset();
    ForgetRoom();
    wish = nullptr;
    isAsking = isGivenUp = false;
    isOffline = isPaused = isDistrustful = false;
    state = Rooms::State::Disconnected;
    list.clear();
    listedAt.clear();
    told.clear();
    userCount = 0;
}

static std::unique_ptr<RoomLink> OpenLink(const Rooms::Settings& settings) {
    if (openService) return openService(settings);
    const auto address = ServerAddress::From(settings.server);
    return address ? OpenNetLink(*address) : nullptr;
}

void Rooms::Connect(const Settings& settings) {
    RoomMachine& here = Here();
    if (here.state != State::Disconnected) return Log::Warning("Rooms: already connected or connecting");
    here.settings = settings;
    here.isPaused = false;
    if (auto link = OpenLink(settings)) return here.Open(std::move(link));
    here.news.push_back([&here] { here.Raise(CONNECT_FAILED, std::string("there is no service")); });
}

void Rooms::Disconnect() {
    RoomMachine& here = Here();
    if (here.state == State::Disconnected || here.isOffline) return;
    here.Close();
    here.news.push_back([&here] { here.Raise(DISCONNECTED); });
}

Rooms::Knock::Knock(const Settings& settings) : settings_(settings), link_(OpenLink(settings)) {
    if (link_) link_->Send(Greeting(settings));
}
Rooms::Knock::~Knock() = default;

// Who lets everybody in and then says nothing would hold them in an empty lobby.
Rooms::State Rooms::Knock::Answer() {
    if (answer_ != State::Connecting) return answer_;
    if (link_) link_->Serve();
    while (auto bytes = link_ ? link_->Receive() : std::nullopt) {
        ValueStream in(Wire::Read(*bytes).value_or(Values{}));
        Told told{};
        if (!in.Read(told) || told != (isWelcome_ ? Told::Lobby : Told::Welcome))
            return answer_ = State::Disconnected;
        if (isWelcome_) {
            news_ = std::move(*bytes);
            return answer_ = State::Connected;
        }
        isWelcome_ = true;
    }
    if (!link_ || !link_->IsOpen()) answer_ = State::Disconnected;
    return answer_;
}

void Rooms::Enter(Knock& knock) {
    RoomMachine& here = Here();
    here.Close();
    here.settings = knock.settings_;
    here.link = std::move(knock.link_);
    here.state = State::Connected;
    here.Raise(CONNECTED);
    here.Hear(knock.news_);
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

void RoomMachine::Serve() {
    if (link) link->Serve();
    for (auto& old : closing) old->Serve();
    std::erase_if(closing, [](auto& old) { return !old->IsOpen(); });
}

void RoomMachine::EndFrame() {
    SendStates();
    Serve();  // all of this frame leaves now
}

void RoomMachine::Deliver() {
    for (auto& tell : std::exchange(news, {})) tell();
    Serve();
    Hear();
    AskForWish();
    if (!link || isPaused) return;
    const bool wasConnected = state == Rooms::State::Connected;
    const bool isOverdue =
        !wasConnected && Clock::RealTime() - connectingSince > RoomLimits::SECONDS_TO_ENTER;
    if (link->IsOpen() && !isOverdue && !isDistrustful) return;
    Close();
    Raise(wasConnected ? Rooms::CONNECTION_LOST : Rooms::CONNECT_FAILED,
          std::string(wasConnected ? "the connection broke" : "the server doesn't answer"));
    if (wasConnected) Raise(Rooms::DISCONNECTED);
}

// No hall of ours would say that. The next delivery finds the link closed.
void RoomMachine::Distrust(const std::string& why) {
    Log::Warning("Rooms: left a service that sends " + why);
    if (link) link->Close();
    isDistrustful = true;
}

void RoomMachine::CountAnswer() {
    using namespace RoomLimits;
    if (sender == myId || !Find(sender)) return;
    const bool wasIgnored = AsksTooMuch(sender);
    Allowance& left =
        answers.try_emplace(sender, ANSWERS_A_SECOND, ANSWERS_A_SECOND * SECONDS_OF_SILENCE).first->second;
    left.Use(1, Clock::RealTime());
    if (wasIgnored || !AsksTooMuch(sender)) return;
    Log::Warning("Rooms: who asks too much isn't heard for a while");
    left.Use(ANSWERS_A_SECOND, Clock::RealTime());
}

bool RoomMachine::AsksTooMuch(int player) const {
    const auto found = answers.find(player);
    return found != answers.end() && found->second.IsExceeded(Clock::RealTime());
}

void RoomMachine::Hear() {
    while (link && !isDistrustful && (isOffline || !isPaused)) {
        const std::optional<Bytes> bytes = link->Receive();
        if (!bytes) return;
        Hear(*bytes);
    }
}

void RoomMachine::Hear(const Bytes& message) {
    ValueStream in(Wire::Read(message).value_or(Values{}));
    if (!Take(in)) LogFor(SERVICE, Log::Type::Warning, "Rooms: dropped a bad message");
}

// ---- rooms and players

void Rooms::Create(const std::string& name, const RoomInfo& room, const std::vector<std::string>& listed,
                   const std::string& password) {
    RoomMachine& here = Here();
    if (here.state != State::Connected || InRoom()) return Log::Warning("Rooms: can't create a room now");
    here.Wish([=, &here] {
        const Bytes lock = password.empty() ? Bytes{} : RoomPassword(password, name).Lock();
        here.Say(Ask::Create, name, room.isVisible, room.isOpen, room.maxPlayers, room.properties.AsValue(),
                 listed, lock, here.Me().name, here.Me().properties.AsValue());
    });
}

void Rooms::Join(const std::string& name, const std::string& password) {
    RoomMachine& here = Here();
    if (here.state != State::Connected || InRoom()) return Log::Warning("Rooms: can't join a room now");
    here.Wish([=, &here] {
        here.password.reset();
        if (!password.empty()) here.password.emplace(password, name);
        here.Say(Ask::Join, name, here.Me().name, here.Me().properties.AsValue());
    });
}

void RoomMachine::Wish(std::function<void()> ask) {
    wish = std::move(ask);
    isGivenUp = true;
    AskForWish();
}

void RoomMachine::AskForWish() {
    if (!wish || isAsking || isInRoom || isLeaving) return;
    isAsking = true;
    isGivenUp = false;
    std::exchange(wish, nullptr)();
}

void RoomMachine::Leave() {
    isLeaving = true;
    Say(Ask::Leave);
}

void Rooms::SetOpen(bool isOpen) {
    if (InRoom() && IsMaster()) Here().Say(Ask::Open, isOpen);
}

void Rooms::SetVisible(bool isVisible) {
    if (InRoom() && IsMaster()) Here().Say(Ask::Visible, isVisible);
}

void Rooms::Leave() {
    Here().wish = nullptr;
    Here().isGivenUp = true;
    if (InRoom()) Here().Leave();
}

bool Rooms::InRoom() { return Here().isInRoom && !Here().isLeaving; }
const std::string& Rooms::Name() { return Here().room.name; }
const Properties& Rooms::RoomProperties() { return Here().room.properties; }
const RoomPlayer& Rooms::Me() { return Here().Me(); }
const RoomPlayer* Rooms::FindPlayer(int id) { return Here().Find(id); }
bool Rooms::IsMaster() { return !Here().isInRoom || Master() == Me().id; }
int Rooms::Sender() { return Here().sender != 0 ? Here().sender : Me().id; }
int Rooms::Master() { return Here().master; }

const std::vector<RoomPlayer>& Rooms::Players() { return Here().players; }

std::vector<RoomPlayer> Rooms::Others() {
    std::vector<RoomPlayer> others = Players();
    std::erase_if(others, [](const RoomPlayer& player) { return player.id == Me().id; });
    return others;
}

void Rooms::SetMaster(int player) {
    if (InRoom() && IsMaster()) Here().Say(Ask::Master, player);
}

void Rooms::SetMyName(const std::string& name) {
    Here().Me().name = name;
    Here().Say(Ask::Name, name);
}

void Rooms::ChangeRoom(const Properties& changes, const Properties& expected) {
    if (InRoom()) Here().Change(0, changes, expected);
}

void Rooms::ChangePlayer(int id, const Properties& changes) {
    if (id == Me().id) return ChangeMe(changes);
    const RoomPlayer* other = FindPlayer(id);
    if (other && IsMaster()) Here().Change(id, changes, other->properties.Named(changes));
}

void Rooms::ChangeMe(const Properties& changes) {
    if (Here().isInRoom) return Here().Change(Me().id, changes, {});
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
    const Sending sending(*this, myId);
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
void RoomMachine::Heard(int by, bool isTakenForGranted, int whose, Properties changes) {
    std::erase_if(changes, [&](auto& change) {
        auto mine = underWay.find({whose, change.first});
        if (mine == underWay.end()) return false;
        if (by == myId && isTakenForGranted && --mine->second == 0) underWay.erase(mine);
        return true;
    });
    if (changes.empty() || !Apply(whose, changes)) return;
    if (HasGrownTooLong(changes)) return Distrust("properties without end");
    const Sending sending(*this, by);
    if (!AsksTooMuch(by)) Announce(whose, changes);
}

// All are measured only once that much has come again, so that a short change costs little.
bool RoomMachine::HasGrownTooLong(const Properties& changes) {
    using namespace RoomLimits;
    unmeasuredBytes += changes.Bytes();
    if (unmeasuredBytes < PLAYER_PROPERTY_BYTES) return false;
    unmeasuredBytes = 0;
    // What is on its way from here counts already.
    return room.properties.Bytes() > 2 * ROOM_PROPERTY_BYTES ||
           std::ranges::any_of(players, [](const RoomPlayer& player) {
               return player.properties.Bytes() > 2 * PLAYER_PROPERTY_BYTES;
           });
}

void RoomMachine::ForgetRoom() {
    if (isInRoom) {
        outside = Me();
        outside.id = 0;
    }
    isInRoom = isLeaving = false;
    room = {};
    master = formerMaster = myId = 0;
    players.clear();
    underWay.clear();
    answers.clear();
    std::erase_if(logLines, [](const auto& lines) { return lines.first != SERVICE; });
    heard.clear();
    formerOwners.clear();
    savings.clear();
    keptViews.clear();
}

static std::optional<RoomPlayer> ReadPlayer(const Values& values) {
    ValueStream in(values);
    RoomPlayer player;
    Value properties;
    if (!in.Read(player.id, player.name, properties) || player.id < 1 || player.id > RoomLimits::VISITS ||
        player.name.size() > RoomLimits::NAME_BYTES)
        return {};
    player.name = Printable(player.name);
    player.properties = Properties::From(properties);
    return player;
}

bool RoomMachine::EnterRoom(ValueStream& in) {
    bool created;
    int id, whoseRoom;
    Value properties;
    std::vector<Values> all;
    RoomInfo entered;
    if (isInRoom || !in.Read(created, id, whoseRoom, entered.name, entered.maxPlayers, properties, all))
        return false;
    std::vector<RoomPlayer> here;
    for (const Values& values : all) {
        auto player = ReadPlayer(values);
        if (!player) return false;
        here.push_back(std::move(*player));
    }
    entered.name = Printable(entered.name);
    entered.properties = Properties::From(properties);
    players = std::move(here);
    if (!Find(id) || !Find(whoseRoom) || players.size() > RoomLimits::PLAYERS) {
        players.clear();
        return false;
    }
    password.reset();
    room = std::move(entered);
    myId = id;
    master = whoseRoom;
    isInRoom = true;
    if (isGivenUp) {
        Leave();
        return true;
    }
    for (auto& [number, view] : views) view->owner_ = view->handOversUnderWay_ = 0;
    Say(Ask::Here);
    if (created) Raise(Rooms::CREATED);
    Raise(Rooms::JOINED);
    return true;
}

static std::optional<RoomInfo> ReadEntry(const Bytes& bytes) {
    ValueStream in(Wire::Read(bytes).value_or(Values{}));
    RoomInfo info;
    Value properties;
    if (!in.Read(info.name, info.isOpen, info.maxPlayers, info.players, properties)) return {};
    info.properties = Properties::From(properties);
    if (info.name.size() > RoomLimits::NAME_BYTES || info.properties.size() > RoomLimits::LISTED_NAMES)
        return {};
    return info;
}

bool RoomMachine::ReadList(ValueStream& in) {
    bool isAll;
    Bytes packed;
    if (!in.Read(userCount, isAll, packed)) return false;
    const auto unpacked = Unpack(packed, RoomLimits::MESSAGE_BYTES);
    ValueStream changes((unpacked ? Wire::Read(*unpacked) : std::nullopt).value_or(Values{}));
    std::vector<int> places;
    std::vector<Bytes> entries;
    if (!changes.Read(places, entries) || places.size() != entries.size()) return false;
    constexpr int MOST_PLACES = 2 * RoomLimits::PEERS;  // rooms may be listed before others are taken off
    for (size_t i = 0; i < places.size(); ++i) {
        const Bytes& entry = entries[i];
        if (places[i] < 0 || places[i] >= MOST_PLACES || entry.size() > RoomLimits::ENTRY_BYTES) return false;
        auto info = entry.empty() ? RoomInfo{} : ReadEntry(entry);
        if (!info) return false;
        if (info->name != Printable(info->name)) info->name.clear();  // nobody could have typed it
        // Where rooms change all the time, the end never comes. But what comes again comes after all others.
        isAll =
            isAll || std::ranges::any_of(told, [&](const auto& place) { return place.first == places[i]; });
        told.emplace_back(places[i], std::move(*info));
    }
    if (!isAll) return true;
    for (auto& [place, room] : std::exchange(told, {})) ShowPlace(place, std::move(room));
    Raise(Rooms::LIST_CHANGED);
    return true;
}

void RoomMachine::ShowPlace(int place, RoomInfo room) {
    if (const auto before = listedAt.extract(place)) list.erase(before.mapped());
    if (room.name.empty()) return;
    if (list.contains(room.name))  // it has moved, and what is in its old place now is told later
        std::erase_if(listedAt, [&](const auto& old) { return old.second == room.name; });
    listedAt[place] = room.name;
    list[room.name] = std::move(room);
}

bool RoomMachine::Take(ValueStream& in) {
    Told told{};
    if (!in.Read(told)) return false;
    const bool isAtTheDoor = told == Told::Welcome || told == Told::TurnedAway;
    if (isLeaving && told > Told::Left) return true;  // it no longer matters
    if (isAtTheDoor != (state == Rooms::State::Connecting) || (told >= Told::Left && !isInRoom)) return false;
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
            Raise(Rooms::TURNED_AWAY, error, Printable(text));
            return true;
        }
        case Told::Lobby:
            return ReadList(in);
        case Told::Challenge: {
            Bytes challenge;
            if (!in.Read(challenge) || challenge.empty()) return false;
            Say(Ask::Prove, password ? password->Sign(challenge) : Bytes{});
            password.reset();
            return true;
        }
        case Told::Joined:
            isAsking = false;
            return EnterRoom(in);
        case Told::Refused: {
            bool creating;
            RoomError error;
            if (!in.Read(creating, error)) return false;
            isAsking = false;
            if (isGivenUp) return true;
            Raise(creating ? Rooms::CREATE_FAILED : Rooms::JOIN_FAILED, error);
            return true;
        }
        case Told::Left:
            ForgetRoom();
            Raise(Rooms::LEFT);
            return true;
        case Told::PlayerCame: {
            auto player = ReadPlayer(in.Rest());
            if (!player || Find(player->id) || players.size() >= RoomLimits::PLAYERS) return false;
            players.push_back(*player);
            Raise(Rooms::PLAYER_CAME, *player);
            return true;
        }
        case Told::PlayerLeft: {
            if (!in.Read(id) || !Find(id) || id == myId) return false;
            RoomPlayer gone = *Find(id);
            std::erase_if(players, [&](auto& player) { return player.id == id; });
            answers.erase(id);
            heard.erase(id);
            for (auto& [number, view] : views)
                if (view->owner_ == id) view->owner_ = 0;
            Raise(Rooms::PLAYER_LEFT, gone);
            return true;
        }
        case Told::PlayerName: {
            std::string name;
            if (!in.Read(id, name) || !Find(id) || name.size() > RoomLimits::NAME_BYTES) return false;
            if (id != myId) Find(id)->name = Printable(name);
            return true;
        }
        case Told::Master:
            if (!in.Read(id) || !Find(id)) return false;
            SetMaster(id);
            Raise(Rooms::MASTER_CHANGED, RoomPlayer(*Find(id)));
            return true;
        case Told::Properties: {
            Value changes;
            bool isTakenForGranted;
            if (!in.Read(id, isTakenForGranted, whose, changes)) return false;
            Properties heard = Properties::From(changes);
            DropForbidden(id, whose, heard);
            Heard(id, isTakenForGranted, whose, std::move(heard));
            return true;
        }
        case Told::Message: {
            Bytes message;
            if (!in.Read(id, message) || !Find(id)) return false;
            if (!AsksTooMuch(id)) Do(id, message);
            return true;
        }
    }
    return false;
}
