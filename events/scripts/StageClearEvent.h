// The end of a stage of the campaign: a label and a jingle, then the picture fades, and what comes next
// begins.
#pragma once

#include "audio/AudioPlayer.h"
#include "engine/sprite/Sprite.h"
#include "events/cutscene/ComplexEvent.h"

class StageClearEvent : public ComplexEvent {
public:
    // Content.
    Ref<SceneObject> StageClearText;
    float DelayTime = 3;           // of the jingle
    Ref<AudioPlayer> audioPlayer;  // none: the scene's
    std::shared_ptr<SoundClip> stageClearBGM;
    Ref<Sprite> FadeObj;
    float Duration = 0.8f;  // of each fade

    Routine Run() override;

    void Created() override { StageClearText->SetActive(false); }
    void Started() override;
    DESCRIBED
};
