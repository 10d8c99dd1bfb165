#include "server/StatusAnswer.h"

#include <fcntl.h>
#include <httplib.h>
#include <poll.h>
#include <sodium.h>

#include <list>
#include <nlohmann/json.hpp>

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

// Asks whenever it likes, but the library only sees the whole question and never waits for it.
class Caller : public httplib::Stream {
public:
    const in_addr_t address;
    const Clock::time_point came = Clock::now();

    Caller(int line, in_addr_t itsAddress) : address(itsAddress), line_(line) {}
    ~Caller() override { close(line_); }

    bool Hear();  // false when it has gone, or talks too much
    bool HasAsked() const { return asked_.find("\r\n\r\n") != std::string::npos; }

    bool is_readable() const override { return taken_ < asked_.size(); }
    bool is_writable() const override { return true; }
    ssize_t read(char* bytes, size_t most) override {
        const size_t count = asked_.copy(bytes, most, taken_);
        taken_ += count;
        return ssize_t(count);
    }
    ssize_t write(const char* bytes, size_t count) override {
        return send(line_, bytes, count, MSG_DONTWAIT | MSG_NOSIGNAL);
    }
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return line_; }

private:
    int line_;
    std::string asked_;
    size_t taken_ = 0;
};

bool Caller::Hear() {
    constexpr size_t LONGEST = 4 << 10;
    char bytes[LONGEST];
    const ssize_t count = recv(line_, bytes, sizeof bytes, MSG_DONTWAIT);
    if (count > 0) asked_.append(bytes, size_t(count));
    return count > 0 && asked_.size() <= LONGEST;
}
}  // namespace

// The library reads questions and words the answers. Its own way of waiting takes a thread for each caller,
// and a few slow ones would hold them all.
class StatusAnswer::Desk : public httplib::Server {
public:
    ~Desk() override {
        stop_ = true;
        if (thread_.joinable()) thread_.join();
        if (svr_sock_ != INVALID_SOCKET) close(svr_sock_);
    }
    void Open() {
        fcntl(svr_sock_, F_SETFL, O_NONBLOCK);
        ::listen(svr_sock_, SOMAXCONN);  // the library would let five wait
        thread_ = std::thread([this] {
            while (!stop_) Serve();
        });
    }

private:
    void Serve();
    void LetIn();
    bool IsDone(Caller& caller, bool hasSpoken);

    std::list<Caller> callers_;  // in the order of their coming
    std::atomic<bool> stop_ = false;
    std::thread thread_;
};

void StatusAnswer::Desk::Serve() {
    constexpr int LONGEST_WAIT = 100;  // milliseconds
    std::vector<pollfd> lines;
    for (const Caller& caller : callers_) lines.push_back({caller.socket(), POLLIN, 0});
    lines.push_back({svr_sock_, POLLIN, 0});
    poll(lines.data(), lines.size(), LONGEST_WAIT);
    auto line = lines.begin();
    for (auto caller = callers_.begin(); caller != callers_.end(); ++line)
        caller = IsDone(*caller, line->revents != 0) ? callers_.erase(caller) : std::next(caller);
    if (line->revents != 0) LetIn();
}

bool StatusAnswer::Desk::IsDone(Caller& caller, bool hasSpoken) {
    constexpr std::chrono::seconds PATIENCE{2};
    if (Clock::now() - caller.came > PATIENCE || (hasSpoken && !caller.Hear())) return true;
    if (!caller.HasAsked()) return false;
    bool isClosed;
    process_request(caller, /*close_connection=*/true, isClosed, nullptr);
    return true;
}

void StatusAnswer::Desk::LetIn() {
    constexpr int CALLERS = 512, CALLERS_OF_AN_ADDRESS = 16;
    sockaddr_in from{};
    socklen_t size = sizeof from;
    const int line = accept4(svr_sock_, reinterpret_cast<sockaddr*>(&from), &size, SOCK_CLOEXEC);
    if (line < 0) return;
    const in_addr_t address = from.sin_addr.s_addr;
    const auto isNeighbour = [&](const Caller& caller) { return caller.address == address; };
    if (std::ranges::count_if(callers_, isNeighbour) >= CALLERS_OF_AN_ADDRESS)
        callers_.erase(std::ranges::find_if(callers_, isNeighbour));
    else if (callers_.size() == CALLERS)
        callers_.pop_front();
    callers_.emplace_back(line, address);
}

StatusAnswer::StatusAnswer(Settings settings, const std::string& address, int port)
    : desk_(std::make_unique<Desk>()) {
    desk_->set_payload_max_length(0);
    desk_->Get("/status", [settings](const httplib::Request& request, httplib::Response& response) {
        response.set_content(Body(settings, request.get_param_value("gameVersion")), "text/plain");
    });
    if (port == 0)
        port_ = desk_->bind_to_any_port(address);
    else if (desk_->bind_to_port(address, port))
        port_ = port;
    if (port_ >= 0) desk_->Open();
}

StatusAnswer::~StatusAnswer() = default;
