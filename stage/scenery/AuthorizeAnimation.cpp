/*
 * Decides from an animator's current clip whether a named clip may start; TryPlay asks this first
 * and plays only on a yes.
 */
#include "stage/scenery/AuthorizeAnimation.h"

#include "engine/sprite/SpriteAnimator.h"

bool AuthorizeAnimation::AuthorizePlayAnimation(const SpriteAnimator* animator,
                                                const std::string& animationName, bool lockedAnimation) {
    if (!animator) return false;
    const SheetClip* current = animator->CurrentClip();
    // A clip other than the current one only has to exist; the lock plays no part here.
    if (!current || current->name != animationName) return animator->FindClip(animationName);
    // While its host is inactive, a current clip that isn't Once may start again, even when
    // locked.
    bool loopsUnseen = !animator->Host().IsActive() && current->wrap != SheetClip::Wrap::Once;
    return loopsUnseen || (animator->HasCompleted() && !lockedAnimation);
}

bool AuthorizeAnimation::TryPlay(SpriteAnimator* animator, const std::string& animationName,
                                 bool lockedAnimation) {
    return AuthorizePlayAnimation(animator, animationName, lockedAnimation) && animator->Play(animationName);
}

const SheetFrame* AuthorizeAnimation::GetSpriteDefinition(const SpriteCollection* data,
                                                          const std::string& name) {
    return data && !name.empty() ? data->FindFrame(name) : nullptr;
}
