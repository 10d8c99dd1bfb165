/*
 * Lets a script hold the stage's camera and its target, move them together and give them back.
 * Each takeover sets a flag on both that suspends their own processing, and shares that suspension
 * with other takeovers of the same object. Scroll moves the picture through MoveTo, frame by
 * frame. SetLimits and KeepInPicture are static and need no takeover; the limits they set are not
 * undone when one ends.
 */
#include "events/staging/CameraTakeover.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/loop/Clock.h"
#include "engine/sprite/Sprite.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/session/GameSession.h"

// Scripts that overlap share one: the first remembers, the last gives back.
struct CameraTakeover::Suspension {
    Ref<Object> owner;
    // Lives inside the owner, so it may be touched only while the owner exists.
    bool& flag;
    bool before;

    // The old value is read before the flag is set; members are initialised in the order they are
    // declared.
    Suspension(Object& of, bool& isSuspended) : owner(&of), flag(isSuspended), before(flag) { flag = true; }
    ~Suspension() {
        if (owner) flag = before;
    }
};

// If A takes over and B joins, the flag stays set when A ends and returns to its old value when B
// ends too. The list holds weak pointers, so it keeps no suspension alive by itself.
std::shared_ptr<CameraTakeover::Suspension> CameraTakeover::Suspend(Object* owner, bool& isSuspended) {
    static std::vector<std::weak_ptr<Suspension>> all;
    // Must come first: the loop below uses the result of lock() without a test.
    std::erase_if(all, [](const auto& each) { return each.expired(); });
    for (const auto& each : all)
        if (each.lock()->owner == owner) return each.lock();
    auto suspension = std::make_shared<Suspension>(*owner, isSuspended);
    all.push_back(suspension);
    return suspension;
}

CameraTargetController* CameraTakeover::StageTarget() {
    const CameraController* camera = CameraController::Main();
    return camera ? camera->m_cameraTarget.Get() : nullptr;
}

CameraTakeover::CameraTakeover() : CameraTakeover(CameraController::Main(), StageTarget()) {}

CameraTakeover::CameraTakeover(CameraController* camera, CameraTargetController* target)
    : camera_(camera), target_(target) {
    if (camera) cameraSuspension_ = Suspend(camera, camera->b_ignoreAnyProcessing);
    if (target) targetSuspension_ = Suspend(target, target->IgnoreProcessing);
}

Vector3 CameraTakeover::Place() const {
    if (camera_) return camera_->Position();
    // The target stands at the picture's middle, the camera at its lower left corner.
    return target_ ? target_->Position() - target_->m_halfCamSizeVector : Vector3{};
}

void CameraTakeover::MoveTo(Vector3 place) {
    if (camera_) camera_->SetPosition(place);
    if (target_) target_->SetPosition(place + target_->m_halfCamSizeVector);
}

Routine CameraTakeover::Scroll(Vector3 goal, ScrollPace pace) {
    constexpr float THERE = 1;
    Vector3 place = Place();  // never rounded, or slow steps would be lost
    const float whole = std::abs(goal.x - place.x);
    // Only x decides the arrival. If x is there from the start, the loop is skipped and whole,
    // then 0, is never a divisor.
    while (std::abs(goal.x - place.x) > THERE) {
        co_await NextFrameInPlay();
        // Falls from 1 to 0 on the way. Half way from speed 150 to endSpeed 40 with Out, it is
        // 0.71 and the pace about 118.
        const float left = Eased(pace.ease, std::abs(goal.x - place.x) / whole);
        place = MoveTowards(place, goal, Lerp(pace.endSpeed, pace.speed, left) * Clock::RealDelta());
        MoveTo(pace.wholeUnits ? Vector3{std::floor(place.x), std::floor(place.y), std::floor(place.z)}
                               : place);
    }
    MoveTo(goal);
    co_await NextFrame{};  // the target notes where it stands now
}

Routine CameraTakeover::ScrollTo(float x, ScrollPace pace) { return Scroll({x, Place().y, Place().z}, pace); }

void CameraTakeover::SetLimits(float left, float right, CameraController* camera,
                               CameraTargetController* target) {
    // Must precede the camera's default, or the target would never be filled in. A camera given
    // alone leaves the stage's target untouched; a target given alone still limits the stage's
    // camera.
    if (!camera && !target) target = StageTarget();
    if (!camera) camera = CameraController::Main();
    if (target) target->SetLimits(left, right, /*p_inWave=*/false, /*p_forceSmooth=*/true);
    if (!camera) return;
    camera->f_limitLeft = left;
    camera->f_limitRight = right;
}

void CameraTakeover::KeepInPicture(const PlayerController& boss) {
    constexpr float MARGIN = 8;
    const CameraController* camera = CameraController::Main();
    const Sprite* sprite = boss.GetStrikingSprite();
    if (!camera || !camera->m_cameraTarget || !sprite) return;
    const Rect his = sprite->Bounds();
    const float width = camera->ViewWidth();
    // In a picture 400 wide, a boss from 1000 to 1100 allows left edges from 708 to 992.
    float least = his.right + MARGIN - width, most = his.left - MARGIN;  // of the picture's left edge
    // Players can only widen the range: one reaching left to 650 lowers least to 650. Their places
    // are read once, at this call.
    for (const NormalPlayerController* fighter : PlayersInGame()) {
        const PlayerAnchorsInfo& reach = fighter->info_anchors;
        if (reach.go_lowerLeftAnchor) least = std::min(least, reach.go_lowerLeftAnchor->Position().x);
        if (reach.go_upperRightAnchor) most = std::max(most, reach.go_upperRightAnchor->Position().x - width);
    }
    // Both values are left edges, so the width is added to make the right limit.
    camera->m_cameraTarget->SetLimits(camera->KeepInLimits(least), camera->KeepInLimits(most) + width,
                                      /*p_inWave=*/false, /*p_forceSmooth=*/true);
}
