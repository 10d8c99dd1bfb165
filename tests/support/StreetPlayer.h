// Somebody who plays a seat by its keys: sees who stands where, and reacts about as fast as people do. Call
// Play before each frame.
#pragma once

#include <optional>

#include "core/fighter/NormalPlayerController.h"
#include "items/ItemNewStage.h"
#include "tests/support/SeatPlayer.h"

class StreetPlayer : public SeatPlayer {
public:
    enum class Manner {
        OnlyPunches,      // stands there and hammers on the button
        WalksAndPunches,  // ... after having walked up to somebody
        Mixes,  // keeps moving, steps out of the way, throws, kicks out of jumps, strikes out of runs
    };

    StreetPlayer(int seat, Manner manner) : SeatPlayer(seat), manner(manner) {}
    void Play();

    bool fetchesTickets = false;  // knows where a stage hides one, and goes for it between two waves
    bool seeksHold = false;       // walks into the nearest enemy in place of striking

private:
    enum class Plan { Fight, JumpIn, RunIn, StepAside };

    bool IsInCutscene() const;
    void Decide();
    void GoOn();
    bool FetchTicket();
    bool Look();
    void Think();
    void MakePlan();
    void StartToStepAside();
    void WalkIntoTarget();
    void UseHold();
    void Fight();
    void JumpIn();
    void RunIn();
    void StepAside();
    void BreakWhatIsInTheWay();

    void HoldTowards(float x) { Hold(x > 0 ? INPUT_TYPE::RIGHT : INPUT_TYPE::LEFT); }
    void HoldAcross(float y) { Hold(y > 0 ? INPUT_TYPE::UP : INPUT_TYPE::DOWN); }

    const Manner manner;

    NormalPlayerController* fighter = nullptr;
    Ref<PlayerController> target;
    std::optional<Ref<ItemNewStage>> ticket;
    Vector2 way;              // to the target
    int left = 0, right = 0;  // enemies close by on each side
    float dangerSince = -1;   // somebody runs or jumps at the player

    Plan plan = Plan::Fight;
    float aside = 1;
    float planEnds = 0;
    float lastX = 0, movedAt = 0;
};
