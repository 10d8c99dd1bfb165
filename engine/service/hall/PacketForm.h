// ENet believes whatever a packet says: how long a message will be, and where its pieces belong. So each
// packet is read before ENet gets it, and only what a game or a server of ours sends is let in. This is about
// the packet that a host has just received.
#pragma once

#include <enet/enet.h>

#include <optional>

#include "engine/service/Bytes.h"
#include "engine/service/hall/RoomLimits.h"

namespace PacketForm {
// What ENet fills, in bytes. Its own measure differs between its releases, and two games that don't have the
// same would cut messages differently.
constexpr size_t MTU = 1400;
constexpr size_t LONGEST_PACKET = MTU + sizeof(enet_uint32);  // it adds the checksum to a full one
// Longer messages are cut into pieces, all but the last of this length.
constexpr size_t LONGEST_PIECE =
    MTU - sizeof(ENetProtocolHeader) - sizeof(enet_uint32) - sizeof(ENetProtocolSendFragment);
constexpr size_t PiecesOf(size_t bytes) { return (bytes + LONGEST_PIECE - 1) / LONGEST_PIECE; }
constexpr size_t MOST_PIECES = PiecesOf(RoomLimits::MESSAGE_BYTES);

// A sealed packet carries a checksum in which ENet counts the number of its connection: only the two ends
// know that. Nothing else counts once there is a connection.
enet_uint32 Checksum(const ENetBuffer* parts, size_t count);
void Seal(Bytes& packet, enet_uint32 connection);  // which has room for it behind its head
bool IsSealed(const ENetHost& host, enet_uint32 connection);

struct Request {
    ENetProtocolConnect terms;
    bool isSealed;
};
std::optional<Request> RequestIn(const ENetHost& host);  // for a connection
ENetPeer* SenderOf(const ENetHost& host);  // none when it comes from nobody to whom there is a connection
bool IsOurs(const ENetHost& host, const ENetPeer& sender);  // all in it is such as a game or a server sends
}  // namespace PacketForm
