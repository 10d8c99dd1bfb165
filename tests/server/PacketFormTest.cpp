// What is let in to ENet, which believes whatever a packet says.
#include <gtest/gtest.h>

#include "engine/service/hall/PacketForm.h"
#include "tests/server/Packets.h"

namespace {
// A connected peer with one channel, made of plain ENet structures without a socket: a test hands
// its bytes straight to the host's receive fields.
struct Received : testing::Test {
    ENetChannel channel{};
    ENetPeer peer{};
    ENetHost host{};

    Received() {
        // The next number is 0xffff and the one after it 0, so what is let in has to be compared
        // across the overflow of 16 bits.
        channel.incomingReliableSequenceNumber = 0xfffe;  // the next numbers begin anew
        peer.channels = &channel;
        peer.channelCount = 1;
        peer.state = ENET_PEER_STATE_CONNECTED;
        host.peers = &peer;
        host.peerCount = 1;
        host.checksum = &PacketForm::Checksum;
    }
    // The packet is a copy, since Seal() writes into it and the host points at its bytes until the
    // answer is known.
    bool IsLetIn(Bytes packet, enet_uint32 connection = 0) {
        // Sealed after the test has spoilt it, so a refusal is for the form and not for a broken
        // seal. What is shorter than the head has no place for one.
        if (packet.size() >= Packets::Head().size()) PacketForm::Seal(packet, connection);
        host.receivedData = packet.data();
        host.receivedDataLength = packet.size();
        const ENetPeer* sender = PacketForm::SenderOf(host);
        return sender && PacketForm::IsOurs(host, *sender);
    }
};

// The message of 3,000 bytes that would come next, in three pieces.
Packets::Piece Third(uint32_t number) { return Packets::PieceOf(3000, number, /*firstTurn=*/0xffff); }
}  // namespace

TEST_F(Received, OnlyPiecesThatMakeUpAMessageAreLetIn) {
    // Their turns are 0xffff, 0 and 1.
    for (uint32_t number = 0; number < 3; ++number)
        EXPECT_TRUE(IsLetIn(Packets::Of(Third(number)))) << number;
    // Its turn is 0xffff + 47, which is 46 in 16 bits.
    EXPECT_TRUE(IsLetIn(Packets::Of(Packets::PieceOf(RoomLimits::MESSAGE_BYTES, 47, 0xffff))));

    // Each entry spoils one field of the middle piece, which has a neighbour on both sides. The
    // others still fit together, so that one field must be enough for the refusal.
    const std::pair<const char*, std::function<void(Packets::Piece&)>> WRONG[] = {
        {"lies at the beginning like the first", [](auto& piece) { piece.offset = 0; }},
        {"overlaps the one before", [](auto& piece) { --piece.offset; }},
        {"leaves something out", [](auto& piece) { ++piece.offset; }},
        {"is shorter than its place", [](auto& piece) { --piece.length; }},
        {"is of a million", [](auto& piece) { piece.count = 1 << 20; }},
        {"is the only one", [](auto& piece) { piece.count = 1; }},
        {"is behind the last", [](auto& piece) { piece.number = 3; }},
        {"has another one's turn", [](auto& piece) { ++piece.turn; }},
        {"is of a short message", [](auto& piece) { piece.whole = 1; }},
        {"is of an endless one", [](auto& piece) { piece.whole = RoomLimits::MESSAGE_BYTES + 1; }},
        {"may get lost", [](auto& piece) { piece.command = ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE_FRAGMENT; }},
    };
    for (const auto& [what, spoil] : WRONG) {
        Packets::Piece piece = Third(1);
        spoil(piece);
        EXPECT_FALSE(IsLetIn(Packets::Of(piece))) << what;
    }
}

TEST_F(Received, WhatIsFarTooEarlyIsNotKept) {
    // Counted from the last number received: 1 gives 0xffff, 2 gives 0, and -500 gives 0xfe0a,
    // which is long past. ENet repeats what wasn't confirmed, so old numbers are let in too.
    auto message = [&](int turns) {
        return Packets::Of(Packets::Whole{Bytes(10), enet_uint16(0xfffe + turns)});
    };
    for (const int turns : {-500, 1, RoomLimits::UNORDERED_MESSAGES})
        EXPECT_TRUE(IsLetIn(message(turns))) << turns;
    // The limit itself is still let in, one more is not.
    EXPECT_FALSE(IsLetIn(message(RoomLimits::UNORDERED_MESSAGES + 1)));
}

TEST_F(Received, WhoDoesntKnowTheConnectionsNumberCantSpeakForItsOtherEnd) {
    // The other tests seal with 0, which is also the number of a peer that was only zeroed.
    peer.connectID = 12345;
    const Bytes packet = Packets::Of(Packets::Whole{Bytes(10), 0xffff});
    EXPECT_TRUE(IsLetIn(packet, 12345));
    for (const enet_uint32 guess : {0, 12344}) EXPECT_FALSE(IsLetIn(packet, guess)) << guess;
}

TEST_F(Received, ACutPacketIsLeftOut) {
    const Bytes packet = Packets::Of(Packets::Whole{Bytes(10), 0xffff});
    EXPECT_TRUE(IsLetIn(packet));
    // The whole has 24 bytes: 8 of head, 6 of command and 10 of message. From 8 on, the rest is
    // sealed anew, so it is the length that gives it away, even where the cut leaves a head
    // without a command.
    for (size_t size = 0; size < packet.size(); ++size)
        EXPECT_FALSE(IsLetIn(Bytes(packet.begin(), packet.begin() + long(size)))) << size;
}

TEST_F(Received, NoPacketIsFullOfWhatIsQuicklySentAndSlowlyRead) {
    // Each message takes 7 bytes, so the packet stays small, and the number of commands decides.
    auto repeats = [](int count) {
        Bytes packet = Packets::Head();
        for (int i = 0; i < count; ++i) Packets::Append(packet, Packets::Whole{Bytes(1), 0xffff});
        return packet;
    };
    EXPECT_TRUE(IsLetIn(repeats(ENET_PROTOCOL_MAXIMUM_PACKET_COMMANDS)));
    EXPECT_FALSE(IsLetIn(repeats(ENET_PROTOCOL_MAXIMUM_PACKET_COMMANDS + 1)));
}
