// How connections begin. Anybody can write any sender on a packet: so who asks for a connection is first sent
// a number, his ticket, and gets a place when he asks again with that. Nobody takes a place in another's
// name, or makes the server send him more than a little.
#pragma once

#include <array>

#include "engine/service/hall/PacketForm.h"

class Tickets {
public:
    Tickets();
    // Of what has just come. Who has none that is valid gets a new one.
    bool IsIn(const PacketForm::Request& request, const ENetHost& host, double seconds) const;

    // The other end, for what a server has just sent. False when that is no ticket.
    static bool Take(ENetHost& host);

private:
    enet_uint32 For(const ENetAddress& address, int period) const;

    std::array<uint8_t, 16> key_;
};
