// What comes to a server's port, before ENet sees it. Anybody can send anything under any address.
#pragma once

#include <enet/enet.h>

#include <unordered_map>

#include "engine/service/hall/Allowance.h"
#include "engine/service/hall/RoomLimits.h"
#include "engine/service/hall/Tickets.h"

class Door {
public:
    double addressSize = 1;  // as the hall's

    bool LetsIn(ENetHost& host);                                 // a packet that has just come
    void Tick(ENetHost& host, double seconds);                   // several times a second
    void Welcome(const ENetPeer& peer) { lines_.erase(&peer); }  // a new connection in an old one's place
    bool IsFloodedBy(const ENetPeer& peer) const;

private:
    struct Line {
        Allowance share{RoomLimits::SHARE_OF_LINE, RoomLimits::SHARE_OF_LINE / 2};
        Allowance flood{RoomLimits::LINE_BYTES_A_SECOND, RoomLimits::FLOOD_OF_LINE};
    };

    struct Address {
        Allowance traffic, arrivals;
        explicit Address(double size);
    };

    void MakeRoom(ENetHost& host);
    Address& AddressOf(const ENetHost& host);  // from which a packet has come
    bool IsTooFast(const ENetHost& host, const ENetPeer& sender, size_t commands);

    std::unordered_map<enet_uint32, Address> addresses_;
    std::unordered_map<const ENetPeer*, Line> lines_;
    Tickets tickets_;
    double now_ = 0;
    size_t next_ = 0;  // ENet takes the first free place, so whoever goes round meets the oldest
};
