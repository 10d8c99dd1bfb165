#pragma once

#include "engine/service/Bytes.h"
#include "engine/service/Rooms.h"

namespace Rooms {
// Asks another service to let this machine in, which stays where it is meanwhile.
class Knock {
public:
    explicit Knock(const Settings& settings);
    ~Knock();
    State Answer();  // ask in each frame. Connected: it has heard of the lobby there; Disconnected: it won't

private:
    friend void Enter(Knock& knock);
    Settings settings_;
    std::unique_ptr<RoomLink> link_;
    State answer_ = State::Connecting;
    bool isWelcome_ = false;
    Bytes news_;  // the lobby's first ones
};
void Enter(Knock& knock);  // there, and out of the service that it was in
}  // namespace Rooms
