// The list of rooms, and the ways into a room and out of it.
#include <algorithm>
#include <climits>
#include <utility>

#include "engine/log/Log.h"
#include "engine/service/Printable.h"
#include "engine/service/hall/HallRecords.h"
#include "engine/service/hall/RoomPassword.h"

using namespace RoomLimits;

static bool IsName(const std::string& name) { return name.size() <= NAME_BYTES; }

static std::string Quoted(const std::string& name) { return '"' + name + '"'; }

// ---- Into a room

bool RoomHall::ReadPlayer(User& user, ValueStream& in) {
    in.Read(user.player.name);
    const auto properties = ReadProperties(in, PLAYER_PROPERTY_BYTES);
    if (!properties || !IsName(user.player.name)) return false;
    user.player.name = Printable(user.player.name);
    user.player.properties.clear();
    user.player.properties.Change(*properties);
    user.propertyBytes = properties->Bytes();
    return true;
}

bool RoomHall::Create(User& user, ValueStream& in) {
    if (user.room) {
        Misstep(user, "it is in a room and creates another");
        return true;
    }
    auto room = std::make_unique<Room>();
    RoomInfo& info = room->info;
    std::vector<std::string> listed;
    in.Read(info.name, info.isVisible, info.isOpen, info.maxPlayers);
    const auto properties = ReadProperties(in, ROOM_PROPERTY_BYTES);
    in.Read(listed, room->lock);
    if (!properties || !ReadPlayer(user, in) || !IsName(info.name)) return false;
    if (listed.size() > LISTED_NAMES || !std::ranges::all_of(listed, IsName)) return false;
    if (!room->lock.empty() && !RoomPassword::IsLock(room->lock)) return false;
    info.properties.Change(*properties);
    room->propertyBytes = properties->Bytes();
    for (const std::string& name : listed) room->listed[name] = 0;
    room->MeasureListed(*properties);

    if (info.name.empty()) do
            info.name = "#" + std::to_string(++unnamed_);
        while (rooms_.contains(info.name));
    const bool isPrintable = info.name == Printable(info.name);  // it comes into the log, and onto screens
    if (rooms_.contains(info.name) || !isPrintable) {
        Say(user, Told::Refused, /*wasToBeCreated=*/true, RoomError::NameTaken);
        return true;
    }
    if (user.IsElsewhere() && MayLog(user))
        Log::Info("Room " + Quoted(info.name) + " opened by " + user.address);
    Room& created = *room;
    rooms_.emplace(created.info.name, std::move(room));
    Enter(user, created, /*created=*/true);
    return true;
}

// None when the user has been told why not.
RoomHall::Room* RoomHall::FindRoomToJoin(User& user, const std::string& name) {
    const auto found = rooms_.find(name);
    Room* room = found == rooms_.end() ? nullptr : found->second.get();
    const size_t places = user.IsElsewhere() ? SERVED_PLAYERS : PLAYERS;
    RoomError error = RoomError::None;
    if (!room)
        error = RoomError::NotFound;
    else if (!room->info.isOpen || room->lastId >= VISITS)
        error = RoomError::Closed;
    else if (std::ranges::any_of(room->users, &User::IsBehind))  // who flooded it may be back for more
        error = RoomError::Closed;
    else if (int(room->users.size()) == room->info.maxPlayers || room->users.size() >= places)
        error = RoomError::Full;
    else if (room->shownOut.contains(user.address) && room->shownOut[user.address] > now_)
        error = RoomError::Full;
    if (error == RoomError::None) return room;
    Say(user, Told::Refused, /*wasToBeCreated=*/false, error);
    return nullptr;
}

bool RoomHall::Join(User& user, ValueStream& in) {
    if (user.room || user.knock) {
        Misstep(user, "it joins a second room");
        return true;
    }
    std::string name;
    if (!in.Read(name) || !ReadPlayer(user, in)) return false;
    Room* room = FindRoomToJoin(user, name);
    if (!room) return true;
    if (room->lock.empty()) {
        Enter(user, *room, /*created=*/false);
    } else {
        user.knock = {name, RoomPassword::NewChallenge(), {}};
        Say(user, Told::Challenge, user.knock->challenge);
    }
    return true;
}

