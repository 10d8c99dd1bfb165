// The clip of each of Mister Tilt's states.
#pragma once

#include "bosses/framework/StageBossAnimation.h"

// Keeps clip names but no state of its own; ShowState reads the controller anew at each call.
class SrWilmaroAnimation : public StageBossAnimation {
public:
    // Content.
    std::string str_idle, str_walk, str_walkBack, str_prepareToJump, str_jump, str_jumpAirborne;
    // A clip added here must also be named in FIELDS and CheckContent.
    std::string str_punchGlitch, str_airKickRecovery, str_airKickExhausted, str_hitGlitch, str_deadAir,
        str_dead;

    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void ShowState() override;
};
