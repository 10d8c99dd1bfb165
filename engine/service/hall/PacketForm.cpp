#include "engine/service/hall/PacketForm.h"

#include <algorithm>
#include <cstring>
#include <span>

using Packet = std::span<const uint8_t>;

static constexpr int CONFIRMED = ENET_PROTOCOL_COMMAND_FLAG_ACKNOWLEDGE,  // by the other end
    UNCONFIRMED = ENET_PROTOCOL_COMMAND_FLAG_UNSEQUENCED;

static enet_uint16 Head(const ENetHost& host) {
    return host.receivedDataLength < 2 ? 0 : enet_uint16(host.receivedData[0] << 8 | host.receivedData[1]);
}

static Packet CommandsOf(const ENetHost& host) {
    const size_t head = Head(host) & ENET_PROTOCOL_HEADER_FLAG_SENT_TIME ? sizeof(ENetProtocolHeader) : 2;
    return Packet(host.receivedData, host.receivedDataLength)
        .subspan(std::min(head, host.receivedDataLength));
}

static ENetProtocol FirstOf(Packet commands) {
    ENetProtocol first{};
    std::memcpy(&first, commands.data(), std::min(commands.size(), sizeof first));
    return first;
}

// For a connection, and in the answer.
template<class Terms>
static bool AreOurs(const Terms& terms) {
    return ENET_NET_TO_HOST_32(terms.mtu) == PacketForm::LONGEST_PACKET &&
           ENET_NET_TO_HOST_32(terms.channelCount) == 1 && terms.incomingBandwidth == 0 &&
           terms.outgoingBandwidth == 0;
}

// ENet keeps what comes before its turn, and walks through all of that for every further message. What is too
// early is sent again.
static bool IsItsTurn(const ENetProtocolCommandHeader& message, const ENetPeer& sender) {
    if (message.channelID != 0 || sender.channelCount == 0) return false;
    const enet_uint16 number = ENET_NET_TO_HOST_16(message.reliableSequenceNumber);
    return int16_t(number - sender.channels[0].incomingReliableSequenceNumber) <=
           RoomLimits::UNORDERED_MESSAGES;
}

static bool IsInItsPlace(const ENetProtocolSendFragment& piece) {
    const size_t whole = ENET_NET_TO_HOST_32(piece.totalLength);
    const size_t number = ENET_NET_TO_HOST_32(piece.fragmentNumber);
    const size_t place = number * PacketForm::LONGEST_PIECE;
    const auto turn = enet_uint16(ENET_NET_TO_HOST_16(piece.startSequenceNumber) + number);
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
        default:
            return 0;
    }
}

bool PacketForm::AsksForConnection(const ENetHost& host) {
    const Packet commands = CommandsOf(host);
    const ENetProtocol first = FirstOf(commands);
    return (Head(host) & ENET_PROTOCOL_MAXIMUM_PEER_ID) == ENET_PROTOCOL_MAXIMUM_PEER_ID &&
           first.header.command == (ENET_PROTOCOL_COMMAND_CONNECT | CONFIRMED) &&
           commands.size() == sizeof first.connect && AreOurs(first.connect);
}

ENetPeer* PacketForm::SenderOf(const ENetHost& host) {
    const size_t number = Head(host) & ENET_PROTOCOL_MAXIMUM_PEER_ID;
    if (host.receivedDataLength < 2 || number >= host.peerCount) return nullptr;
    ENetPeer& peer = host.peers[number];
    const ENetAddress& from = host.receivedAddress;
    const bool isItsAddress = peer.address.host == from.host && peer.address.port == from.port;
    return isItsAddress && peer.state != ENET_PEER_STATE_DISCONNECTED ? &peer : nullptr;
}

bool PacketForm::IsOurs(const ENetHost& host, const ENetPeer& sender) {
    if (host.receivedDataLength > LONGEST_PACKET) return false;
    Packet commands = CommandsOf(host);
    do {
        const size_t length = Measure(commands, sender);
        if (length == 0 || length > commands.size()) return false;
        commands = commands.subspan(length);
    } while (!commands.empty());
    return true;
}