bool RoomHall::Prove(User& user, ValueStream& in) {
    Bytes proof;
    if (!in.Read(proof) || proof.size() > NAME_BYTES) return false;
    if (!user.knock || user.knock->proof) {
        Misstep(user, "it answers no challenge");
        return true;
    }
    user.knock->proof = std::move(proof);
    QueueUp(user);
    CheckProof(user);
    return true;
}

// After a wrong try, all from that address wait a while for their answer.
void RoomHall::CheckProof(User& user) {
    if (user.IsElsewhere() && AddressOf(user.address).nextTry > now_) return;
    const User::Knock knock = std::move(*user.knock);
    user.knock.reset();
    Room* room = FindRoomToJoin(user, knock.room);
    if (!room) return;
    if (RoomPassword::Opens(room->lock, knock.challenge, *knock.proof))
        return Enter(user, *room, /*created=*/false);
    if (user.IsElsewhere()) AddressOf(user.address).nextTry = now_ + SECONDS_AFTER_WRONG_PASSWORD;
    Say(user, Told::Refused, /*wasToBeCreated=*/false, RoomError::WrongPassword);
}

void RoomHall::Enter(User& user, Room& room, bool created) {
    user.knock.reset();
    user.player.id = ++room.lastId;
    if (created) room.master = user.player.id;
    SayToAll(room, Told::PlayerCame, user.player.id, user.player.name, user.player.properties.AsValue());
    user.room = &room;
    user.hasSpoken = created;
    user.spokenToAt.reset();
    room.users.push_back(&user);
    Values players;
    for (User* other : room.users)
        players.push_back(Values{other->player.id, other->player.name, other->player.properties.AsValue()});
    Say(user, Told::Joined, created, user.player.id, room.master, room.info.name, room.info.maxPlayers,
        room.info.properties.AsValue(), players);
    size_t told = 0;
    for (const Room::Kept& kept : room.kept) {
        Say(user, Told::Message, kept.from->player.id, kept.message);
        told += kept.message.size() + BYTES_BESIDE_A_MESSAGE;
    }
    if (user.IsElsewhere()) AddressOf(user.address).moves.Use(double(told) / KEPT_BYTES_TOLD_IN_A_MOVE, now_);
    changedRooms_[room.info.name] = user.address;
}

// ---- Out of it

void RoomHall::Leave(User& user) {
    if (!user.room) return;
    Room& room = *user.room;
    user.room = nullptr;
    room.Forget(user, INT_MIN, INT_MAX);
    std::erase(room.users, &user);
    // Whoever is left pays: an address that has used up its share would keep the room full in the list.
    changedRooms_[room.info.name] = room.users.empty() ? user.address : room.users.front()->address;
    if (room.users.empty()) {
        if (user.IsElsewhere() && MayLog(user)) Log::Info("Room " + Quoted(room.info.name) + " closed");
        rooms_.erase(rooms_.find(room.info.name));
        return;
    }
    if (room.master == user.player.id) {  // first, so that somebody is in charge when the others hear of it
        room.master = room.users.front()->player.id;
        SayToAll(room, Told::Master, room.master);
    }
    SayToAll(room, Told::PlayerLeft, user.player.id);
}

// ---- The list

bool RoomHall::Room::MeasureListed(const Properties& changes) {
    bool isAnyListed = false;
    for (const auto& [name, value] : changes) {
        const auto found = listed.find(name);
        if (found == listed.end()) continue;
        found->second = Properties::BytesOf(name, value);
        isAnyListed = true;
    }
    return isAnyListed;
}

// It is made anew for each change, so what is too long to be shown isn't even looked at.
Bytes RoomHall::Room::Entry() const {
    if (!info.isVisible) return {};
    Properties shown;
    size_t bytes = 0;
    for (const auto& [name, more] : listed) {
        if (more == 0 || bytes + more > LISTED_PROPERTY_BYTES) continue;
        bytes += more;
        shown.insert(*info.properties.find(name));
    }
    return Wire::Write({info.name, info.isOpen, info.maxPlayers, users.size(), shown.AsValue()})
        .value_or(Bytes{});
}

