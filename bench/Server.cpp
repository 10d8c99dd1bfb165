// What the room server can carry on one core, and what a fight costs a player's line.
#include <benchmark/benchmark.h>
#include <time.h>

#include <chrono>
#include <cstring>
#include <deque>
#include <thread>

#include "engine/service/hall/Enet.h"
#include "engine/service/hall/RoomServer.h"
#include "stage/session/GameSession.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StreetPlayer.h"

namespace {
using namespace std::chrono;

constexpr size_t TIMED_ROOMS = 25;

Bytes EnterMessage() { return *Wire::Write({Ask::Enter, ROOM_PROTOCOL, "", "", Values{}}); }
Bytes CreateMessage(size_t room) {
    return *Wire::Write({Ask::Create, std::to_string(room), true, true, 2,
                         Values{"Mode", 0, "Slot_0", "1;2;somebody;"}, Values{"Mode", "Slot_0"}, Bytes{},
                         "host", Values{}});
}

double Microseconds() { return duration<double, std::micro>(steady_clock::now().time_since_epoch()).count(); }

double ProcessorSeconds(std::thread& thread) {
    clockid_t clock;
    timespec time{};
    pthread_getcpuclockid(thread.native_handle(), &clock);
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Players 0 and 1 share a room, and so on. Each tells the other what a game does in a full fight.
class Crowd {
public:
    std::deque<double> delays;  // milliseconds from one player to the other

    Crowd(size_t firstRoom, size_t rooms, int port)
        : outboxes_(2 * rooms), host_(Enet::Open(nullptr, 2 * rooms)) {
        enet_socket_set_option(host_->socket, ENET_SOCKOPT_RCVBUF, 4 << 20);
        ENetAddress server{0, enet_uint16(port)};
        enet_address_set_host_ip(&server, "127.0.0.1");
        for (size_t i = 0; i < 2 * rooms; ++i) {
            const size_t room = firstRoom + i / 2;
            ENetPeer& peer = *Enet::Connect(*host_, server);
            Await([&] { return peer.state == ENET_PEER_STATE_CONNECTED; });
            Enet::Tune(peer);
            Send(i, EnterMessage());
            Send(i, i % 2 ? *Wire::Write({Ask::Join, std::to_string(room), "guest", Values{}})
                          : CreateMessage(room));
            Await([&] { return joined_ > i; });
        }
    }
    ~Crowd() { host_.reset(); }

    void Fight(double seconds) {
        constexpr double TICKS_A_SECOND = 15;
        constexpr size_t MESSAGES_A_TICK = 5, MESSAGE_BYTES = 110;
        const double start = Microseconds(), gap = 1e6 / TICKS_A_SECOND / double(outboxes_.size());
        for (size_t tick = 0; double(tick) * gap < seconds * 1e6; Rest()) {
            for (const double now = Microseconds(); start + double(tick) * gap < now; ++tick) {
                Bytes note(MESSAGE_BYTES);
                std::memcpy(note.data(), &now, sizeof now);
                const Bytes message = *Wire::Write({Ask::Tell, ToOthers, 0, note});
                for (size_t i = 0; i < MESSAGES_A_TICK; ++i) Send(tick % outboxes_.size(), message);
            }
            Receive();
        }
    }

private:
    // A few wake for every packet, to see when it comes; a multitude would leave the server no processor.
    void Rest() {
        enet_uint32 wanted = ENET_SOCKET_WAIT_RECEIVE;
        if (outboxes_.size() <= 2 * TIMED_ROOMS)
            enet_socket_wait(host_->socket, &wanted, 1);
        else
            std::this_thread::sleep_for(microseconds(500));
    }

    void Send(size_t player, const Bytes& message) {
        outboxes_[player].Pass(host_->peers[player]);
        outboxes_[player].Send(&host_->peers[player], message);
    }

    void Await(const std::function<bool()>& condition) {
        for (const double start = Microseconds(); !condition(); Receive())
            if (Microseconds() - start > 10e6) throw std::runtime_error("the server doesn't answer");
    }

    // One call of ENet's service reads only so many packets.
    void Receive() {
        for (enet_uint32 before = ~0u; before != host_->totalReceivedPackets;) {
            before = host_->totalReceivedPackets;
            ReceiveSome();
        }
    }

    void ReceiveSome() {
        constexpr size_t KIND_AT = 8,
                         NOTE_AT = 19;  // in a message's bytes; reading them all would take too long
        ENetEvent event;
        for (int found = enet_host_service(host_.get(), &event, 0); found > 0;
             found = enet_host_check_events(host_.get(), &event)) {
            if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
            const Told told = Told(event.packet->data[KIND_AT]);
            if (told == Told::Joined) ++joined_;
            if (told == Told::Message) {
                double sent;
                std::memcpy(&sent, event.packet->data + NOTE_AT, sizeof sent);
                delays.push_back((Microseconds() - sent) / 1000);
            }
            enet_packet_destroy(event.packet);
        }
    }

    std::vector<Enet::Outbox> outboxes_;  // outlive the host, whose packets count in them
    Enet::Host host_;
    size_t joined_ = 0;
};

// What a busy or shared machine adds by itself: how long a message would wait for a thread with nothing to
// do.
double SlowestHundredthOfAnIdleThread(double seconds) {
    constexpr double STEP = 1000;
    std::vector<double> delays;
    const double start = Microseconds();
    for (double due = start; due < start + seconds * 1e6; due += STEP) {
        std::this_thread::sleep_for(duration<double, std::micro>(due - Microseconds()));
        delays.push_back((Microseconds() - due) / 1000);
    }
    std::ranges::sort(delays);
    return delays[delays.size() * 99 / 100];
}

struct DeafLine : RoomHall::Line {
    bool Send(const Bytes&) override { return true; }
    void Close() override {}
};
}  // namespace

// The time is taken in a few rooms with a thread of their own: the multitude in the others queues at its own
// end too, which players on machines of their own don't. It needs three free cores.
static void ServerWithRooms(benchmark::State& state) {
    constexpr double SECONDS = 10;
    RoomServer::KeepFreedMemory();
    const auto server = RoomServer::Open(
        {.port = 0, .reach = RoomServer::Reach::ThisMachine, .peersOfAnAddress = RoomLimits::PEERS});
    std::atomic<bool> stop = false;
    std::thread serving([&] { server->Run(stop); });
    Crowd others(TIMED_ROOMS, size_t(state.range(0)) - TIMED_ROOMS, server->Port());
    Crowd timed(0, TIMED_ROOMS, server->Port());
    const double before = ProcessorSeconds(serving);
    for (auto _ : state) {
        const std::jthread load([&] { others.Fight(SECONDS); });
        const std::jthread idle(
            [&] { state.counters["idle 1% ms"] = SlowestHundredthOfAnIdleThread(SECONDS); });
        timed.Fight(SECONDS);
    }
    state.counters["share of a core"] = (ProcessorSeconds(serving) - before) / SECONDS;
    stop = true;
    serving.join();
    std::ranges::sort(timed.delays);
    state.counters["messages/s"] = double(others.delays.size() + timed.delays.size()) / SECONDS;
    state.counters["median ms"] = timed.delays.at(timed.delays.size() / 2);
    state.counters["slowest 1% ms"] = timed.delays.at(timed.delays.size() * 99 / 100);
}
BENCHMARK(ServerWithRooms)->Arg(100)->Arg(1000)->Iterations(1)->Unit(benchmark::kSecond)->UseRealTime();

// One of 1,000 rooms changes, and 1,000 users in the lobby are told.
static void LobbyChange(benchmark::State& state) {
    DeafLine line;
    RoomHall hall;
    RoomHall::User* host = nullptr;
    for (size_t i = 0; i < 2000; ++i) {
        RoomHall::User& user = hall.Come(line, "");
        hall.Hear(user, EnterMessage());
        if (i % 2) continue;
        hall.Hear(user, CreateMessage(i));
        host = &user;
    }
    int mode = 0;
    for (auto _ : state) {
        hall.Hear(*host, *Wire::Write({Ask::Properties, 0, Values{"Mode", ++mode}, Values{}}));
        hall.Tick(0);
    }
}
BENCHMARK(LobbyChange)->Unit(benchmark::kMillisecond);

// The first rounds of the lives mode, with the heads of IP and UDP, and with what is sent again.
static void BytesOfAFight(benchmark::State& state) {
    OnlinePair pair;
    for (auto _ : state)
        pair.Play([](Side& side) {
            side.EnterStage("ModeTrovalis_Level06", Game_Mode::MODETROVALIS);
            GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(30);
            StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
            side.eachFrame = [&] { player.Play(); };
            side.Wait(240);
        });
    state.counters["host sends B/s"] = double(pair.bytesSent[0]) / pair.seconds;
    state.counters["guest sends B/s"] = double(pair.bytesSent[1]) / pair.seconds;
    state.counters["guest gets B/s"] = double(pair.bytesReceived[1]) / pair.seconds;
}
BENCHMARK(BytesOfAFight)->Iterations(1)->Unit(benchmark::kSecond)->UseRealTime();
