#include "audio/MasterAudioBank.h"

#include "platform/PlatformEnvironment.h"

Ref<MasterAudioBank> MasterAudioBank::Instance;

DESCRIBE(MasterAudioBank, Component, FIELDS(list_audioBanks), METHODS())

void MasterAudioBank::Created() {
    Instance = this;
    audioS_source = Get<SoundSource>();
    if (!audioS_source) {
        audioS_source = &Host().Add<SoundSource>();
        audioS_source->volume = 0.3f;
    }
}

AudioBank* MasterAudioBank::GetAudioBank(BANK_ID id) const {
    for (const Ref<AudioBank>& bank : list_audioBanks)
        if (bank && bank->enum_bankId == id) return bank.Get();
    return nullptr;
}

void MasterAudioBank::PlayAudio(const AudioBank::Clip& clip) {
    if (!clip || b_playIsThisFrame) return;
    b_playIsThisFrame = true;
    const SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    audioS_source->PlayOnce(clip, save ? save->prefs.VolumeSFX() : 1);
}
