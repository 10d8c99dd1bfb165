// Stands between one game and the server, on the loopback: holds each packet back for a while, and loses
// some. A game may have several lines at once; each comes to the server from a port of its own.
#pragma once

#include <netinet/in.h>

#include <deque>
#include <list>
#include <random>

#include "engine/service/Bytes.h"

class Relay {
public:
    double delay = 0;                   // seconds, each way
    double jitter = 0;                  // seconds by which a packet may come later, also after the next ones
    double loss = 0;                    // share of the packets, each way; 1: the line is cut
    size_t bytesUp = 0, bytesDown = 0;  // with the packets' IP and UDP heads
    Bytes* record = nullptr;            // gets all that passes

    Relay(int serverPort, uint64_t seed);
    ~Relay();
    Relay(const Relay&) = delete;

    int Port() const;          // for the game
    void Collect(double now);  // what both ends have sent
    void Deliver(double now);  // what is due

private:
    struct Way {  // of one of the game's ports
        sockaddr_in game;
        int socket;  // to the server
    };
    struct Packet {
        double due;
        bool isUp;
        const Way* way;
        Bytes bytes;
    };
    const Way& WayOf(const sockaddr_in& game);
    void Take(double now, bool isUp, const Way& way, Bytes bytes);

    int socket_;  // to the game
    const sockaddr_in server_;
    std::list<Way> ways_;
    std::deque<Packet> underWay_;
    std::mt19937_64 luck_;
};

// The time that ENet sees in test programs. It is the machine's until it is set, and again after Release.
namespace EnetClock {
void Set(double seconds, double perLook = 0);  // how much passes whenever somebody looks at it
void Release();
}  // namespace EnetClock
