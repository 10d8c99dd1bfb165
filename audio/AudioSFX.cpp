#include "audio/AudioSFX.h"

#include "audio/Volumes.h"
#include "stage/StageController.h"

DESCRIBE(AudioSFX, Component, FIELDS(sfx, maxVolume), METHODS())

float AudioSFX::FullVolume() const { return std::clamp(maxVolume * VolumeSFX(), 0.f, 1.f); }

void AudioSFX::Created() {
    if (!sfx) sfx = Get<SoundSource>();
    source = sfx;
    ApplyVolume();
}

void AudioSFX::PlaySFX(std::shared_ptr<SoundClip> aClip) {
    SetLevel(1);
    Play(std::move(aClip));
}

void AudioSFX::ChangeVolumeSFX(float aVolume) {
    maxVolume = aVolume;
    SetLevel(1);
}

// What a script starts while the world stands still is meant to be heard.
void AudioSFX::AfterFrame() {
    if (!source) return;
    ApplyVolume();  // in a pause the player may have changed his setting
    const bool paused = StageController::IsWorldStill();
    if (paused == wasLastFramePaused) return;
    wasLastFramePaused = paused;
    Suspend(paused);
}
