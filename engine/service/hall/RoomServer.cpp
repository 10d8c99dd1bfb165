#include "engine/service/hall/RoomServer.h"

#include <malloc.h>
#include <sodium.h>

#include <algorithm>
#include <span>
#include <thread>

#include "engine/service/hall/Door.h"
#include "engine/service/hall/Enet.h"
#include "engine/service/hall/RoomSearch.h"

namespace {
constexpr enet_uint32 TICK = 100;  // milliseconds in which the lobby's changes are gathered

struct Peer : RoomHall::Line {
    ENetPeer* peer = nullptr;
    std::set<Peer*>* slow = nullptr;
    RoomHall::User* user = nullptr;
    Enet::Outbox outbox;
    Enet::Ear ear;
    enet_uint32 closedAt = 0;

    bool Send(const Bytes& message) override {
        if (!outbox.Send(peer, message)) return false;
        if (outbox.HasBacklog()) slow->insert(this);
        return true;
    }
    size_t Waiting() const override { return outbox.Waiting(); }
    void Close() override {
        user = nullptr;
        closedAt = enet_time_get();
        outbox.DropBacklog();
        enet_peer_disconnect_later(peer, 0);  // it may still hear why
    }
};

std::string TextOf(const ENetAddress& address) {
    char text[32] = "?";
    enet_address_get_host_ip(&address, text, sizeof text);
    return text;
}

}  // namespace

struct RoomServer::Insides {
    std::vector<Peer> peers;  // outlive the host, whose packets count in them
    std::set<Peer*> slow;     // for whom more waits than ENet takes
    Enet::Host host{nullptr, nullptr};
    bool isForPrivateNetworks = false;
    Bytes question;  // of who looks for rooms
    const int id = int(randombytes_random());
    std::atomic<int> usersToBeFound = 0;
    Door door;
    RoomHall hall;
    enet_uint32 lastTick = enet_time_get();
    double seconds = 0;

    static int Intercept(ENetHost* host, ENetEvent*);  // 1: ENet is to ignore what has come
    bool TakeSearch();
    void Handle(const ENetEvent& event);
    std::shared_ptr<Enet::Outbox::Address> AddressOf(const ENetPeer& peer) const;
    void Tick();
    size_t BytesHeldFor(const Peer& peer) const;
    void BoundMemory();
    size_t mostBytes = 0;  // since memory was last given back
};

bool RoomServer::IsPrivate(uint32_t address) {
    struct Network {
        uint32_t start;
        int bits;
    };
    // The loopback, the three private ranges, link-local, and the range that mesh VPNs use.
    constexpr Network NETWORKS[] = {{0x7f000000, 8},  {0x0a000000, 8},  {0xac100000, 12},
                                    {0xc0a80000, 16}, {0xa9fe0000, 16}, {0x64400000, 10}};
    return std::ranges::any_of(NETWORKS,
                               [&](Network net) { return (address ^ net.start) >> (32 - net.bits) == 0; });
}

std::unique_ptr<RoomServer> RoomServer::Open(const Settings& settings) {
    constexpr int SOCKET_BUFFER = 4 << 20;  // the system may grant less
    ENetAddress address{ENET_HOST_ANY, enet_uint16(settings.port)};
    if (settings.reach == Reach::ThisMachine) enet_address_set_host_ip(&address, "127.0.0.1");
    auto in = std::make_unique<Insides>();
    const int peers = std::min(settings.maxUsers + RoomLimits::PEERS_OF_AN_ADDRESS, RoomLimits::PEERS);
    in->host = Enet::Open(&address, size_t(peers));
    if (!in->host) return nullptr;
    in->host->duplicatePeers = size_t(settings.peersOfAnAddress);
    in->isForPrivateNetworks = settings.reach == Reach::PrivateNetworks;
    in->question = RoomSearch::Question(settings.application, settings.gameVersion);
    in->usersToBeFound = settings.usersToBeFound;
    in->host->intercept = &Insides::Intercept;
    in->host->peers->data = in.get();  // a host itself has no place for it
    enet_socket_set_option(in->host->socket, ENET_SOCKOPT_RCVBUF, SOCKET_BUFFER);
    enet_socket_set_option(in->host->socket, ENET_SOCKOPT_SNDBUF, SOCKET_BUFFER);
    in->peers = std::vector<Peer>(size_t(peers));
    for (size_t i = 0; i < in->peers.size(); ++i) {
        in->peers[i].peer = &in->host->peers[i];
        in->peers[i].slow = &in->slow;
    }
    in->hall.application = settings.application;
    in->hall.gameVersion = settings.gameVersion;
    in->hall.maxUsers = settings.maxUsers;
    const double usual = RoomLimits::PEERS_OF_AN_ADDRESS;
    in->hall.addressSize = in->door.addressSize = std::max(settings.peersOfAnAddress / usual, 1.0);
    return std::unique_ptr<RoomServer>(new RoomServer(std::move(in)));
}

