// Somebody who plays a seat from the character select to the last room, by its keys alone: watches what is to
// be watched, fights, fetches the tickets, shops, and continues after a game that is over. Call Play before
// each frame.
#pragma once

#include <deque>
#include <string>

#include "tests/support/StagePlayer.h"

class CampaignPlayer {
public:
    explicit CampaignPlayer(int seat, StreetPlayer::Manner manner = StreetPlayer::Manner::Mixes)
        : fighter(seat + 1), seat_(seat), manner_(manner) {}
    ~CampaignPlayer() { LetGo(); }
    void Play();

    int fighter;                      // whom he chooses
    size_t livesToBuy = 4;            // at each visit to the shop
    std::vector<std::string> scenes;  // gone through, but for those that only load or save

private:
    void Arrive();
    void PlanPresses();
    void PressNext();
    void LetGo();

    const int seat_;
    const StreetPlayer::Manner manner_;
    std::string scene_;
    std::optional<StagePlayer> inStage_;
    std::deque<std::string> presses_;
    int heldKey_ = 0, framesToWait_ = 0;
};
