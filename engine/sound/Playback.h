// One clip on its way. How far it is, and when it has ended, the game's real clock says; a voice of the card
// only follows. So a run without a card, or faster than time, hears the same.
#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/sound/Voices.h"

class Playback {
public:
    Playback() = default;
    Playback(const Playback&) = delete;
    Playback& operator=(const Playback&) = delete;
    ~Playback() { Stop(); }

    void Start(std::shared_ptr<SoundClip> clip, const Tone& tone);
    void Pause();
    void Resume();  // wakes only what was paused
    void Stop();
    void LetEnd();  // what plays once rings out by itself; all else stops
    void Update(const Tone& tone);

    bool IsPlaying() const;
    float Time() const;  // seconds into the clip

private:
    enum class State { Stopped, Playing, Paused };

    std::shared_ptr<SoundClip> clip_;
    State state_ = State::Stopped;
    Tone tone_;
    double time_ = 0, at_ = 0;  // how far it was, and when
    long voice_ = 0;
};