RoomServer::RoomServer(std::unique_ptr<Insides> insides) : in_(std::move(insides)) {}

RoomServer::~RoomServer() {
    for (Peer& peer : in_->peers) enet_peer_disconnect_now(peer.peer, 0);
}

int RoomServer::Port() const { return in_->host->address.port; }
const RoomHall& RoomServer::Hall() const { return in_->hall; }
void RoomServer::SetUsersToBeFound(int users) { in_->usersToBeFound = users; }

int RoomServer::Insides::Intercept(ENetHost* host, ENetEvent*) {
    auto& in = *static_cast<Insides*>(host->peers->data);
    in.door.WorkFor(nullptr);
    const bool isNeighbour = IsPrivate(ENET_NET_TO_HOST_32(host->receivedAddress.host));
    if (in.isForPrivateNetworks && !isNeighbour) return 1;
    return (isNeighbour && in.TakeSearch()) || !in.door.LetsIn(*host);
}

// False when what has come is no search for rooms.
bool RoomServer::Insides::TakeSearch() {
    if (!std::ranges::equal(std::span(host->receivedData, host->receivedDataLength), question)) return false;
    const int users = int(hall.UserCount());
    if (users < usersToBeFound || users >= hall.maxUsers) return true;
    Bytes answer = RoomSearch::Answer(hall.application, hall.gameVersion, id, users > 0);
    const ENetBuffer words{answer.data(), answer.size()};
    enet_socket_send(host->socket, &host->receivedAddress, &words, 1);
    return true;
}

void RoomServer::Insides::Handle(const ENetEvent& event) {
    Peer& peer = peers[event.peer->incomingPeerID];
    door.WorkFor(event.peer);
    if (event.type == ENET_EVENT_TYPE_RECEIVE) {
        if (peer.user) hall.Hear(*peer.user, {event.packet->data, event.packet->dataLength});
        enet_packet_destroy(event.packet);
    } else if (event.type == ENET_EVENT_TYPE_CONNECT) {
        Enet::Tune(*event.peer);
        door.Welcome(*event.peer);
        peer.outbox.address = AddressOf(*event.peer);
        peer.user = &hall.Come(peer, TextOf(event.peer->address));
    } else if (peer.user) {
        hall.Go(*peer.user, event.data == Enet::GOODBYE ? "" : "its line is dead");
    }
}

std::shared_ptr<Enet::Outbox::Address> RoomServer::Insides::AddressOf(const ENetPeer& peer) const {
    for (const Peer& other : peers)
        if (other.user && other.peer->address.host == peer.address.host) return other.outbox.address;
    return std::make_shared<Enet::Outbox::Address>(hall.addressSize);
}

void RoomServer::Insides::Tick() {
    constexpr enet_uint32 LATE = 20;              // milliseconds by which the next one may be
    constexpr int32_t LONGEST_FAREWELL = 20'000;  // to who has to go, also in milliseconds
    const enet_uint32 now = enet_time_get();
    if (now - lastTick < TICK) return;
    seconds += (now - lastTick) / 1000.0;
    lastTick = now;
    for (Peer& peer : peers) {
        if (peer.peer->state < ENET_PEER_STATE_CONNECTED) continue;
        peer.ear.Listen(*peer.peer);
        peer.outbox.KeepRetriesFair(*peer.peer, /*isQuiet=*/peer.ear.HearsNothingFor(0.5), seconds,
                                    /*soon=*/TICK + LATE);
        const bool isDead = peer.ear.HasFallenSilent() || peer.outbox.IsStuck();
        const bool isFlooding = peer.user && door.IsFloodedBy(*peer.peer);
        const bool hasHadItsTime = !peer.user && int32_t(now - peer.closedAt) > LONGEST_FAREWELL;
        if (!isDead && !isFlooding && !hasHadItsTime) continue;
        if (peer.user) hall.Go(*peer.user, isDead ? "its line is dead" : "it floods the server");
        enet_peer_disconnect_now(peer.peer, 0);
    }
    BoundMemory();
    door.Tick(*host);
    hall.Tick(seconds);
}

