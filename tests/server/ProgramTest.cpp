// The program that ./serve runs, over real sockets and in real time.
#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <signal.h>
#include <sys/wait.h>

#include <list>
#include <nlohmann/json.hpp>

#include "core/Utils.h"
#include "engine/loop/Loop.h"
#include "engine/service/Http.h"
#include "engine/service/Knock.h"
#include "engine/service/hall/RoomSearch.h"
#include "engine/service/hall/RoomServer.h"
#include "network/NetworkSessionManager.h"
#include "network/OnlineSettings.h"
#include "start/Game.h"

using testing::HasSubstr;
using testing::MatchesRegex;

// Resolved first, since /proc/self/exe is a link: the server is looked for beside the tests' real
// file, not in /proc/self.
static const auto SERVER = std::filesystem::canonical("/proc/self/exe").replace_filename("server");

namespace {
// A child process whose output is read line by line. popen() doesn't tell its process number, so
// the shell says it in the first line.
class Program {
public:
    explicit Program(const std::string& options, const std::string& file = SERVER,
                     const std::string& reach = "--local") {
        // `exec` keeps the shell's process number for `timeout`, which passes signals on to the
        // program, returns its exit code, and ends it after 60 seconds if a test hangs. `env`
        // brings back signals that the tests may have been started without, as SIGHUP under nohup.
        // The options are read by the shell, so quotes in them hold words together.
        const std::string command =
            "echo $$; exec env --default-signal timeout 60 '" + file + "' " + reach + " " + options;
        output_ = popen((command + " 2>&1").c_str(), "r");
        process_ = std::stoi(NextLine());
    }
    // ExitCode() has taken the stream if the test has waited for the end itself.
    ~Program() {
        if (output_) Stop();
    }

    // Keeps the line break, so an empty text means the end of the output. Waits while the program
    // is silent. What is longer than 255 characters comes in several parts.
    std::string NextLine() {
        char line[256] = "";
        return std::fgets(line, sizeof line, output_) ? line : "";
    }
    // Reads on until a line has this text; nothing if it ends before.
    std::string LineWith(const std::string& text) {
        // The lines passed over are gone, so a test has to ask for texts in the order in which
        // they are written.
        std::string line = NextLine();
        while (!line.empty() && line.find(text) == std::string::npos) line = NextLine();
        return line;
    }
    // The number can't have gone to another process, even if the program has already ended: the
    // system keeps it until pclose() has asked for the exit code.
    int Stop(int signal = SIGTERM) {
        kill(process_, signal);
        return ExitCode();
    }
    // Reads to the end first, or a program with much to say could wait for room in the pipe while
    // we wait for it. Can be called once, as the stream is gone afterwards.
    int ExitCode() {
        while (!NextLine().empty()) {}
        return WEXITSTATUS(pclose(std::exchange(output_, nullptr)));
    }

private:
    std::FILE* output_;
    pid_t process_;
};

// Begins to ask for the status, and never comes to the end.
class SlowCaller {
public:
    explicit SlowCaller(int port) {
        sockaddr_in server{};
        server.sin_family = AF_INET;
        server.sin_port = htons(uint16_t(port));
        server.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        connect(line_, reinterpret_cast<const sockaddr*>(&server), sizeof server);
        // Without MSG_NOSIGNAL, writing to a closed connection would end the tests by SIGPIPE.
        send(line_, "GET /sta", 8, MSG_NOSIGNAL);
    }
    ~SlowCaller() { close(line_); }
    // Each call sends one more letter of the request. The first one after the server has hung up
    // may still succeed, since the refusal comes back later, so ask repeatedly.
    bool CanGoOn() { return send(line_, "t", 1, MSG_NOSIGNAL) == 1; }

private:
    const int line_ = socket(AF_INET, SOCK_STREAM, 0);
};

// With `--port 0` the system picks a free port, and the server names it as the last word of its
// greeting. That line is used up, so ask once for each server.
int PortOf(Program& server) {
    const std::string greeting = server.LineWith(" port ");
    return std::stoi(greeting.substr(greeting.rfind(' ')));
}

// Waits at least ten seconds before it gives up, and lets the game's loop run meanwhile. The
// condition is asked once more at the end, so it must bear being asked again.
bool ComesTrue(const std::function<bool()>& condition) {
    for (int frame = 0; frame < 10'000 && !condition(); ++frame) {
        usleep(1000);
        Loop::Frame(0.001f);
    }
    return condition();
}

// What a game reads of it, with readable texts.
nlohmann::json StatusAt(int port) {
    // Stays set after the return; the rooms are then looked for at the same server.
    OnlineSettings::askedServer = "localhost:" + std::to_string(port);
    const Object asker;
    nlohmann::json status;
    // The version asked with decides the answer: a server for 2.0.0 objects to it, one for 1.0.0
    // doesn't.
    Http::Get(OnlineSettings::StatusAddress() + "?service=6&gameVersion=1.0.0", asker,
              [&](const Http::Answer& answer) {
                  EXPECT_EQ(answer.status, 200);
                  // Encoded twice: the whole answer is Base64, and so is each message within it.
                  status = nlohmann::json::parse(Utils::FromBase64String(answer.body));
              });
    // `status` is null until the answer has been read.
    EXPECT_TRUE(ComesTrue([&] { return status.is_object(); }));
    nlohmann::json read;
    // Both flags are taken in any case and would show as null if missing; messages are taken where
    // the server sends them, so one too many fails the comparison as well.
    for (const char* name : {"serverMaintenance", "gameVersionError"}) read[name] = status[name];
    for (const char* name :
         {"englishMessage", "portugueseMessage", "gameVersionEnglishMessage", "gameVersionPortugueseMessage"})
        if (status.contains(name)) read[name] = Utils::FromBase64String(status[name]);
    return read;
}
}  // namespace

