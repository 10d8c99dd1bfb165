// The clip of each of Tigro's states.
#pragma once

#include "bosses/framework/StageBossAnimation.h"

class EspirroAnimation : public StageBossAnimation {
public:
    // Content.
    std::string str_idle, str_idleAlone, str_walk, str_walkBack, str_runAlone, str_blitz, str_hit, str_stun;
    std::string str_stunFinish, str_drop, str_recovery, str_deathWalk, str_deathFalling, str_clone;
    std::string str_backgroundLayer;  // between the deck and the water
    int i_backgroundOrder = 0;

    void PlayIdle();
    void ForceBackGround();

    void MakeLayerSorting() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void ShowState() override;
};
