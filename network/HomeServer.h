// The rooms of friends at home, who need no server: one of their games keeps them, and the others find it.
//
// Who looks for rooms is answered by all in which he would meet somebody who doesn't look himself. So when
// two look for each other, one moves, and never both.
#pragma once

#include <string>

#include "engine/routine/Routine.h"
#include "engine/service/hall/RoomProtocol.h"

namespace HomeServer {
inline int port = ROOM_PORT;  // 0: any free one

Routine Find(std::string& address);  // leaves it empty when nobody answers

// Starts a server in a thread until the program ends, unless this machine has one already. Returns the
// address.
std::string Provide();
bool IsAlone();  // this game, in the lobby of its own rooms
}  // namespace HomeServer
