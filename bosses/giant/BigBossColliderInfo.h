// A box of the giant's head or of one of his hands.
#pragma once

#include "bosses/framework/StageBossColliderInfo.h"

class BigBossColliderInfo : public StageBossColliderInfo {
public:
    bool b_leftHand = false, b_head = false;  // neither: his right hand

    DESCRIBED

private:
    void TouchPlayer(StageBoss& boss, NormalPlayerController& player, PlayerColliderInfo& its) override;
};
