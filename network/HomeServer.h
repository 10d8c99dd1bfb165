// The room server that the game runs itself when it knows of no other, so that friends at home need nothing.
#pragma once

#include <string>

#include "engine/service/hall/RoomProtocol.h"

namespace HomeServer {
inline int port = ROOM_PORT;  // 0: any free one

// Starts it in a thread until the program ends, unless this machine has a server already. Returns the
// address.
std::string Provide();
}  // namespace HomeServer
