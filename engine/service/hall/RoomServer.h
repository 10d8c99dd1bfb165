// A hall that machines reach over the network: the same for ./serve and for the thread that a game runs for
// its friends.
#pragma once

#include <atomic>

#include "engine/service/hall/RoomHall.h"
#include "engine/service/hall/RoomLimits.h"

class RoomServer {
public:
    enum class Reach { ThisMachine, PrivateNetworks, Everybody };
    static constexpr int NOBODY_FINDS_IT = RoomLimits::PEERS + 1;
    struct Settings {
        int port = ROOM_PORT;  // 0: any free one
        Reach reach = Reach::Everybody;
        std::string application{}, gameVersion{};                            // empty: any
        int maxUsers = RoomLimits::PEERS - RoomLimits::PEERS_OF_AN_ADDRESS;  // the others are told so
        int peersOfAnAddress = RoomLimits::PEERS_OF_AN_ADDRESS;
        int usersToBeFound = 0;  // with fewer, it doesn't answer who looks for rooms at home (RoomSearch.h)
    };

    static std::unique_ptr<RoomServer> Open(const Settings& settings);  // none when the port can't be had
    ~RoomServer();                                                      // says goodbye to everybody

    int Port() const;
    const RoomHall& Hall() const;
    void Serve();  // all that has come; never waits
    void Run(const std::atomic<bool>& stop);
    void SetUsersToBeFound(int users);  // from any thread

    static bool IsPrivate(uint32_t address);  // 0x7f000001 is 127.0.0.1
    static void KeepFreedMemory();            // for a program that is mostly a server

private:
    struct Insides;
    explicit RoomServer(std::unique_ptr<Insides> insides);
    std::unique_ptr<Insides> in_;
};