TEST(ServerProgram, AnswersTheStatusCheckKeepsRoomsAndEndsInOrder) {
    Game::Start();
    Program server(
        "--port 0 --version 2.0.0 --maintenance 'Back at noon' --maintenance-pt 'De volta ao meio-dia'");
    const int port = PortOf(server);
    std::list<SlowCaller> slow;
    // A hundred unfinished requests are open before the status is asked for, and must not hold it
    // up. A list builds them in place; a copy would close the same socket twice.
    for (int i = 0; i < 100; ++i) slow.emplace_back(port);
    EXPECT_EQ(
        StatusAt(port),
        nlohmann::json({{"serverMaintenance", "1"},
                        {"englishMessage", "Back at noon"},
                        {"portugueseMessage", "De volta ao meio-dia"},
                        {"gameVersionError", "1"},
                        {"gameVersionEnglishMessage", "This server needs version 2.0.0 of the game."},
                        {"gameVersionPortugueseMessage", "Este servidor exige a versão 2.0.0 do jogo."}}));
    // The server hangs up on them by itself, while the test still has them open.
    EXPECT_TRUE(ComesTrue([&] { return !slow.back().CanGoOn(); }));

    // The first server still holds this port, so the second has to give up and say which one it
    // is.
    Program second("--port " + std::to_string(port));
    EXPECT_THAT(second.LineWith("can't be had"), HasSubstr(std::to_string(port)));
    EXPECT_EQ(second.ExitCode(), 1);

    Program mistaken("--settings /dev/null");
    EXPECT_NE(mistaken.LineWith("/dev/null: "), "") << "names the file";
    // Ends at the semicolon, where the destructor collects it.
    EXPECT_NE(Program("--help").LineWith("--port"), "");

    const Object listener;
    std::string why;
    Rooms::TURNED_AWAY.Add(listener, [&](RoomError, const std::string& text) { why = text; });
    // The right server but another application's name, so the connection is refused with a reason.
    Rooms::Connect({OnlineSettings::askedServer, "another", /*gameVersion=*/"", /*authentication=*/{}});
    ASSERT_TRUE(ComesTrue([] { return Rooms::GetState() == Rooms::State::Disconnected; }));
    EXPECT_EQ(why, "the server is for another game");
    // The expression has to match the whole line, from the date to the line break that NextLine()
    // keeps.
    EXPECT_THAT(server.LineWith("dropped"), MatchesRegex("20..-..-.. ..:..:.. .* dropped 127.0.0.1: .*\n"));

    NetworkSessionManager::ConnectToAnyRoom();
    ASSERT_TRUE(ComesTrue(&Rooms::InRoom));
    EXPECT_THAT(server.LineWith("opened"), HasSubstr("127.0.0.1"));
    // Stopped while a game is in a room: the program still ends with 0, and the game notices.
    EXPECT_EQ(server.Stop(), 0);
    EXPECT_TRUE(ComesTrue([] { return Rooms::GetState() == Rooms::State::Disconnected; }));
}

