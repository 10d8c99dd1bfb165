#include "engine/service/hall/Enet.h"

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

bool Enet::HasFallenSilent(const ENetPeer& peer) {
    return peer.lastReceiveTime != 0 && int32_t(enet_time_get() - peer.lastReceiveTime) > int32_t(SILENCE);
}

// With what ENet keeps beside the bytes, so that many small messages count too.
static size_t Weight(size_t bytes) { return bytes + sizeof(ENetPacket) + sizeof(ENetOutgoingCommand); }

bool Enet::Send(ENetPeer& peer, const Bytes& message, size_t& waiting) {
    if (waiting + Weight(message.size()) > RoomLimits::QUEUE_BYTES) return false;
    ENetPacket* packet = enet_packet_create(message.data(), message.size(), ENET_PACKET_FLAG_RELIABLE);
    if (!packet) return false;
    waiting += Weight(message.size());
    packet->userData = &waiting;
    packet->freeCallback = [](ENetPacket* sent) {
        *static_cast<size_t*>(sent->userData) -= Weight(sent->dataLength);
    };
    // A peer that is on its way out takes none, and its end is told by an event.
    if (enet_peer_send(&peer, 0, packet) < 0) enet_packet_destroy(packet);
    return true;
}
