// How much one machine may ask of the room service, or of the other machine. The game itself stays far below.
#pragma once

#include <cstddef>

namespace RoomLimits {
// ---- The line
constexpr int PEERS = 4095;              // all that one ENet host can have
constexpr int PEERS_OF_AN_ADDRESS = 32;  // each is in one room at most, so this bounds its rooms too
constexpr int HALF_OPEN_OF_AN_ADDRESS = 16;
constexpr double SECONDS_TO_CONNECT = 3;
constexpr size_t MESSAGE_BYTES = 64 << 10;
constexpr size_t QUEUE_BYTES = 4 << 20;         // waiting for one machine to take them
constexpr size_t UNORDERED_BYTES = 256 << 10;   // held by the server until what was sent before them is there
constexpr int UNORDERED_MESSAGES = 600;         // the same, and how far a sender runs ahead
constexpr size_t BEHIND_BYTES = 256 << 10;      // with more waiting, a machine is spared what can wait
constexpr size_t BYTES_BESIDE_A_MESSAGE = 144;  // what a queue needs for each; many small ones count too
constexpr double SECONDS_TO_ENTER = 10;
constexpr double SECONDS_OF_SILENCE = 20;  // a slow phone may load a stage for that long
constexpr double SECONDS_UNDER_WAY = 30;   // until one arrives: the same, and more tries on a bad line

// ---- The pace. What wasn't used is saved up for as long as a line may be silent.
constexpr double MESSAGES_A_SECOND = 1500;
constexpr size_t BYTES_COUNTED_AS_A_MESSAGE = 256;
constexpr double COST_OF_MISSTEP = 500;  // in messages: a request out of turn, which can happen to anybody
// Who is that far beyond the fullest fight is to blame when the other's queue fills up.
constexpr double FIGHT_BYTES_A_SECOND = 150 << 10, FLOOD_BYTES = 512 << 10;
// What one machine says in answer to another counts towards its own pace, so the other mustn't use that up.
constexpr double ANSWERS_A_SECOND = 200;

// ---- The server's time, in seconds of each second. What ENet and the hall do for a line is measured.
// While all together take no more than this, everybody is heard: a slow machine with a few rooms punishes
// nobody. Beyond it, a line needs something left of its own share or of its address's.
constexpr double TIME_OF_ALL = 0.15, TIME_OF_ADDRESS = 0.008, TIME_OF_LINE = 0.0003;
constexpr double LONGEST_TIME_CHARGED = 0.0005;  // at once: another program may have had the processor

// ---- All machines behind one address together. Coming again gives it no more.
constexpr double SECONDS_AFTER_WRONG_PASSWORD = 1;
constexpr double LINE_BYTES_A_SECOND = 1 << 20;
constexpr double ARRIVALS_A_SECOND = 4, ARRIVALS_SAVED = 64;  // further ones wait
constexpr double SHARE_OF_LINE = 64 << 10;  // a second: each connection's own, whatever its neighbours send
constexpr double FLOOD_OF_LINE = 12 << 20;  // who by himself sends that much more than all may, goes
// What got lost is sent again, also to who only says so.
constexpr double REPEATED_BYTES_A_SECOND = 160 << 10, REPEATED_BYTES_SAVED = 64 << 10;
constexpr double SHARE_OF_REPEATS = 4 << 10;  // a second: each connection's own
constexpr size_t QUEUE_BYTES_OF_AN_ADDRESS = 16 << 20;
constexpr size_t SHARE_OF_QUEUES = 512 << 10;            // each connection's own: 20 seconds of a fight
constexpr double MOVES_A_SECOND = 2, MOVES_SAVED = 128;  // into the hall or into a room; further ones wait
constexpr double KEPT_BYTES_TOLD_IN_A_MOVE = 8 << 10;    // for more, entering a room counts several times
constexpr double LISTED_BYTES_A_SECOND = 256,
                 LISTED_BYTES_SAVED = 4 << 10;  // 32 players in their rooms; later changes are gathered
constexpr double NEWS_BYTES_OF_AN_ADDRESS = 64 << 10;  // a second, of the list; later ones are gathered too
constexpr double LOG_LINES_A_SECOND = 1, LOG_LINES_SAVED = 100;

// ---- All together
// Held by the server for them. Beyond it, who has most goes first, but nobody who has little: that much
// gathers for everybody while the server's own line is out for some seconds.
constexpr size_t BYTES_OF_ALL = 128 << 20, LITTLE_OF_THEM = 256 << 10;

// Told by the server of its rooms: a share of its line.
constexpr double NEWS_BYTES_A_SECOND = 2 << 20, NEWS_BYTES_SAVED = 256 << 10;
constexpr size_t NEWS_BYTES_OF_A_MESSAGE = 16 << 10;  // before it is packed
constexpr double HEAD_START_OF_NEWCOMERS = 10;        // in seconds of waiting: they know no room yet
// To who has just come into the lobby. Everybody else gets the next message when the last has arrived.
constexpr size_t NEWS_UNDER_WAY = 12 << 10;

// ---- A room
constexpr int PLAYERS = 8;              // that a machine puts up with
constexpr int SERVED_PLAYERS = 2;       // the game seats no more
constexpr double SECONDS_TO_SPEAK = 8;  // for a new guest: a slow line brings news before the answer
constexpr int VISITS = 16000;           // a player's id is a part of its objects' numbers
constexpr size_t NAME_BYTES = 128;
constexpr size_t PLAYER_PROPERTY_BYTES = 4 << 10;
constexpr size_t ROOM_PROPERTY_BYTES = 16 << 10;  // only the master may fill more than half
constexpr size_t LISTED_NAMES = 24;
constexpr size_t LISTED_BYTES = 320;      // with its name; what doesn't fit any more stays out of the list
constexpr size_t ENTRY_BYTES = 2 << 10;   // of the list, that a machine puts up with
constexpr size_t KEPT_BYTES = 256 << 10;  // of one player, for those who come later
constexpr size_t KEPT_MESSAGES = 2048;
// Spawned by one player and still there. A guest's may fall to the master, who then has to tell their states.
constexpr int VIEWS_OF_MASTER = 512, VIEWS_OF_GUEST = 48;
constexpr int VIEWS = 1024;  // of all players, also of those who have left
}  // namespace RoomLimits
