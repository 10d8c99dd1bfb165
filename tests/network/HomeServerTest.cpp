// Who looks for rooms at home, on the loopback.
#include <arpa/inet.h>
#include <enet/enet.h>
#include <unistd.h>

#include "engine/loop/Clock.h"
#include "engine/service/hall/RoomServer.h"
#include "network/HomeServer.h"
#include "network/OnlineSettings.h"
#include "network/OnlineVersion.h"
#include "tests/support/Playground.h"

namespace {
// Answers whoever looks, and lets nobody in.
class Mute {
public:
    Mute() : socket_(enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM)) {
        ENetAddress address{htonl(INADDR_LOOPBACK), 0};
        enet_socket_bind(socket_, &address);
        enet_socket_get_address(socket_, &address);
        enet_socket_set_option(socket_, ENET_SOCKOPT_NONBLOCK, 1);
        port = address.port;
    }
    ~Mute() { enet_socket_destroy(socket_); }

    void Serve() const {
        const Bytes question = RoomSearch::Question(OnlineSettings::Application(), ONLINE_VERSION);
        Bytes answer = RoomSearch::Answer(OnlineSettings::Application(), ONLINE_VERSION, 1, true),
              packet(1000);
        ENetBuffer heard{packet.data(), packet.size()}, said{answer.data(), answer.size()};
        ENetAddress from;
        while (enet_socket_receive(socket_, &from, &heard, 1) == int(question.size()))
            enet_socket_send(socket_, &from, &said, 1);
    }

    int port = 0;

private:
    const int socket_;
};

struct Search {
    Playground street;
    std::unique_ptr<Rooms::Knock> friends;
    float seconds = 0;

    explicit Search(const std::function<void()>& serve) {
        Rooms::SetOffline(false);
        bool isDone = false;
        const auto look = [&]() -> Routine {
            co_await HomeServer::Find(friends, HomeServer::NEWCOMER_LOOKS);
            isDone = true;
        };
        street.Stage().StartRoutine(look());
        seconds = street.WaitUntil([&] {
            serve();
            return isDone;
        });
    }
};
}  // namespace

TEST(HomeServer, WhoAnswersAndLetsNobodyInIsWaitedForOnlyOnce) {
    HomeServer::Networks = [] { return std::vector<PrivateNetwork>{{INADDR_LOOPBACK, INADDR_LOOPBACK}}; };
    auto mute = std::make_unique<Mute>();
    HomeServer::port = mute->port;
    for (const float longest : {3.f, 0.8f}) {
        const Search search([&] { mute->Serve(); });
        EXPECT_FALSE(search.friends);
        EXPECT_LT(search.seconds, longest);
    }

    mute.reset();
    const auto server = RoomServer::Open({.port = HomeServer::port,
                                          .reach = RoomServer::Reach::ThisMachine,
                                          .application = OnlineSettings::Application(),
                                          .gameVersion = ONLINE_VERSION});
    Search search([&] {
        server->Serve();
        usleep(1000);  // the line keeps its own time
    });
    ASSERT_TRUE(search.friends) << "he lets in now";
    Rooms::Enter(*search.friends);
    EXPECT_EQ(Rooms::GetState(), Rooms::State::Connected);
    EXPECT_EQ(server->Hall().UserCount(), 1);
    HomeServer::port = ROOM_PORT;
}
