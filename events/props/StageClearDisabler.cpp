/*
 * Reverses the running clips below its object, waits for one of them to finish, then switches the
 * object off.
 */
#include "events/props/StageClearDisabler.h"

#include "engine/object/Read.h"
#include "events/staging/Clips.h"
#include "stage/scenery/SpriteAnimationClipExtensions.h"

DESCRIBE(StageClearDisabler, Component, FIELDS(m_playFromFrame), METHODS(Interact))

void StageClearDisabler::Interact() {
    SpriteAnimator* last = nullptr;
    for (SpriteAnimator* animator : Host().GetAllBelow<SpriteAnimator>()) {
        if (!animator->IsRunning()) continue;
        if (animator->Play(SpriteAnimationClipExtensions::Reverse(animator->SharedClip()), m_playFromFrame))
            last = animator;
    }
    // The wait is for the last animator that took its reversed clip; if none did, the object stays
    // on.
    if (last) StartRoutine(HideAfter(last));
}

Routine StageClearDisabler::HideAfter(Ref<SpriteAnimator> last) {
    co_await WaitForClip(last);
    Host().SetActive(false);
}
