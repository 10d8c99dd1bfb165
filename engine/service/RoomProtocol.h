// What machines and the hall say to each other: lists of values that begin with one of these.
#pragma once

// From a machine to the hall.
enum class Ask {
    Enter,       // game version, authentication
    Create,      // name, visible, open, most players, properties, names of the listed ones, own name, own
                 // properties
    Join,        // name, own name, own properties
    Leave,       //
    Name,        // own name
    Master,      // player
    Properties,  // whose (a player; 0: the room's), changes, only if these still hold
    Tell,    // to whom, keep for later players under this number (0: don't; below 0: in place of the last),
             // bytes
    Forget,  // number, above 0: what is kept under it and under the same below 0
};

// From the hall to a machine.
enum class Told {
    Welcome,     //
    TurnedAway,  // RoomError, text
    Lobby,       // number of users, rooms
    Joined,      // did it create it, own id, master, name, most players, properties, players
    Refused,     // was it to be created, RoomError
    Left,        //
    PlayerCame,  // id, name, properties
    PlayerLeft,  // id
    PlayerName,  // id, name
    Master,      // id
    Properties,  // by whom (0: nobody has them yet), whose, changes
    Message,     // from whom, bytes
};

// A player's id, which begins at 1, or one of these.
enum Whom { ToOthers = 0, ToAll = -1, ToMaster = -2 };

// From machine to machine, inside Tell.
enum class Note {
    Call,     // view, method, arguments
    Spawn,    // first view, template, position
    Destroy,  // view
    Owner,    // view, player
    State,    // view, number of the component, its values
};
