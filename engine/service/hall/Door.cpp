#include "engine/service/hall/Door.h"

#include <span>

#include "engine/service/hall/Enet.h"
#include "engine/service/hall/RoomLimits.h"

static bool IsHalfOpen(const ENetPeer& peer) { return peer.state == ENET_PEER_STATE_ACKNOWLEDGING_CONNECT; }

static bool IsFrom(const ENetPeer& peer, const ENetHost& host) {
    return peer.address.host == host.receivedAddress.host && peer.address.port == host.receivedAddress.port;
}

bool Door::LetsIn(ENetHost& host) {
    if (host.receivedDataLength < 2) return false;
    const size_t number = (host.receivedData[0] << 8 | host.receivedData[1]) & ENET_PROTOCOL_MAXIMUM_PEER_ID;
    if (number == ENET_PROTOCOL_MAXIMUM_PEER_ID) MakeRoom(host);  // somebody asks for a connection
    if (number >= host.peerCount || !IsFrom(host.peers[number], host)) return true;  // ENet knows what to do
    return !IsTooFast(host) && !LeavesOutTooMuch(host.peers[number]);
}

// Whose packets are ignored sends them again, and more slowly.
bool Door::IsTooFast(const ENetHost& host) {
    const double aSecond = RoomLimits::LINE_BYTES_A_SECOND * addressSize;
    Allowance& traffic = traffic_.try_emplace(host.receivedAddress.host, aSecond, aSecond / 4).first->second;
    return !traffic.Take(double(host.receivedDataLength), now_);
}

// What comes too early waits in a list, through which ENet walks for every further message.
bool Door::LeavesOutTooMuch(const ENetPeer& peer) {
    if (peer.channelCount == 0) return false;
    ENetChannel& channel = peer.channels[0];
    if (!enet_list_empty(&channel.incomingUnreliableCommands)) return true;  // no game sends such
    if (enet_list_empty(&channel.incomingReliableCommands)) return false;
    const auto* last = reinterpret_cast<const ENetIncomingCommand*>(
        enet_list_previous(enet_list_end(&channel.incomingReliableCommands)));
    return enet_uint16(last->reliableSequenceNumber - channel.incomingReliableSequenceNumber) >
           RoomLimits::UNORDERED_MESSAGES;
}

// Who asks for a connection and never confirms it holds a place until his time is over. Where places are
// short, the oldest of such makes room for the new one.
void Door::MakeRoom(ENetHost& host) {
    const ENetAddress& from = host.receivedAddress;
    bool isFull = true;
    size_t neighbours = 0, halfOpenNeighbours = 0;
    ENetPeer *oldest = nullptr, *oldestNeighbour = nullptr;
    for (size_t i = 0; i < host.peerCount; ++i) {
        ENetPeer& peer = host.peers[(next_ + i) % host.peerCount];
        if (peer.state == ENET_PEER_STATE_DISCONNECTED) {
            isFull = false;
            continue;
        }
        const bool isNeighbour = peer.address.host == from.host;
        neighbours += isNeighbour;
        if (!IsHalfOpen(peer)) continue;
        if (isNeighbour && peer.address.port == from.port) return;  // it asks again
        if (!oldest) oldest = &peer;
        if (!isNeighbour) continue;
        if (!oldestNeighbour) oldestNeighbour = &peer;
        ++halfOpenNeighbours;
    }
    const bool isFullForNeighbours =
        neighbours >= host.duplicatePeers || halfOpenNeighbours >= RoomLimits::HALF_OPEN_OF_AN_ADDRESS;
    ENetPeer* leaves = isFullForNeighbours ? oldestNeighbour : isFull ? oldest : nullptr;
    if (!leaves) return;
    next_ = size_t(leaves - host.peers) + 1;
    enet_peer_reset(leaves);
}

void Door::Tick(ENetHost& host, double seconds) {
    constexpr auto LONGEST = enet_uint32(RoomLimits::SECONDS_TO_CONNECT * 1000);
    now_ = seconds;
    std::erase_if(traffic_, [&](const auto& entry) { return entry.second.IsFull(now_); });
    for (ENetPeer& peer : std::span(host.peers, host.peerCount)) {
        if (!IsHalfOpen(peer)) continue;
        enet_peer_timeout(&peer, 0, LONGEST, LONGEST);
        Enet::KeepRetriesShort(peer);
    }
}
