// The banks of a stage. Of all who are struck in a frame, one is heard.
#pragma once

#include "audio/AudioBank.h"
#include "engine/sound/SoundSource.h"

class MasterAudioBank : public Component {
public:
    static Ref<MasterAudioBank> Instance;

    std::vector<Ref<AudioBank>> list_audioBanks;

    AudioBank* GetAudioBank(BANK_ID id) const;
    void LoadBankOf(int characterID);  // of a player's fighter, unless it is there
    bool ValidPlaySound() const { return !b_playIsThisFrame; }
    bool TakeTurn() { return !std::exchange(b_playIsThisFrame, true); }  // false when somebody has had it
    void PlayAudio(const AudioBank::Clip& clip);
    SoundSource* GetAudioSource() const { return audioS_source.Get(); }

    static BANK_ID FindIDForCharacter(int characterID);
    static std::string BankNameFor(
        BANK_ID aID);  // its template below AudioBanks/; empty where a stage brings the bank

    void Created() override;
    void Frame() override { b_playIsThisFrame = false; }
    DESCRIBED

private:
    Ref<SoundSource> audioS_source;
    bool b_playIsThisFrame = false;
};
