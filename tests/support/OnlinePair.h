// Two games in two processes, with the real server between them and a line that delays and loses packets. All
// step one clock, so a minute of play takes a moment, and the same test plays the same game each time.
//
//   auto [host, guest] = OnlinePair().Play([](Side& side) {     // runs once in each process
//       side.EnterStage("Level01");
//       StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
//       side.eachFrame = [&] { player.Play(); };
//       side.WaitUntil([] { return StageController::Instance->i_lastBeatenWave == 2; }, 90);
//       side.report["lives"] = GameSession::Instance->GetPlayer(0)->RemainingLives();
//   });
//   EXPECT_EQ(host["lives"], guest["lives"]);
//
// EXPECT and ASSERT work in there. Each process has started the game by itself; what it changes stays in it.
// A side that has come to its end goes on playing frames until the other has too.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <nlohmann/json.hpp>
#include <source_location>

#include "engine/service/Bytes.h"
#include "engine/service/Properties.h"
#include "stage/session/GameState.h"

class NormalPlayerController;

class Side {
public:
    const int seat;  // the host has 0, the guest 1. The keyboard of that number plays it.
    const bool isHost = seat == 0;
    nlohmann::json report = nlohmann::json::object();
    std::function<void()> eachFrame;  // before each frame, until the side's end
    std::array<int, 2> characters{1, 2};
    bool seesOpening = false;  // of a stage of the campaign
    std::string complaints;    // the first warnings and errors

    // Each of these does those above it first, unless they are done. Both sides call the same.
    void Connect();  // as the lobby does
    void EnterRoom(
        const Properties& room = {});  // the host creates it, the guest joins; both have their seats
    void StartRun(Game_Mode mode = Game_Mode::CAMPAIGN);  // the session, as the character select leaves it
    void Load(const std::string& scene, Game_Mode mode = Game_Mode::CAMPAIGN);
    void EnterStage(const std::string& scene,
                    Game_Mode mode = Game_Mode::CAMPAIGN);  // until its screen is up
    void EnterEmptyStreet();                                // a stage where nobody comes

    void Step(int frames = 1);
    void Wait(float seconds) { Step(int(std::lround(seconds * 60))); }
    // Returns how long it took. After that many seconds the test fails where it called this, and this side
    // ends.
    float WaitUntil(const std::function<bool()>& condition, float seconds = 10,
                    const std::source_location& caller = std::source_location::current());
    void Press(const std::string& button);  // "PUNCH", "START"...: down for three frames, then up for three
    void Hold(const std::string& button);
    void LetGo(const std::string& button);
    void Meet();  // plays until the other side calls it too, or has ended
    void Picture(const std::string& file);

    [[noreturn]] void Crash();   // the process is gone without a word; its report so far counts
    void Freeze(float seconds);  // time passes, but no frame
    void CutLine(bool isCut = true);
    void KillServer();

private:
    friend class OnlinePair;
    Side(int number, int socket) : seat(number), socket_(socket) {}
    void Run(const std::function<void(Side&)>& play);
    void AwaitTurn();
    void SendReport();

    int socket_;
    char wish_ = 0, answer_ = 0;  // to the test's process, and from it
    long frames_ = 0;
};

NormalPlayerController& Fighter(int seat);  // as this process has it

class OnlinePair {
public:
    int ping = 100;      // milliseconds from each game to the server and back
    double loss = 0.02;  // of the packets, on each of the four ways
    uint64_t seed = 1;   // of the losses and the games' chance

    struct Reports {
        nlohmann::json host, guest;
    };
    Reports Play(const std::function<void(Side&)>& play);

    // Of the last game.
    double seconds = 0;
    std::array<size_t, 2> bytesSent{}, bytesReceived{};
    Bytes* traffic = nullptr;  // set it to get all packets
};
