/*
 * Plays one source and fades it between clips, pauses and stops. Each order first ends the running
 * fade, so a single routine at a time moves level_; the volume heard is that level times
 * FullVolume. next_ holds the clip of an unfinished change, and goal_ tells whether a fade-out is
 * to end in a pause or a stop. Suspend works beside these orders and silences the source without
 * touching the level.
 */
#include "audio/FadingSound.h"

#include "engine/loop/Clock.h"

// ---- Orders

void FadingSound::Play(std::shared_ptr<SoundClip> clip) {
    // A fade broken off here leaves level_ where it was, and the new clip starts at that volume.
    EndFade();
    next_ = nullptr;
    Start(std::move(clip));
}

void FadingSound::Change(std::shared_ptr<SoundClip> clip, float fadeTime) {
    if (!clip) return Stop(fadeTime);
    EndFade();
    next_ = std::move(clip);
    fade_ = StartRoutine(ChangeClip(fadeTime));
}

void FadingSound::Stop(float fadeTime) {
    EndFade();
    next_ = nullptr;
    if (fadeTime <= 0) return Reach(Goal::Stop);
    fade_ = StartRoutine(FadeOutTo(Goal::Stop, fadeTime));
}

void FadingSound::Pause(bool pause, float fadeTime) {
    if (!pause) return Resume(fadeTime);
    // A sound already fading to a stop isn't turned into a paused one, or a later Resume could
    // bring it back.
    if (!IsUnderWay() || goal_ == Goal::Stop) return;
    EndFade();
    if (fadeTime <= 0) return Reach(Goal::Pause);
    fade_ = StartRoutine(FadeOutTo(Goal::Pause, fadeTime));
}

void FadingSound::Resume(float fadeTime) {
    // If the pause was still fading out, the level rises from where it stands: from 0.5 with a
    // fade time of 2 it is full after 1 second.
    const bool comesBack = goal_ == Goal::Pause;  // before the pause was reached
    if (!comesBack && IsUnderWay()) return;
    EndFade();
    StartNextClip();
    if (!isSuspended_) source->Resume();
    if (fadeTime <= 0 && !comesBack && level_ > 0) return;  // no fade has touched its volume
    if (!comesBack) SetLevel(0);
    fade_ = StartRoutine(FadeTo(1, fadeTime));
}

void FadingSound::Suspend(bool suspend) {
    // Remembers only a pause made here, so that lifting it doesn't wake a source which Pause or
    // Stop has silenced.
    if (suspend && source->IsPlaying()) {
        source->Pause();
        isSuspended_ = true;
    } else if (!suspend && isSuspended_) {
        source->Resume();
        isSuspended_ = false;
    }
}

void FadingSound::SetLevel(float level) {
    level_ = std::clamp(level, 0.f, 1.f);
    ApplyVolume();
}

void FadingSound::ApplyVolume() {
    if (source) source->volume = FullVolume() * level_;
}

// ---- Their steps

void FadingSound::EndFade() {
    StopRoutine(fade_);
    fade_ = 0;
    goal_ = Goal::None;
}

void FadingSound::Start(std::shared_ptr<SoundClip> clip) {
    isSuspended_ = false;
    source->clip = std::move(clip);
    source->Play();
}

void FadingSound::StartNextClip() {
    // std::exchange empties next_ in the same step, so the clip is started once even though
    // several paths lead here.
    if (next_) Start(std::exchange(next_, nullptr));
}

void FadingSound::Reach(Goal goal) {
    StartNextClip();  // a pause in the middle of a change goes on with the new clip
    if (goal == Goal::Pause)
        source->Pause();
    else
        source->Stop();
    goal_ = Goal::None;
    isSuspended_ = false;
}

Routine FadingSound::FadeTo(float level, float fadeTime) {
    // The time is for the whole way from 0 to 1. A time of 0 skips the loop, and with it the
    // division, and the level is set at once.
    while (level_ != level && fadeTime > 0) {
        co_await NextFrame{};
        SetLevel(MoveTowards(level_, level, Clock::Delta() / fadeTime));
    }
    SetLevel(level);
}

Routine FadingSound::FadeOutTo(Goal goal, float fadeTime) {
    goal_ = goal;
    co_await FadeTo(0, fadeTime);
    Reach(goal);
}

Routine FadingSound::ChangeClip(float fadeTime) {
    co_await FadeTo(0, fadeTime);
    // Until this point next_ keeps the clip, so a pause during the first fade can still find it.
    // From level 0.25 with a time of 1, the way down takes 0.25 seconds and the way up 1.
    StartNextClip();
    co_await FadeTo(1, fadeTime);
}