TEST(ServerProgram, ObjectsToNothingWithoutCauseAndHasOneTextForBothLanguages) {
    Game::Start();
    // Both run at once, each on a port of its own. The first wants just the version that
    // StatusAt() names; the second wants none, and has no Portuguese text, so the English one
    // stands in.
    Program open("--port 0 --version 1.0.0"), closed("--port 0 --maintenance Later");
    EXPECT_EQ(StatusAt(PortOf(open)),
              nlohmann::json({{"serverMaintenance", "0"}, {"gameVersionError", "0"}}));
    EXPECT_EQ(StatusAt(PortOf(closed)), nlohmann::json({{"serverMaintenance", "1"},
                                                        {"gameVersionError", "0"},
                                                        {"englishMessage", "Later"},
                                                        {"portugueseMessage", "Later"}}));
}

TEST(ServerProgram, LetsInAsManyAsItIsTold) {
    Game::Start();
    using enum Rooms::State;
    // What the games get that knock one after another. Too many users are answered with a refusal,
    // while too many from one address, or from one that isn't listened to, hear nothing and stay
    // at Connecting.
    const std::tuple<const char*, const char*, std::vector<Rooms::State>> SERVERS[] = {
        {"--max-users 1", "127.0.0.1", {Connected, Disconnected}},
        {"--per-address 1", "127.0.0.1", {Connected, Connecting}},
        {"", "127.0.0.1", {Connected, Connected}},
        {"", "127.0.0.2", {Connecting, Connecting}},  // only --local
    };
    for (const auto& [options, address, expected] : SERVERS) {
        Program server("--port 0 " + std::string(options));
        const Rooms::Settings settings =
            OnlineSettings::For(address + (":" + std::to_string(PortOf(server))));
        std::vector<Rooms::State> answers;
        // Earlier games stay in the list and so keep their places while the next one knocks.
        std::list<Rooms::Knock> games;
        for (const Rooms::State state : expected) {
            Rooms::Knock& game = games.emplace_back(settings);
            // Silence can only be waited for: about 0.3 seconds where it is expected, otherwise up
            // to 5, cut short by an answer.
            for (int i = 0; i < (state == Connecting ? 300 : 5000) && game.Answer() == Connecting; ++i)
                usleep(1000);
            answers.push_back(game.Answer());
        }
        EXPECT_EQ(answers, expected) << options << " " << address;
    }
}

TEST(ServerProgram, IsThereForEverybodyUnlessItIsOnlyForThisMachine) {
    Game::Start();
    for (const std::string reach : {"", "--local"}) {
        Program server("--port 0", SERVER, reach);
        // The whole 127 network belongs to this machine, but a server with --local isn't reached
        // by this address.
        const std::string address = "127.0.0.2:" + std::to_string(PortOf(server));  // as from elsewhere
        Rooms::Knock game(OnlineSettings::For(address));
        const Object asker;
        std::optional<Http::Answer> status;
        Http::Get("http://" + address + "/status", asker,
                  [&](const Http::Answer& answer) { status = answer; });
        // The callback comes in both cases; `arrived` tells whether anyone answered.
        ASSERT_TRUE(ComesTrue([&] { return status.has_value(); }));
        EXPECT_EQ(status->arrived, reach.empty());
        for (int i = 0; i < (reach.empty() ? 5000 : 300) && game.Answer() == Rooms::State::Connecting; ++i)
            usleep(1000);
        EXPECT_EQ(game.Answer() == Rooms::State::Connected, reach.empty());
    }
}

