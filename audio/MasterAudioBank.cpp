#include "audio/MasterAudioBank.h"

#include "audio/Variation.h"
#include "audio/Volumes.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"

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

void MasterAudioBank::LoadBankOf(int characterID) {
    const BANK_ID id = FindIDForCharacter(characterID);
    const std::string path = "AudioBanks/" + BankNameFor(id);
    if (!GetAudioBank(id) && Content::HasTemplate(path))
        list_audioBanks.push_back(World::Spawn(path, {}, &Host()).Get<AudioBank>());
}

void MasterAudioBank::PlayAudio(const AudioBank::Clip& clip) {
    if (clip && TakeTurn()) audioS_source->PlayOnce(clip, VolumeSFX(), Variation::Pitch());
}

BANK_ID MasterAudioBank::FindIDForCharacter(int characterID) {
    using enum BANK_ID;
    static const BANK_ID banks[] = {TALMIRO, TALMIRO, OKKO,   VELMO, GASPOR, LORVAT66,
                                    YRSEL,   TULKA,   LYSMAR, VYX,   KESKAR, ORVINO};
    return characterID >= 0 && size_t(characterID) < std::size(banks) ? banks[characterID] : TALMIRO;
}

std::string MasterAudioBank::BankNameFor(BANK_ID aID) {
    static const char* names[] = {"",      "Talmiro", "Okko",   "Gaspor", "Velmo",  "Yrsel",
                                  "Tulka", "Vyx",     "Lysmar", "Orvino", "Keskar", "Lorvat66"};
    if (aID == BANK_ID::NONE || size_t(aID) >= std::size(names)) return "";
    return std::string(names[size_t(aID)]) + "_Audiobank";
}
