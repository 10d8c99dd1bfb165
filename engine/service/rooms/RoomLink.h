// The way between a machine and the hall that keeps the rooms: within this program for local play and tests,
// over the network (NetLink.h) between machines. Nothing above it knows which.
#pragma once

#include <optional>

#include "engine/service/Bytes.h"

class RoomLink {
public:
    virtual ~RoomLink() = default;
    virtual bool IsOpen() const = 0;
    virtual void Send(Bytes message) = 0;  // arrives whole and in order, unless the link closes
    virtual std::optional<Bytes> Receive() = 0;
    virtual int Ping() const = 0;  // milliseconds there and back
    virtual void Serve() {}        // in every frame, also while nobody receives
    virtual void Close() = 0;      // may stay open for a moment, until all that was sent has arrived
};
