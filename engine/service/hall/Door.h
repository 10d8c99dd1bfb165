// What comes to a server's port, before ENet sees it. Anybody can send anything under any address.
#pragma once

#include <enet/enet.h>

#include <unordered_map>

#include "engine/service/hall/Allowance.h"

class Door {
public:
    double addressSize = 1;  // as the hall's

    bool LetsIn(ENetHost& host);                // a packet that has just come
    void Tick(ENetHost& host, double seconds);  // several times a second
    static bool LeavesOutTooMuch(const ENetPeer& peer);

private:
    void MakeRoom(ENetHost& host);
    bool IsTooFast(const ENetHost& host);

    std::unordered_map<enet_uint32, Allowance> traffic_;  // by address
    double now_ = 0;
    size_t next_ = 0;  // ENet takes the first free place, so whoever goes round meets the oldest
};
