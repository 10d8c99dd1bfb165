// The clip of each of Gumbo's states, and what the lawn shows of his fall.
#pragma once

#include "bosses/framework/StageBossAnimation.h"

class TatalmiroAnimation : public StageBossAnimation {
public:
    // Content.
    std::string str_idle, str_walk, str_stunInitial, str_stun, str_recovery, str_dead, str_deadWithHat;
    std::string str_prepareToClimb, str_climb, str_falling, str_exhausted, str_exhaustedAreaAttack;
    std::string str_cyclonicWarCry, str_areaAttackSuccess;
    Ref<SpriteAnimator> lawn;  // on his foot point
    std::string lawnMarked, lawnCracks, lawnQuakes;

    void UpdateAnimation() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void ShowState() override;
    void ShowLawn();
};
