// The clip of each of Volto-9's states.
#pragma once

#include "bosses/framework/StageBossAnimation.h"

class CyberVelmoAnimation : public StageBossAnimation {
public:
    // Content.
    std::string str_idle, str_walk, str_hit, str_stun, str_dead;
    std::string str_teleportingStart, str_teleportinEnd, str_charge;

    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void ShowState() override;
};
