#include "network/HomeServer.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <cstdio>
#include <thread>

#include "engine/service/hall/RoomServer.h"
#include "network/OnlineSettings.h"
#include "network/OnlineVersion.h"

namespace {
struct Running {
    std::unique_ptr<RoomServer> server;
    std::atomic<bool> stop = false;
    std::thread thread;

    ~Running() {
        stop = true;
        if (thread.joinable()) thread.join();
    }
};

void TellHowFriendsJoin(int port) {
    std::printf("This game keeps the rooms.\n");
    const std::string ending = port == ROOM_PORT ? "" : ":" + std::to_string(port);
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return;
    for (const ifaddrs* each = all; each; each = each->ifa_next) {
        const bool isInUse = each->ifa_flags & IFF_RUNNING;  // not so a bridge to nowhere, or a pulled cable
        if (!isInUse || !each->ifa_addr || each->ifa_addr->sa_family != AF_INET) continue;
        const in_addr address = reinterpret_cast<const sockaddr_in*>(each->ifa_addr)->sin_addr;
        const uint32_t number = ntohl(address.s_addr);
        if (RoomServer::IsPrivate(number) && number >> 24 != IN_LOOPBACKNET)
            std::printf("A friend on your network joins with:  ./play --server %s%s\n", inet_ntoa(address),
                        ending.c_str());
    }
    freeifaddrs(all);
    std::fflush(stdout);
}
}  // namespace

std::string HomeServer::Provide() {
    constexpr int FRIENDS = 64;
    static Running running;
    if (!running.server) {
        running.server = RoomServer::Open({.port = port,
                                           .reach = RoomServer::Reach::PrivateNetworks,
                                           .application = OnlineSettings::Application(),
                                           .gameVersion = ONLINE_VERSION,
                                           .maxUsers = FRIENDS});
        if (running.server) {
            port = running.server->Port();
            running.thread = std::thread([] { running.server->Run(running.stop); });
            TellHowFriendsJoin(port);
        }
    }
    return "127.0.0.1:" + std::to_string(port);
}
