/*
 * Easing, stepping and timed routines for scripts. The timed ones add up real frame time and hand
 * the elapsed share to a callback.
 */
#include "events/staging/Motion.h"

#include <numbers>

#include "engine/loop/Clock.h"
#include "stage/StageController.h"

float Eased(EaseType ease, float share) {
    constexpr float QUARTER_TURN = std::numbers::pi_v<float> / 2;
    share = std::clamp(share, 0.f, 1.f);
    // At half the share In gives 0.29, Out 0.71 and InOutSmooth 0.5.
    if (ease == EaseType::In) return 1 - std::cos(share * QUARTER_TURN);
    if (ease == EaseType::Out) return std::sin(share * QUARTER_TURN);
    if (ease == EaseType::InOutSmooth) return share * share * (3 - 2 * share);
    return share;
}

float Distance3(Vector3 a, Vector3 b) { return std::hypot(a.x - b.x, a.y - b.y, a.z - b.z); }

Vector3 MoveTowards(Vector3 from, Vector3 to, float step) {
    const float distance = Distance3(from, to);
    // Landing exactly on the goal prevents overshoot, and also a division by 0 when both places
    // are the same.
    return distance <= step ? to : from + (to - from) * (step / distance);
}

WaitUntil NextFrameInPlay() {
    return {[] { return !StageController::IsWorldStill(); }};
}

Routine OverTime(float seconds, std::function<void(float)> show) {
    for (float elapsed = 0; elapsed < seconds; elapsed += Clock::RealDelta()) {
        show(elapsed / seconds);
        co_await NextFrame{};
    }
    // The loop stops short of 1, so the end is shown here. With 0 seconds this is the only call.
    show(1);
}

Routine OverTimeInPlay(float seconds, std::function<void(float)> show) {
    for (float elapsed = 0; elapsed < seconds; elapsed += Clock::RealDelta()) {
        show(elapsed / seconds);
        // A frame passed over in a standstill adds nothing to elapsed.
        co_await NextFrameInPlay();
    }
    show(1);
}
