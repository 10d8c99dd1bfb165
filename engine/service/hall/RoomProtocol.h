// What machines and the hall say to each other: lists of values that begin with one of these.
#pragma once

constexpr int ROOM_PROTOCOL = 5;  // goes up with every change of this file or of the game's records
constexpr int ROOM_PORT = 27415;  // where a server listens unless it is told otherwise

// From a machine to the hall.
enum class Ask {
    Enter,   // protocol, application, game version, authentication
    Create,  // name, visible, open, most players, properties, names of the listed ones, lock (RoomPassword.h;
             // empty: none), own name, own properties
    Join,    // name, own name, own properties
    Prove,   // the signature of the challenge
    Here,    // the first word in a room, as soon as it has joined: until then, its seat isn't its own
    Leave,   //
    Name,    // own name
    Master,  // player
    Open,    // may others join?
    Visible,     // is the room listed?
    Properties,  // whose (a player; 0: the room's), changes, only if these still hold
    Tell,    // to whom, keep for later players under this number (0: don't; below 0: in place of its last),
             // bytes
    Forget,  // number, above 0: what it has kept under it and under the same below 0
};

// From the hall to a machine.
enum class Told {
    Welcome,     //
    TurnedAway,  // RoomError, text
    Lobby,      // number of users, is this all for now, and packed: places of the list that have changed, and
                // the room that is now in each (as bytes; empty: none)
    Challenge,  // bytes to sign: the room has a password
    Joined,     // did it create it, own id, master, name, most players, properties, players
    Refused,    // was it to be created, RoomError
    Left,       //
    PlayerCame,  // id, name, properties
    PlayerLeft,  // id
    PlayerName,  // id, name
    Master,      // id
    Properties,  // by whom, has that player taken them for granted, whose, changes
    Message,     // from whom, bytes
};

// A player's id, which begins at 1, or one of these.
enum Whom { ToOthers = 0, ToAll = -1, ToMaster = -2 };

// From machine to machine, inside Tell.
enum class Note {
    Call,     // view, method, arguments
    Spawn,    // first view, template, position
    Destroy,  // view
    Owner,    // view, player, has the sender taken it for granted
    State,    // view, number of the component, its values
};
