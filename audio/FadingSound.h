// A source whose clip starts, pauses, stops and changes at once or with a fade. The newest order ends the one
// before it.
#pragma once

#include "engine/sound/SoundSource.h"

class FadingSound : public Component {
public:
    bool IsPlaying() const { return source && source->IsPlaying(); }

protected:
    Ref<SoundSource> source;

    virtual float FullVolume() const = 0;

    void Change(std::shared_ptr<SoundClip> clip, float fadeTime);
    void Pause(bool pause, float fadeTime);
    void Stop(float fadeTime);
    void EndFade();

private:
    Routine FadeOut(float fadeTime);
    Routine FadeIn(float fadeTime);
    Routine ChangeTo(std::shared_ptr<SoundClip> clip, float fadeTime);
    Routine FadeOutAndPause(float fadeTime);
    Routine FadeOutAndStop(float fadeTime);

    long fade_ = 0;
    bool fadesToPause_ = false;
};
