// A push that a fighter or a boss doesn't steer: the lunge of an attack, the knock-back of a blow.
#pragma once

class PlayerController;

enum class ForcedMovementEnd { None, Animation, GroundTouch, Time };

class ForcedMovement {
public:
    bool b_inForcedMovimentation = false;
    float f_forcedHorizontalSpeed = 0, f_forcedHorizontalMinSpeed = 0, f_forcedHorizontalDrag = 0;
    bool b_invertSpeedInForcedMovimentation = false;  // away from where it looks

    explicit ForcedMovement(PlayerController& pushed) : pushed_(pushed) {}

    // With a vertical speed it leaves the ground.
    void SetForcedMovimentationWithGroundTouchTrigger(float xSpeed, float xMinSpeed, float xDrag,
                                                      float yPower, bool invertVelocity);
    void SetForcedMovimentationWithAnimationEndTrigger(float xSpeed, float xMinSpeed, float xDrag,
                                                       float yPower, bool invertVelocity);
    void SetForcedMovimentationWithTimeTrigger(float xSpeed, float xMinSpeed, float xDrag, float yPower,
                                               bool invertVelocity, float timeToStop);
    void ForceMovimentationXSpeed(float xSpeed);  // of the push that runs, from now on
    void StopForcedMovimentation();
    void StopForcedMovimentationValues();  // stands still, but the movement goes on
    void StopForcedMovimentationAt(ForcedMovementEnd end);

    // Once a frame while it runs.
    float NextForcedSpeed();  // along the street
    bool CountForcedTime();   // true when its time is over, which ends it

private:
    void Start(ForcedMovementEnd end, float xSpeed, float xMinSpeed, float xDrag, float yPower,
               bool invertVelocity);

    PlayerController& pushed_;
    ForcedMovementEnd end_ = ForcedMovementEnd::None;
    float f_currentTimeToStopForcedMovimentation = 0;
};
