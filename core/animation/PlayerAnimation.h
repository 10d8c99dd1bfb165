// How a fighter looks: its body, a layer in front of it, and effects in place of it or over it.
#pragma once

#include "core/animation/Shadow.h"
#include "engine/object/Event.h"
#include "engine/sprite/SpriteAnimator.h"

class PlayerController;

class PlayerAnimation : public Component {
public:
    // A clip that plays once has ended; told each frame until another one plays. Both may be missing.
    Event<SpriteAnimator*, const SheetClip*> ActionAnimationCompleted;
    Event<SpriteAnimator&, const SheetClip&, int> ActionAnimationEventTriggered;

    // Content. The sprites are those of the animators.
    Ref<SpriteAnimator> animator_sprAnimatorBase, animator_sprAnimatorFront, animator_sprAnimatorElement;
    Ref<Shadow> shadow_Shadow;
    bool b_startLookingRight = true;  // as drawn
    float f_sortingLayerStartPositionBase = 5, f_sortingLayerSteps = 0.2f;

    Ref<PlayerController> playerController_player;
    Ref<Sprite> spr_base, spr_front, spr_element;
    Color color_sprBase, color_sprFront, color_sprElement, color_shadow;  // to come back to after blinking
    Vector2 v3_scaleFactorFromPlayer{1, 1};
    bool b_pausedAnimation = false;
    bool b_specialIgnoreForEffect = false;  // effects play on during a super special
    bool b_changeHitSprite = false;         // a new blow: another clip of pain

    // Plays on the layers that have such a clip: an effect takes the place of the body, and the body that of
    // an effect. A locked clip stays on its last frame once it has ended.
    virtual void PlayAnimation(const std::string& animationName, bool lockedAnimation, bool removePause);
    // With "force", what the clip would take the place of stays to be seen.
    void PlayAnimationWithExhibitionControll(const std::string& animationName, bool lockedAnimation,
                                             bool removePause, bool forceNormalExhibition,
                                             bool forceElementExhibition);
    void PlayAnimationFromFrame(const std::string& animationName, int frame, bool removePause);
    virtual void PauseAnimation(bool pause);

    virtual void UpdateAnimation();
    virtual void MakeLayerSorting();
    int GetPlayerSortingOrder() const;
    void ForceSpriteBaseLayer(int layer);
    void ForceSpriteFrontLayer(int layer);
    virtual void ChangePlayerOrientation();
    void ForceSpriteAnimationExibition();
    void ShowShadow(bool show);

    // Effects of a super special, over everything else in the street.
    virtual void AkumaEffect();
    virtual void AkumaEye();

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    DESCRIBED

protected:
    virtual void AnimationCompleted() { ActionAnimationCompleted(nullptr, nullptr); }

private:
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step);
    void ElementAnimationCompleted();
    void PlayOverTheStreet(const std::string& effect);
};
