// A sound that belongs to a thing of the stage: an engine, thunder, a boss's entrance. Silent while the game
// is paused or a super runs.
#pragma once

#include "audio/FadingSound.h"

class AudioSFX : public FadingSound {
public:
    Ref<SoundSource> sfx;  // none: the object's own
    float maxVolume = 1;

    void PlaySFX(std::shared_ptr<SoundClip> aClip);
    void PlaySFX() { PlaySFX(source->clip); }  // anew, also after a fade
    void ChangeSFX(std::shared_ptr<SoundClip> aClip, float aFadeTime) { Change(std::move(aClip), aFadeTime); }
    void PauseSFX(bool aPause, float aFadeTime) { Pause(aPause, aFadeTime); }
    void StopSFX(float aFadeTime) { Stop(aFadeTime); }
    void ChangeVolumeSFX(float aVolume);
    bool IsPlayingSFX() const { return IsUnderWay(); }  // also while a pause or a super silences it
    bool& Loop() { return source->loop; }

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    float FullVolume() const override;

    bool wasLastFramePaused = false;
};
