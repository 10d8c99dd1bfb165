// The list of rooms, and the ways into a room and out of it.
#include <algorithm>
#include <climits>
#include <utility>

#include "engine/log/Log.h"
#include "engine/service/Printable.h"
#include "engine/service/hall/HallRecords.h"
#include "engine/service/hall/Packing.h"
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
    // What he had in an earlier room has to go first: Change writes only the names it is given,
    // and the byte count below is right for a table that was empty.
    user.player.properties.clear();
    user.player.properties.Change(*properties);
    user.propertyBytes = properties->Bytes();
    return true;
}

// False is for a request that can't be read or goes beyond a limit. A misstep or a refusal is
// dealt with in here and gives true.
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
    // 0 stands for a property that the room hasn't got. MeasureListed fills in the others, and
    // Entry looks up only those whose size isn't 0.
    for (const std::string& name : listed) room->listed[name] = 0;
    room->MeasureListed(*properties);

    // Numbers go on from the last one given and past names that are taken: after #4, with a #5
    // already there, the room becomes #6.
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
    // Silent guests count too. With maxPlayers 0 only places sets a bound, since a room that can
    // be found has at least one user.
    auto isFull = [&] {
        return int(room->users.size()) == room->info.maxPlayers || room->users.size() >= places;
    };
    RoomError error = RoomError::None;
    // The missing room is ruled out first, as the later tests look into it. Players' numbers are
    // never given twice, so after VISITS entries a room takes nobody more.
    if (!room)
        error = RoomError::NotFound;
    else if (!room->info.isOpen || room->lastId >= VISITS)
        error = RoomError::Closed;
    else if (std::ranges::any_of(room->users, [](User* each) { return each->hasSpoken && each->IsBehind(); }))
        error = RoomError::Closed;  // who flooded it may be back for more
    else if (isFull() && !WhoGivesWay(*room))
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
        // The room is remembered by name, not by pointer, because it may close before the answer
        // comes. CheckProof looks it up again and repeats all the tests.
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
    // Taken out before anything is decided, so each challenge is good for one checked answer.
    // After a refusal the user may join again and gets a new one.
    const User::Knock knock = std::move(*user.knock);
    user.knock.reset();
    Room* room = FindRoomToJoin(user, knock.room);
    if (!room) return;
    if (RoomPassword::Opens(room->lock, knock.challenge, *knock.proof))
        return Enter(user, *room, /*created=*/false);
    if (user.IsElsewhere()) AddressOf(user.address).nextTry = now_ + SECONDS_AFTER_WRONG_PASSWORD;
    Say(user, Told::Refused, /*wasToBeCreated=*/false, RoomError::WrongPassword);
}

// A guest whose line fell silent as he came keeps nobody out. Each address has the time for a first word only
// once, or its machines could take turns.
RoomHall::User* RoomHall::WhoGivesWay(const Room& room) const {
    User* silent = room.FirstWho(/*hasSpoken=*/false);
    return silent && now_ > silent->hasToSpeakBy ? silent : nullptr;
}

void RoomHall::Enter(User& user, Room& room, bool created) {
    // This happens at every entry, even when places are left. The guest has never spoken, so Leave
    // stops early for him and can't close the room that is being entered.
    if (User* silent = WhoGivesWay(room)) ShowOut(*silent, RoomError::Full);
    user.knock.reset();
    // The first player gets 1, which leaves 0 to mean the room itself in Change. Rising numbers
    // also keep users sorted by id.
    user.player.id = ++room.lastId;
    user.room = &room;
    room.users.push_back(&user);
    // A time that is already there stays. If guests had 10 seconds, two from one address who come
    // at 100 and 103 would both have until 110.
    user.hasToSpeakBy = room.hasToSpeakBy.try_emplace(user.address, now_ + SECONDS_TO_SPEAK).first->second;
    if (created) {
        room.master = user.player.id;
        Introduce(user);
    }
    Values players;
    for (User* other : room.users)
        if (other->hasSpoken || other == &user)
            players.push_back(
                Values{other->player.id, other->player.name, other->player.properties.AsValue()});
    Say(user, Told::Joined, created, user.player.id, room.master, room.info.name, room.info.maxPlayers,
        room.info.properties.AsValue(), players);
    // A short request can bring a long history, so the bytes told are charged to the address as
    // moves.
    size_t told = 0;
    for (const Room::Kept& kept : room.kept) {
        Say(user, Told::Message, kept.from->player.id, kept.message);
        told += kept.message.size() + BYTES_BESIDE_A_MESSAGE;
    }
    if (user.IsElsewhere()) AddressOf(user.address).moves.Use(double(told) / KEPT_BYTES_TOLD_IN_A_MOVE, now_);
}

