// The music of a stage.
#pragma once

#include "audio/FadingSound.h"

class AudioPlayer : public FadingSound {
public:
    Ref<SoundSource> bgm;
    float maxVolume = 1;  // from its first frame on the player's own setting
    bool isSFX = false;   // as loud as effects, not as music

    void PlayBGM(std::shared_ptr<SoundClip> aClip);  // at the source's present volume
    void ChangeBGM(std::shared_ptr<SoundClip> aClip, float aFadeTime) { Change(std::move(aClip), aFadeTime); }
    void PauseBGM(bool aPause, float aFadeTime) { Pause(aPause, aFadeTime); }
    void StopBGM(float aFadeTime) { Stop(aFadeTime); }
    void ChangeVolumeBGM(float aVolume);  // a share of maxVolume
    bool IsPlayingBGM() const { return IsPlaying(); }
    bool& Loop() { return bgm->loop; }

    void Created() override { source = bgm; }
    void Started() override;
    DESCRIBED

private:
    float FullVolume() const override { return maxVolume; }
};
