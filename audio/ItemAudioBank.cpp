#include "audio/ItemAudioBank.h"

#include "engine/sound/SoundClip.h"

DESCRIBE(ItemAudioBank, AudioBank,
         FIELDS(list_dropKnife, list_dropBat, list_dropPipe, list_dropBottle, list_hitKnife, list_hitBat,
                list_hitPipe, list_hitBottle, list_brokenKnife, list_brokenBat, list_brokenPipe,
                list_brokenBottle, list_thrown, list_woodenBox),
         METHODS())

AudioBank::Clip ItemAudioBank::GetAudioClip(SFX type) const {
    static const Clips none;
    const Clips* lists[] = {
        &none,           &list_dropKnife,  &list_dropBat,      &list_dropPipe,  &list_dropBottle,
        &list_hitKnife,  &list_hitBat,     &list_hitPipe,      &list_hitBottle, &list_brokenKnife,
        &list_brokenBat, &list_brokenPipe, &list_brokenBottle, &list_thrown,    &list_woodenBox};
    return size_t(type) < std::size(lists) ? GetRandomClip(*lists[size_t(type)]) : nullptr;
}
