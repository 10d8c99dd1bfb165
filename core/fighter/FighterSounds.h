// A fighter's sounds: effects on channel 0, voices and pick-ups on channel 1.
#pragma once

#include <vector>

#include "audio/AudioBank.h"
#include "engine/object/Ref.h"
#include "engine/routine/Routine.h"

class MasterAudioBank;
class PlayerController;
class SoundClip;
class SoundSource;

class FighterSounds {
public:
    // Content.
    BANK_ID enum_bankId = BANK_ID::NONE;
    std::vector<Ref<SoundSource>> list_sources;  // by channel

    explicit FighterSounds(PlayerController& fighter) : fighter(fighter) {}

    // Once, over whatever the channel plays already; on request also on the player's own device.
    void PlayAudio(const AttackAudioSetup& setup, int channel, bool playOnSpeaker = false);
    void PlayAudio(PLAYERS_SFX sfx, int channel, bool playOnSpeaker = false);
    void PlaySuperBlow();  // all that a super strikes, it strikes at once
    void PlayPain();
    void PlayDeathCry();
    void PlayAudio(const std::shared_ptr<SoundClip>& clip, int channel, bool playOnSpeaker = false);
    std::shared_ptr<SoundClip> GetAudioClip(PLAYERS_SFX sfx);
    AudioBank* GetAudioBank();
    void LoadBankOf(int characterID);  // of a player's fighter
    void PlayLoop(const std::shared_ptr<SoundClip>& clip, int channel);
    void StopAudio(int channel);  // its loop; a cry beside it is heard to its end
    void ClearAllSFX();

    // From 0 to 1, besides the player's own setting. A new order replaces the one that is under way.
    void ChangeAudioVolume(int channel, float volume, float fadeTime, float startFadeDelay);
    void EnableAllSFX(bool enable);
    void HeedOptions();  // also in what plays already

private:
    void Play(const std::shared_ptr<SoundClip>& clip, int channel, bool playOnSpeaker, float pitch,
              float scale = 1);
    Routine CryInAMoment();

    struct Volume {
        float now = 1;
        long fade = 0;  // the routine that changes it
    };
    MasterAudioBank* Banks() const;
    SoundSource* Source(int channel);
    void Apply(int channel);
    Routine Fade(int channel, float target, float fadeTime, float startFadeDelay);

    PlayerController& fighter;
    Ref<AudioBank> audioBank_myBank;
    std::vector<Volume> list_sources_volumes;
};
DESCRIBED_RECORD(FighterSounds)
