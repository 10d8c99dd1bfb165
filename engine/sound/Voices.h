// The card's side of sound: a few dozen voices that clips are played on. Without a card all calls do nothing,
// and nobody may ask the card what plays: the game's clock decides that (Playback.h).
#pragma once

#include <span>

class SoundClip;

struct Tone {
    float volume = 1, pitch = 1;
    float pan = 0;  // -1 is left, 1 right
    bool loop = false;
    bool operator==(const Tone&) const = default;
};

namespace Voices {
bool Open();  // false when there is no card
void Close();
void Suspend(bool suspend);  // all of them, where they are

// Returns a number to speak of the voice by. When all are busy, a stopped or the oldest one gives way.
long Start(SoundClip& clip, const Tone& tone);
void Change(long voice, const Tone& tone);
void Pause(long voice);
void Resume(long voice);
void Stop(long voice);
void LetEnd(long voice);  // it falls silent by itself, after the clip's last sample
void StopLetGo();         // all that were let end

unsigned MakeBuffer(int rate, int channels, std::span<const short> samples);
void DeleteBuffer(unsigned buffer);
}  // namespace Voices
