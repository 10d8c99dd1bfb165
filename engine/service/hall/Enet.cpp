#include "engine/service/hall/Enet.h"

#include <enet/time.h>

#include <algorithm>

#include "engine/service/hall/RoomLimits.h"

static constexpr auto SILENCE = enet_uint32(RoomLimits::SECONDS_OF_SILENCE * 1000);

Enet::Host Enet::Open(const ENetAddress* listenAt, size_t peers) {
    static const bool isReady = enet_initialize() == 0;
    Host host(isReady ? enet_host_create(listenAt, peers, 1, 0, 0) : nullptr, &enet_host_destroy);
    if (!host) return host;
    host->maximumPacketSize = RoomLimits::MESSAGE_BYTES;
    host->maximumWaitingData = listenAt ? RoomLimits::UNORDERED_BYTES : RoomLimits::QUEUE_BYTES;
    return host;
}

void Enet::Tune(ENetPeer& peer) {
    enet_peer_timeout(&peer, 0, SILENCE, SILENCE);
    // A fight can't send less when the line is slow: throttling would only make it later.
    peer.packetThrottleDeceleration = 0;
}

void Enet::KeepRetriesShort(ENetPeer& peer) {
    constexpr enet_uint32 AT_LEAST = 500;  // milliseconds
    const enet_uint32 longest = std::max(AT_LEAST, peer.roundTripTime + 4 * peer.roundTripTimeVariance);
    ENetList* sent = &peer.sentReliableCommands;
    for (auto node = enet_list_begin(sent); node != enet_list_end(sent); node = enet_list_next(node)) {
        auto& command = *reinterpret_cast<ENetOutgoingCommand*>(node);
        if (command.roundTripTimeout <= longest) continue;
        command.roundTripTimeout = longest;
        if (ENET_TIME_LESS(command.sentTime + longest, peer.nextTimeout))
            peer.nextTimeout = command.sentTime + longest;
    }
}

bool Enet::HasFallenSilent(const ENetPeer& peer) {
    return peer.lastReceiveTime != 0 && int32_t(enet_time_get() - peer.lastReceiveTime) > int32_t(SILENCE);
}

// ---- What is on its way

static size_t Weight(size_t bytes) { return bytes + RoomLimits::BYTES_BESIDE_A_MESSAGE; }

static size_t Window(const ENetPeer& peer) {
    return std::max(peer.windowSize * peer.packetThrottle / ENET_PEER_PACKET_THROTTLE_SCALE, peer.mtu);
}

bool Enet::Outbox::Send(ENetPeer* peer, const Bytes& message) {
    if (waiting_ + Weight(message.size()) > RoomLimits::QUEUE_BYTES) return false;
    waiting_ += Weight(message.size());
    if (peer && !HasBacklog() && passed_ < Window(*peer))
        Pass(*peer, message);
    else
        backlog_.push_back(message);
    return true;
}

void Enet::Outbox::Pass(ENetPeer& peer) {
    while (HasBacklog() && passed_ < Window(peer)) PassFirst(peer);
}

void Enet::Outbox::PassAll(ENetPeer& peer) {
    while (HasBacklog()) PassFirst(peer);
}

void Enet::Outbox::PassFirst(ENetPeer& peer) {
    Pass(peer, backlog_.front());
    backlog_.pop_front();
}

void Enet::Outbox::Pass(ENetPeer& peer, const Bytes& message) {
    ENetPacket* packet = enet_packet_create(message.data(), message.size(), ENET_PACKET_FLAG_RELIABLE);
    if (!packet) throw std::bad_alloc();
    passed_ += Weight(message.size());
    packet->userData = this;
    packet->freeCallback = [](ENetPacket* arrived) {
        auto& outbox = *static_cast<Outbox*>(arrived->userData);
        outbox.passed_ -= Weight(arrived->dataLength);
        outbox.waiting_ -= Weight(arrived->dataLength);
    };
    // A peer that is on its way out takes none, and its end is told by an event.
    if (enet_peer_send(&peer, 0, packet) < 0) enet_packet_destroy(packet);
}

void Enet::Outbox::DropBacklog() {
    backlog_.clear();
    waiting_ = passed_;
}
