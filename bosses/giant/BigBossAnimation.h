// The giant's chest, head and hands play clips of the same names side by side. The layer in front shows what
// he does to the roof.
#pragma once

#include "bosses/framework/StageBossAnimation.h"

class BigBossAnimation : public StageBossAnimation {
public:
    // Content. The sprites are those of the animators.
    std::string str_idle, str_walk, str_grabSearch, str_grabStart, str_grabRecovery, str_deadStart,
        str_deadLoop;
    std::string str_hide, str_intro, str_jokenpo, str_jokenpoPaper, str_jokenpoRock, str_jokenpoScissors;
    std::string str_punchSimpleLoop, str_punchSimpleRecovery, str_punchDoubleLoop, str_punchDoubleRecovery;
    std::string str_specialStart, str_specialLoop;
    Ref<SpriteAnimator> animator_sprAnimatorLeftHand, animator_sprAnimatorRightHand, animator_sprAnimatorHead;
    Ref<SpriteAnimator> animator_gem, animator_charge;
    // Drawing orders of a part that is not over the roof.
    int i_leftHandBackgroundLayer = 0, i_leftHandPlayerLayer = 0, i_rightHandBackgroundLayer = 0;
    int i_rightHandPlayerLayer = 0, i_headBackgroundLayer = 0, i_headPlayerLayer = 0;
    std::string str_smokeFront, str_smokeBack;
    Ref<SpriteAnimator> animator_leftSmokeFront, animator_leftSmokeBack, animator_rightSmokeFront,
        animator_rightSmokeBack;
    Ref<SpriteAnimator> leftSign, rightSign;  // point at the fingers that are to be hit now
    Ref<SceneObject> halo;                    // turns behind him while he lives
    Ref<SceneObject> bursting;                // takes its place when he dies

    Ref<Sprite> spr_leftHand, spr_rightHand, spr_head, spr_gem, spr_charge;

    void UpdateAnimation() override;
    void MakeLayerSorting() override;
    void PauseAnimation(bool pause) override;

    void Created() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void ShowState() override;
    void ShowDuel();
    void PlayFromStart(const std::string& clip) override;
    std::array<SpriteAnimator*, 3> Parts() const;
    void PauseParts(bool pause);
    void TurnHalo();
    void ShowSigns();
};
