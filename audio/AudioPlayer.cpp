/*
 * Works out how loud the stage music is and lets holders pause or quieten it. The volume heard is
 * the script's level times FullVolume, so a holder's pause never touches the level that scripts
 * have set. AfterFrame moves the pause along and applies the product each frame.
 */
#include "audio/AudioPlayer.h"

#include "audio/Volumes.h"
#include "engine/loop/Clock.h"

DESCRIBE(AudioPlayer, Component, FIELDS(bgm, maxVolume, isSFX), METHODS())

// Not later: its source may play from the start.
void AudioPlayer::Created() {
    source = bgm;
    maxVolume = isSFX ? VolumeSFX() : VolumeBGM();
    // The source's own volume becomes the level: 0.5 under a maxVolume of 0.8 sounds at 0.4.
    // maxVolume must be set before this, since FullVolume reads it.
    if (bgm) SetLevel(bgm->volume);
}

float AudioPlayer::FullVolume() const {
    constexpr float QUIET = 0.3f;
    return maxVolume * pauseLevel_ * (isQuiet_ ? QUIET : 1);
}

void AudioPlayer::PauseBGM(bool aPause, float aFadeTime, const Object& holder) {
    isPaused_.Set(aPause, holder);
    // One time serves all holders and both directions, so the latest call decides how fast the
    // level moves.
    pauseFadeTime_ = aFadeTime;
}

void AudioPlayer::QuietenBGM(bool quiet, const Object& holder) {
    isQuiet_.Set(quiet, holder);
    ApplyVolume();
}

void AudioPlayer::AfterFrame() {
    // A time of 0 gives a step of 1, the whole way in one frame, and avoids dividing by zero.
    const float step = pauseFadeTime_ > 0 ? Clock::Delta() / pauseFadeTime_ : 1;
    pauseLevel_ = MoveTowards(pauseLevel_, isPaused_ ? 0.f : 1.f, step);
    Suspend(pauseLevel_ == 0);
    ApplyVolume();
}

void AudioPlayer::CutToBGM(std::shared_ptr<SoundClip> clip, bool loops) {
    StopBGM(0);
    Loop() = loops;
    // The level is raised before the clip starts, so that it doesn't begin at what an earlier fade
    // has left.
    ChangeVolumeBGM(1);
    PlayBGM(std::move(clip));
}