void RoomHall::Introduce(User& user) {
    Room& room = *user.room;
    for (User* other : room.users)
        if (other != &user)
            Say(*other, Told::PlayerCame, user.player.id, user.player.name, user.player.properties.AsValue());
    user.hasSpoken = true;
    room.hasToSpeakBy.clear();
    changedRooms_[room.info.name] = user.address;
}

// ---- Out of it

void RoomHall::Leave(User& user) {
    if (!user.room) return;
    Room& room = *user.room;
    user.room = nullptr;
    // All numbers are covered: a kept message points to its sender, and Enter reads his id through
    // that pointer.
    room.Forget(user, INT_MIN, INT_MAX);
    std::erase(room.users, &user);
    // The others were never told of a guest who hasn't spoken, nor was he counted in the list or
    // made master, so there is nothing to take back.
    if (!std::exchange(user.hasSpoken, false)) return;
    const User* next = room.FirstWho(/*hasSpoken=*/true);
    // Whoever is left pays: an address that has used up its share would keep the room full in the list.
    changedRooms_[room.info.name] = next ? next->address : user.address;
    // Silent guests can't keep a room open. Each ShowOut comes back to Leave, which takes one from
    // users and returns early, so the loop ends and the room is erased just once, below.
    if (!next) {
        while (!room.users.empty()) ShowOut(*room.users.back(), RoomError::NotFound);
        if (user.IsElsewhere() && MayLog(user)) Log::Info("Room " + Quoted(room.info.name) + " closed");
        rooms_.erase(rooms_.find(room.info.name));
        return;
    }
    if (room.master == user.player.id) {  // first, so that somebody is in charge when the others hear of it
        room.master = next->player.id;
        SayToAll(room, Told::Master, room.master);
    }
    SayToAll(room, Told::PlayerLeft, user.player.id);
}

void RoomHall::ShowOut(User& user, RoomError why) {
    // Has to come first: a user counts as in the lobby only without a room, and the others' news
    // of his going then passes him by.
    Leave(user);
    Say(user, Told::Left);
    if (why != RoomError::None) Say(user, Told::Refused, /*wasToBeCreated=*/false, why);
    EnterLobby(user);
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
    size_t bytes = info.name.size();
    for (const auto& [name, more] : listed) {
        // What doesn't fit is passed over, and a shorter one may still get in: with a limit of
        // 100, a name of 10 and properties of 60, 50 and 20, the first and last are shown, 90 in
        // all.
        if (more == 0 || bytes + more > LISTED_BYTES) continue;
        bytes += more;
        shown.insert(*info.properties.find(name));
    }
    const auto players = std::ranges::count(users, true, &User::hasSpoken);
    return Wire::Write({info.name, info.isOpen, info.maxPlayers, players, shown.AsValue()}).value_or(Bytes{});
}

// Where an address has changed more than it may, its rooms take turns, and a new one comes first.
void RoomHall::ListChanges() {
    std::vector<std::pair<size_t, std::string>> changed;
    for (const auto& [name, address] : changedRooms_) {
        const auto listed = placeOf_.find(name);
        changed.emplace_back(listed == placeOf_.end() ? 0 : list_[listed->second].change, name);
    }
    std::ranges::sort(changed);
    for (const auto& [lastChange, name] : changed) {
        const auto change = changedRooms_.find(name);
        const auto found = rooms_.find(name);
        const Room* room = found == rooms_.end() ? nullptr : found->second.get();
        Allowance* allowance = change->second.empty() ? nullptr : &AddressOf(change->second).listed;
        // The room stays in changedRooms_ for the next call, which lists only its latest state. A
        // room that has closed is never held back.
        if (room && allowance && allowance->IsExceeded(now_)) continue;
        const Bytes entry = room ? room->Entry() : Bytes{};
        if (List(name, entry) && allowance) allowance->Use(double(entry.size()), now_);
        changedRooms_.erase(change);
    }
    // This number goes out with the news. Without a new change number nobody would be sent it
    // while the rooms stay as they are.
    if (std::exchange(admittedAsListed_, admitted_) != admitted_) ++lastChange_;
}

