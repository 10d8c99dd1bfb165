// How a fighter gets about: walking, running, jumping, being thrown, and where it may stand.
#pragma once

#include <limits>

#include "core/fighter/FighterConfiguration.h"
#include "core/fighter/ForcedMovement.h"
#include "core/walk/CollisionMap.h"

class NormalPlayerController;

class FighterMovement : public ForcedMovement {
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

    CollisionStruct collisionStruct_lastCollision;

    explicit FighterMovement(NormalPlayerController& fighter);

    void MovimentationProcessor();
    void CameraProcessor();

    void StopRun() { b_inRun = false; }
    void ForceRun(bool inRun = true) { b_inRun = inRun; }
    void PrepareJump();
    void CancelJump() { b_prepareJumpState = b_makeJump = b_groundTouchState = false; }
    bool IsCrouching() const {
        return b_prepareJumpState || b_groundTouchState;
    }  // before a jump or after it
    void AnimationCompleted();
    void Lunge(const AttackConfigurations& attack);  // the step that a blow takes

    const AABBObject& GenerateWalkArea();
    Vector2 CalculateValidPoint(Vector2 point);
    // Where the fighter would end that wants to stand there. Changes nothing.
    CollisionStruct CheckValidPoint(Vector2 point);
    Vector2 KeepOnScreen(Vector2 point) const;  // the picture holds a player who would leave it

    void Reset();

private:
    void ChooseSpeed();
    void NormalMovimentationX();
    void NormalMovimentationY();
    void GrabMovimentation();
    void GiveWayToHeld();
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
    float KeepInPicture(float x) const;

    NormalPlayerController& fighter;
    Vector2 displacement_;  // of the foot point in this frame; the body goes with it
    AABBObject aabb_area;
};
DESCRIBED_RECORD(FighterMovement)
