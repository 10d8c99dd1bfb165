#include "network/HomeServer.h"

#include <arpa/inet.h>

#include <cstdio>
#include <thread>

#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "engine/service/Rooms.h"
#include "engine/service/hall/RoomSearch.h"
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

Running& Own() {
    static Running running;
    return running;
}

constexpr int SOMEBODY = 1;  // user

// Who looks isn't found.
struct Looking {
    Looking() { Need(RoomServer::NOBODY_FINDS_IT); }
    ~Looking() { Need(SOMEBODY); }
    static void Need(int users) {
        if (Own().server) Own().server->SetUsersToBeFound(users);
    }
};
}  // namespace

// ---- Others' rooms

// It never takes the same time, or two who began at once would go on missing each other.
Routine HomeServer::Find(std::string& address, float seconds) {
    constexpr float BETWEEN_QUESTIONS = 0.05f, LONGEST_EXTRA = 0.2f;
    const std::string here =
        Rooms::GetState() == Rooms::State::Connected ? Rooms::CurrentSettings().server : "";
    const Looking looking;
    const bool isNewcomer = here.empty();
    RoomSearch search(OnlineSettings::Application(), ONLINE_VERSION, port);
    const double end = Clock::RealTime() + seconds + Random::Range(0.f, LONGEST_EXTRA);
    while (Clock::RealTime() < end && !(isNewcomer && !address.empty())) {
        search.Ask(PrivateNetwork::All());
        co_await WaitRealSeconds{BETWEEN_QUESTIONS};
        search.Hear();
        address = search.FoundWithUsers(/*exceptServerAt=*/here);
    }
    if (isNewcomer && address.empty()) address = search.Found();
}

// ---- Own ones

static void TellHowFriendsJoin(int port) {
    std::printf("This game keeps the rooms, and friends on your network find them.\n");
    const std::string ending = port == ROOM_PORT ? "" : ":" + std::to_string(port);
    for (const PrivateNetwork& network : PrivateNetwork::All())
        if (network.own >> 24 != IN_LOOPBACKNET)
            std::printf("Should one not find them, he joins with:  ./play --server %s%s\n",
                        inet_ntoa({htonl(network.own)}), ending.c_str());
    std::fflush(stdout);
}

std::string HomeServer::Provide() {
    constexpr int FRIENDS = 64;
    Running& running = Own();
    if (!running.server) {
        running.server = RoomServer::Open({.port = port,
                                           .reach = RoomServer::Reach::PrivateNetworks,
                                           .application = OnlineSettings::Application(),
                                           .gameVersion = ONLINE_VERSION,
                                           .maxUsers = FRIENDS,
                                           .usersToBeFound = SOMEBODY});
        if (running.server) {
            port = running.server->Port();
            running.thread = std::thread([&running] { running.server->Run(running.stop); });
            TellHowFriendsJoin(port);
        }
    }
    return "127.0.0.1:" + std::to_string(port);
}

bool HomeServer::IsAlone() {
    return OnlineSettings::Server().empty() && Rooms::GetState() == Rooms::State::Connected &&
           !Rooms::InRoom() && Rooms::UserCount() == 1;
}
