#include "engine/service/hall/Tickets.h"

#include <sodium.h>

#include <cstring>

#include "engine/service/Rooms.h"
#include "engine/service/Wire.h"
#include "engine/service/hall/RoomProtocol.h"

static constexpr enet_uint8 CONFIRMED = ENET_PROTOCOL_COMMAND_FLAG_ACKNOWLEDGE,  // by the other end
    UNCONFIRMED = ENET_PROTOCOL_COMMAND_FLAG_UNSEQUENCED;

template<class Command>
static void Append(Bytes& packet, const Command& command) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(&command);
    packet.insert(packet.end(), bytes, bytes + sizeof command);
}

namespace {
// In the place of a command that ENet doesn't know: who no longer needs it, ignores it.
struct Ticket {
    enet_uint16 receiver;
    enet_uint32 seal;
    ENetProtocolCommandHeader command;
    enet_uint32 number;
} ENET_PACKED;
}  // namespace
static constexpr enet_uint32 MARK = 1u << 31;

static Bytes TicketPacket(const ENetProtocolConnect& request, enet_uint32 ticket) {
    const Ticket packet{request.outgoingPeerID, 0, {}, ENET_HOST_TO_NET_32(ticket)};
    Bytes bytes;
    Append(bytes, packet);
    PacketForm::Seal(bytes, request.connectID);
    return bytes;
}

// Before protocol 3, games knew neither tickets nor seals. One packet connects them, and says what the hall
// says to all who speak another protocol.
static Bytes FarewellPacket(ENetProtocolConnect request) {
    static const Bytes message =
        *Wire::Write({Told::TurnedAway, RoomError::NotAdmitted, "the server speaks another protocol"});
    Bytes bytes;
    Append(bytes, ENetProtocolHeader{enet_uint16(request.outgoingPeerID |
                                                 ENET_HOST_TO_NET_16(ENET_PROTOCOL_HEADER_FLAG_SENT_TIME)),
                                     0});
    // The answer repeats the terms, without the data at their end.
    request.header.command = ENET_PROTOCOL_COMMAND_VERIFY_CONNECT | CONFIRMED;
    request.outgoingPeerID = request.incomingSessionID = request.outgoingSessionID = 0;
    Append(bytes, request);
    bytes.erase(bytes.end() - sizeof request.data, bytes.end());
    Append(bytes, ENetProtocolSendReliable{
                      {ENET_PROTOCOL_COMMAND_SEND_RELIABLE | CONFIRMED, 0, ENET_HOST_TO_NET_16(1)},
                      ENET_HOST_TO_NET_16(enet_uint16(message.size()))});
    bytes.insert(bytes.end(), message.begin(), message.end());
    return bytes;
}

Tickets::Tickets() {
    static_assert(sizeof key_ == crypto_shorthash_KEYBYTES);
    randombytes_buf(key_.data(), key_.size());
}

enet_uint32 Tickets::For(const ENetAddress& address, int period) const {
    const std::array<enet_uint32, 3> who{address.host, address.port, enet_uint32(period)};
    std::array<enet_uint32, crypto_shorthash_BYTES / sizeof(enet_uint32)> hash;
    crypto_shorthash(reinterpret_cast<uint8_t*>(hash.data()), reinterpret_cast<const uint8_t*>(who.data()),
                     sizeof who, key_.data());
    return hash[0] | MARK;
}

bool Tickets::IsIn(const PacketForm::Request& request, const ENetHost& host, double seconds) const {
    constexpr double VALID = 10;  // seconds, and up to twice that
    const int period = int(seconds / VALID);
    const enet_uint32 shown = ENET_NET_TO_HOST_32(request.terms.data),
                      valid = For(host.receivedAddress, period);
    if (request.isSealed && (shown == valid || shown == For(host.receivedAddress, period - 1))) return true;
    const bool isOld = !request.isSealed && shown == 0;
    Bytes answer = isOld ? FarewellPacket(request.terms) : TicketPacket(request.terms, valid);
    const ENetBuffer buffer{answer.data(), answer.size()};
    enet_socket_send(host.socket, &host.receivedAddress, &buffer, 1);  // who doesn't get it asks again
    return false;
}

// ---- The other end

// An older server's looks as if ENet ended the connection.
static bool IsTicket(const Ticket& packet) {
    constexpr enet_uint8 OLDER = ENET_PROTOCOL_COMMAND_DISCONNECT | UNCONFIRMED;
    const enet_uint8 command = packet.command.command;
    return (command == 0 || command == OLDER) && ENET_NET_TO_HOST_32(packet.number) & MARK;
}

bool Tickets::Take(ENetHost& host) {
    Ticket ticket;
    if (host.receivedDataLength != sizeof ticket) return false;
    std::memcpy(&ticket, host.receivedData, sizeof ticket);
    if (!IsTicket(ticket)) return false;
    // Who asks twice gets two. The second may come when the first has already brought the connection.
    const size_t receiver = ENET_NET_TO_HOST_16(ticket.receiver);
    if (receiver >= host.peerCount) return true;
    ENetPeer& peer = host.peers[receiver];
    if (peer.state != ENET_PEER_STATE_CONNECTING || !PacketForm::IsSealed(host, peer.connectID)) return true;

    host.checksum = &PacketForm::Checksum;
    // A machine with several addresses may not answer from the one that was asked.
    peer.address = host.receivedAddress;
    for (auto node = enet_list_begin(&peer.sentReliableCommands);
         node != enet_list_end(&peer.sentReliableCommands); node = enet_list_next(node)) {
        auto& request = *reinterpret_cast<ENetOutgoingCommand*>(node);
        request.command.connect.data = ticket.number;
        request.roundTripTimeout = 0;  // ENet sends it again at once
    }
    peer.nextTimeout = host.serviceTime;
    return true;
}
