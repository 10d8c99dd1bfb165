// Who looks for rooms at home, on the loopback.
#include <arpa/inet.h>
#include <enet/enet.h>
#include <unistd.h>

#include <set>

#include "engine/loop/Clock.h"
#include "engine/service/Wire.h"
#include "engine/service/hall/RoomServer.h"
#include "engine/service/rooms/RoomLink.h"
#include "network/HomeServer.h"
#include "network/OnlineSettings.h"
#include "network/OnlineVersion.h"
#include "tests/support/Playground.h"

namespace {
constexpr uint32_t HERE = INADDR_LOOPBACK;

// Answers whoever looks, and lets nobody in.
class Mute {
public:
    // Port 0 lets the system choose a free one, which is then read back from the socket. The
    // address is given in host order and converted here.
    explicit Mute(uint32_t at = HERE, int wanted = 0)
        : socket_(enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM)) {
        ENetAddress address{htonl(at), enet_uint16(wanted)};
        enet_socket_bind(socket_, &address);
        enet_socket_get_address(socket_, &address);
        // Without this, Serve would hang as soon as no question is waiting.
        enet_socket_set_option(socket_, ENET_SOCKOPT_NONBLOCK, 1);
        port = address.port;
    }
    ~Mute() { enet_socket_destroy(socket_); }

    // Answers the questions that have arrived and returns. A question is recognized by its length
    // alone; a packet of another length, or none, ends the loop until the next call.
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

// A real server on this machine, with the application and version that the search asks for. With
// port 0 the caller has to ask the server for the port it got.
std::unique_ptr<RoomServer> Friend(int port) {
    return RoomServer::Open({.port = port,
                             .reach = RoomServer::Reach::ThisMachine,
                             .application = OnlineSettings::Application(),
                             .gameVersion = ONLINE_VERSION});
}

class HomeServerTest : public testing::Test {
protected:
    // The pointer stays null when the search finds nobody who lets in.
    struct Search {
        std::unique_ptr<Rooms::Knock> friends;
        float seconds = 0;
    };

    HomeServerTest() {
        Rooms::SetOffline(false);
        LookAt(1);
    }
    // The port is static and would otherwise carry over into the tests that follow.
    ~HomeServerTest() override { HomeServer::port = ROOM_PORT; }

    // From this one on.
    static void LookAt(uint32_t addresses) {
        // Static, so that the function stored below can still read it after LookAt has returned.
        static uint32_t count;
        count = addresses;
        HomeServer::Networks = [] {
            std::vector<PrivateNetwork> networks;
            for (uint32_t i = 0; i < count; ++i) networks.push_back({HERE, HERE + i});
            return networks;
        };
    }

    // Runs one whole search on the stage and calls serve in every round of waiting, so the other
    // side answers from the same thread. The routine writes to search and isDone by reference, so
    // both must live until it is done.
    Search LookFor(const std::function<void()>& serve) {
        Search search;
        bool isDone = false;
        // Kept in a named variable because the running routine reaches its captures through this
        // lambda, which must therefore outlive it.
        const auto look = [&]() -> Routine {
            co_await HomeServer::Find(search.friends, HomeServer::NEWCOMER_LOOKS);
            isDone = true;
        };
        street_.Stage().StartRoutine(look());
        search.seconds = street_.WaitUntil([&] {
            serve();
            usleep(1000);  // the line keeps its own time
            return isDone;
        });
        return search;
    }

private:
    Playground street_;
};
}  // namespace

TEST_F(HomeServerTest, WhoAnswersAndLetsNobodyInIsWaitedForOnlyOnce) {
    auto mute = std::make_unique<Mute>();
    HomeServer::port = mute->port;
    // The first search may spend up to 3 seconds on the mute one. The second must end within 0.8,
    // which it can only do by remembering him.
    for (const float longest : {3.f, 0.8f}) {
        const Search search = LookFor([&] { mute->Serve(); });
        EXPECT_FALSE(search.friends);
        EXPECT_LT(search.seconds, longest);
    }

    // Frees the port, so that the server can take over the very address that was remembered as
    // letting nobody in.
    mute.reset();
    const auto server = Friend(HomeServer::port);
    const Search search = LookFor([&] { server->Serve(); });
    ASSERT_TRUE(search.friends) << "he lets in now";
    const Object listener;
    bool knowsRooms = false;
    // Added before entering, so that a list arriving during Enter is not missed.
    Rooms::LIST_CHANGED.Add(listener, [&] { knowsRooms = true; });
    Rooms::Enter(*search.friends);
    EXPECT_EQ(Rooms::GetState(), Rooms::State::Connected);
    EXPECT_TRUE(knowsRooms);
    EXPECT_EQ(server->Hall().UserCount(), 1);
}

TEST_F(HomeServerTest, WhoHasManyAddressesAndLetsNobodyInKeepsNobodyFromFriends) {
    constexpr uint32_t MANY = 16;
    const auto server = Friend(0);
    // All of them share one port and differ only in address, so the mutes must take the one the
    // server was given.
    HomeServer::port = server->Port();
    std::vector<std::unique_ptr<Mute>> mutes;
    for (uint32_t i = 1; i <= MANY; ++i) mutes.push_back(std::make_unique<Mute>(HERE + i, HomeServer::port));
    LookAt(1 + MANY);
    // In the first search the mutes answer ahead of the friend and use up the time. In the second
    // they are already known, and the friend is found although he answers just as late.
    for (const bool isFound : {false, true}) {
        int frames = 0;
        const Search search = LookFor([&] {
            for (const auto& mute : mutes) mute->Serve();
            if (++frames > 10) server->Serve();  // always the last to answer
        });
        EXPECT_EQ(search.friends != nullptr, isFound);
    }
}

// Or two who begin at once would go on missing each other.
TEST_F(HomeServerTest, NobodyAlwaysLooksForTheSameTime) {
    // The temporary is destroyed at the end of this statement, which leaves a port where nothing
    // answers.
    HomeServer::port = Mute().port;  // where nobody is any more
    std::set<float> times;
    for (int i = 0; i < 5; ++i) times.insert(LookFor([] {}).seconds);
    // Equal times collapse into one entry of the set, so more than one entry means that the length
    // of the search varies.
    EXPECT_GT(times.size(), 1u);
}

TEST_F(HomeServerTest, WhoLetsEverybodyInAndThenSaysNothingHoldsNobody) {
    struct Silent : RoomLink {
        std::optional<Bytes> welcome = Wire::Write({Value(Told::Welcome)});
        bool IsOpen() const override { return true; }
        void Send(Bytes) override {}
        // Hands out the welcome once and leaves nothing behind, so each later call reports that no
        // message came.
        std::optional<Bytes> Receive() override { return std::exchange(welcome, {}); }
        int Ping() const override { return 0; }
        void Close() override {}
    };
    const Mute mute;
    HomeServer::port = mute.port;
    // The mute only makes the search find an address worth knocking at; the connection itself is
    // then this silent link. The search has to give up on it instead of waiting for more than the
    // welcome.
    Rooms::SetService([](const Rooms::Settings&) { return std::make_unique<Silent>(); });
    EXPECT_FALSE(LookFor([&] { mute.Serve(); }).friends);
}
