// How games find rooms at home: one asks everybody on the private networks that its machine is in, and
// whoever keeps rooms for it answers.
#pragma once

#include <map>
#include <string>

#include "engine/service/Bytes.h"

struct PrivateNetwork {
    uint32_t own, everybody;  // addresses: 0x7f000001 is 127.0.0.1

    static std::vector<PrivateNetwork> All();  // also the machine itself
};

class RoomSearch {
public:
    // For the same game only: nobody else knows its question. A server may answer from several addresses,
    // and so says which one it is.
    static Bytes Question(const std::string& application, const std::string& gameVersion);
    static Bytes Answer(const std::string& application, const std::string& gameVersion, int server,
                        bool hasUsers);

    RoomSearch(const std::string& application, const std::string& gameVersion, int port);
    ~RoomSearch();
    RoomSearch(const RoomSearch&) = delete;

    void Ask(const std::vector<PrivateNetwork>& networks) const;
    void Hear();  // never waits

    // "host:port" of all that have answered, or of those where somebody is.
    std::vector<std::string> Found() const;
    std::vector<std::string> FoundWithUsers(const std::string& exceptServerAt = "") const;

private:
    struct Answered {
        int server;
        bool hasUsers;
    };
    const Bytes question_, answer_;  // as far as all answer alike
    const int port_, socket_;
    std::map<std::string, Answered> answers_;  // by address
};
