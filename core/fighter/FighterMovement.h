// How a fighter gets about: walking, running, jumping, being thrown, and where it may stand.
#pragma once

#include <limits>

#include "core/fighter/FighterConfiguration.h"
#include "core/walk/CollisionMap.h"

class NormalPlayerController;

// What ends a movement that the fighter doesn't make by itself.
enum class ForcedMovementEnd { None, Animation, GroundTouch, Time };

class FighterMovement {
public:
    // Content.
    PlayerMovimentationInfo info_movimentation;
    PlayerJumpInfo info_jump;

    bool b_inRun = false;
    bool b_lockedLeft = false, b_lockedRight = false;  // it stands at the edge of the screen
    bool b_limitPlayerInScreenBounds = true;
    bool b_limitPlayerInGamePlayLane = true;
    bool b_disableWallCollision = false;
    bool b_dontApplySpeed = false;
    bool b_externalOrientationUpdate = false;  // others turn it

    bool b_prepareJumpState = false, b_makeJump = false, b_groundTouchState = false;
    float f_minTimeToExecuteJumpAction = 0;
    bool b_shakeCamInNextGroundTouch = false;

    bool b_inForcedMovimentation = false;
    float f_forcedHorizontalSpeed = 0, f_forcedHorizontalMinSpeed = 0, f_forcedHorizontalDrag = 0;
    bool b_invertSpeedInForcedMovimentation = false;  // away from where it looks

    CollisionStruct collisionStruct_lastCollision;

    explicit FighterMovement(NormalPlayerController& fighter) : fighter(fighter) {}

    void MovimentationProcessor();
    void CameraProcessor();

    void StopRun() { b_inRun = false; }
    void ForceRun(bool inRun = true) { b_inRun = inRun; }

    // With a vertical speed the fighter leaves the ground.
    void SetForcedMovimentationWithGroundTouchTrigger(float xSpeed, float xMinSpeed, float xDrag,
                                                      float yPower, bool invertVelocity);
    void SetForcedMovimentationWithAnimationEndTrigger(float xSpeed, float xMinSpeed, float xDrag,
                                                       float yPower, bool invertVelocity);
    void SetForcedMovimentationWithTimeTrigger(float xSpeed, float xMinSpeed, float xDrag, float yPower,
                                               bool invertVelocity, float timeToStop);
    void StopForcedMovimentation();
    void StopForcedMovimentationValues();  // stands still, but the movement goes on
    void StopForcedMovimentationAt(ForcedMovementEnd end);

    const AABBObject& GenerateWalkArea();
    Vector2 CalculateValidPoint(Vector2 point);
    // Where the fighter would end that wants to stand there. Changes nothing.
    CollisionStruct CheckValidPoint(Vector2 point);

    void Reset();

private:
    void ChooseSpeed();
    void NormalMovimentationX();
    void NormalMovimentationY();
    void GrabMovimentation();
    void ForcedMovimentationXY();
    void DeadMovimentation();
    void ApplyJumpRule();
    void AskForJump();
    void StartJump();
    void Place();
    void Land();
    void TurnWhereItGoes();

    float Held(INPUT_TYPE stronger, INPUT_TYPE weaker) const;  // 1, -1 or 0
    Vector2 Speed() const;
    struct Range {
        float least = -std::numeric_limits<float>::infinity(), most = std::numeric_limits<float>::infinity();
    };
    Range RangeOnScreen() const;
    void StartForcedMovimentation(ForcedMovementEnd end, float xSpeed, float xMinSpeed, float xDrag,
                                  float yPower, bool invertVelocity);

    NormalPlayerController& fighter;
    Vector2 displacement_;  // of the foot point in this frame; the body goes with it
    ForcedMovementEnd forcedEnd_ = ForcedMovementEnd::None;
    float f_currentTimeToStopForcedMovimentation = 0;
    AABBObject aabb_area;
};
DESCRIBED_RECORD(FighterMovement)
