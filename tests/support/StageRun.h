// A stage played from its beginning by rule-made players, through the keys alone. They never run out of
// lives, and as a rule find no tickets.
//
//   StageRun run("Level02", {.seats = 2});
//   while (run.Step()) {}
//   EXPECT_TRUE(run.IsCleared());
#pragma once

#include <array>
#include <list>

#include "save/SaveData.h"
#include "stage/session/GameState.h"
#include "tests/support/StagePlayer.h"

class StageRun {
public:
    struct Setup {
        int seats = 1;
        Game_Difficulty difficulty = Game_Difficulty::OKKO;
        StreetPlayer::Manner manner = StreetPlayer::Manner::Mixes;
        uint64_t seed = 1;
        bool hasTickets = false;
        bool isUpgraded = false;  // with all that the shop sells for their moves
        std::array<int, 2> fighters = {1, 2};
    };

    static std::vector<std::string> Stages();  // the scenes of the campaign that there are

    StageRun(const std::string& scene, const Setup& setup);
    ~StageRun();

    // One frame. False once the stage is left, or when the players have been at it for far too long.
    bool Step();

    void LetGoOfTheKeys() { players_.clear(); }

    bool IsCleared() const;
    float Seconds() const { return float(frames_) / 60; }
    int LivesLost() const { return livesLost_; }
    int Score() const { return score_; }
    int ClockLeft() const { return clockLeft_; }  // the least that it has shown, of 99
    std::string Whereabouts() const;              // for who wonders why it went no further

private:
    void Upgrade(int fighter);

    const std::string scene_;
    std::vector<std::pair<SaveData::CharacterUpgrades*, SaveData::CharacterUpgrades>> movesBefore_;
    std::list<StagePlayer> players_;
    Object listener_;
    int frames_ = 0, livesLost_ = 0, score_ = 0, clockLeft_ = 99;
};
