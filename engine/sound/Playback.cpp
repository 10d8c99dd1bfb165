/*
 * Reckons how far a clip is as time_ plus the real time since at_, sped by the pitch; while
 * paused, time_ alone counts. Update moves both on and carries the tone to the voice. Start and
 * Stop also keep heardIn, which all playbacks of one clip share.
 */
#include "engine/sound/Playback.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/Clock.h"

// Twice in one frame, a sound would only be louder.
void Playback::Start(std::shared_ptr<SoundClip> clip, const Tone& tone) {
    // Comes first, for it clears heardIn when the clip has not advanced, so this playback may
    // begin it again in the same frame.
    Stop();
    if (!clip || (clip->heardIn == Clock::FrameCount() && !tone.loop)) return;
    clip_ = std::move(clip);
    state_ = State::Playing;
    tone_ = tone;
    time_ = 0;
    at_ = Clock::RealTime();
    voice_ = Voices::Start(clip_, tone);
    if (tone.volume > 0) clip_->heardIn = Clock::FrameCount();
}

void Playback::Pause() {
    if (!IsPlaying()) return;
    time_ = Time();
    state_ = State::Paused;
    Voices::Pause(voice_);
}

void Playback::Resume() {
    if (state_ != State::Paused) return;
    at_ = Clock::RealTime();
    state_ = State::Playing;
    Voices::Resume(voice_);
}

void Playback::Stop() {
    if (clip_ && Time() == 0) clip_->heardIn = -1;  // nobody has heard it
    Voices::Stop(voice_);
    state_ = State::Stopped;
    voice_ = 0;
    time_ = 0;
    clip_ = nullptr;
}

void Playback::LetEnd() {
    const bool isHeard = Time() > 0 && tone_.volume > 0;
    // Giving the number away keeps Stop below from silencing the voice.
    if (isHeard && !tone_.loop && state_ == State::Playing) Voices::LetEnd(std::exchange(voice_, 0));
    Stop();
}

void Playback::Update(const Tone& tone) {
    if (state_ == State::Stopped) return;
    if (state_ == State::Playing && !IsPlaying()) return LetEnd();
    // True for voice 0 too, so what began without a card joins in at its present place.
    if (state_ == State::Playing && Voices::IsOfLostCard(voice_)) voice_ = Voices::Start(clip_, tone, Time());
    // Still with the old pitch in tone_: a new one counts from now on.
    time_ = Time();
    at_ = Clock::RealTime();
    tone_ = tone;
    Voices::Change(voice_, tone);
}

bool Playback::IsPlaying() const {
    return state_ == State::Playing && clip_->Length() > 0 && (tone_.loop || Time() < clip_->Length());
}

float Playback::Time() const {
    if (state_ != State::Playing) return float(time_);
    double time = time_ + (Clock::RealTime() - at_) * std::max(tone_.pitch, 0.f), length = clip_->Length();
    return float(tone_.loop && length > 0 ? std::fmod(time, length) : std::min(time, length));
}
