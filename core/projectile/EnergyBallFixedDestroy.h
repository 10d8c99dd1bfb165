// The ordinary projectile: flies straight on until its clip, a hit or its time ends it.
#pragma once

#include "core/projectile/EnergyBall.h"

enum class DESTROY_TYPE { ANIMATION_COMPLETE, HIT, TIME };
NAMED_VALUES(DESTROY_TYPE, ANIMATION_COMPLETE, HIT, TIME)

class EnergyBallFixedDestroy : public EnergyBall {
public:
    std::string str_initialAnimation, str_finishAnimation, str_missAnimation, str_hitAnimation;
    DESTROY_TYPE enum_destroyType = DESTROY_TYPE::ANIMATION_COMPLETE;
    float f_timeToDestroy = 0;       // seconds; 0 for no end by time
    bool b_dontPauseObject = false;  // flies on while the world stands still

    void CheckContent(Reading& reading) const override;
    void Created() override;
    void AfterFrame() override;

    void ConfirmHit(bool callAction) override;
    void AnimationCompleted(SpriteAnimator& animator, const SheetClip& clip) override;
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step) override;
    void Setup(PlayerController* player, Sprite* sprPlayer, bool sendToBack) override;
    void EnableEnergyBall(bool recycle) override;
    void DisableEnergyBall() override;
    void MovimentationProcessor() override;

    DESCRIBED

private:
    bool Play(const std::string& clip, bool locked);
    bool Close(const std::string& clip, bool locked);
    void ResetFlight();
    void Split(int order);

    bool b_firstAnimation = true;  // no closing clip plays yet
    float f_horizontalSpeed = 0;
    bool b_forcedMovimentation = false;
    float f_forcedSpeed = 0;
    float f_currentTimeToDestroy = 0;
};