TEST(ServerProgram, IsFoundAtHomeUnlessItTurnsGamesAway) {
    Game::Start();
    // Each server also ends by another signal, and all three must lead to exit code 0. The first
    // entry spells out the tuple, from which the type of the others follows.
    for (const auto& [options, isFound, signal] : {std::tuple{"", true, SIGINT},
                                                   {"--maintenance Later", false, SIGHUP},
                                                   {"--version 2.0.0", false, SIGTERM}}) {
        Program server("--port 0 " + std::string(options));
        const int port = PortOf(server);
        const Rooms::Settings settings = OnlineSettings::For("127.0.0.1");
        RoomSearch search(settings.application, settings.gameVersion, port);
        search.Ask({{INADDR_LOOPBACK, INADDR_LOOPBACK}});
        // One question is sent, then its answer is listened for: up to 5 seconds if one is due,
        // 0.2 if none may come.
        for (int i = 0; i < (isFound ? 5000 : 200) && search.Found().empty(); ++i) {
            usleep(1000);
            search.Hear();
        }
        EXPECT_EQ(!search.Found().empty(), isFound) << options;
        EXPECT_EQ(server.Stop(signal), 0) << signal;
    }
}

TEST(ServerProgram, AnInstalledOneHasItsSettingsBesideIt) {
    // mkdtemp() writes the name it has chosen over the X's, so this can't be a constant.
    char name[] = "/tmp/installedXXXXXX";
    const std::filesystem::path folder = mkdtemp(name), program = folder / "bin/neon-knuckles-server";
    create_directory(program.parent_path());
    copy(SERVER, program);
    Program server("--port 0", program);
    // The new folder has no settings, so the complaint shows where the program looks: from its
    // `bin` up and into `share`, not where the tests lie.
    EXPECT_THAT(server.LineWith("can't be read"),
                HasSubstr((folder / "share/neon-knuckles/content/online.json").string()));
    // The server may still be running here; Linux lets the file of a running program be removed.
    remove_all(folder);
}

TEST(HomeServer, KnowsPrivateNetworksFromOthers) {
    // Chosen at the edges: 0xac1fffff is the last address of the private range that begins at
    // 0xac100000, and 0xac200001 below lies just behind it. Likewise 0xc0a9 follows 0xc0a8, and
    // 0x0b follows 0x0a.
    for (uint32_t address : {0x7f000001u, 0x0a010203u, 0xac1fffffu, 0xc0a80107u})
        EXPECT_TRUE(RoomServer::IsPrivate(address)) << std::hex << address;
    for (uint32_t address : {0x0b000001u, 0xac200001u, 0xc0a90107u, 0xcb007101u})
        EXPECT_FALSE(RoomServer::IsPrivate(address)) << std::hex << address;
}

TEST(HomeServer, IsFoundByTheSameGameWhenThereAreUsersToMeet) {
    // This one lives in the test's own process, so it answers just when Serve() is called.
    const auto server = RoomServer::Open(
        {.port = 0, .reach = RoomServer::Reach::PrivateNetworks, .application = "game", .gameVersion = "1"});
    const std::string address = "127.0.0.1:" + std::to_string(server->Port());
    // Question, service and answer have to follow in this order. Each call begins a new search, so
    // what an earlier one found doesn't count.
    const auto found = [&](const std::string& version, int usersToBeFound) {
        server->SetUsersToBeFound(usersToBeFound);
        RoomSearch search("game", version, server->Port());
        search.Ask({{.own = INADDR_LOOPBACK, .everybody = 0x7fffffff}});
        server->Serve();
        search.Hear();
        EXPECT_TRUE(search.FoundWithUsers().empty());
        return search.Found();
    };
    EXPECT_EQ(found("1", 0), std::vector{address});
    // Nobody is connected: 0 users are enough for a limit of 0, but not for 1.
    EXPECT_TRUE(found("1", 1).empty());
    EXPECT_TRUE(found("2", 0).empty());
}
