// How games find rooms at home: one asks everybody on the private networks that its machine is in, and
// whoever keeps rooms for it answers.
#pragma once

#include <optional>
#include <string>

#include "engine/service/Bytes.h"

struct PrivateNetwork {
    uint32_t own, everybody;  // addresses: 0x7f000001 is 127.0.0.1

    static std::vector<PrivateNetwork> All();  // also the machine itself
};

class RoomSearch {
public:
    // For the same game only: nobody else knows its question.
    static Bytes Question(const std::string& application, const std::string& gameVersion);
    static Bytes Answer(const std::string& application, const std::string& gameVersion);

    RoomSearch(const std::string& application, const std::string& gameVersion, int port);
    ~RoomSearch();
    RoomSearch(const RoomSearch&) = delete;

    void Ask(const std::vector<PrivateNetwork>& networks) const;
    // "host:port" of another one that has answered. Never waits.
    std::optional<std::string> Hear(const std::string& except = "") const;

private:
    const Bytes question_, answer_;
    const int port_, socket_;
};
