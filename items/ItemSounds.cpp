/*
 * Looks up a clip in the loaded item bank and plays it; a missing bank, source or clip ends in
 * silence, not in an error.
 */
#include "items/ItemSounds.h"

#include "audio/MasterAudioBank.h"
#include "audio/Volumes.h"

AudioBank::Clip ItemSounds::Find(ItemAudioBank::SFX sfx) {
    const MasterAudioBank* banks = MasterAudioBank::Instance.Get();
    auto* bank = banks ? dynamic_cast<ItemAudioBank*>(banks->GetAudioBank(BANK_ID::ITEM)) : nullptr;
    return bank ? bank->GetAudioClip(sfx) : nullptr;
}

void ItemSounds::Play(SoundSource* source, const AudioBank::Clip& clip) {
    if (source && clip) source->PlayOnce(clip, VolumeSFX());
}
