#include "audio/AudioSFX.h"

#include "audio/Volumes.h"
#include "stage/StageController.h"

DESCRIBE(AudioSFX, Component, FIELDS(sfx, maxVolume), METHODS())

float AudioSFX::FullVolume() const { return std::clamp(maxVolume * VolumeSFX(), 0.f, 1.f); }

void AudioSFX::Created() {
    source = sfx ? sfx : Ref<SoundSource>(Get<SoundSource>());
    if (source) source->volume = FullVolume();
}

void AudioSFX::PlaySFX(std::shared_ptr<SoundClip> aClip) {
    EndFade();
    source->clip = std::move(aClip);
    source->volume = FullVolume();
    source->Play();
}

void AudioSFX::PlaySFX() {
    EndFade();
    source->Play();
}

void AudioSFX::ChangeVolumeSFX(float aVolume) {
    maxVolume = aVolume;
    source->volume = FullVolume();
}

void AudioSFX::AfterFrame() {
    bool paused = StageController::IsGamePaused || StageController::SpecialInAction;
    if (!source || paused == wasLastFramePaused) return;
    wasLastFramePaused = paused;
    source->volume = paused ? 0 : FullVolume();
    paused ? source->Pause() : source->Resume();
}
