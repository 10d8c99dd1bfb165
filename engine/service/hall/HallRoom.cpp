// What the players of a room may do in it.
#include <algorithm>

#include "engine/service/hall/HallRecords.h"

using namespace RoomLimits;

// ---- Properties

std::optional<Properties> ReadProperties(ValueStream& in, size_t mostBytes) {
    Value value;
    // The size is taken before a table is built, so nothing is built from an oversized value. An
    // empty list is fine and gives an empty table.
    if (!in.Read(value) || Wire::SizeOf(value) > mostBytes) return {};
    const auto* list = std::get_if<Values>(&value.data);
    if (!list || !std::ranges::all_of(*list, &Properties::CanHold)) return {};
    return Properties::From(value);
}

bool RoomHall::Change(User& user, ValueStream& in) {
    int whose = 0;
    in.Read(whose);
    const auto changes = ReadProperties(in, ROOM_PROPERTY_BYTES);
    const auto expected = ReadProperties(in, ROOM_PROPERTY_BYTES);
    if (!changes || !expected) return false;
    Charge(user, double(changes->size() + expected->size()));  // also where they arrive
    Room& room = *user.room;
    User* owner = room.Find(whose);
    if (whose != 0 && !owner) return true;  // has just left
    Properties& table = owner ? owner->player.properties : room.info.properties;
    size_t& bytes = owner ? owner->propertyBytes : room.propertyBytes;
    const int by = user.player.id;
    const bool isMaster = by == room.master, isTakenForGranted = expected->empty();

    // He is first told his own change as if it had been made, then what the table really holds
    // under those names, so he ends with what the others have. Nobody else hears of it.
    if (owner && owner != &user && !isMaster) {
        Misstep(user, "only the master changes another player");
        if (isTakenForGranted)
            Say(user, Told::Properties, by, /*takenForGranted=*/true, whose, changes->AsValue());
        Say(user, Told::Properties, whose, /*takenForGranted=*/false, whose, table.Named(*changes).AsValue());
        return true;
    }
    // This settles races: when two players both want to turn a 5 into a 6 and expect the 5, the
    // second finds a 6 and his change is dropped.
    if (!table.Holds(*expected)) return true;

    // Only what changes is counted: a full table takes long, and anybody may change it many times a second.
    const size_t most = owner ? PLAYER_PROPERTY_BYTES : ROOM_PROPERTY_BYTES / (isMaster ? 1 : 2);
    // The old bytes of the named properties go out and the new ones come in: 300 bytes with 40
    // replaced by 60 make 320.
    const size_t changed = bytes - table.Named(*changes).Bytes() + changes->Bytes();
    // A table above the limit may still shrink. If a room's limit were 1000, a player who isn't
    // its master could bring 700 down to 650, but not up to 710.
    if (changed > most && changed > bytes) return false;
    bytes = changed;
    table.Change(*changes);
    SayToAll(room, Told::Properties, by, isTakenForGranted, whose, changes->AsValue());
    if (!owner && room.MeasureListed(*changes)) changedRooms_[room.info.name] = user.address;
    return true;
}

// ---- Messages

RoomHall::User* RoomHall::Room::Find(int player) const {
    // A silent guest isn't found, so the others can't change his properties or make him master
    // before he is introduced.
    const auto found =
        std::ranges::find_if(users, [&](User* user) { return user->hasSpoken && user->player.id == player; });
    return found == users.end() ? nullptr : *found;
}

RoomHall::User* RoomHall::Room::FirstWho(bool hasSpoken) const {
    const auto found = std::ranges::find(users, hasSpoken, &User::hasSpoken);
    return found == users.end() ? nullptr : *found;
}

void RoomHall::Room::Keep(User& from, int number, Bytes message) {
    from.keptBytes += message.size();
    ++from.keptMessages;
    kept.push_back({&from, std::move(message)});
    // Iterators of a std::list stay valid while other elements come and go, so the index may hold
    // them.
    keptUnder.emplace(std::pair(&from, number), std::prev(kept.end()));
}

void RoomHall::Room::Forget(const User& from, int firstNumber, int lastNumber) {
    // The index is sorted by sender, then number, so one sender's messages lie together. Both ends
    // are included, and the same number twice means just that one.
    const auto first = keptUnder.lower_bound({&from, firstNumber}),
               end = keptUnder.upper_bound({&from, lastNumber});
    for (auto each = first; each != end; ++each) {
        const auto message = each->second;
        message->from->keptBytes -= message->message.size();
        --message->from->keptMessages;
        kept.erase(message);
    }
    keptUnder.erase(first, end);
}

bool RoomHall::Pass(User& user, ValueStream& in) {
    int whom, number;
    Bytes message;
    if (!in.Read(whom, number, message)) return false;
    Room& room = *user.room;
    if (whom == ToMaster) whom = room.master;
    Values values(3);  // in braces, the message would be copied once more
    values[0] = Told::Message;
    values[1] = user.player.id;
    values[2] = message;
    const Bytes stamped = *Wire::Write(values);
    for (User* other : room.users)
        if (whom == ToAll || whom == other->player.id || (whom == ToOthers && other != &user))
            Send(*other, stamped);
    if (number == 0) return true;

    // Under a negative number only the latest message is kept, under a positive one they pile up:
    // three sent with 5 all stay, of three with -5 just the last.
    if (number < 0) room.Forget(user, number, number);
    room.Keep(user, number, std::move(message));
    if (user.keptBytes > KEPT_BYTES || user.keptMessages > KEPT_MESSAGES) Drop(user, "too much to keep");
    return true;
}

// ---- Requests

bool RoomHall::AnswerInRoom(User& user, Ask ask, ValueStream& in) {
    switch (ask) {
        case Ask::Here:
            return true;
        case Ask::Tell:
            return Pass(user, in);
        case Ask::Properties:
            return Change(user, in);
        case Ask::Forget: {
            int number;
            // One number clears both kinds, those that pile up and those that replace each other.
            // As it isn't negative, turning its sign can't overflow.
            if (!in.Read(number) || number < 0) return false;
            user.room->Forget(user, number, number);
            user.room->Forget(user, -number, -number);
            return true;
        }
        case Ask::Leave:
            ShowOut(user);
            return true;
        default:
            if (user.player.id == user.room->master) return AnswerMaster(user, ask, in);
            Misstep(user, "it is not the master");
            return true;
    }
}

bool RoomHall::AnswerMaster(User& user, Ask ask, ValueStream& in) {
    Room& room = *user.room;
    if (ask != Ask::Master) {
        changedRooms_[room.info.name] = user.address;
        return in.Read(ask == Ask::Open ? room.info.isOpen : room.info.isVisible);
    }
    int player;
    if (!in.Read(player)) return false;
    // The player named may have left in the meantime, which is no misstep. Find also passes over
    // guests who haven't spoken, so a master is known to all.
    if (player == room.master || !room.Find(player)) return true;
    room.master = player;
    SayToAll(room, Told::Master, player);
    return true;
}
