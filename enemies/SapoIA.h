// Hops instead of walking, and guards itself where others dodge.
#pragma once

#include "enemies/EnemyIA.h"

class PlayerController;

class SapoIA : public EnemyIA {
public:
    // Content.
    float f_blockTime = 0;
    float f_blockDistance = 0;
    int i_blockChance = 0;

    SapoIA() : EnemyIA({.dodgesOnlyOnGround = true}) {}

    void Enabled() override;
    void Frame() override;
    void Disabled() override;
    DESCRIBED

protected:
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step) override;
    void AnswerThreat() override;

private:
    void ReceiveHit(PlayerController& fighter, PlayerController* attacker);
    void StandStill(bool still);  // between two hops

    float f_currentTimeToCancelBlock = -1;
};
