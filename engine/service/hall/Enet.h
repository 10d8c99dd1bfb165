// What both ends of a line do alike with ENet. All goes over one channel, reliably and in order.
#pragma once

#include <enet/enet.h>

#include <deque>
#include <memory>

#include "engine/service/Bytes.h"
#include "engine/service/hall/RoomLimits.h"

namespace Enet {
constexpr enet_uint32 GOODBYE = 1;  // comes with the end of a line that was closed on purpose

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
    // In bytes. To be shared by the outboxes of all machines behind one address.
    std::shared_ptr<size_t> waitingAtAddress = std::make_shared<size_t>(0);

    Outbox() = default;
    Outbox(const Outbox&) = delete;  // ENet's packets count in it

    // False when too much would wait. Without a peer all waits for one.
    bool Send(ENetPeer* peer, const Bytes& message);
    void Pass(ENetPeer& peer);     // to be called whenever the window may have opened
    void PassAll(ENetPeer& peer);  // before a disconnection, after which ENet takes nothing more
    void DropBacklog();

    // KeepRetriesShort for a peer that may be anybody, or strangers who take nothing could have all that
    // waits for them sent again and again. The oldest piece always is; of the others a little, and twice what
    // he takes, but nothing while the line is quiet: so it is all there when he is back.
    void KeepRetriesFair(ENetPeer& peer, bool isQuiet, enet_uint32 soon);  // ms until the next call
    bool IsStuck() const;  // the oldest message should long have arrived, whatever else comes from the peer

    bool HasBacklog() const { return !backlog_.empty(); }
    size_t Waiting() const { return waiting_; }  // bytes that haven't arrived yet

private:
    struct UnderWay {
        Outbox& outbox;
        size_t pieces;
        enet_uint32 since;  // milliseconds
        bool isOver = false;
    };

    bool HasRoomFor(size_t weight) const;
    bool MayPass(const ENetPeer& peer) const;
    void PassFirst(ENetPeer& peer);
    void Pass(ENetPeer& peer, const Bytes& message);
    void Count(size_t weight);
    void Discount(size_t weight);
    void Forget(size_t weight);

    std::deque<Bytes> backlog_;
    std::deque<UnderWay> underWay_;  // what ENet has, from the first that hasn't arrived
    size_t piecesUnderWay_ = 0;
    size_t waiting_ = 0, passed_ = 0;  // bytes; the latter are a part of the former
    size_t unconfirmed_ = 0;           // bytes that ENet has, also of a long message that is partly there
    size_t repeatable_ = 0;            // bytes that may be sent again
};
}  // namespace Enet
