// A source whose clip starts, pauses, stops and changes at once or with a fade. It alone writes the source's
// volume: what a fade leaves of the full volume. A change of volume never ends a fade; a newer order does.
#pragma once

#include "engine/sound/SoundSource.h"

class FadingSound : public Component {
protected:
    Ref<SoundSource> source;

    virtual float FullVolume() const = 0;

    void Play(std::shared_ptr<SoundClip> clip);
    void Change(std::shared_ptr<SoundClip> clip, float fadeTime);
    void Pause(bool pause, float fadeTime);
    void Stop(float fadeTime);
    void SetLevel(float level);  // a share of the full volume
    void ApplyVolume();

    // Keeps it still for a while, beside all orders: what was paused or stopped meanwhile stays so.
    void Suspend(bool suspend);
    bool IsUnderWay() const { return source && (isSuspended_ || next_ || source->IsPlaying()); }

private:
    enum class Goal { None, Pause, Stop };

    void EndFade();
    void Resume(float fadeTime);
    void Start(std::shared_ptr<SoundClip> clip);
    void StartNextClip();
    void Reach(Goal goal);
    Routine FadeTo(float level, float fadeTime);
    Routine FadeOutTo(Goal goal, float fadeTime);
    Routine ChangeClip(float fadeTime);

    float level_ = 1;
    long fade_ = 0;
    Goal goal_ = Goal::None;           // of the running fade
    std::shared_ptr<SoundClip> next_;  // comes when the present one has faded
    bool isSuspended_ = false;
};
