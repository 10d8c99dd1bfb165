// What the hall knows of its users and rooms. Only for the hall's own files.
#pragma once

#include "engine/service/hall/Allowance.h"
#include "engine/service/hall/RoomHall.h"
#include "engine/service/hall/RoomLimits.h"

// Outlives the machines behind it, until it has saved up everything again.
struct RoomHall::Address {
    Allowance moves, listed, news, logged;
    double nextTry = 0;  // of a password

    explicit Address(double size)
        : moves(RoomLimits::MOVES_A_SECOND * size, RoomLimits::MOVES_SAVED * size),
          listed(RoomLimits::LISTED_BYTES_A_SECOND * size, RoomLimits::LISTED_BYTES_SAVED * size),
          news(RoomLimits::NEWS_BYTES_OF_AN_ADDRESS * size, 4 * RoomLimits::NEWS_BYTES_OF_AN_ADDRESS * size),
          logged(RoomLimits::LOG_LINES_A_SECOND * size, RoomLimits::LOG_LINES_SAVED * size) {}

    bool IsForgotten(double now) const {
        return moves.IsFull(now) && listed.IsFull(now) && news.IsFull(now) && logged.IsFull(now) &&
               nextTry <= now;
    }
};

struct RoomHall::User {
    Line* line = nullptr;
    std::string address;  // empty: within this program
    std::list<User>::iterator place;
    double came = 0, waitsSince = 0;
    bool isAdmitted = false, isDropped = false;
    std::optional<Bytes> postponed;  // a move that its address may not make yet

    Allowance pace{RoomLimits::MESSAGES_A_SECOND,
                   RoomLimits::MESSAGES_A_SECOND* RoomLimits::SECONDS_OF_SILENCE};
    Allowance volume{RoomLimits::FIGHT_BYTES_A_SECOND, RoomLimits::FLOOD_BYTES};

    size_t knows = 0;           // the last change of the list that it has been told
    bool isNewInLobby = false;  // until it has been told all

    // At the door of a room with a password.
    struct Knock {
        std::string room;
        Bytes challenge;
        std::optional<Bytes> proof;
    };
    std::optional<Knock> knock;

    Room* room = nullptr;
    bool hasSpoken = false;   // in its room. Until then the others there don't know of it
    double hasToSpeakBy = 0;  // or it gives way to who comes next
    RoomPlayer player;
    size_t propertyBytes = 0;
    size_t keptBytes = 0, keptMessages = 0;

    bool IsInLobby() const { return isAdmitted && !room; }
    bool IsElsewhere() const { return !address.empty(); }
    bool IsBehind() const { return line->Waiting() > RoomLimits::BEHIND_BYTES; }
};

struct RoomHall::Room {
    RoomInfo info;
    size_t propertyBytes = 0;
    std::map<std::string, size_t> listed;  // names of properties, and the bytes of each
    Bytes lock;
    std::vector<User*> users;  // by id
    // By address: its guests have that time only once, or neighbours could take turns in silence.
    std::map<std::string, double> hasToSpeakBy;
    int lastId = 0;
    int master = 0;

    struct Kept {
        User* from;
        Bytes message;
    };
    std::list<Kept> kept;  // for those who come later
    std::multimap<std::pair<const User*, int>, std::list<Kept>::iterator> keptUnder;  // by number

    User* Find(int player) const;
    User* FirstWho(bool hasSpoken) const;
    void Keep(User& from, int number, Bytes message);
    void Forget(const User& from, int firstNumber, int lastNumber);
    bool MeasureListed(const Properties& changes);  // false when none of them is listed
    Bytes Entry() const;                            // in the list; empty while it is hidden
};

template<class... T>
void RoomHall::Say(User& user, Told told, const T&... values) {
    if (auto bytes = Wire::Write({Value(told), Value(values)...})) Send(user, *bytes);
}

template<class... T>
void RoomHall::SayToAll(Room& room, Told told, const T&... values) {
    if (auto bytes = Wire::Write({Value(told), Value(values)...}))
        for (User* user : room.users) Send(*user, *bytes);
}

// None when they take more bytes than that, or aren't plain values.
std::optional<Properties> ReadProperties(ValueStream& in, size_t mostBytes);
