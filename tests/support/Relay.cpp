/*
 * Carries UDP packets between a game and the server under conditions that a test sets. Collect
 * reads what has come in on the sockets, Take counts each packet, drops it or gives it a due time
 * in a sorted queue, and Deliver sends on what is due. The caller passes the time to both, so
 * nothing moves between calls and a delay is measured by the caller's clock. Further down, ENet's
 * clock is replaced by one that a test can set and step.
 */
#include "tests/support/Relay.h"

#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <optional>
#include <stdexcept>

#include "engine/service/hall/Enet.h"

// Port 0 as the argument asks the system for a free port, which is how OpenSocket uses it.
static sockaddr_in Loopback(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    return address;
}

// Non-blocking, since Collect reads each socket until nothing is left and would otherwise hang on
// the last read.
static int OpenSocket() {
    const int opened = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK, 0);
    const sockaddr_in any = Loopback(0);
    if (bind(opened, reinterpret_cast<const sockaddr*>(&any), sizeof any) != 0)
        throw std::runtime_error("the relay gets no port");
    return opened;
}

// Empty when recvfrom fails, as it does once no packet waits; that ends the loops in Collect. A
// datagram without content has size 0 and still counts as a packet. What exceeds 4096 bytes is cut
// off.
static std::optional<Bytes> Receive(int socket, sockaddr_in& from) {
    Bytes packet(4096);
    socklen_t fromSize = sizeof from;
    const ssize_t size =
        recvfrom(socket, packet.data(), packet.size(), 0, reinterpret_cast<sockaddr*>(&from), &fromSize);
    if (size < 0) return {};
    packet.resize(size_t(size));
    return packet;
}

Relay::Relay(int serverPort, uint64_t seed)
    : socket_(OpenSocket()), server_(Loopback(serverPort)), luck_(seed) {}

Relay::~Relay() {
    close(socket_);
    for (const Way& way : ways_) close(way.socket);
}

// The port was chosen by the system at bind, so it has to be asked for.
int Relay::Port() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin_port);
}

// The port alone tells the lines apart, as all of them come over the loopback. The list matters:
// packets under way keep pointers to their Way, which must stay valid when another is added.
const Relay::Way& Relay::WayOf(const sockaddr_in& game) {
    for (const Way& way : ways_)
        if (way.game.sin_port == game.sin_port) return way;
    return ways_.emplace_back(Way{game, OpenSocket()});
}

// Upward packets come first, because they create the ways that the second loop then reads.
void Relay::Collect(double now) {
    sockaddr_in from{};
    while (auto packet = Receive(socket_, from)) Take(now, /*isUp=*/true, WayOf(from), std::move(*packet));
    for (const Way& way : ways_)
        while (auto packet = Receive(way.socket, from)) Take(now, /*isUp=*/false, way, std::move(*packet));
}

void Relay::Take(double now, bool isUp, const Way& way, Bytes bytes) {
    // 20 bytes of IPv4 header and 8 of UDP. Counting and recording come before the loss, so lost
    // packets are included in both.
    constexpr size_t HEADS = 28;
    (isUp ? bytesUp : bytesDown) += bytes.size() + HEADS;
    if (record) record->insert(record->end(), bytes.begin(), bytes.end());
    if (std::bernoulli_distribution(loss)(luck_)) return;
    const double late = jitter > 0 ? std::uniform_real_distribution(0.0, jitter)(luck_) : 0;
    const double due = now + delay + late;
    // Keeps the queue sorted by due time. With 0.10 and 0.15 waiting, a packet due at 0.12 goes
    // between them; one due at 0.10 goes behind its equal, so without jitter the order of sending
    // is kept.
    underWay_.insert(std::ranges::upper_bound(underWay_, due, {}, &Packet::due),
                     {due, isUp, &way, std::move(bytes)});
}

void Relay::Deliver(double now) {
    // Sums of frame times are inexact: a packet due at this very moment could otherwise seem a
    // hair too late and wait for the next call.
    constexpr double ROUNDING = 1e-6;
    for (; !underWay_.empty() && underWay_.front().due <= now + ROUNDING; underWay_.pop_front()) {
        const auto& [due, isUp, way, bytes] = underWay_.front();
        const sockaddr_in& to = isUp ? server_ : way->game;
        // Answers leave from the socket that the game sent to, and upward packets from the line's
        // own, so each end sees one steady address per line.
        sendto(isUp ? way->socket : socket_, bytes.data(), bytes.size(), 0,
               reinterpret_cast<const sockaddr*>(&to), sizeof to);
    }
}

static std::atomic<double> steppedTime = 0, passesPerLook = 0;  // 0: none

void EnetClock::Set(double seconds, double perLook) {
    // The 1 keeps Set(0) apart from the 0 that means no set time.
    steppedTime = 1 + seconds;
    passesPerLook = perLook;
}
void EnetClock::Release() { steppedTime = 0; }

double Enet::Seconds() {
    using namespace std::chrono;
    // Yields the time after the step: after Set(5, 0.5) the first look gives 6.5 and the second 7.
    if (steppedTime != 0) return steppedTime += passesPerLook;
    return duration<double>(steady_clock::now().time_since_epoch()).count();
}
