#include "server/StatusAnswer.h"

#include <httplib.h>
#include <sodium.h>

#include <nlohmann/json.hpp>
#include <semaphore>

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
// The library's own queue has no end, and each connection in it holds a file. While this one is full, nothing
// is accepted.
class ShortQueue : public httplib::ThreadPool {
public:
    ShortQueue() : ThreadPool(THREADS) {}

    void enqueue(std::function<void()> answer) override {
        places_.acquire();
        ThreadPool::enqueue([this, answer = std::move(answer)] {
            answer();
            places_.release();
        });
    }

private:
    static constexpr int THREADS = 4, PLACES = 64;
    std::counting_semaphore<PLACES> places_{PLACES};
};
}  // namespace

StatusAnswer::StatusAnswer(Settings settings, const std::string& address, int port)
    : server_(std::make_unique<httplib::Server>()) {
    constexpr int PATIENCE = 2;  // seconds
    server_->new_task_queue = [] { return new ShortQueue; };
    server_->set_keep_alive_max_count(1).set_keep_alive_timeout(PATIENCE).set_payload_max_length(0);
    server_->set_read_timeout(PATIENCE).set_write_timeout(PATIENCE);
    server_->Get("/status", [settings](const httplib::Request& request, httplib::Response& response) {
        response.set_content(Body(settings, request.get_param_value("gameVersion")), "text/plain");
    });
    if (port == 0)
        port_ = server_->bind_to_any_port(address);
    else if (server_->bind_to_port(address, port))
        port_ = port;
    if (port_ < 0) return;
    listener_ = std::thread([this] { server_->listen_after_bind(); });
    while (!server_->is_running()) std::this_thread::yield();  // before that, it couldn't be stopped
}

StatusAnswer::~StatusAnswer() {
    server_->stop();
    if (listener_.joinable()) listener_.join();
}
