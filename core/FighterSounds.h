// A fighter's sounds: effects on channel 0, voices and pick-ups on channel 1.
#pragma once

#include <vector>

#include "audio/AudioBank.h"
#include "engine/object/Ref.h"
#include "engine/routine/Routine.h"

class PlayerController;
class SoundClip;
class SoundSource;

class FighterSounds {
public:
    // Content.
    BANK_ID enum_bankId = BANK_ID::NONE;
    std::vector<Ref<SoundSource>> list_sources;  // by channel

    Ref<AudioBank> audioBank_myBank;
    std::vector<float> list_sources_volumes;  // 0 to 1, besides the player's own setting

    explicit FighterSounds(PlayerController& fighter) : fighter(fighter) {}

    void PlayAudio(const AttackAudioSetup& setup, int channel, bool playOnSpeaker = false);
    void PlayAudio(PLAYERS_SFX sfx, int channel, bool playOnSpeaker = false);
    void PlayAudio(const std::shared_ptr<SoundClip>& clip, int channel, bool playOnSpeaker = false);
    void StopAudio(int channel);
    void ClearAllSFX();

    // A new order for a channel replaces the one that is under way.
    void ChangeAudioVolume(int channel, float volume, float fadeTime, float startFadeDelay);
    void EnableAllSFX(bool enable);

    AudioBank* GetAudioBank();

private:
    void InitializeVolumes();
    SoundSource* Source(int channel);
    void SetVolume(int channel, float volume);
    Routine Fade(int channel, float volume, float fadeTime, float startFadeDelay);

    PlayerController& fighter;
    std::vector<long> fades_;  // routines, by channel
};
DESCRIBED_RECORD(FighterSounds)
