#include "audio/FadingSound.h"

#include "engine/loop/Clock.h"

void FadingSound::EndFade() {
    StopRoutine(fade_);
    fade_ = 0;
    fadesToPause_ = false;
}

Routine FadingSound::FadeOut(float fadeTime) {
    float rate = fadeTime > 0 ? FullVolume() / fadeTime : 0;
    while (source->volume > 0 && rate > 0) {
        co_await NextFrame{};
        source->volume -= rate * Clock::Delta();
    }
    source->volume = 0;
}

Routine FadingSound::FadeIn(float fadeTime) {
    float full = FullVolume(), rate = fadeTime > 0 ? full / fadeTime : 0;
    while (source->volume < full && rate > 0) {
        co_await NextFrame{};
        source->volume += rate * Clock::Delta();
    }
    source->volume = full;
}

Routine FadingSound::FadeOutAndStop(float fadeTime) {
    co_await FadeOut(fadeTime);
    source->Stop();
}

Routine FadingSound::FadeOutAndPause(float fadeTime) {
    co_await FadeOut(fadeTime);
    source->Pause();
    fadesToPause_ = false;
}

Routine FadingSound::ChangeTo(std::shared_ptr<SoundClip> clip, float fadeTime) {
    co_await FadeOutAndStop(fadeTime);
    source->clip = clip;
    source->Play();
    co_await FadeIn(fadeTime);
}

void FadingSound::Change(std::shared_ptr<SoundClip> clip, float fadeTime) {
    EndFade();
    fade_ = StartRoutine(ChangeTo(std::move(clip), fadeTime));
}

void FadingSound::Stop(float fadeTime) {
    EndFade();
    if (fadeTime > 0)
        fade_ = StartRoutine(FadeOutAndStop(fadeTime));
    else
        source->Stop();
}

void FadingSound::Pause(bool pause, float fadeTime) {
    bool comesBack = !pause && fadesToPause_;  // resumed before the pause was reached
    if (pause != source->IsPlaying() && !comesBack) return;
    EndFade();
    if (fadeTime <= 0) {
        pause ? source->Pause() : source->Resume();
    } else if (pause) {
        fadesToPause_ = true;
        fade_ = StartRoutine(FadeOutAndPause(fadeTime));
    } else {
        if (!comesBack) source->volume = 0;
        source->Resume();
        fade_ = StartRoutine(FadeIn(fadeTime));
    }
}
