// The rooms of friends at home, who need no server: one of their games keeps them, and the others find it.
//
// Whoever looks for rooms is answered by all in which he would meet somebody, but not by who looks himself.
// So of two who look for each other one moves, and never both.
#pragma once

#include <string>

#include "engine/routine/Routine.h"
#include "engine/service/hall/RoomProtocol.h"

namespace HomeServer {
inline int port = ROOM_PORT;  // 0: any free one

// Seconds. A newcomer looks for longer than others, and so finds who was looking himself when he came.
constexpr float NEWCOMER_LOOKS = 0.5f, OTHERS_LOOK = 0.2f;
Routine Find(std::string& address, float seconds);  // leaves it empty when nobody answers
bool IsAlone();                                     // in the lobby of such rooms: time to look again

// Starts a server in a thread until the program ends, unless this machine has one already. Returns the
// address.
std::string Provide();
}  // namespace HomeServer
