#include "engine/sprite/SpriteAnimator.h"

#include "engine/loop/Clock.h"
#include "engine/math/Random.h"

DESCRIBE(SpriteAnimator, Component, FIELDS(collection, clip, speed, realTime, paused), METHODS())

static std::vector<Ref<SpriteAnimator>> running;

void SpriteAnimator::Created() {
    sprite_ = Get<Sprite>();
    if (!collection && sprite_) collection = sprite_->collection;
    if (sprite_ && !sprite_->collection) sprite_->collection = collection;
    if (!clip.empty()) Play(clip);
}

void SpriteAnimator::Enabled() { running.push_back(this); }
void SpriteAnimator::Disabled() {
    for (Ref<SpriteAnimator>& animator : running)
        if (animator == this) animator = nullptr;
}

void SpriteAnimator::CheckClip(Reading& reading, const std::string& name) const {
    const SpriteCollection* clips = collection.get();
    if (Sprite* sprite = Get<Sprite>(); !clips && sprite) clips = sprite->collection.get();
    if (!name.empty() && clips && !clips->FindClip(name))
        reading.Mistake(clips->Name() + " has no clip \"" + name + "\"");
}

const SheetClip* SpriteAnimator::FindClip(std::string_view name) const {
    return collection ? collection->FindClip(name) : nullptr;
}

bool SpriteAnimator::Play(std::string_view name, int step) {
    return Play(Clip(collection, FindClip(name)), step);
}

bool SpriteAnimator::Play(Clip made, int step) {
    if (!made || made->steps.empty()) return false;
    playing_ = std::move(made);
    using enum SheetClip::Wrap;
    const SheetClip::Wrap wrap = playing_->wrap;
    const int count = int(playing_->steps.size());
    completed_ = wrap == RandomFrame || wrap == Single;
    direction_ = 1;
    timeOfStep_ = 0;
    Show(wrap == RandomLoop || wrap == RandomFrame ? Random::Range(0, count)
                                                   : std::clamp(step, 0, count - 1));
    return true;
}

bool SpriteAnimator::GoOnWith(std::string_view name) {
    const SheetClip* other = FindClip(name);
    if (!other || !playing_ || completed_) return false;
    const float time = timeOfStep_;
    Play(name, step_ + int(other->steps.size()) - int(playing_->steps.size()));
    timeOfStep_ = time;
    return true;
}

void SpriteAnimator::Show(int step) {
    step_ = step;
    Clip held = playing_;  // a listener may start another
    const SheetClip& shown = *held;
    const SheetClip::Step& now = shown.steps[size_t(step)];
    if (sprite_) {
        sprite_->collection = collection;
        sprite_->SetFrame(now.frame);
    }
    if (!now.event.empty() || now.eventInt != 0 || now.eventFloat != 0) FRAME_EVENT(*this, shown, step);
}

int SpriteAnimator::StepAfter(int step) const {
    int count = int(playing_->steps.size()), next = step + direction_;
    if (next >= 0 && next < count) return next;
    switch (playing_->wrap) {
        case SheetClip::Wrap::Once:
        case SheetClip::Wrap::RandomFrame:
        case SheetClip::Wrap::Single:
            return -1;
        case SheetClip::Wrap::Loop:
        case SheetClip::Wrap::RandomLoop:
            return 0;
        case SheetClip::Wrap::LoopSection:
            return std::clamp(playing_->loopStart, 0, count - 1);
        case SheetClip::Wrap::PingPong:
            return count == 1 ? 0 : step - direction_;
    }
    return -1;
}

void SpriteAnimator::Step(float time) {
    timeOfStep_ += time * speed;
    // A listener may start another clip, which then begins its own time.
    for (Clip clipNow = playing_; playing_ == clipNow && playing_ && !completed_;) {
        float length = 1 / playing_->framesPerSecond;
        if (timeOfStep_ + 1e-5f < length) return;
        timeOfStep_ -= length;
        int next = StepAfter(step_);
        if (next < 0) {
            completed_ = true;
            CLIP_COMPLETED(*this, *playing_);
            return;
        }
        if (next != step_ + direction_)
            direction_ = next < step_ && playing_->wrap == SheetClip::Wrap::PingPong ? -1 : 1;
        Show(next);
    }
}

void SpriteAnimator::StepAll() {
    for (size_t i = 0, count = running.size(); i < count; ++i) {
        SpriteAnimator* animator = running[i].Get();
        if (animator && !animator->paused && animator->playing_ && !animator->completed_)
            animator->Step(animator->realTime ? Clock::RealDelta() : Clock::Delta());
    }
    std::erase_if(running, [](const Ref<SpriteAnimator>& animator) { return !animator; });
}
