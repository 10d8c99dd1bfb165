#include "tests/support/Relay.h"

#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <stdexcept>

#include "engine/service/hall/Enet.h"

static sockaddr_in Loopback(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    return address;
}

Relay::Relay(int serverPort, uint64_t seed)
    : socket_(socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK, 0)), server_(Loopback(serverPort)), luck_(seed) {
    const sockaddr_in any = Loopback(0);
    if (bind(socket_, reinterpret_cast<const sockaddr*>(&any), sizeof any) != 0)
        throw std::runtime_error("the relay gets no port");
}

Relay::~Relay() { close(socket_); }

int Relay::Port() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin_port);
}

void Relay::Collect(double now) {
    constexpr size_t HEADS = 28;
    uint8_t bytes[4096];
    for (;;) {
        sockaddr_in from{};
        socklen_t fromSize = sizeof from;
        const ssize_t size =
            recvfrom(socket_, bytes, sizeof bytes, 0, reinterpret_cast<sockaddr*>(&from), &fromSize);
        if (size < 0) return;
        const bool isUp = from.sin_port != server_.sin_port;
        if (isUp) game_ = from;
        (isUp ? bytesUp : bytesDown) += size_t(size) + HEADS;
        if (record) record->insert(record->end(), bytes, bytes + size);
        if (std::bernoulli_distribution(loss)(luck_)) continue;
        const double late = jitter > 0 ? std::uniform_real_distribution(0.0, jitter)(luck_) : 0;
        const double due = now + delay + late;
        underWay_.insert(std::ranges::upper_bound(underWay_, due, {}, &Packet::due),
                         {due, isUp, Bytes(bytes, bytes + size)});
    }
}

void Relay::Deliver(double now) {
    constexpr double ROUNDING = 1e-6;
    for (; !underWay_.empty() && underWay_.front().due <= now + ROUNDING; underWay_.pop_front()) {
        const Packet& packet = underWay_.front();
        const sockaddr_in& to = packet.isUp ? server_ : game_;
        sendto(socket_, packet.bytes.data(), packet.bytes.size(), 0, reinterpret_cast<const sockaddr*>(&to),
               sizeof to);
    }
}

static std::atomic<double> steppedTime = 0, passesPerLook = 0;  // 0: none

void EnetClock::Set(double seconds, double perLook) {
    steppedTime = 1 + seconds;
    passesPerLook = perLook;
}
void EnetClock::Release() { steppedTime = 0; }

double Enet::Seconds() {
    using namespace std::chrono;
    if (steppedTime != 0) return steppedTime += passesPerLook;
    return duration<double>(steady_clock::now().time_since_epoch()).count();
}
