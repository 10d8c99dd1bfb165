/*
 * Finds servers in private networks by asking with UDP broadcasts. Ask sends the question and
 * waits for nothing; Hear, called later and repeatedly, gathers what has arrived, and the Found
 * methods read just that. An answer counts if it begins with the very bytes expected here, so
 * servers with another protocol, application or version are passed over.
 */
#include "engine/service/hall/RoomSearch.h"

#include <arpa/inet.h>
#include <enet/enet.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>

#include "engine/service/Wire.h"
#include "engine/service/hall/RoomProtocol.h"
#include "engine/service/hall/RoomServer.h"

static uint32_t NumberOf(const sockaddr* address) {
    // In the machine's own byte order, so that masks and ranges can be applied to it.
    return ntohl(reinterpret_cast<const sockaddr_in*>(address)->sin_addr.s_addr);
}

std::vector<PrivateNetwork> PrivateNetwork::All() {
    std::vector<PrivateNetwork> networks;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return networks;
    for (const ifaddrs* each = all; each; each = each->ifa_next) {
        const bool isInUse = each->ifa_flags & IFF_RUNNING;  // not so a bridge to nowhere, or a pulled cable
        if (!isInUse || !each->ifa_addr || each->ifa_addr->sa_family != AF_INET || !each->ifa_netmask)
            continue;
        const uint32_t own = NumberOf(each->ifa_addr);
        // Setting all bits outside the mask gives the broadcast address: with a 24-bit mask, ~mask
        // is 0xFF and the last byte becomes 255. Without broadcast the question goes to the
        // machine's own address.
        const bool hasOthers = each->ifa_flags & IFF_BROADCAST;
        if (RoomServer::IsPrivate(own))
            networks.push_back({own, hasOthers ? own | ~NumberOf(each->ifa_netmask) : own});
    }
    freeifaddrs(all);
    return networks;
}

static Bytes Words(const std::string& words, const std::string& application, const std::string& gameVersion) {
    return *Wire::Write({words, ROOM_PROTOCOL, application, gameVersion});
}

// The answer isn't a question, or two servers could be made to answer each other for ever.
static constexpr const char *QUESTION = "Who keeps rooms?", *ANSWER = "I do";

Bytes RoomSearch::Question(const std::string& application, const std::string& gameVersion) {
    return Words(QUESTION, application, gameVersion);
}

Bytes RoomSearch::Answer(const std::string& application, const std::string& gameVersion, int server,
                         bool hasUsers) {
    ByteWriter out;
    out.Raw(Words(ANSWER, application, gameVersion));
    out.Int32(server);
    out.Byte(hasUsers);
    return out.Written();
}

RoomSearch::RoomSearch(const std::string& application, const std::string& gameVersion, int port)
    : question_(Question(application, gameVersion)),
      answer_(Words(ANSWER, application, gameVersion)),
      port_(port),
      socket_(enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM)) {
    enet_socket_set_option(socket_, ENET_SOCKOPT_NONBLOCK, 1);
    enet_socket_set_option(socket_, ENET_SOCKOPT_BROADCAST, 1);
}

RoomSearch::~RoomSearch() { enet_socket_destroy(socket_); }

void RoomSearch::Ask(const std::vector<PrivateNetwork>& networks) const {
    const ENetBuffer question{const_cast<uint8_t*>(question_.data()), question_.size()};
    for (const PrivateNetwork& network : networks) {
        const ENetAddress everybody{ENET_HOST_TO_NET_32(network.everybody), enet_uint16(port_)};
        enet_socket_send(socket_, &everybody, &question, 1);  // where that fails, nobody answers
    }
}

void RoomSearch::Hear() {
    constexpr int MOST_AT_ONCE = 1000;  // a flood of nonsense mustn't hold up the game
    // Four bytes from Int32 and one from Byte, as Answer writes them; the two places have to
    // change together.
    constexpr size_t SERVER_AND_HAS_USERS = 5;
    Bytes packet(answer_.size() + SERVER_AND_HAS_USERS);
    ENetBuffer buffer{packet.data(), packet.size()};
    ENetAddress from{};
    for (int i = 0; i < MOST_AT_ONCE; ++i) {
        const int length = enet_socket_receive(socket_, &from, &buffer, 1);
        if (length == 0) return;
        // Skips rather than returns, so that one failed or foreign packet doesn't hide the answers
        // behind it.
        if (length < 0 || from.port != port_ || !RoomServer::IsPrivate(ntohl(from.host))) continue;
        // Only the received length is read, as the rest of the buffer may still hold an earlier
        // packet.
        ByteReader in({packet.data(), size_t(length)});
        if (!std::ranges::equal(in.Raw(answer_.size()), answer_)) continue;
        // Braces evaluate from left to right, so the number is read before the flag. A packet that
        // was too short shows in HasFailed afterwards.
        const Answered answered{in.Int32(), in.Byte() != 0};
        if (in.HasFailed() || in.Left() > 0) continue;
        // A later answer from the same address replaces the earlier one, which keeps hasUsers up
        // to date.
        answers_[inet_ntoa({from.host}) + (":" + std::to_string(port_))] = answered;
    }
}

std::vector<std::string> RoomSearch::Found() const {
    std::vector<std::string> addresses;
    for (const auto& [address, answered] : answers_) addresses.push_back(address);
    return addresses;
}

std::vector<std::string> RoomSearch::FoundWithUsers(const std::string& exceptServerAt) const {
    std::vector<std::string> addresses;
    // A server may be found at several addresses. Comparing its number leaves out all of them, not
    // just the one given; if that one hasn't answered, nothing is left out.
    const auto except = answers_.find(exceptServerAt);
    for (const auto& [address, answered] : answers_)
        if (answered.hasUsers && (except == answers_.end() || answered.server != except->second.server))
            addresses.push_back(address);
    return addresses;
}
