// The scene "EndGameOver": the curtain falls on a finished campaign. Who sat through the credits sees the
// last room.
#pragma once

#include "core/Utils.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"

class GameOverAnimation : public Component {
public:
    // Content.
    Ref<SceneObject> curtainFull;
    Ref<Sprite> curtainBG;
    Ref<SpriteAnimator> leftSpotlight, rightSpotlight;
    Ref<TextMesh> gameW, overW;
    Ref<SpriteAnimator> animTxt;
    std::shared_ptr<SoundClip> clip;
    Ref<Sprite> fadeObj;
    std::vector<SceneByPlatforms> final3DScene;

    void Play();

    void Started() override { Play(); }
    DESCRIBED

private:
    Routine FadeMusic();
    Routine AnimateGameOver();
};
