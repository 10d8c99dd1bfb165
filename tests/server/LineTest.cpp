// The line between machines and a server, whose port takes anything from anybody.
#include <gtest/gtest.h>

#include "engine/service/hall/Enet.h"
#include "engine/service/hall/RoomServer.h"
#include "tests/support/Relay.h"

namespace {
struct Caller {
    Enet::Host host{nullptr, nullptr};
    ENetPeer* peer;

    explicit Caller(int port, const std::string& address = "127.0.0.1") {
        ENetAddress from{0, 0}, to{0, enet_uint16(port)};
        enet_address_set_host_ip(&from, address.c_str());
        enet_address_set_host_ip(&to, "127.0.0.1");
        host = Enet::Open(&from, 1);
        peer = enet_host_connect(host.get(), &to, 1, 0);
        enet_host_flush(host.get());
    }
    bool IsConnected() const { return peer->state == ENET_PEER_STATE_CONNECTED; }
};

struct Line : testing::Test {
    double seconds = 0;

    Line() { EnetClock::Set(0); }
    ~Line() override { EnetClock::Release(); }

    bool ComesTrue(Caller& caller, const std::function<void()>& serve,
                   const std::function<bool()>& condition) {
        ENetEvent event;
        for (const double end = seconds + 2; seconds < end && !condition(); seconds += 0.01) {
            EnetClock::Set(seconds);
            while (enet_host_service(caller.host.get(), &event, 0) > 0) {}
            serve();
        }
        return condition();
    }
};

struct ServersLine : Line {
    std::unique_ptr<RoomServer> server =
        RoomServer::Open({.port = 0, .reach = RoomServer::Reach::ThisMachine, .maxUsers = 8});

    bool ComesTrue(Caller& caller, const std::function<bool()>& condition) {
        return Line::ComesTrue(
            caller, [&] { server->Serve(); }, condition);
    }
};
}  // namespace

TEST_F(ServersLine, WhoAsksForConnectionsAndTakesNoneKeepsNobodyOut) {
    std::list<Caller> silent;
    for (const bool isOneAddress : {true, false}) {
        for (int i = 1; i <= 80; ++i) {
            silent.emplace_back(server->Port(), "127.0.1." + std::to_string(isOneAddress ? 1 : i));
            server->Serve();
        }
        Caller friendly(server->Port(), "127.0.1.1");
        EXPECT_TRUE(ComesTrue(friendly, [&] { return friendly.IsConnected(); })) << isOneAddress;
    }
}

TEST_F(ServersLine, WhoLeavesOutTooMuchGoes) {
    Caller caller(server->Port());
    ASSERT_TRUE(ComesTrue(caller, [&] { return server->Hall().UserCount() == 1; }));
    caller.peer->channels[0].outgoingReliableSequenceNumber += RoomLimits::UNORDERED_MESSAGES + 1;
    enet_peer_send(caller.peer, 0, enet_packet_create("", 1, ENET_PACKET_FLAG_RELIABLE));
    EXPECT_TRUE(ComesTrue(caller, [&] { return server->Hall().UserCount() == 0; }));
}

TEST_F(Line, ALongBacklogWaitsOutsideOfENetAndArrivesInOrder) {
    constexpr int MESSAGES = 5000;
    constexpr size_t HELD_BY_ENET = 500;
    const ENetAddress anywhere{ENET_HOST_ANY, 0};
    const Enet::Host listener = Enet::Open(&anywhere, 1);
    Enet::Outbox outbox;
    Caller caller(listener->address.port);
    std::vector<int> heard;
    auto listen = [&] {
        ENetEvent event;
        while (enet_host_service(listener.get(), &event, 0) > 0) {
            if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
            heard.push_back(event.packet->data[0] << 8 | event.packet->data[1]);
            enet_packet_destroy(event.packet);
        }
        outbox.Pass(*caller.peer);
        EXPECT_LT(enet_list_size(&caller.peer->outgoingCommands), HELD_BY_ENET);
    };
    ASSERT_TRUE(ComesTrue(caller, listen, [&] { return caller.IsConnected(); }));

    for (int i = 0; i < MESSAGES; ++i) ASSERT_TRUE(outbox.Send(caller.peer, {uint8_t(i >> 8), uint8_t(i)}));
    EXPECT_TRUE(ComesTrue(caller, listen, [&] { return outbox.Waiting() == 0; }));
    EXPECT_EQ(heard.size(), size_t(MESSAGES));
    EXPECT_TRUE(std::ranges::is_sorted(heard));
}
