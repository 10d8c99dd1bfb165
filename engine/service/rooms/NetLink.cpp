#include "engine/service/rooms/NetLink.h"

#include <algorithm>
#include <charconv>
#include <deque>
#include <future>
#include <thread>

#include "engine/log/Log.h"
#include "engine/service/hall/Enet.h"
#include "engine/service/hall/RoomLimits.h"
#include "engine/service/hall/RoomProtocol.h"

std::optional<ServerAddress> ServerAddress::From(const std::string& text) {
    const size_t colon = text.find(':');
    ServerAddress address{text.substr(0, colon), ROOM_PORT};
    if (colon != std::string::npos) {
        const char* end = text.data() + text.size();
        const auto [last, error] = std::from_chars(text.data() + colon + 1, end, address.port);
        if (error != std::errc() || last != end) return {};
    }
    auto isOfName = [](unsigned char c) { return std::isalnum(c) || c == '.' || c == '-' || c == '_'; };
    if (address.host.empty() || !std::ranges::all_of(address.host, isOfName)) return {};
    if (address.port < 1 || address.port > 65535) return {};
    return address;
}

namespace {
// Looking a name up can take seconds, and can't be broken off.
std::future<std::optional<ENetAddress>> LookUp(const ServerAddress& server) {
    std::packaged_task<std::optional<ENetAddress>()> task([server]() -> std::optional<ENetAddress> {
        ENetAddress address{0, enet_uint16(server.port)};
        if (enet_address_set_host(&address, server.host.c_str()) != 0) return {};
        return address;
    });
    auto answer = task.get_future();
    if (ENetAddress number; enet_address_set_host_ip(&number, server.host.c_str()) == 0)
        task();
    else
        std::thread(std::move(task)).detach();
    return answer;
}

class NetLink : public RoomLink {
public:
    explicit NetLink(const ServerAddress& server) : host_(Enet::Open(nullptr, 1)), address_(LookUp(server)) {}
    ~NetLink() override {
        if (host_) enet_host_flush(host_.get());
        Break();
    }

    bool IsOpen() const override { return host_ != nullptr; }
    int Ping() const override { return isConnected_ ? int(peer_->roundTripTime) : 0; }

    void Send(Bytes message) override {
        if (!IsOpen()) return;
        if (message.size() > RoomLimits::MESSAGE_BYTES) return Log::Error("Rooms: a message is too long");
        if (!outbox_.Send(isConnected_ ? peer_ : nullptr, message)) Break();
    }

    std::optional<Bytes> Receive() override {
        if (inbox_.empty()) return {};
        Bytes message = std::move(inbox_.front());
        inbox_.pop_front();
        bytesIn_ -= message.size() + sizeof message;
        return message;
    }

    void Serve() override {
        if (IsOpen() && !peer_) Dial();
        ENetEvent event;
        while (peer_ && Enet::Service(*host_, event) > 0) Handle(event);
        if (!isConnected_) return;
        outbox_.Pass(*peer_);
        Enet::KeepRetriesShort(*peer_);
        ear_.Listen(*peer_);
        if (ear_.HasFallenSilent()) Break();
    }

    void Close() override {
        if (!isConnected_) return Break();
        outbox_.PassAll(*peer_);
        enet_peer_disconnect_later(peer_, Enet::GOODBYE);
    }

private:
    // A paused game may have to keep all of a fight that goes on without it.
    static constexpr size_t INBOX_BYTES = 4 * RoomLimits::QUEUE_BYTES;

    void Dial() {
        if (address_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        const auto address = address_.get();
        peer_ = address ? Enet::Connect(*host_, *address) : nullptr;
        if (!peer_) Break();
    }

    void Handle(const ENetEvent& event) {
        if (event.type == ENET_EVENT_TYPE_CONNECT) {
            isConnected_ = true;
            Enet::Tune(*peer_);
        } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
            inbox_.emplace_back(event.packet->data, event.packet->data + event.packet->dataLength);
            bytesIn_ += event.packet->dataLength + sizeof(Bytes);
            enet_packet_destroy(event.packet);
            if (bytesIn_ > INBOX_BYTES) Break();
        } else {
            Break();
        }
    }

    void Break() {
        if (peer_) enet_peer_disconnect_now(peer_, Enet::GOODBYE);
        isConnected_ = false;
        peer_ = nullptr;
        host_.reset();
    }

    Enet::Outbox outbox_;  // outlives the host, whose packets count in it
    size_t bytesIn_ = 0;
    Enet::Ear ear_;
    Enet::Host host_;
    std::future<std::optional<ENetAddress>> address_;
    ENetPeer* peer_ = nullptr;
    bool isConnected_ = false;
    std::deque<Bytes> inbox_;
};
}  // namespace

std::unique_ptr<RoomLink> OpenNetLink(const ServerAddress& server) {
    return std::make_unique<NetLink>(server);
}