// All rooms behind an address are taken together, or a restless one would use up what the others wait for.
void RoomHall::ListChanges() {
    std::vector<std::pair<Allowance*, double>> costs;
    std::erase_if(changedRooms_, [&](const auto& change) {
        const auto& [name, address] = change;
        Allowance* allowance = address.empty() ? nullptr : &AddressOf(address).listed;
        const auto found = rooms_.find(name);
        const Room* room = found == rooms_.end() ? nullptr : found->second.get();
        if (room && allowance && allowance->IsExceeded(now_)) return false;
        const Bytes entry = room ? room->Entry() : Bytes{};
        const auto listed = list_.find(name);
        if (listed == list_.end() ? entry.empty() : listed->second.entry == entry) return true;
        List(name, entry);
        if (allowance) costs.emplace_back(allowance, double(entry.size()));
        return true;
    });
    for (const auto& [allowance, bytes] : costs) allowance->Use(bytes, now_);
    if (std::exchange(admittedAsListed_, admitted_) != admitted_) ++lastChange_;
}

void RoomHall::List(const std::string& name, const Bytes& entry) {
    const auto listed = list_.try_emplace(name).first;
    changes_.erase(listed->second.change);
    listed->second = {entry, ++lastChange_};
    changes_[lastChange_] = listed;
    if (list_.size() > rooms_.size() + 2 * GONE_ROOMS) ForgetGoneRooms();
}

// The oldest ones, or everybody would need the list anew.
void RoomHall::ForgetGoneRooms() {
    size_t left = GONE_ROOMS;
    std::erase_if(changes_, [&](const auto& change) {
        const auto& [number, listed] = change;
        if (left == 0 || !listed->second.entry.empty()) return false;
        --left;
        lastForgotten_ = number;
        list_.erase(listed);
        return true;
    });
}

// As much as goes into one message.
RoomHall::News RoomHall::NewsSince(size_t change) const {
    constexpr size_t HEAD = 5;
    const bool isAnew = change < lastForgotten_;
    News news{.since = change, .upTo = lastChange_, .message = {}};
    Values entries, gone;
    size_t bytes = 0;
    auto next = changes_.upper_bound(isAnew ? 0 : change);
    for (; next != changes_.end() && bytes <= MESSAGE_BYTES / 2; ++next) {
        const auto& [name, listed] = *next->second;
        if (listed.entry.empty())
            gone.push_back(name);
        else
            entries.push_back(listed.entry);
        bytes += HEAD + name.size() + listed.entry.size();
    }
    const bool isAll = next == changes_.end();
    if (!isAll) news.upTo = std::prev(next)->first;
    news.message = *Wire::Write({Value(Told::Lobby), admitted_, isAnew, isAll, entries, gone});
    return news;
}

// The next ones when the last have arrived, and when it is his address's turn. `news` are those of the user
// before him, who mostly knows as much.
bool RoomHall::TellNews(User& user, News& news) {
    const size_t before = user.knows;
    while (user.knows != lastChange_ && user.line->Waiting() <= NEWS_UNDER_WAY) {
        Allowance* address = user.IsElsewhere() ? &AddressOf(user.address).news : nullptr;
        if (address && (address->IsExceeded(now_) || news_.IsExceeded(now_))) break;
        if (news.since != user.knows) news = NewsSince(user.knows);
        Send(user, news.message);
        user.knows = news.upTo;
        if (!address) continue;
        for (Allowance* each : {address, &news_})
            each->Use(double(news.message.size() + BYTES_BESIDE_A_MESSAGE), now_);
    }
    return user.knows != before;
}

void RoomHall::EnterLobby(User& user) {
    News news;
    TellNews(user, news);
}

// Who has waited longest is told first. What changes again in the meantime is only told once.
void RoomHall::TellLobby() {
    ListChanges();
    News news;
    auto next = users_.begin();
    for (size_t left = users_.size(); left > 0; --left) {
        User& user = *next++;
        const bool waitsForMove = user.postponed || user.knock;  // and keeps his place
        if (user.IsInLobby() && !waitsForMove && TellNews(user, news)) QueueUp(user);
    }
    RemoveDropped();
}
