// ENet believes whatever a packet says: how long a message will be, and where its pieces belong. So each
// packet is read before ENet gets it, and only what a game or a server of ours sends is let in. This is about
// the packet that a host has just received.
#pragma once

#include <enet/enet.h>

#include "engine/service/hall/RoomLimits.h"

namespace PacketForm {
// In bytes, without the heads of IP and UDP. ENet's own measure differs between its releases, and two games
// that don't have the same would cut messages differently.
constexpr size_t LONGEST_PACKET = 1400;
// Longer messages are cut into pieces, all but the last of this length.
constexpr size_t LONGEST_PIECE =
    LONGEST_PACKET - sizeof(ENetProtocolHeader) - sizeof(ENetProtocolSendFragment);
constexpr size_t PiecesOf(size_t bytes) { return (bytes + LONGEST_PIECE - 1) / LONGEST_PIECE; }
constexpr size_t MOST_PIECES = PiecesOf(RoomLimits::MESSAGE_BYTES);

bool AsksForConnection(const ENetHost& host);
ENetPeer* SenderOf(const ENetHost& host);  // none when it comes from nobody to whom there is a connection
bool IsOurs(const ENetHost& host, const ENetPeer& sender);
}  // namespace PacketForm
