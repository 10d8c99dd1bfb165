/*
 * Looks for rooms that other machines keep and, if asked, keeps rooms on this one. Find asks the
 * networks again and again, knocks at the addresses that answer, and hands its caller the first
 * knock that is let in. Provide opens a single server, which a thread of its own runs. Both share
 * the one Running: its server is hidden while Find looks and can be found again afterwards. What
 * failed is remembered from one search to the next.
 */
#include "network/HomeServer.h"

#include <arpa/inet.h>

#include <algorithm>
#include <cstdio>
#include <map>
#include <thread>

#include "engine/loop/Clock.h"
#include "engine/math/Random.h"
#include "engine/service/hall/RoomServer.h"
#include "network/OnlineSettings.h"
#include "network/OnlineVersion.h"
#include "platform/Installation.h"

namespace {
struct Running {
    std::unique_ptr<RoomServer> server;
    std::atomic<bool> stop = false;
    std::thread thread;

    // The thread uses the server, so it is told to stop and waited for here, before the members
    // go. A thread that was still joinable when destroyed would end the program.
    ~Running() {
        stop = true;
        if (thread.joinable()) thread.join();
    }
};

// Made at the first call and destroyed when the program ends, which is what stops the server's
// thread.
Running& Own() {
    static Running running;
    return running;
}

constexpr int SOMEBODY = 1;  // user

// Who looks isn't found.
struct Looking {
    // Find holds one as a local of its coroutine, so the server can be found again however the
    // search ends, even if the routine is destroyed while it waits.
    Looking() { Need(RoomServer::NOBODY_FINDS_IT); }
    ~Looking() { Need(SOMEBODY); }
    static void Need(int users) {
        if (Own().server) Own().server->SetUsersToBeFound(users);
    }
};
}  // namespace

// ---- Others' rooms

using Knocks = std::map<std::string, std::unique_ptr<Rooms::Knock>>;  // by address

static std::map<std::string, int> knockedInVain;  // how often, by address

// Looks up without operator[], which would add an entry for each address that is merely asked
// about.
static int TimesInVain(const std::string& address) {
    const auto found = knockedInVain.find(address);
    return found == knockedInVain.end() ? 0 : found->second;
}

// Whoever let nobody in makes room for others: one machine may have many addresses.
static bool HasRoomFor(const std::string& address, Knocks& knocks) {
    constexpr size_t MOST_KNOCKS = 16;
    if (knocks.size() < MOST_KNOCKS) return true;
    const auto worst =
        std::ranges::max_element(knocks, {}, [](const auto& each) { return TimesInVain(each.first); });
    // Only a strictly better record displaces: with 16 knocks, the worst of them 3 times in vain,
    // an address with 2 gets its place and one with 3 is turned away. Otherwise equals would push
    // each other out by turns.
    if (TimesInVain(worst->first) <= TimesInVain(address)) return false;
    knocks.erase(worst);
    return true;
}

// It never takes the same time, or two who began at once would go on missing each other.
Routine HomeServer::Find(std::unique_ptr<Rooms::Knock>& friends, float seconds) {
    constexpr float BETWEEN_QUESTIONS = 0.05f, LONGEST_EXTRA = 0.2f, PATIENCE = 2;
    const std::string here =
        Rooms::GetState() == Rooms::State::Connected ? Rooms::CurrentSettings().server : "";
    const Looking looking;
    RoomSearch search(OnlineSettings::Application(), ONLINE_VERSION, port);
    Knocks knocks;
    // Only a knock still connecting at an address that never failed before prolongs the search, so
    // a machine that lets nobody in costs the extra time once.
    const auto isWorthWaiting = [&] {
        return std::ranges::any_of(knocks, [](const auto& each) {
            return each.second->Answer() == Rooms::State::Connecting && TimesInVain(each.first) == 0;
        });
    };
    // For 0.2 seconds the search ends after 0.2 to 0.4, or up to 2 seconds later while a knock is
    // worth waiting for.
    const double end = Clock::RealTime() + seconds + Random::Range(0.f, LONGEST_EXTRA);
    double nextQuestion = 0;
    while (Clock::RealTime() < end || (Clock::RealTime() < end + PATIENCE && isWorthWaiting())) {
        if (Clock::RealTime() >= nextQuestion) {
            search.Ask(Networks());
            nextQuestion = Clock::RealTime() + BETWEEN_QUESTIONS;
        }
        co_await NextFrame{};
        search.Hear();
        for (const std::string& address : here.empty() ? search.Found() : search.FoundWithUsers(here))
            if (!knocks.contains(address) && HasRoomFor(address, knocks))
                knocks[address] = std::make_unique<Rooms::Knock>(OnlineSettings::For(address));
        // The moved knock leaves an empty pointer in the map, so the routine has to end here. The
        // other knocks go with the map and aren't counted as in vain.
        for (auto& [address, knock] : knocks) {
            if (knock->Answer() != Rooms::State::Connected) continue;
            friends = std::move(knock);
            co_return;
        }
    }
    for (const auto& [address, knock] : knocks) ++knockedInVain[address];
}

// ---- Own ones

static void TellHowFriendsJoin(int port) {
    std::printf("This game keeps the rooms, and friends on your network find them.\n");
    const std::string ending = port == ROOM_PORT ? "" : ":" + std::to_string(port);
    // The address is in host order: the shift leaves its first byte, 127 for loopback, which no
    // other machine can reach. inet_ntoa wants network order, hence htonl.
    for (const PrivateNetwork& network : PrivateNetwork::All())
        if (network.own >> 24 != IN_LOOPBACKNET)
            std::printf("Should one not find them, he joins with:  %s --server %s%s\n",
                        Installation::Play().c_str(), inet_ntoa({htonl(network.own)}), ending.c_str());
    std::fflush(stdout);
}

std::string HomeServer::Provide() {
    constexpr int FRIENDS = 64;
    Running& running = Own();
    if (!running.server) {
        // If this fails, the server stays empty, the port stays as it was, and the next call tries
        // again.
        running.server = RoomServer::Open({.port = port,
                                           .reach = RoomServer::Reach::PrivateNetworks,
                                           .application = OnlineSettings::Application(),
                                           .gameVersion = ONLINE_VERSION,
                                           .maxUsers = FRIENDS,
                                           .usersToBeFound = SOMEBODY});
        if (running.server) {
            // Read back because a port of 0 leaves the choice to the system, and the address below
            // needs the real one.
            port = running.server->Port();
            running.thread = std::thread([&running] { running.server->Run(running.stop); });
            TellHowFriendsJoin(port);
        }
    }
    return "127.0.0.1:" + std::to_string(port);
}

// The one user counted is this game itself. With a server set in the settings it doesn't apply.
bool HomeServer::IsAlone() {
    return OnlineSettings::Server().empty() && Rooms::GetState() == Rooms::State::Connected &&
           !Rooms::InRoom() && Rooms::UserCount() == 1;
}
