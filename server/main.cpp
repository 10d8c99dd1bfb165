// The room server as a program of its own: see ./serve.
#include <charconv>
#include <csignal>
#include <ctime>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/log/LogSwitch.h"
#include "engine/service/hall/RoomServer.h"
#include "network/OnlineVersion.h"
#include "platform/Installation.h"
#include "server/StatusAnswer.h"

static constexpr char USAGE[] = R"(%s [OPTION...]      keeps the rooms of online games until it gets a signal

  --port N               UDP for the games, TCP for their status check (27415; 0: any free one)
  --local                only for games on this machine
  --max-users N          further ones are told to come back later (4063); each may take 256 KB of memory
  --per-address N        connections from one address (32)
  --version TEXT         games of another release are told to update
  --maintenance TEXT     games show this text and don't connect
  --maintenance-pt TEXT  the same in Portuguese
  --settings FILE        has the id of the games that are admitted (%s)
)";

namespace {
struct Options {
    RoomServer::Settings rooms;
    StatusAnswer::Settings status;
    std::string settingsFile = Installation::folder / "content/online.json";
    bool wantsHelp = false;
};

std::atomic<bool> stop = false;

int Number(const std::string& option, const std::string& text, int least, int most) {
    int number = 0;
    const char* end = text.data() + text.size();
    const auto [last, error] = std::from_chars(text.data(), end, number);
    if (error == std::errc() && last == end && number >= least && number <= most) return number;
    throw std::runtime_error(option + " needs a number from " + std::to_string(least) + " to " +
                             std::to_string(most));
}

Options ReadOptions(const std::vector<std::string>& words) {
    Options options;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& option = words[i];
        auto value = [&] {
            if (++i == words.size()) throw std::runtime_error(option + " needs a value");
            return words[i];
        };
        if (option == "--help")
            options.wantsHelp = true;
        else if (option == "--local")
            options.rooms.reach = RoomServer::Reach::ThisMachine;
        else if (option == "--port")
            options.rooms.port = Number(option, value(), 0, 65535);
        else if (option == "--max-users")
            options.rooms.maxUsers = Number(option, value(), 1, RoomServer::Settings().maxUsers);
        else if (option == "--per-address")
            options.rooms.peersOfAnAddress = Number(option, value(), 1, RoomLimits::PEERS);
        else if (option == "--version")
            options.status.acceptedVersion = value();
        else if (option == "--maintenance")
            options.status.maintenance = value();
        else if (option == "--maintenance-pt")
            options.status.maintenancePortuguese = value();
        else if (option == "--settings")
            options.settingsFile = value();
        else
            throw std::runtime_error("there is no option " + option + "; --help lists them");
    }
    return options;
}

std::string ApplicationOf(const std::string& settingsFile) {
    std::ifstream file(settingsFile);
    if (!file) throw std::runtime_error(settingsFile + " can't be read");
    try {
        return nlohmann::json::parse(file, nullptr, true, /*ignore_comments=*/true).at("application");
    } catch (const nlohmann::json::exception& mistake) {
        throw std::runtime_error(settingsFile + ": " + mistake.what());
    }
}

void Print(Log::Type, const std::string& text) {
    char when[32];
    const std::time_t now = std::time(nullptr);
    std::strftime(when, sizeof when, "%F %T", std::localtime(&now));
    std::printf("%s %s\n", when, text.c_str());
    std::fflush(stdout);
}

void Serve(Options options) {
    RoomServer::KeepFreedMemory();
    for (int signal : {SIGINT, SIGTERM, SIGHUP})  // but nohup has the last one ignored
        if (std::signal(signal, SIG_IGN) != SIG_IGN) std::signal(signal, [](int) { stop = true; });
    std::signal(SIGPIPE, SIG_IGN);  // whoever reads the log may go first
    const Log::Detour allLines(&Print);
    options.rooms.application = ApplicationOf(options.settingsFile);
    options.rooms.gameVersion = ONLINE_VERSION;
    const bool turnsGamesAway =
        !options.status.maintenance.empty() || !options.status.acceptedVersion.empty();
    if (turnsGamesAway) options.rooms.usersToBeFound = RoomServer::NOBODY_FINDS_IT;
    const auto rooms = RoomServer::Open(options.rooms);
    if (!rooms) throw std::runtime_error("UDP port " + std::to_string(options.rooms.port) + " can't be had");
    const std::string port = std::to_string(rooms->Port());
    const bool isLocal = options.rooms.reach == RoomServer::Reach::ThisMachine;
    const StatusAnswer status(options.status, isLocal ? "127.0.0.1" : "0.0.0.0", rooms->Port());
    if (!status.IsOpen()) throw std::runtime_error("TCP port " + port + " can't be had");
    Log::Info("Serving on port " + port);
    rooms->Run(stop);
    Log::Info("Closed");
}
}  // namespace

int main(int count, char** words) try {
    Installation::Find();
    const Options options = ReadOptions({words + 1, words + count});
    if (options.wantsHelp)
        std::printf(USAGE, Installation::Serve().c_str(), Options().settingsFile.c_str());
    else
        Serve(options);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
