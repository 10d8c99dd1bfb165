/*
 * Decides whether the packet in an ENet host's receive buffer has one of the few forms used here.
 * RequestIn recognises the request for a new connection, while SenderOf finds the peer behind a
 * packet by number, address and seal. With that peer, IsOurs measures command after command until
 * the packet is used up, and one of the wrong kind or length spoils the whole. The seal is a short
 * hash of the packet, which Seal writes and IsSealed computes again to compare.
 */
#include "engine/service/hall/PacketForm.h"

#include <sodium.h>

#include <algorithm>
#include <cstring>
#include <span>

using Packet = std::span<const uint8_t>;

static constexpr int CONFIRMED = ENET_PROTOCOL_COMMAND_FLAG_ACKNOWLEDGE,  // by the other end
    UNCONFIRMED = ENET_PROTOCOL_COMMAND_FLAG_UNSEQUENCED;

static enet_uint16 Head(Packet packet) {
    // The first two bytes, high one first, hold the peer's number and some flags. A shorter packet
    // gives 0, which is also the first peer's number, so SenderOf checks the length itself.
    return packet.size() < 2 ? 0 : enet_uint16(packet[0] << 8 | packet[1]);
}

static Packet Received(const ENetHost& host) { return {host.receivedData, host.receivedDataLength}; }

static size_t SealAt(Packet packet) {
    // The seal follows the header, which is 4 bytes long with the sent time and 2 without it.
    return Head(packet) & ENET_PROTOCOL_HEADER_FLAG_SENT_TIME ? sizeof(ENetProtocolHeader) : 2;
}

static Packet CommandsOf(Packet packet, bool isSealed) {
    const size_t head = SealAt(packet) + (isSealed ? sizeof(enet_uint32) : 0);
    return packet.subspan(std::min(head, packet.size()));
}

// ENet's own function would take the server an eighth of a core. Nobody needs a secret key here: among the
// bytes is the connection's number.
enet_uint32 PacketForm::Checksum(const ENetBuffer* parts, size_t count) {
    constexpr uint8_t KEY[crypto_shorthash_KEYBYTES]{};
    uint8_t packet[LONGEST_PACKET], sum[crypto_shorthash_BYTES];
    size_t size = 0;
    for (const ENetBuffer& part : std::span(parts, count)) {
        const size_t length = std::min(part.dataLength, LONGEST_PACKET - size);
        std::memcpy(packet + size, part.data, length);
        size += length;
    }
    crypto_shorthash(sum, packet, size, KEY);
    enet_uint32 first;
    std::memcpy(&first, sum, sizeof first);
    return first;
}

// While it is computed, the connection's number stands in its place.
static enet_uint32 SealOf(Packet packet, enet_uint32 connection) {
    auto* start = const_cast<uint8_t*>(packet.data());
    // With a sent time, at is 4 and rest is 8. The packet must reach at least to rest, or the last
    // size below would wrap around: IsSealed checks that, and whoever calls Seal must have left
    // space for the seal.
    const size_t at = SealAt(packet), rest = at + sizeof connection;
    const ENetBuffer parts[] = {
        {start, at}, {&connection, sizeof connection}, {start + rest, packet.size() - rest}};
    return PacketForm::Checksum(parts, std::size(parts));
}

void PacketForm::Seal(Bytes& packet, enet_uint32 connection) {
    const enet_uint32 seal = SealOf(packet, connection);
    std::memcpy(packet.data() + SealAt(packet), &seal, sizeof seal);
}

bool PacketForm::IsSealed(const ENetHost& host, enet_uint32 connection) {
    const Packet packet = Received(host);
    enet_uint32 seal;
    if (packet.size() < SealAt(packet) + sizeof seal) return false;
    std::memcpy(&seal, packet.data() + SealAt(packet), sizeof seal);
    return seal == SealOf(packet, connection);
}

static ENetProtocol FirstOf(Packet commands) {
    // Copied out because a command may start at any address. What a cut-off one lacks reads as 0,
    // and IsOurs then finds it longer than the packet.
    ENetProtocol first{};
    std::memcpy(&first, commands.data(), std::min(commands.size(), sizeof first));
    return first;
}

// For a connection, and in the answer.
template<class Terms>
static bool AreOurs(const Terms& terms) {
    return ENET_NET_TO_HOST_32(terms.mtu) == PacketForm::MTU &&
           ENET_NET_TO_HOST_32(terms.channelCount) == 1 && terms.incomingBandwidth == 0 &&
           terms.outgoingBandwidth == 0;
}

// ENet keeps what comes before its turn, and walks through all of that for every further message. What is too
// early is sent again.
static bool IsItsTurn(const ENetProtocolCommandHeader& message, const ENetPeer& sender) {
    if (message.channelID != 0 || sender.channelCount == 0) return false;
    const enet_uint16 number = ENET_NET_TO_HOST_16(message.reliableSequenceNumber);
    // The cast lets the numbers wrap: after 65535, a message with number 2 is 3 ahead. Earlier
    // ones give a negative distance and pass, so repeats aren't turned away.
    return int16_t(number - sender.channels[0].incomingReliableSequenceNumber) <=
           RoomLimits::UNORDERED_MESSAGES;
}

