// The sounds and the music of the menus, which play on from screen to screen.
#pragma once

#include "engine/sound/SoundSource.h"

class AudioPlayerMenus : public Component {
public:
    static Ref<AudioPlayerMenus> Instance;  // none in scenes without menus

    std::shared_ptr<SoundClip> buttonSfx, selectedSfx, backSfx, refusedSfx;
    Ref<SoundSource> sourceSfx, sourceBGM;
    bool dontDestroy = true;

    void PlayButtonSfx() { PlayEffect(buttonSfx); }
    void PlaySelectedSfx() { PlayEffect(selectedSfx); }
    void PlayBackSfx() { PlayEffect(backSfx); }
    void PlayRefusedSfx() { PlayEffect(refusedSfx); }
    void PlayBGM(const std::shared_ptr<SoundClip>& aMusic, bool aLoop);  // the same tune again plays on
    void StopBGM() { sourceBGM->Stop(); }
    bool IsSFXPlaying() const { return sourceSfx->IsPlaying(); }
    bool IsBGMPlaying() const { return sourceBGM->IsPlaying(); }
    float BGMVolume() const { return sourceBGM->volume; }
    float SFXVolume() const { return sourceSfx->volume; }
    void SetBGMVolume(float volume);  // no louder than the player's setting
    void SetSFXVolume(float volume);
    Routine FadeBGM(float volume, float seconds);  // the seconds between silence and the player's setting

    // The tune goes with its screen: it fades while that gives way, and whoever comes next has another
    // player.
    static void FadeAway(float seconds = 0.4f);

    void Created() override;
    DESCRIBED

private:
    void PlayEffect(const std::shared_ptr<SoundClip>& sound);
    Routine FadeOutAndGo(float seconds);
};

// Silent in a scene without menus.
namespace MenuSound {
void Move();
void Select();
void Back();
void Refuse();
}  // namespace MenuSound
