// The scene "Opening": its tune, the heroes' names, and the way out for who has seen enough. The story itself
// is the scene's cutscene, which ends at the title too.
#pragma once

#include "audio/AudioSFX.h"
#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"

class OpeningController : public Component {
public:
    // Content.
    std::shared_ptr<SoundClip> bgm;
    Ref<Sprite> fadeObj;
    std::array<Ref<TextMesh>, 4> charNames;

    void OnTouchScreen();
    void OnSkipBtn();

    void Created() override;
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    Routine FadeNextScene();
    void NextScene();
};

// Plays the sounds that the frames of a clip ask for.
class PlayAudioEvent_Intro : public Component {
public:
    // Content.
    Ref<SpriteAnimator> sprAnim_animatorAudioTrigger;
    Ref<AudioSFX> AudioEvent1, AudioEvent2, AudioEvent3;

    void Started() override;
    DESCRIBED

private:
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int frameIndex);
};
