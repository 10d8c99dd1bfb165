// What both ends of a line do alike with ENet. All goes over one channel, reliably and in order.
#pragma once

#include <enet/enet.h>

#include <deque>
#include <memory>

#include "engine/service/Bytes.h"
#include "engine/service/hall/Allowance.h"
#include "engine/service/hall/RoomLimits.h"

namespace Enet {
constexpr enet_uint32 GOODBYE = 1;  // comes with the end of a line that was closed on purpose

double Seconds();  // steady, whatever the machine's clock is set to; tests have a clock of their own

using Host = std::unique_ptr<ENetHost, void (*)(ENetHost*)>;
Host Open(const ENetAddress* listenAt, size_t peers);  // empty when the port can't be had
ENetPeer* Connect(ENetHost& host, const ENetAddress& server);
// As enet_host_service, which stops at what it can't send or read, and leaves the rest for later.
int Service(ENetHost& host, ENetEvent& event);

void Tune(ENetPeer& peer);  // once it is connected
// ENet waits twice as long after each try: on a bad line, one unlucky packet would hold up all behind it
// until the line counts as dead. To be called several times a second.
void KeepRetriesShort(ENetPeer& peer);

// Whether anything comes from a peer at all. ENet only notes when it last acknowledged something.
class Ear {
public:
    void Listen(const ENetPeer& peer);  // several times a second, from its connection on
    bool HearsNothingFor(double seconds) const { return silence_ > seconds * 1000; }
    bool HasFallenSilent() const { return HearsNothingFor(RoomLimits::SECONDS_OF_SILENCE); }

private:
    enet_uint32 connection_ = 0, bytes_ = 0, heardAt_ = 0;
    int32_t silence_ = 0;  // milliseconds
};

// Everything on its way to one peer. ENet walks over all that it holds, many times a second: so it only gets
// what the peer's window takes, and the rest waits here.
class Outbox {
public:
    struct Address {
        size_t waiting = 0;  // bytes
        Allowance repeats;
        explicit Address(double size = 1)
            : repeats(RoomLimits::REPEATED_BYTES_A_SECOND * size, RoomLimits::REPEATED_BYTES_SAVED * size) {}
    };
    std::shared_ptr<Address> address = std::make_shared<Address>();  // shared by all machines behind it

    Outbox() = default;
    Outbox(const Outbox&) = delete;  // ENet's packets count in it

    // False when too much would wait. Without a peer all waits for one.
    bool Send(ENetPeer* peer, const Bytes& message);
    void Pass(ENetPeer& peer);     // to be called whenever the window may have opened
    void PassAll(ENetPeer& peer);  // before a disconnection, after which ENet takes nothing more
    void DropBacklog();

    // KeepRetriesShort for a peer that may be anybody: strangers who take nothing, or say so late, could have
    // all that is for them sent again and again. The oldest piece always is. The others are as far as the
    // address may have that, but not while the line is quiet. `soon`: milliseconds until the next call.
    void KeepRetriesFair(ENetPeer& peer, bool isQuiet, double seconds, enet_uint32 soon);
    bool IsStuck() const;  // nothing has arrived for long, whatever else comes from the peer

    bool HasBacklog() const { return !backlog_.empty(); }
    size_t Waiting() const { return waiting_; }  // bytes that haven't arrived yet

private:
    struct UnderWay {
        Outbox& outbox;
        size_t pieces;
        bool isOver = false;
    };

    bool HasRoomFor(size_t weight) const;
    bool MayPass(const ENetPeer& peer) const;
    void PassFirst(ENetPeer& peer);
    void Pass(ENetPeer& peer, const Bytes& message);
    bool MayRepeat(size_t bytes, double seconds);
    void Count(size_t weight);
    void Discount(size_t weight);
    void Forget(size_t weight);

    std::deque<Bytes> backlog_;
    std::deque<UnderWay> underWay_;  // what ENet has, from the first that hasn't arrived
    enet_uint32 firstSince_ = 0;     // milliseconds
    size_t piecesUnderWay_ = 0;
    size_t waiting_ = 0, passed_ = 0;  // bytes; the latter are a part of the former
    Allowance repeats_{RoomLimits::SHARE_OF_REPEATS, 4 * RoomLimits::SHARE_OF_REPEATS};
};
}  // namespace Enet
