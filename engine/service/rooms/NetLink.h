// The link to a room server on the network.
#pragma once

#include <memory>

#include "engine/service/rooms/RoomLink.h"

struct ServerAddress {
    std::string host;
    int port = 0;

    static std::optional<ServerAddress> From(const std::string& text);  // "host" or "host:port"
    std::string Text() const { return host + ":" + std::to_string(port); }
};

// It takes messages at once, and closes when the server can't be reached.
std::unique_ptr<RoomLink> OpenNetLink(const ServerAddress& server);
