#include "core/fighter/ForcedMovement.h"

#include "core/fighter/PlayerController.h"

void ForcedMovement::Start(ForcedMovementEnd end, float xSpeed, float xMinSpeed, float xDrag, float yPower,
                           bool invertVelocity) {
    f_forcedHorizontalSpeed = xSpeed;
    f_forcedHorizontalMinSpeed = xMinSpeed;
    f_forcedHorizontalDrag = xDrag;
    b_invertSpeedInForcedMovimentation = invertVelocity;
    b_inForcedMovimentation = true;
    end_ = end;
    f_currentTimeToStopForcedMovimentation = 0;
    pushed_.f_currentJumpPower = yPower;
    if (yPower <= 0) return;
    pushed_.v2_currentSpeed.y = 0;
    if (!pushed_.b_inAir) pushed_.v2_groundReference = pushed_.GetTransformPosition();
    pushed_.b_inAir = true;
}

void ForcedMovement::SetForcedMovimentationWithGroundTouchTrigger(float xSpeed, float xMinSpeed, float xDrag,
                                                                  float yPower, bool invertVelocity) {
    Start(ForcedMovementEnd::GroundTouch, xSpeed, xMinSpeed, xDrag, yPower, invertVelocity);
}

void ForcedMovement::SetForcedMovimentationWithAnimationEndTrigger(float xSpeed, float xMinSpeed, float xDrag,
                                                                   float yPower, bool invertVelocity) {
    Start(ForcedMovementEnd::Animation, xSpeed, xMinSpeed, xDrag, yPower, invertVelocity);
}

void ForcedMovement::SetForcedMovimentationWithTimeTrigger(float xSpeed, float xMinSpeed, float xDrag,
                                                           float yPower, bool invertVelocity,
                                                           float timeToStop) {
    Start(ForcedMovementEnd::Time, xSpeed, xMinSpeed, xDrag, yPower, invertVelocity);
    f_currentTimeToStopForcedMovimentation = timeToStop;
}

void ForcedMovement::StopForcedMovimentation() {
    b_inForcedMovimentation = false;
    end_ = ForcedMovementEnd::None;
    f_currentTimeToStopForcedMovimentation = 0;
    StopForcedMovimentationValues();
}

void ForcedMovement::StopForcedMovimentationValues() {
    f_forcedHorizontalSpeed = f_forcedHorizontalMinSpeed = f_forcedHorizontalDrag = 0;
    b_invertSpeedInForcedMovimentation = false;
}

void ForcedMovement::StopForcedMovimentationAt(ForcedMovementEnd end) {
    if (end_ == end) StopForcedMovimentation();
}

void ForcedMovement::ForceMovimentationXSpeed(float xSpeed) {
    if (b_inForcedMovimentation) f_forcedHorizontalSpeed = f_forcedHorizontalMinSpeed = xSpeed;
}

float ForcedMovement::NextForcedSpeed() {
    f_forcedHorizontalSpeed = std::max(f_forcedHorizontalSpeed - f_forcedHorizontalDrag * Clock::Delta(),
                                       f_forcedHorizontalMinSpeed);
    const bool toTheRight = pushed_.b_right != b_invertSpeedInForcedMovimentation;
    return toTheRight ? f_forcedHorizontalSpeed : -f_forcedHorizontalSpeed;
}

bool ForcedMovement::CountForcedTime() {
    if (end_ != ForcedMovementEnd::Time) return false;
    f_currentTimeToStopForcedMovimentation -= Clock::Delta();
    if (f_currentTimeToStopForcedMovimentation > 0) return false;
    StopForcedMovimentation();
    return true;
}
