// What comes to a server's port, before ENet sees it. Anybody can send anything under any address.
#pragma once

#include <enet/enet.h>

#include <unordered_map>
#include <vector>

#include "engine/service/hall/Allowance.h"
#include "engine/service/hall/RoomLimits.h"
#include "engine/service/hall/Tickets.h"

class Door {
public:
    double addressSize = 1;  // as the hall's

    bool LetsIn(ENetHost& host);                               // a packet that has just come
    void WorkFor(const ENetPeer* peer);                        // who pays for the time from now on
    void ForgetPayer() { payer_ = nullptr; }                   // also for that since he began to
    void Tick(ENetHost& host);                                 // several times a second
    void Welcome(const ENetPeer& peer) { LineOf(peer) = {}; }  // a new connection in an old one's place
    bool IsFloodedBy(const ENetPeer& peer) { return LineOf(peer).flood.IsExceeded(now_); }

private:
    struct Line {
        Allowance time{RoomLimits::TIME_OF_LINE, RoomLimits::TIME_OF_LINE / 10};
        Allowance share{RoomLimits::SHARE_OF_LINE, RoomLimits::SHARE_OF_LINE / 2};
        Allowance flood{RoomLimits::LINE_BYTES_A_SECOND, RoomLimits::FLOOD_OF_LINE};
    };

    struct Address {
        Allowance traffic, arrivals, time;
        explicit Address(double size);

        bool IsForgotten(double now) const {
            return traffic.IsFull(now) && arrivals.IsFull(now) && time.IsFull(now);
        }
    };

    void MakeRoom(ENetHost& host);
    Line& LineOf(const ENetPeer& peer) { return lines_[peer.incomingPeerID]; }
    Address& AddressOf(const ENetAddress& address);
    bool HasHadItsTime(const ENetPeer& peer);
    bool IsTooFast(const ENetHost& host, const ENetPeer& sender);

    std::unordered_map<enet_uint32, Address> addresses_;
    std::vector<Line> lines_{RoomLimits::PEERS};
    Allowance time_{RoomLimits::TIME_OF_ALL, RoomLimits::TIME_OF_ALL / 10};
    Tickets tickets_;
    const ENetPeer* payer_ = nullptr;
    double now_ = 0;
    size_t next_ = 0;  // ENet takes the first free place, so whoever goes round meets the oldest
};
