// Packets as ENet would send them, or nearly so.
#pragma once

#include <enet/enet.h>

#include <cstring>
#include <random>

#include "engine/service/Bytes.h"
#include "engine/service/hall/PacketForm.h"

namespace Packets {
// Asks the receiver to acknowledge the command; it is a bit beside the command's number in the
// same byte.
constexpr int CONFIRMED = ENET_PROTOCOL_COMMAND_FLAG_ACKNOWLEDGE;

// The fields of a fragment, kept apart although they depend on each other, so that a test can make
// them contradict.
struct Piece {
    uint32_t whole, count, number, offset, length;  // the first and the last two in bytes
    // The sequence numbers of the message's first piece and of this one.
    enet_uint16 firstTurn, turn;
    int command = ENET_PROTOCOL_COMMAND_SEND_FRAGMENT | CONFIRMED;
};
// A message that fits into one command. Its length is taken from the bytes, so it can't be made to
// lie here.
struct Whole {
    Bytes message;
    enet_uint16 turn;
};

// `number` has to be below the count of pieces: behind the end, `whole - offset` would wrap around
// to a huge size and give a full piece. Only the last piece may be shorter than LONGEST_PIECE.
inline Piece PieceOf(size_t whole, uint32_t number, enet_uint16 firstTurn) {
    const size_t offset = number * PacketForm::LONGEST_PIECE;
    return {.whole = uint32_t(whole),
            .count = uint32_t(PacketForm::PiecesOf(whole)),
            .number = number,
            .offset = uint32_t(offset),
            .length = uint32_t(std::min(whole - offset, PacketForm::LONGEST_PIECE)),
            .firstTurn = firstTurn,
            .turn = enet_uint16(firstTurn + number)};
}

// ENetProtocol is a union as large as its longest command, so the caller says how much of it is
// sent. The bytes go out as they lie in memory: numbers must be in network order already.
inline void Append(Bytes& packet, const ENetProtocol& command, size_t size) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(&command);
    packet.insert(packet.end(), bytes, bytes + size);
}

// `message` is the whole one, or empty: then the piece is of zeros.
inline void Append(Bytes& packet, const Piece& piece, const Bytes& message = {}) {
    // Zeros leave the channel at 0.
    ENetProtocol command{};
    command.header.command = enet_uint8(piece.command);
    command.header.reliableSequenceNumber = ENET_HOST_TO_NET_16(piece.turn);
    command.sendFragment.startSequenceNumber = ENET_HOST_TO_NET_16(piece.firstTurn);
    command.sendFragment.dataLength = ENET_HOST_TO_NET_16(enet_uint16(piece.length));
    command.sendFragment.fragmentCount = ENET_HOST_TO_NET_32(piece.count);
    command.sendFragment.fragmentNumber = ENET_HOST_TO_NET_32(piece.number);
    command.sendFragment.totalLength = ENET_HOST_TO_NET_32(piece.whole);
    command.sendFragment.fragmentOffset = ENET_HOST_TO_NET_32(piece.offset);
    Append(packet, command, sizeof command.sendFragment);
    // As many bytes follow as `length` says, even if a test has changed it, so the command agrees
    // with its data. The offset counts in the whole message, which can therefore be given
    // unchanged for each piece.
    for (size_t i = piece.offset; i < piece.offset + piece.length; ++i)
        packet.push_back(i < message.size() ? message[i] : 0);
}

inline void Append(Bytes& packet, const Whole& whole) {
    ENetProtocol command{};
    command.header.command = ENET_PROTOCOL_COMMAND_SEND_RELIABLE | CONFIRMED;
    command.header.reliableSequenceNumber = ENET_HOST_TO_NET_16(whole.turn);
    command.sendReliable.dataLength = ENET_HOST_TO_NET_16(enet_uint16(whole.message.size()));
    Append(packet, command, sizeof command.sendReliable);
    packet.insert(packet.end(), whole.message.begin(), whole.message.end());
}

// With room for the seal.
inline Bytes Head(int peer = 0) {
    // Two bytes for the peer with its flags, two for the lower half of the time, high byte first,
    // and four for the seal. Peer 0 gives 0x80 0x00, as the flag for the time is the highest bit.
    const int first = peer | ENET_PROTOCOL_HEADER_FLAG_SENT_TIME, time = int(enet_time_get());
    return {uint8_t(first >> 8), uint8_t(first), uint8_t(time >> 8), uint8_t(time), 0, 0, 0, 0};
}

// The type of the command picks the Append() that writes it.
template<class Command>
Bytes Of(const Command& command) {
    Bytes packet = Head();
    Append(packet, command);
    return packet;
}

// As if the peer's own host had sent it.
inline void Send(const ENetPeer& to, Bytes packet) {
    // The receiver finds its peer by the number and session it gave out itself. Number 3 in
    // session 1 becomes 0x1003, and 0x9003 with the flag for the time. This replaces the packet's
    // first eight bytes, so it must have a head already.
    const Bytes head = Head(to.outgoingPeerID | to.outgoingSessionID << ENET_PROTOCOL_HEADER_SESSION_SHIFT);
    std::copy(head.begin(), head.end(), packet.begin());
    PacketForm::Seal(packet, to.connectID);
    const ENetBuffer buffer{packet.data(), packet.size()};
    // Goes past ENet's own queue, but through the host's socket, so it comes from the address the
    // other end knows.
    enet_socket_send(to.host->socket, &to.address, &buffer, 1);
}
}  // namespace Packets
