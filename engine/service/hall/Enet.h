// What both ends of a line do alike with ENet. All goes over one channel, reliably and in order.
#pragma once

#include <enet/enet.h>

#include <memory>

#include "engine/service/Bytes.h"

namespace Enet {
constexpr enet_uint32 GOODBYE = 1;  // comes with the end of a line that was closed on purpose

using Host = std::unique_ptr<ENetHost, void (*)(ENetHost*)>;
Host Open(const ENetAddress* listenAt, size_t peers);  // empty when the port can't be had

void Tune(ENetPeer& peer);  // once it is connected
// ENet waits twice as long after each try: on a bad line, one unlucky packet would hold up all behind it
// until the line counts as dead. To be called several times a second.
void KeepRetriesShort(ENetPeer& peer);
bool HasFallenSilent(const ENetPeer& peer);

// `waiting` counts the bytes until they have arrived or the peer is reset; false when they would be too many.
bool Send(ENetPeer& peer, const Bytes& message, size_t& waiting);
}  // namespace Enet
