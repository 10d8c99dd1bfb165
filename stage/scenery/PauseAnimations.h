// Lets an object's animations rest while the game is paused or while nobody can see them.
#pragma once

#include "engine/animation/StateAnimator.h"
#include "engine/sprite/SpriteAnimator.h"

class StageReferences;

// Where in an object's width its own point lies.
enum class TextAnchor {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};
NAMED_VALUES(TextAnchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
             LowerCenter, LowerRight)

class PauseAnimations : public Component {
public:
    // Content. Without animators of its own, those on the object.
    Ref<SpriteAnimator> sprAnim_animator, m_spriteAnimatorToSync;
    Ref<StateAnimator> m_stateAnimator, m_stateAnimatorToSync;
    std::string m_animationStateName = "Animation";  // to go on with, in step with another or by chance
    bool m_startInRandomFrame = false;
    TextAnchor m_spriteAnchor = TextAnchor::LowerLeft;
    int DeactivateAnimationInPlatforms = 0;  // PlatformFlags on which it never moves
    bool checkIfIsInside = false;            // rests off the screen
    Ref<StageReferences> m_stageRefs;

    bool AutoEnableAnimations = true;  // goes on as soon as nothing is paused

    void ControlAnimators(bool p_activate);

    void Created() override;
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    bool CheckInsideCamera() const;
    void MeasureWidth();
    void ControlSprite(bool run);
    void ControlStates(bool run);

    Ref<Renderer> renderer_;
    float length = 0, m_offset = 0;  // width, and from the object's point to its left edge
    bool m_active = false, m_wasPaused = true, wasSeen_ = false;
};
