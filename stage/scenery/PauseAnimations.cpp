/*
 * Stops and restarts a sprite animator and a state animator through ControlAnimators, which acts
 * only when the wanted state differs from m_active. Created finds the animators and measures the
 * width, Started compares that width with the picture's edges, and Frame then reacts to pauses and
 * to the renderer coming into sight or leaving it.
 */
#include "stage/scenery/PauseAnimations.h"

#include "core/Utils.h"
#include "engine/log/Log.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(PauseAnimations, Component,
         FIELDS(sprAnim_animator, m_spriteAnimatorToSync, m_stateAnimator, m_stateAnimatorToSync,
                m_animationStateName, m_startInRandomFrame, m_spriteAnchor, DeactivateAnimationInPlatforms,
                checkIfIsInside, m_stageRefs),
         METHODS())

void PauseAnimations::Created() {
    if (!sprAnim_animator) sprAnim_animator = Get<SpriteAnimator>();
    if (!m_stateAnimator) m_stateAnimator = Get<StateAnimator>();
    if (DeactivateAnimationInPlatforms & Utils::CurrentPlatformToFlag()) {
        if (sprAnim_animator) sprAnim_animator->SetEnabled(false);
        if (m_stateAnimator) m_stateAnimator->SetEnabled(false);
        return SetEnabled(false);
    }
    if (sprAnim_animator) m_active = !sprAnim_animator->clip.empty();
    // Where both animators exist, this one's state is what counts.
    if (m_stateAnimator) m_active = m_stateAnimator->IsEnabled();
    if (!checkIfIsInside) return;

    renderer_ = Get<Renderer>();
    if (!m_stageRefs) m_stageRefs = StageReferences::Main();
    MeasureWidth();
}

void PauseAnimations::MeasureWidth() {
    Component* animator = sprAnim_animator ? static_cast<Component*>(sprAnim_animator.Get())
                                           : static_cast<Component*>(m_stateAnimator.Get());
    const Renderer* drawn = (animator ? animator : this)->Host().GetBelow<Renderer>();
    if (!drawn) return Log::Error("[PauseAnimations] Could not find a MeshRenderer in " + Host().Name());
    length = drawn->Bounds().Width();
    // The remainder is the anchor's column, 0 for left to 2 for right. MiddleCenter is 4, so 4 % 3
    // = 1, and a length of 40 gives an offset of -20.
    m_offset = -length / 2 * float(int(m_spriteAnchor) % 3);
}

void PauseAnimations::Started() {
    bool inside = CheckInsideCamera();
    // Set to the opposite first, or ControlAnimators could return early and leave the animators as
    // they were. Without stage references the check is false, so they start out stopped until
    // Frame lets them run.
    m_active = !inside;
    ControlAnimators(inside);
}

bool PauseAnimations::CheckInsideCamera() const {
    if (!m_stageRefs) return false;
    float left = Position().x + m_offset;
    return left <= m_stageRefs->maximumPosition.x && left + length >= m_stageRefs->minimumPosition.x;
}

void PauseAnimations::Frame() {
    if (StageController::IsWorldStill()) {
        m_wasPaused = true;
        ControlAnimators(false);
    } else if (!checkIfIsInside) {
        if (AutoEnableAnimations) ControlAnimators(true);
    } else if (m_wasPaused) {
        m_wasPaused = false;
        // The position is checked anew after a pause, because wasSeen_ is updated during the pause
        // too and a change in that time would go unnoticed. As m_wasPaused starts out true, the
        // first unpaused frame comes through here as well.
        ControlAnimators(CheckInsideCamera());
    } else if (renderer_ && renderer_->IsSeen() != wasSeen_) {
        // The old value is known to differ from the present one, so its opposite is the present
        // one.
        ControlAnimators(!wasSeen_);
    }
    wasSeen_ = renderer_ && renderer_->IsSeen();
}

void PauseAnimations::ControlAnimators(bool p_activate) {
    if (p_activate == m_active) return;
    m_active = p_activate;
    if (sprAnim_animator) ControlSprite(p_activate);
    if (m_stateAnimator) ControlStates(p_activate);
}

void PauseAnimations::ControlSprite(bool run) {
    SpriteAnimator& animator = *sprAnim_animator;
    bool wasPaused = std::exchange(animator.paused, !run);
    const SheetClip* clip = animator.FindClip(animator.clip);
    if (!run || !clip) return;
    // With a partner the clip jumps to the partner's step. Otherwise a paused clip goes on where
    // it stood, and only one that wasn't paused is started from the beginning or a random step.
    if (m_spriteAnimatorToSync)
        animator.Play(clip->name, m_spriteAnimatorToSync->CurrentStep());
    else if (!wasPaused)
        animator.Play(clip->name, m_startInRandomFrame ? Random::Range(0, int(clip->steps.size())) : 0);
}

void PauseAnimations::ControlStates(bool run) {
    m_stateAnimator->SetEnabled(run);
    if (!run) return;
    if (m_stateAnimatorToSync)
        m_stateAnimator->Play(m_animationStateName, m_stateAnimatorToSync->Share());
    else if (m_startInRandomFrame)
        m_stateAnimator->Play(m_animationStateName, Random::Value());
}
