#include "engine/service/hall/Door.h"

#include <span>
#include <utility>

#include "engine/service/hall/Enet.h"
#include "engine/service/hall/PacketForm.h"

static bool IsHalfOpen(const ENetPeer& peer) { return peer.state == ENET_PEER_STATE_ACKNOWLEDGING_CONNECT; }

Door::Address::Address(double size)
    : traffic(RoomLimits::LINE_BYTES_A_SECOND * size, RoomLimits::LINE_BYTES_A_SECOND * size / 4),
      arrivals(RoomLimits::ARRIVALS_A_SECOND * size, RoomLimits::ARRIVALS_SAVED * size),
      time(RoomLimits::TIME_OF_ADDRESS * size, RoomLimits::TIME_OF_ADDRESS * size / 10) {}

Door::Address& Door::AddressOf(const ENetAddress& address) {
    return addresses_.try_emplace(address.host, addressSize).first->second;
}

// Who is ignored asks again, or sends his packet again, and more slowly.
bool Door::LetsIn(ENetHost& host) {
    if (const auto request = PacketForm::RequestIn(host)) {
        if (!tickets_.IsIn(*request, host, now_)) return false;
        if (!AddressOf(host.receivedAddress).arrivals.Take(1, now_)) return false;
        MakeRoom(host);
        return true;
    }
    const ENetPeer* sender = PacketForm::SenderOf(host);
    if (!sender || HasHadItsTime(*sender) || IsTooFast(host, *sender)) return false;
    payer_ = sender;
    return PacketForm::IsOurs(host, *sender);
}

// Of the time and of the bytes, each line has a share of its own, or one would silence everybody behind the
// same address.
bool Door::HasHadItsTime(const ENetPeer& peer) {
    return time_.IsExceeded(now_) && LineOf(peer).time.IsExceeded(now_) &&
           AddressOf(peer.address).time.IsExceeded(now_);
}

bool Door::IsTooFast(const ENetHost& host, const ENetPeer& sender) {
    const auto bytes = double(host.receivedDataLength);
    Line& line = LineOf(sender);
    line.flood.Use(bytes, now_);
    return !line.share.Take(bytes, now_) && !AddressOf(sender.address).traffic.Take(bytes, now_);
}

void Door::WorkFor(const ENetPeer* peer) {
    const double before = std::exchange(now_, Enet::Seconds());
    if (payer_) {
        const double cost = std::min(now_ - before, RoomLimits::LONGEST_TIME_CHARGED);
        Allowance& own = LineOf(*payer_).time;
        (own.IsExceeded(now_) ? AddressOf(payer_->address).time : own).Use(cost, now_);
        time_.Use(cost, now_);
    }
    payer_ = peer;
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

void Door::Tick(ENetHost& host) {
    constexpr auto LONGEST = enet_uint32(RoomLimits::SECONDS_TO_CONNECT * 1000);
    std::erase_if(addresses_, [&](const auto& entry) { return entry.second.IsForgotten(now_); });
    for (ENetPeer& peer : std::span(host.peers, host.peerCount)) {
        if (!IsHalfOpen(peer)) continue;
        enet_peer_timeout(&peer, 0, LONGEST, LONGEST);
        Enet::KeepRetriesShort(peer);
    }
}
