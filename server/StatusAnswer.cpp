#include "server/StatusAnswer.h"

#include <arpa/inet.h>
#include <microhttpd.h>
#include <sodium.h>

#include <algorithm>
#include <chrono>
#include <list>
#include <nlohmann/json.hpp>
#include <thread>

static std::string Base64(const std::string& text) {
    std::vector<char> coded(sodium_base64_encoded_len(text.size(), sodium_base64_VARIANT_ORIGINAL));
    return sodium_bin2base64(coded.data(), coded.size(), reinterpret_cast<const uint8_t*>(text.data()),
                             text.size(), sodium_base64_VARIANT_ORIGINAL);
}

std::string StatusAnswer::Body(const Settings& settings, const std::string& gameVersion) {
    const bool isClosed = !settings.maintenance.empty();
    const bool isOutdated = !settings.acceptedVersion.empty() && gameVersion != settings.acceptedVersion;
    nlohmann::json answer{{"serverMaintenance", isClosed ? "1" : "0"},
                          {"gameVersionError", isOutdated ? "1" : "0"}};
    if (isClosed) {
        const std::string& portuguese = settings.maintenancePortuguese;
        answer["englishMessage"] = Base64(settings.maintenance);
        answer["portugueseMessage"] = Base64(portuguese.empty() ? settings.maintenance : portuguese);
    }
    if (isOutdated) {
        const std::string& version = settings.acceptedVersion;
        answer["gameVersionEnglishMessage"] =
            Base64("This server needs version " + version + " of the game.");
        answer["gameVersionPortugueseMessage"] =
            Base64("Este servidor exige a versão " + version + " do jogo.");
    }
    return Base64(answer.dump());
}

namespace {
using Clock = std::chrono::steady_clock;

struct Caller {
    int line;
    in_addr_t address;
    Clock::time_point came = Clock::now();
};
}  // namespace

// The library reads questions and words the answers, all in one thread. It would wait for as long as a caller
// goes on talking, and turn away whoever comes while others hold all places; here the oldest one has to go.
class StatusAnswer::Desk {
public:
    Desk(Settings settings, const std::string& address, int port);
    bool IsOpen() const { return daemon_ != nullptr; }

private:
    static MHD_Result Answer(void* desk, MHD_Connection* connection, const char* path, const char* method,
                             const char* version, const char* body, size_t* bodySize, void** request);
    static void NoteCaller(void* desk, MHD_Connection* connection, void** context,
                           MHD_ConnectionNotificationCode what);
    void LetIn(const Caller& caller);
    void HangUp(std::list<Caller>::iterator caller);
    void Serve(const std::stop_token& stop);

    const Settings settings_;
    std::list<Caller> callers_;  // in the order of their coming
    std::unique_ptr<MHD_Daemon, decltype(&MHD_stop_daemon)> daemon_{nullptr, &MHD_stop_daemon};
    std::jthread thread_;
};

StatusAnswer::Desk::Desk(Settings settings, const std::string& address, int port)
    : settings_(std::move(settings)) {
    sockaddr_in here{};
    here.sin_family = AF_INET;
    here.sin_port = htons(uint16_t(port));
    here.sin_addr.s_addr = inet_addr(address.c_str());
    daemon_.reset(MHD_start_daemon(MHD_USE_EPOLL, 0, nullptr, nullptr, &Answer, this, MHD_OPTION_SOCK_ADDR,
                                   &here, MHD_OPTION_NOTIFY_CONNECTION, &NoteCaller, this, MHD_OPTION_END));
    if (IsOpen()) thread_ = std::jthread([this](const std::stop_token& stop) { Serve(stop); });
}

void StatusAnswer::Desk::Serve(const std::stop_token& stop) {
    constexpr int LONGEST_WAIT = 100;  // milliseconds
    constexpr std::chrono::seconds PATIENCE{2};
    while (!stop.stop_requested()) {
        MHD_run_wait(daemon_.get(), LONGEST_WAIT);
        while (!callers_.empty() && Clock::now() - callers_.front().came > PATIENCE) HangUp(callers_.begin());
    }
}

void StatusAnswer::Desk::NoteCaller(void* desk, MHD_Connection* connection, void**,
                                    MHD_ConnectionNotificationCode what) {
    const auto* address =
        MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CLIENT_ADDRESS)->client_addr;
    const int line = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
    auto& self = *static_cast<Desk*>(desk);
    if (what == MHD_CONNECTION_NOTIFY_STARTED)
        self.LetIn({line, reinterpret_cast<const sockaddr_in*>(address)->sin_addr.s_addr});
    else
        std::erase_if(self.callers_, [&](const Caller& caller) { return caller.line == line; });
}

void StatusAnswer::Desk::LetIn(const Caller& caller) {
    constexpr int CALLERS = 512, CALLERS_OF_AN_ADDRESS = 16;
    const auto isNeighbour = [&](const Caller& other) { return other.address == caller.address; };
    if (std::ranges::count_if(callers_, isNeighbour) >= CALLERS_OF_AN_ADDRESS)
        HangUp(std::ranges::find_if(callers_, isNeighbour));
    else if (callers_.size() == CALLERS)
        HangUp(callers_.begin());
    callers_.push_back(caller);
}

void StatusAnswer::Desk::HangUp(std::list<Caller>::iterator caller) {
    shutdown(caller->line, SHUT_RDWR);  // the library closes it when it sees that
    callers_.erase(caller);
}

MHD_Result StatusAnswer::Desk::Answer(void* desk, MHD_Connection* connection, const char* path, const char*,
                                      const char*, const char*, size_t*, void**) {
    const bool isKnown = path == std::string("/status");
    const char* version = MHD_lookup_connection_value(connection, MHD_GET_ARGUMENT_KIND, "gameVersion");
    std::string body = isKnown ? Body(static_cast<Desk*>(desk)->settings_, version ? version : "") : "";
    MHD_Response* response = MHD_create_response_from_buffer(body.size(), body.data(), MHD_RESPMEM_MUST_COPY);
    MHD_add_response_header(response, MHD_HTTP_HEADER_CONTENT_TYPE, "text/plain");
    MHD_add_response_header(response, MHD_HTTP_HEADER_CONNECTION, "close");
    const MHD_Result result =
        MHD_queue_response(connection, isKnown ? MHD_HTTP_OK : MHD_HTTP_NOT_FOUND, response);
    MHD_destroy_response(response);
    return result;
}

StatusAnswer::StatusAnswer(Settings settings, const std::string& address, int port)
    : desk_(std::make_unique<Desk>(std::move(settings), address, port)) {}

StatusAnswer::~StatusAnswer() = default;

bool StatusAnswer::IsOpen() const { return desk_->IsOpen(); }
