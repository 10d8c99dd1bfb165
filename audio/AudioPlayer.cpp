#include "audio/AudioPlayer.h"

#include "audio/Volumes.h"

DESCRIBE(AudioPlayer, Component, FIELDS(bgm, maxVolume, isSFX), METHODS())

void AudioPlayer::Started() {
    maxVolume = isSFX ? VolumeSFX() : VolumeBGM();
    ChangeVolumeBGM(bgm->volume);
}

void AudioPlayer::PlayBGM(std::shared_ptr<SoundClip> aClip) {
    EndFade();
    bgm->clip = std::move(aClip);
    bgm->Play();
}

void AudioPlayer::ChangeVolumeBGM(float aVolume) {
    EndFade();
    bgm->volume = std::clamp(maxVolume * aVolume, 0.f, maxVolume);
}
