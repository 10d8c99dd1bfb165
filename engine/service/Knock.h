#pragma once

#include "engine/service/Rooms.h"

namespace Rooms {
// Asks another service to let this machine in, which stays where it is meanwhile.
class Knock {
public:
    explicit Knock(const Settings& settings);
    ~Knock();
    State Answer();  // ask in each frame. Connected: it is let in; Disconnected: it won't be

private:
    friend void Enter(Knock& knock);
    Settings settings_;
    std::unique_ptr<RoomLink> link_;
    State answer_ = State::Connecting;
};
void Enter(Knock& knock);  // there, and out of the service that it was in
}  // namespace Rooms