// False when nothing has changed.
bool RoomHall::List(const std::string& name, const Bytes& entry) {
    auto listed = placeOf_.find(name);
    if (listed == placeOf_.end()) {
        if (entry.empty()) return false;
        // Users are told of rooms by place, so an emptied one is filled again and the others don't
        // move. With three places, all taken, the new index is 3, which the emplace_back below
        // provides.
        const auto free = std::ranges::find_if(list_, [](const Place& place) { return place.entry.empty(); });
        listed = placeOf_.emplace(name, free - list_.begin()).first;
        if (free == list_.end()) list_.emplace_back();
    }
    Place& place = list_[listed->second];
    if (place.entry == entry) return false;
    // An emptied place gets a change number too, or those who have seen the room wouldn't learn
    // that it is gone.
    place = {entry, ++lastChange_};
    if (entry.empty()) placeOf_.erase(listed);
    return true;
}

const RoomHall::News& RoomHall::NewsSince(size_t change) {
    constexpr size_t HEADS = 10;  // of a place and its entry
    // All who know equally much share one message. It is right only until the list changes, so
    // TellLobby empties news_ after ListChanges.
    const auto [found, isNew] = news_.try_emplace(change);
    News& news = found->second;
    if (!isNew) return news;
    std::vector<size_t> changed;
    for (size_t place = 0; place < list_.size(); ++place)
        if (list_[place].change > change && (change > 0 || !list_[place].entry.empty()))
            changed.push_back(place);
    std::ranges::sort(changed, {}, [&](size_t place) { return list_[place].change; });
    Values places, entries;
    size_t bytes = 0;
    for (const size_t place : changed) {
        // Tested before adding, so even an entry beyond the limit goes out and each message brings
        // the user further.
        if (bytes > NEWS_BYTES_OF_A_MESSAGE) break;
        places.push_back(place);
        entries.push_back(list_[place].entry);
        bytes += HEADS + list_[place].entry.size();
    }
    const bool isAll = places.size() == changed.size();
    // The places are sorted by change, so a cut message is complete up to its last one: of changes
    // 4, 7 and 9, with room for two, upTo is 7 and the next message brings 9. A full one takes
    // lastChange_, which may be higher than any place's.
    news.upTo = isAll ? lastChange_ : list_[changed[places.size() - 1]].change;
    news.message =
        *Wire::Write({Told::Lobby, admittedAsListed_, isAll, Pack(*Wire::Write({places, entries}))});
    return news;
}

// The next ones when the last have arrived, or an answer would wait behind them, and when it is his address's
// turn.
bool RoomHall::TellNews(User& user) {
    const size_t before = user.knows, underWay = user.isNewInLobby ? NEWS_UNDER_WAY : 0;
    while (user.knows != lastChange_ && user.line->Waiting() <= underWay) {
        Allowance* address = user.IsElsewhere() ? &AddressOf(user.address).news : nullptr;
        // Both must have something left, the address's own allowance and the one that all
        // addresses share. The rest waits for a later round.
        if (address && (address->IsExceeded(now_) || newsLeft_.IsExceeded(now_))) break;
        const News& news = NewsSince(user.knows);
        Send(user, news.message);
        user.knows = news.upTo;
        if (!address) continue;
        for (Allowance* each : {address, &newsLeft_})
            each->Use(double(news.message.size() + BYTES_BESIDE_A_MESSAGE), now_);
    }
    if (user.knows == lastChange_) user.isNewInLobby = false;
    return user.knows != before;
}

void RoomHall::EnterLobby(User& user) {
    user.isNewInLobby = true;
    QueueUp(user, HEAD_START_OF_NEWCOMERS);
    TellNews(user);
}

// Who has waited longest comes first, until he knows all. What changes again in the meantime is only told
// once.
void RoomHall::TellLobby() {
    ListChanges();
    news_.clear();
    auto next = users_.begin();
    // The count is fixed beforehand and next moves on first, because QueueUp may give this user
    // another place in the list being walked.
    for (size_t left = users_.size(); left > 0; --left) {
        User& user = *next++;
        const bool waitsForMove = user.postponed || user.knock;  // and keeps his place
        if (user.IsInLobby() && !waitsForMove && TellNews(user) && user.knows == lastChange_) QueueUp(user);
    }
    RemoveDropped();
}
