/*
 * Waits for a sprite clip to finish and looks clips up by name, coping with a missing animator,
 * collection or clip.
 */
#include "events/staging/Clips.h"

Routine WaitForClip(Ref<SpriteAnimator> animator) {
    // Remembered, so that a replacement ends the wait.
    const SpriteAnimator::Clip clip = animator ? animator->SharedClip() : nullptr;
    while (clip && animator && animator->IsRunning() && animator->SharedClip() == clip &&
           !animator->HasCompleted())
        co_await NextFrame{};
}

std::shared_ptr<SpriteCollection> CollectionOf(const SpriteAnimator& animator) {
    const Sprite* sprite = animator.Get<Sprite>();
    // The animator's own collection wins over the sprite's; the result may be null.
    return animator.collection || !sprite ? animator.collection : sprite->collection;
}

bool ClipRepeats(const SpriteAnimator& animator, const std::string& name) {
    const auto clips = CollectionOf(animator);
    const SheetClip* clip = clips ? clips->FindClip(name) : nullptr;
    // An unknown clip counts as not repeating.
    return clip && clip->wrap != SheetClip::Wrap::Once;
}
