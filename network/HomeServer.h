// The rooms of friends at home, who need no server: one of their games keeps them, and the others find it.
//
// Whoever looks for rooms is answered by all in which he would meet somebody, but not by who looks himself.
// So of two who look for each other one moves, and never both. He knocks wherever he is answered, and goes
// where he is let in: a machine that answers and lets nobody in keeps nobody from the others, or from his own
// rooms.
#pragma once

#include <string>

#include "engine/routine/Routine.h"
#include "engine/service/Knock.h"
#include "engine/service/hall/RoomProtocol.h"
#include "engine/service/hall/RoomSearch.h"

namespace HomeServer {
inline int port = ROOM_PORT;                                              // 0: any free one
inline std::vector<PrivateNetwork> (*Networks)() = &PrivateNetwork::All;  // where it looks

// Seconds. A newcomer looks for longer than others, and so finds who was looking himself when he came.
constexpr float NEWCOMER_LOOKS = 0.5f, OTHERS_LOOK = 0.2f;
Routine Find(std::unique_ptr<Rooms::Knock>& friends, float seconds);  // none when nobody lets this game in
bool IsAlone();  // in the lobby of such rooms: time to look again

// Starts a server in a thread until the program ends, unless this machine has one already. Returns the
// address.
std::string Provide();
}  // namespace HomeServer
