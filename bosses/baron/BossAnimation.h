// The clip of each of Baron Gantry's states.
#pragma once

#include "bosses/framework/StageBossAnimation.h"

class BossAnimation : public StageBossAnimation {
public:
    // Content.
    std::vector<std::string> list_hit;
    std::string str_idle, str_walk, str_walkBack, str_prepareToJump, str_jump, str_jumpAirborne;
    std::string str_grab, str_block;
    // ShowTable picks among these by his current action, while his state is ON_TABLE.
    std::string str_smile, str_rechargeStart, str_rechargeLoop, str_rechargeEnd, str_callEnemies;

    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void ShowState() override;
    void ShowAttack() override;
    // Starts a clip of list_hit once for each time that b_changeHitSprite is raised.
    void ShowPain();
    void ShowTable();
};
