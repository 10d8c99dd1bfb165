// Animations of scenery and screens beyond what a sprite animator plays by itself.
#pragma once

#include <array>

#include "engine/animation/StateAnimator.h"
#include "engine/sprite/SpriteAnimator.h"
#include "stage/session/GameState.h"

// Draws a number for a state animator in each frame, so that now and then something special happens.
class AnimationRandomizator : public Component {
public:
    Ref<StateAnimator> AnimatorToRandom;
    std::string ParameterName;  // 0 to 99
    float PercentageChance = 0;
    float SpecialAnimationDuration = 0;  // no number is drawn while it plays

    void Enabled() override { StartRoutine(Draw()); }
    DESCRIBED

private:
    Routine Draw();
};

// One picture after the other, each for one frame.
class AnimateRendererSprites : public Component {
public:
    std::vector<std::string> sprites;
    Ref<Sprite> spr;

    void Started() override { frame = 0; }
    void Frame() override;
    DESCRIBED

private:
    size_t frame = 0;
};

// Lets an animation start clips on four characters.
class AnimationChangeSpriteAnimator : public Component {
public:
    std::array<Ref<SpriteAnimator>, 4> spriteAnimators;

    void ChangeAnimationTalms(std::string clip) { Play(0, clip); }
    void ChangeAnimationOkko(std::string clip) { Play(1, clip); }
    void ChangeAnimationVelmo(std::string clip) { Play(2, clip); }
    void ChangeAnimationGaspy(std::string clip) { Play(3, clip); }
    DESCRIBED

private:
    void Play(size_t character, const std::string& clip);
};

// In the bonus stages a sprite's collection has other materials.
class ChangeSpriteMaterials : public Component {
public:
    std::vector<std::string> level07Materials, level08Materials;  // one for each page

    void Enabled() override;
    void ApplyMaterial();
    void RollbackOriginalMaterials();
    DESCRIBED

private:
    Ref<Sprite> mainSprite;
    Level loadedLevel = Level::None;
};