size_t RoomServer::Insides::BytesHeldFor(const Peer& peer) const {
    return peer.outbox.Waiting() + peer.peer->totalWaitingData +
           (peer.user ? hall.BytesKeptFor(*peer.user) : 0);
}

void RoomServer::Insides::BoundMemory() {
    constexpr size_t WORTH_GIVING_BACK = 16 << 20;
    const auto bytesOf = [&](const Peer& peer) { return BytesHeldFor(peer); };
    size_t bytes = 0;
    for (const Peer& peer : peers) bytes += BytesHeldFor(peer);
    mostBytes = std::max(mostBytes, bytes);
    while (bytes > RoomLimits::BYTES_OF_ALL) {
        Peer& heaviest = *std::ranges::max_element(peers, {}, bytesOf);
        if (BytesHeldFor(heaviest) <= RoomLimits::LITTLE_OF_THEM) break;
        bytes -= BytesHeldFor(heaviest);
        if (heaviest.user) hall.Go(*heaviest.user, "of all, it makes the server keep the most");
        enet_peer_disconnect_now(heaviest.peer, 0);
    }
    if (bytes + WORTH_GIVING_BACK > mostBytes) return;
    malloc_trim(0);
    mostBytes = bytes;
}

void RoomServer::Serve() {
    // Each call of ENet's service walks over all peers: take everything that one has brought. It stops
    // reading at each who comes or goes.
    constexpr int MOST_INTERRUPTIONS = 100;
    ENetEvent event;
    bool isInterrupted = true;
    for (int i = 0; isInterrupted && i < MOST_INTERRUPTIONS; ++i) {
        const int found = Enet::Service(*in_->host, event);
        in_->door.ForgetPayer();  // after the last packet, ENet has looked after all lines
        if (found <= 0) break;
        isInterrupted = event.type != ENET_EVENT_TYPE_RECEIVE;
        do in_->Handle(event);
        while (enet_host_check_events(in_->host.get(), &event) > 0);
    }
    in_->door.WorkFor(nullptr);
    std::erase_if(in_->slow, [](Peer* peer) {
        peer->outbox.Pass(*peer->peer);
        return !peer->outbox.HasBacklog();
    });
    in_->Tick();
    enet_host_flush(in_->host.get());
}

void RoomServer::Run(const std::atomic<bool>& stop) {
    constexpr enet_uint32 BUSY = 10, IDLE = 100;  // milliseconds; lost packets are sent again in between
    // A round walks over all peers, however little it brings: a full server would do nothing else.
    constexpr std::chrono::microseconds SHORTEST_ROUND{500};
    constexpr enet_uint32 MOST_PACKETS = 256;  // that ENet reads at once: further ones may wait
    while (!stop) {
        enet_uint32 wanted = ENET_SOCKET_WAIT_RECEIVE | ENET_SOCKET_WAIT_INTERRUPT;
        enet_socket_wait(in_->host->socket, &wanted, in_->hall.UserCount() > 0 ? BUSY : IDLE);
        const auto began = std::chrono::steady_clock::now();
        const enet_uint32 before = in_->host->totalReceivedPackets;
        Serve();
        if (in_->host->totalReceivedPackets - before < MOST_PACKETS)
            std::this_thread::sleep_until(began + SHORTEST_ROUND);
    }
}

// What a message needs would otherwise go back to the system after each, which takes longer than the rest.
void RoomServer::KeepFreedMemory() {
    constexpr int BYTES = 16 << 20;
    mallopt(M_TRIM_THRESHOLD, BYTES);
    mallopt(M_MMAP_THRESHOLD, BYTES);
}
