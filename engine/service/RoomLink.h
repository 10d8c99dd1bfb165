// The way between a machine and the hall that keeps the rooms. Local play and tests have both in one process;
// for play between machines, a link of another kind carries the same bytes, and nothing above it changes.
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
};
