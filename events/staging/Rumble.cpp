#include "events/staging/Rumble.h"

#include "engine/loop/Clock.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

void SetPadsRumbling(float leftMotor, float rightMotor) {
    if (GameSession::Instance) GameSession::Instance->SetPadsRumbling(leftMotor, rightMotor);
}

namespace {
struct PadsAtRestAfterwards {
    ~PadsAtRestAfterwards() { SetPadsRumbling(0, 0); }
};
}  // namespace

Routine RumblePads(float seconds, float leftMotor, float rightMotor) {
    const PadsAtRestAfterwards rest;
    while (seconds > 0) {
        const float share = StageController::IsWorldStill() ? 0 : 1;
        SetPadsRumbling(leftMotor * share, rightMotor * share);
        co_await NextFrame{};
        seconds -= Clock::RealDelta() * share;
    }
}
