/*
 * Plays clips at a requested rate by scaling the animator's speed.
 */
#include "events/props/SpriteAnimatorTimeControled.h"

#include "engine/log/Log.h"
#include "engine/object/Read.h"

DESCRIBE(SpriteAnimatorTimeControled, SpriteAnimator, FIELDS(FPS), METHODS())

void SpriteAnimatorTimeControled::Created() {
    SpriteAnimator::Created();
    if (!clip.empty()) Play(clip, FPS);
}

void SpriteAnimatorTimeControled::Play(const std::string& name, float newFps) {
    if (IsPlaying(name) || SpriteAnimator::Play(name)) {
        // A clip of 12 frames per second that is asked for 18 gets a speed of 1.5.
        speed = newFps > 0 ? newFps / CurrentClip()->framesPerSecond : 1;
        return;
    }
    Log::Error("Calling clip.Play() with a null clip");
    // Taken before Stop, so that the clip can still be reported as completed.
    const Clip last = SharedClip();
    Stop();
    if (last) CLIP_COMPLETED(*this, *last);
}
