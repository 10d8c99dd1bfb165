// What items sound like, as the stage's bank has it. Without one they are silent.
#pragma once

#include "audio/ItemAudioBank.h"

class SoundSource;

namespace ItemSounds {
AudioBank::Clip Find(ItemAudioBank::SFX sfx);
void Play(SoundSource* source, const AudioBank::Clip& clip);
}  // namespace ItemSounds
