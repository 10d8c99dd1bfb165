/*
 * Moves a boss by a stick that no player holds. HoldStick fills input_boss, from InputProcessor on
 * the owner's machine and from steering elsewhere; SpeedByStick turns it into a speed and
 * ApplySpeed moves foot point and body by that. FillRecord packs the owner's state, and a copy
 * takes it in by HearRecord before it steers or snaps. In the air the foot point stays on the
 * floor while the body has a height above it.
 */
#include "bosses/framework/WalkingBoss.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/service/Rooms.h"
#include "stage/StageController.h"
#include "stage/waves/Wave.h"

DESCRIBE(WalkingBoss, StageBoss, FIELDS(f_upperLimit, f_lowerLimit, go_areas), METHODS())

void WalkingBoss::Created() {
    StageBoss::Created();
    // The rest of the class uses input_boss without asking for null, so one is added when the
    // object has none.
    input_boss = Get<BossInput>();
    if (!input_boss) input_boss = &Host().Add<BossInput>();
}

void WalkingBoss::Processors() {
    StageBoss::Processors();
    if (go_areas) go_areas->SetPosition(v2_groundReference);
}

void WalkingBoss::RunCommand(std::string_view name, const SheetClip::Step& step) {
    if (name == "ForceMovimentationXSpeed") push.ForceMovimentationXSpeed(step.eventFloat);
    StageBoss::RunCommand(name, step);
}

// ---- The stick

void WalkingBoss::HoldStick() {
    if (IsDying()) {
        steering.ForgetOwner();
        input_boss->ResetAll();
    } else if (!GetPlayerIsOwner()) {
        input_boss->ResetAll();
        steering.HoldButtons(input_boss->GetDummyInput(), GetLeeway());
    } else if (!input_boss->b_forceInput) {
        InputProcessor();
    }
}

void WalkingBoss::WalkTowards(Vector2 place, Vector2 margin) {
    input_boss->GetDummyInput().HoldTowards(place - v2_groundReference, margin);
}

void WalkingBoss::BackAwayFrom(Vector2 place, float distance) {
    const float way = place.x - v2_groundReference.x;
    if (way == 0 || std::abs(way) >= distance) return;
    // He faces the place and holds the other way: with it to his right, b_right is true and the
    // stick goes left.
    b_right = way > 0;
    input_boss->GetDummyInput().HoldSideways(!b_right);
}

void WalkingBoss::ChooseTarget() {
    if (controller_target && !controller_target->Host().IsActive()) controller_target = nullptr;
    b_inWalkBack = false;
    const bool isOut =
        !controller_target || controller_target->IsIn(PLAYER_STATE::STUN, PLAYER_STATE::DEAD_TIME);
    if (!isOut || !GetStageController()) return;
    // A target who is down is kept if the search finds nobody, and then he walks back; without any
    // target b_inWalkBack stays false.
    if (NormalPlayerController* nearest = GetStageController()->GetValidClosestPlayer(v2_groundReference))
        controller_target = nearest;
    else
        b_inWalkBack = bool(controller_target);
}

// ---- His body

bool WalkingBoss::StartAttack(const Attack& attack) {
    // The same conditions as in the base class, asked early: a refused attack must not leave a
    // lunge running.
    if (!attack || attack->list_configurations.empty() || IsDying()) return false;
    // Before the clip, whose first frame may change the speed.
    if (const auto& first = attack->list_configurations.front(); first && attack->b_attackDisplacementEnabled)
        push.SetForcedMovimentationWithAnimationEndTrigger(
            first->f_attackDisplacementInX, first->f_attackMinDisplacementInX,
            first->f_attackDisplacementDrag, 0, /*invertVelocity=*/false);
    return StageBoss::StartAttack(attack);
}

void WalkingBoss::DropAttack() {
    StageBoss::DropAttack();
    push.StopForcedMovimentationAt(ForcedMovementEnd::Animation);
}

void WalkingBoss::KnockBack(const AttackConfigurations& blow, float share) {
    push.SetForcedMovimentationWithGroundTouchTrigger(
        blow.f_enemyHorizontalSpeed * share, blow.f_enemyHorizontalMinSpeed * share,
        blow.f_enemyHorizontalDrag, blow.f_enemyVerticalSpeed * share, /*invertVelocity=*/true);
}

void WalkingBoss::TakeOff(float jumpPower) {
    b_inAir = true;
    f_currentJumpPower = jumpPower;
    // His foot point stays on the floor while the body rises. From now on speed y means height, so
    // what he walked in depth is cleared.
    v2_groundReference = GetTransformPosition();
    v2_currentSpeed.y = 0;
}

Vector2 WalkingBoss::KeepOnFloor(Vector2 ground) const {
    return {ground.x, std::clamp(ground.y, f_lowerLimit, f_upperLimit)};
}

