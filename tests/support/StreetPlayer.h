// Somebody who plays: sees who stands where, and holds buttons. Slow enough to be human.
#pragma once

#include <array>

#include "core/InputType.h"
#include "core/NormalPlayerController.h"

class StreetPlayer {
public:
    enum class Manner {
        OnlyPunches,      // stands there and hammers on the button
        WalksAndPunches,  // ... after having walked up to somebody
        Mixes,            // keeps moving, strikes when it is safe, throws, kicks out of jumps and runs
    };
    using Buttons = std::array<bool, 9>;  // by INPUT_TYPE

    StreetPlayer(NormalPlayerController& fighter, Manner manner) : fighter(&fighter), manner(manner) {}

    const Buttons& Play(float delta);

private:
    enum class Plan { Watch, Fight, JumpIn, RunIn, StepAside };

    void Hold(INPUT_TYPE button) { held[size_t(button)] = true; }
    void HoldTowards(float x);
    void HoldAcross(float y);
    void Tap(INPUT_TYPE button, float every);
    bool Look();
    void Think();
    void Struggle();
    void UseHold();
    void Fight();
    void JumpIn();
    void RunIn();
    void StepAside();

    Ref<NormalPlayerController> fighter;
    const Manner manner;
    Buttons held{};

    Ref<NormalPlayerController> target;
    Vector2 offset;           // of the target
    int left = 0, right = 0;  // enemies close by on each side
    float dangerSince = -1;   // somebody runs or jumps at the player
    Plan plan = Plan::Watch;
    float time = 0, planEnds = 0, nextTap = 0;
    int blows = 0;
    float aside = 1;
};
