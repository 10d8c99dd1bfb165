#include "engine/service/hall/Door.h"

#include <span>

#include "engine/service/hall/Enet.h"
#include "engine/service/hall/PacketForm.h"

static bool IsHalfOpen(const ENetPeer& peer) { return peer.state == ENET_PEER_STATE_ACKNOWLEDGING_CONNECT; }

Door::Address::Address(double size)
    : traffic(RoomLimits::LINE_BYTES_A_SECOND * size, RoomLimits::LINE_BYTES_A_SECOND * size / 4),
      arrivals(RoomLimits::ARRIVALS_A_SECOND * size, RoomLimits::ARRIVALS_SAVED * size) {}

Door::Address& Door::AddressOf(const ENetHost& host) {
    return addresses_.try_emplace(host.receivedAddress.host, addressSize).first->second;
}

// Who is ignored asks again, or sends his packet again, and more slowly.
bool Door::LetsIn(ENetHost& host) {
    if (const auto request = PacketForm::RequestIn(host)) {
        if (!tickets_.IsIn(*request, host, now_) || !AddressOf(host).arrivals.Take(1, now_)) return false;
        MakeRoom(host);
        return true;
    }
    const ENetPeer* sender = PacketForm::SenderOf(host);
    if (!sender) return false;
    const size_t commands = PacketForm::CountCommands(host, *sender);
    return !IsTooFast(host, *sender, commands) && commands > 0;
}

// Only those who send more than their share are ignored, or one of them would silence everybody behind the
// same address.
bool Door::IsTooFast(const ENetHost& host, const ENetPeer& sender, size_t commands) {
    using namespace RoomLimits;
    const auto bytes =
        double(host.receivedDataLength + BYTES_BESIDE_A_PACKET + commands * BYTES_BESIDE_A_COMMAND);
    Line& line = lines_[&sender];
    line.flood.Use(bytes, now_);
    return !line.share.Take(bytes, now_) && !AddressOf(host).traffic.Take(bytes, now_);
}

bool Door::IsFloodedBy(const ENetPeer& peer) const {
    const auto line = lines_.find(&peer);
    return line != lines_.end() && line->second.flood.IsExceeded(now_);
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
        neighbours >= host.duplicatePeers ||
        double(halfOpenNeighbours) >= RoomLimits::HALF_OPEN_OF_AN_ADDRESS * addressSize;
    ENetPeer* leaves = isFullForNeighbours ? oldestNeighbour : isFull ? oldest : nullptr;
    if (!leaves) return;
    next_ = size_t(leaves - host.peers) + 1;
    enet_peer_reset(leaves);
}

void Door::Tick(ENetHost& host, double seconds) {
    constexpr auto LONGEST = enet_uint32(RoomLimits::SECONDS_TO_CONNECT * 1000);
    now_ = seconds;
    std::erase_if(addresses_, [&](const auto& entry) {
        return entry.second.traffic.IsFull(now_) && entry.second.arrivals.IsFull(now_);
    });
    std::erase_if(lines_, [&](const auto& entry) {
        return entry.second.share.IsFull(now_) && entry.second.flood.IsFull(now_);
    });
    for (ENetPeer& peer : std::span(host.peers, host.peerCount)) {
        if (!IsHalfOpen(peer)) continue;
        enet_peer_timeout(&peer, 0, LONGEST, LONGEST);
        Enet::KeepRetriesShort(peer);
    }
}
