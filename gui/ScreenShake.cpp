/*
 * Bounces the tagged scenery for a short time and rumbles the pads with it. A shake notes where
 * the objects rest, and one routine then sets their heights from those notes, frame by frame,
 * until Lift(0) puts them back. Nothing adds to a current height, so no drift builds up.
 */
#include "gui/ScreenShake.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "gui/StageGUI.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

DESCRIBE(ScreenShake, Component, FIELDS(f_shakeTime, f_shakeOffSet), METHODS(OnShakeObjects))

void ScreenShake::Created() {
    screen_ = Host().GetAbove<StageGUI>();
    StageController::SHAKE_CAM.Add<&ScreenShake::OnShakeObjects>(*this);
}

void ScreenShake::OnShakeObjects(float strength) {
    if (Routines::IsRunning(shake_)) {
        StopRoutine(shake_);
        // Back to rest first, or the heights read below would take a lifted place for the resting
        // one.
        Lift(0);
    }
    shaken_.clear();
    for (SceneObject* object : World::FindAllByTag("Shakeable"))
        shaken_.push_back({object, object->LocalPosition().y});
    shake_ = StartRoutine(Shake(strength));
}

// The time runs on while the world stands still, though nothing moves then.
Routine ScreenShake::Shake(float strength) {
    constexpr float WAVES = 50, RUMBLE = 0.2f;
    const double end = Clock::Time() + double(f_shakeTime);
    while (Clock::Time() < end) {
        if (StageController::IsWorldStill()) {
            if (rumbles_) Rumble(0);
        } else {
            const float left = float(end - Clock::Time()) / f_shakeTime;
            // The last factor lets the bounces die down, and max cuts off the lower half of the
            // wave. With the defaults and 0.3 s left, sin(9) * 0.3 gives about 0.12 units; at the
            // very start sin(18) is negative, so nothing lifts yet.
            Lift(std::max(0.f, std::sin(f_shakeTime * WAVES * left) * left) * f_shakeOffSet * strength);
            Rumble(RUMBLE);
        }
        co_await NextFrame{};
    }
    co_await WaitUntil{[] { return !StageController::IsWorldStill(); }};
    Lift(0);
    Rumble(0);
}

void ScreenShake::Lift(float height) {
    for (const Shaken& each : shaken_) {
        if (!each.object) continue;
        const Vector3 place = each.object->LocalPosition();
        each.object->SetLocalPosition({place.x, each.y + height, place.z});
    }
}

void ScreenShake::Rumble(float strength) {
    rumbles_ = strength > 0;
    screen_->Session().SetPadsRumbling(strength, 0);
}

void ScreenShake::Destroyed() {
    if (rumbles_ && screen_) Rumble(0);
}