static bool IsInItsPlace(const ENetProtocolSendFragment& piece) {
    const size_t whole = ENET_NET_TO_HOST_32(piece.totalLength);
    const size_t number = ENET_NET_TO_HOST_32(piece.fragmentNumber);
    const size_t place = number * PacketForm::LONGEST_PIECE;
    // Sequence numbers wrap at 16 bits: with a start of 65535, piece 2 has the number 1.
    const auto turn = enet_uint16(ENET_NET_TO_HOST_16(piece.startSequenceNumber) + number);
    // If a piece held 1000 bytes, a message of 2500 would have three, and the last, number 2,
    // would start at 2000 and hold 500. place < whole is tested before the subtraction, which
    // would otherwise wrap around.
    return whole > PacketForm::LONGEST_PIECE && whole <= RoomLimits::MESSAGE_BYTES &&
           ENET_NET_TO_HOST_32(piece.fragmentCount) == PacketForm::PiecesOf(whole) && place < whole &&
           ENET_NET_TO_HOST_32(piece.fragmentOffset) == place &&
           ENET_NET_TO_HOST_16(piece.dataLength) == std::min(whole - place, PacketForm::LONGEST_PIECE) &&
           ENET_NET_TO_HOST_16(piece.header.reliableSequenceNumber) == turn;
}

// How long the first command is; 0 when it is none of ours.
static size_t Measure(Packet commands, const ENetPeer& sender) {
    const ENetProtocol first = FirstOf(commands);
    const size_t length = ENET_NET_TO_HOST_16(first.sendReliable.dataLength);
    switch (first.header.command) {
        case ENET_PROTOCOL_COMMAND_ACKNOWLEDGE:
            return sizeof first.acknowledge;
        case ENET_PROTOCOL_COMMAND_PING | CONFIRMED:
            return sizeof first.ping;
        case ENET_PROTOCOL_COMMAND_VERIFY_CONNECT | CONFIRMED:
            return AreOurs(first.verifyConnect) ? sizeof first.verifyConnect : 0;
        case ENET_PROTOCOL_COMMAND_BANDWIDTH_LIMIT | CONFIRMED: {
            const bool isNone =
                first.bandwidthLimit.incomingBandwidth == 0 && first.bandwidthLimit.outgoingBandwidth == 0;
            return isNone ? sizeof first.bandwidthLimit : 0;
        }
        case ENET_PROTOCOL_COMMAND_DISCONNECT | CONFIRMED:
        case ENET_PROTOCOL_COMMAND_DISCONNECT | UNCONFIRMED:
            return sizeof first.disconnect;
        case ENET_PROTOCOL_COMMAND_SEND_RELIABLE | CONFIRMED:
            if (length == 0 || length > PacketForm::LONGEST_PIECE || !IsItsTurn(first.header, sender))
                return 0;
            return sizeof first.sendReliable + length;
        case ENET_PROTOCOL_COMMAND_SEND_FRAGMENT | CONFIRMED:
            if (!IsInItsPlace(first.sendFragment) || !IsItsTurn(first.header, sender)) return 0;
            return sizeof first.sendFragment + ENET_NET_TO_HOST_16(first.sendFragment.dataLength);
        // Kind and flags are compared as one value, so a known command with the wrong flag ends
        // here as well.
        default:
            return 0;
    }
}

static bool AsksForConnection(Packet commands) {
    const ENetProtocol first = FirstOf(commands);
    return first.header.command == (ENET_PROTOCOL_COMMAND_CONNECT | CONFIRMED) &&
           commands.size() == sizeof first.connect && AreOurs(first.connect);
}

std::optional<PacketForm::Request> PacketForm::RequestIn(const ENetHost& host) {
    const Packet packet = Received(host);
    if ((Head(packet) & ENET_PROTOCOL_MAXIMUM_PEER_ID) != ENET_PROTOCOL_MAXIMUM_PEER_ID) return {};
    // What follows the head must be exactly as long as a request, so at most one of the two
    // readings fits, and that one tells whether there is a seal.
    for (const bool isSealed : {true, false})
        if (const Packet commands = CommandsOf(packet, isSealed); AsksForConnection(commands))
            return Request{FirstOf(commands).connect, isSealed};
    return {};
}

ENetPeer* PacketForm::SenderOf(const ENetHost& host) {
    const size_t number = Head(Received(host)) & ENET_PROTOCOL_MAXIMUM_PEER_ID;
    if (host.receivedDataLength < 2 || number >= host.peerCount) return nullptr;
    ENetPeer& peer = host.peers[number];
    const ENetAddress& from = host.receivedAddress;
    const bool isItsAddress = peer.address.host == from.host && peer.address.port == from.port;
    if (!isItsAddress || peer.state == ENET_PEER_STATE_DISCONNECTED) return nullptr;
    // The seal is left for last, as it takes a hash of the whole packet.
    return !host.checksum || IsSealed(host, peer.connectID) ? &peer : nullptr;
}

bool PacketForm::IsOurs(const ENetHost& host, const ENetPeer& sender) {
    constexpr size_t MOST = ENET_PROTOCOL_MAXIMUM_PACKET_COMMANDS;
    if (host.receivedDataLength > LONGEST_PACKET) return false;
    Packet commands = CommandsOf(Received(host), host.checksum != nullptr);
    size_t count = 0;
    do {
        const size_t length = Measure(commands, sender);
        // A length of 0 has to end it, or the loop would never move on. A packet without commands
        // ends here too, since its first one reads as zeros.
        if (length == 0 || length > commands.size() || ++count > MOST) return false;
        commands = commands.subspan(length);
    } while (!commands.empty());
    return true;
}