Vector2 WalkingBoss::KeepInArena(Vector2 ground, float halfWidth) const {
    if (!wave_myWave) return ground;
    const float left = wave_myWave->GetLeftLimit() + halfWidth,
                right = wave_myWave->GetRightLimit() - halfWidth;
    // Limits 0 and 600 with a half width of 50 allow 50 to 550. In a wave narrower than he is the
    // ends cross, which std::clamp doesn't allow, so x is left alone.
    return {left < right ? std::clamp(ground.x, left, right) : ground.x, ground.y};
}

bool WalkingBoss::ApplySpeed(float drift) {
    const Vector2 step = v2_currentSpeed * GetFrameTime();
    if (!b_inAir) {
        v2_groundReference = KeepOnFloor(GetTransformPosition() + step);
        SetTransformPosition(v2_groundReference);
        return false;
    }
    const float height = GetTransformPosition().y - v2_groundReference.y + step.y;
    // The jump power must be spent too, or he would land in the very frame of his take-off, at
    // height 0. With the body at 100, the foot point at 40 and a step of -70 the height is -10: he
    // lands and is put at 0.
    const bool lands = height <= 0 && f_currentJumpPower <= 0;
    v2_groundReference = KeepOnFloor(v2_groundReference + Vector2{step.x, drift * GetFrameTime()});
    SetTransformPosition(v2_groundReference + Vector2{0, lands ? 0 : height});
    if (!lands) return false;
    b_inAir = false;
    v2_currentSpeed = {};
    push.StopForcedMovimentationAt(ForcedMovementEnd::GroundTouch);
    return true;
}

Vector2 WalkingBoss::SpeedByStick(Vector2 fullSpeed) const {
    const Vector2 held = input_boss->HeldDirection();
    return {held.x * fullSpeed.x, held.y * fullSpeed.y};
}

void WalkingBoss::FaceWhereHeGoes() {
    if (!b_inWalkBack && v2_currentSpeed.x != 0) b_right = v2_currentSpeed.x > 0;
}

// ---- Records

void WalkingBoss::FillRecord(WalkingBossVO& record) const {
    record = {
        b_inWalkBack,           b_right,         b_inAir,           input_boss->HeldDirection() != Vector2{},
        GetTransformPosition(), v2_currentSpeed, v2_groundReference};
}

void WalkingBoss::HearRecord(const WalkingBossVO& record) {
    steering.HearOwner(record.v2_position, record.v2_groundReference, record.b_inAir, record.b_moveInput);
    b_inWalkBack = record.b_walkBack;
}

// A lunge is the same on every machine; put on each report's place, it would stutter.
OnlineSteering::Leeway WalkingBoss::GetLeeway() const {
    return {f_lowerLimit, f_upperLimit, MaySnap() && !push.b_inForcedMovimentation};
}

void WalkingBoss::SteerTo(const WalkingBossVO& record) {
    steering.SetMoveTarget(record.v2_groundReference, record.b_moveInput ? float(Rooms::Ping()) : 0,
                           GetLeeway());
}

void WalkingBoss::SteerOrSnapTo(const WalkingBossVO& record) {
    // When 71 apart and both on the ground, he is put there; with either in the air he steers,
    // however far it is.
    const bool isFar = Distance(v2_groundReference, record.v2_groundReference) > TOO_FAR_TO_WALK;
    if (isFar && !b_inAir && !record.b_inAir)
        SnapTo(record);
    else
        SteerTo(record);
}

void WalkingBoss::SnapTo(const WalkingBossVO& record) {
    const bool keepsHeight = b_inAir && record.b_inAir;
    PlaceAt(record.v2_groundReference, keepsHeight ? record.v2_position : record.v2_groundReference);
}

void WalkingBoss::ShiftTo(Vector2 ground) {
    // A foot point at y 20 and a body at 65 give a height of 45; moved to ground 30, the body goes
    // to 75.
    PlaceAt(ground, ground + Vector2{0, b_inAir ? GetTransformPosition().y - v2_groundReference.y : 0});
}

void WalkingBoss::PlaceAt(Vector2 ground, Vector2 position) {
    constexpr float OFF_THE_GROUND = 3;
    StageBoss::PlaceAt(ground, position);
    if (position.y > ground.y + OFF_THE_GROUND) b_inAir = true;
    // The old target and the reports heard before belong to the place he has left and would pull
    // him back.
    steering.DisableMoveTarget();
    steering.ResetOwnerPositions();
}

void WalkingBoss::ChangeOwner() {
    // Reports and buttons from before the change must not steer him under the new owner.
    steering.ForgetOwner();
    input_boss->ResetAll();
}
