/*
 * Plays the menus' effects and music through two sources, with the player's settings as the upper
 * limit of their volume. One player at a time is the Instance, which the MenuSound functions look
 * up and do without if there is none. FadeAway gives up that place first and destroys the player
 * once its music has faded.
 */
#include "audio/AudioPlayerMenus.h"

#include "audio/Volumes.h"
#include "engine/loop/Clock.h"
#include "engine/object/World.h"

DESCRIBE(AudioPlayerMenus, Component,
         FIELDS(buttonSfx, selectedSfx, backSfx, refusedSfx, sourceSfx, sourceBGM, dontDestroy), METHODS())

Ref<AudioPlayerMenus> AudioPlayerMenus::Instance;

void AudioPlayerMenus::Created() {
    // A second player gives way to the first, so music that is kept across scenes isn't doubled
    // when a scene brings its own player.
    if (Instance) return World::Destroy(Host());
    Instance = this;
    if (dontDestroy) World::KeepAcrossScenes(Host());
}

void AudioPlayerMenus::PlayEffect(const std::shared_ptr<SoundClip>& sound) {
    sourceSfx->volume = VolumeSFX();
    sourceSfx->PlayOnce(sound);
}

void AudioPlayerMenus::PlayBGM(const std::shared_ptr<SoundClip>& aMusic, bool aLoop) {
    // Set before the comparison, so that the same tune also returns to the player's setting, for
    // instance after a fade.
    sourceBGM->volume = VolumeBGM();
    if (aMusic == sourceBGM->clip) return;
    sourceBGM->loop = aLoop;
    sourceBGM->clip = aMusic;
    sourceBGM->Play();
}

void AudioPlayerMenus::SetBGMVolume(float volume) {
    sourceBGM->volume = std::clamp(volume, 0.f, VolumeBGM());
}
void AudioPlayerMenus::SetSFXVolume(float volume) {
    sourceSfx->volume = std::clamp(volume, 0.f, VolumeSFX());
}

Routine AudioPlayerMenus::FadeBGM(float volume, float seconds) {
    // With the setting at 0 the step would be 0 and the loop would never end. The loop counts with
    // its own value, not the clamped volume, so a target above the setting is reached too.
    for (float now = BGMVolume(); now != volume && VolumeBGM() > 0;) {
        co_await NextFrame{};
        // At a setting of 0.8 and 0.4 seconds, a frame of 0.1 seconds moves 0.2; a fade from 0.4
        // down to 0 thus takes half the time.
        now = MoveTowards(now, volume, VolumeBGM() * Clock::Delta() / seconds);
        SetBGMVolume(now);
    }
}

void AudioPlayerMenus::FadeAway(float seconds) {
    if (!Instance) return;
    AudioPlayerMenus& leaving = *Instance;
    // Cleared before the fade, so that the next screen's player finds the place free in Created
    // and doesn't destroy itself.
    Instance = nullptr;
    leaving.StartRoutine(leaving.FadeOutAndGo(seconds));
}

Routine AudioPlayerMenus::FadeOutAndGo(float seconds) {
    co_await FadeBGM(0, seconds);
    World::Destroy(Host());
}

void MenuSound::Move() {
    if (AudioPlayerMenus::Instance) AudioPlayerMenus::Instance->PlayButtonSfx();
}
void MenuSound::Select() {
    if (AudioPlayerMenus::Instance) AudioPlayerMenus::Instance->PlaySelectedSfx();
}
void MenuSound::Back() {
    if (AudioPlayerMenus::Instance) AudioPlayerMenus::Instance->PlayBackSfx();
}
void MenuSound::Refuse() {
    if (AudioPlayerMenus::Instance) AudioPlayerMenus::Instance->PlayRefusedSfx();
}
