#include "events/staging/Rumble.h"

#include "engine/loop/Clock.h"
#include "platform/devices/IPlatformInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

void SetPadsRumbling(float leftMotor, float rightMotor) {
    if (!GameSession::Instance) return;
    const bool stops = leftMotor == 0 && rightMotor == 0;  // also for who has left the game meanwhile
    for (const auto& seat : GameSession::Instance->m_players)
        if (seat && seat->m_playerInput && (stops || seat->IsInGame()))
            seat->m_playerInput->SetRumble(leftMotor, rightMotor);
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
