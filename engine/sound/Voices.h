// The card's side of sound: a few dozen voices that clips are played on. Without a card all calls do nothing,
// and nobody may ask the card what plays: the game's clock decides that (Playback.h). A card may go while the
// game runs (headphones, a sound server that restarts) and another one come.
#pragma once

#include <memory>
#include <span>

class SoundClip;

struct Tone {
    float volume = 1, pitch = 1;
    float pan = 0;  // -1 is left, 1 right
    bool loop = false;
    bool operator==(const Tone&) const = default;
};

namespace Voices {
bool Open();  // false when there is no card yet
void Close();
void Update();               // once a frame: looks for another card when this one has gone
int Card();                  // counts those that there were; 0 while there is none
void Suspend(bool suspend);  // all of them, where they are

// Returns a number to speak of the voice by. When all are busy, a stopped or the oldest one gives way.
long Start(const std::shared_ptr<SoundClip>& clip, const Tone& tone, float from = 0);  // seconds
bool IsOfLostCard(long voice);  // and there is another one now
void Change(long voice, const Tone& tone);
void Pause(long voice);
void Resume(long voice);
void Stop(long voice);
void LetEnd(long voice);  // it falls silent by itself, after the clip's last sample
void StopLetGo();         // all that were let end

unsigned MakeBuffer(int rate, int channels, std::span<const short> samples);
void DeleteBuffer(unsigned buffer);
}  // namespace Voices
