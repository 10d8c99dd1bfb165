/*
 * Watches one x per frame, that of the camera or of go_triggerObject, and calls Interact when it
 * is in range. Interact runs the virtual InRange, where subclasses do their work, and then clears
 * b_authorizeTest, so nothing more fires until that flag is set again.
 */
#include "stage/waves/EventTrigger.h"

#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "stage/StageController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/waves/Wave.h"

DESCRIBE(EventTrigger, Component,
         FIELDS(go_rangeLeft, go_rangeRight, go_triggerObject, b_checkBothSides, b_triggerWithCamera,
                b_authorizeTest),
         METHODS(Interact))

void EventTrigger::Started() {
    m_cameraTarget = World::FindFirst<CameraTargetController>();
    if (!m_cameraTarget && !go_triggerObject)
        Log::Warning("[EventTrigger/Wave] No Trigger Object for this wave " + Host().Name() +
                     "! Ensure it will start by calling StartWave!");
}

void EventTrigger::Frame() {
    if (!b_authorizeTest) return;
    std::optional<float> x;
    if (b_triggerWithCamera && m_cameraTarget)
        x = m_cameraTarget->GetCameraPosition().x;
    else if (!b_triggerWithCamera && go_triggerObject)
        x = go_triggerObject->Position().x;
    if (x && IsInRange(*x)) Interact();
}

bool EventTrigger::IsInRange(float triggerX) const {
    if (!b_checkBothSides) {
        const SceneObject* mark = go_rangeLeft ? go_rangeLeft.Get() : go_rangeRight.Get();
        const bool isWaveOn = StageController::Instance && StageController::Instance->wave_currentWave;
        // With a reach of 40 a mark at 200 fires from 160 on, but while a wave is on only from 200
        // on.
        return mark && triggerX + (isWaveOn ? 0 : reach_) >= mark->Position().x;
    }
    if (!m_cameraTarget || !go_rangeLeft || !go_rangeRight) return false;
    float left = go_rangeLeft->Position().x, right = go_rangeRight->Position().x;
    float viewRight = m_cameraTarget->GetCameraPosition().x + 2 * m_cameraTarget->m_halfCameraSize;
    auto isSeen = [&](float x) { return triggerX <= x && x <= viewRight; };
    // With the watched x at 100 and the view ending at 420, marks at 150 and 400 are in range, and
    // so are marks at 50 and 500.
    return (triggerX >= left && viewRight <= right) || (isSeen(left) && isSeen(right));
}

void EventTrigger::ComeToMeet() {
    constexpr float FARTHEST = 40;
    // Only the one-sided test uses this.
    reach_ = FARTHEST;
}

void EventTrigger::Interact() {
    if (!b_authorizeTest) return;
    InRange();
    b_authorizeTest = false;
    b_inRange = true;
}
