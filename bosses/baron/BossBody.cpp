// How Baron Gantry moves about the room, and gives and takes blows.
#include "bosses/baron/BossController.h"
#include "core/attack/PlayerColliderInfo.h"
#include "core/object/JumpArc.h"
#include "core/walk/CollisionMap.h"
#include "core/walk/Wall.h"
#include "engine/math/Random.h"
#include "stage/StageController.h"

void BossController::AdjustCollidersAndPivos() {
    KeepInFront({&aabb_punch, &aabb_areaAttack, &aabb_airCounter, &aabb_throwAxe});
    const void* frameBefore = sprAnimFrame_lastFrame;
    StageBoss::AdjustCollidersAndPivos();
    // The base call may move on to another drawing; while the pointer is the same, the boxes are
    // left alone.
    if (sprAnimFrame_lastFrame == frameBefore) return;
    // His hand tries anew with each drawing, for who has come into his lane meanwhile.
    for (const Ref<PlayerColliderInfo>& box : list_colliders) {
        if (!box || box->enum_colliderType != COLLIDER_TYPE::GRAB_HAND) continue;
        box->Host().SetActive(false);
        // A hand that is not in use stays off, since b_colliderInUse decides whether it comes
        // back.
        box->Host().SetActive(box->b_colliderInUse);
    }
}

void BossController::RunCommand(std::string_view name, const SheetClip::Step& step) {
    // Only the earth axe opens him to a stagger in the middle of an attack: TakeBlow reads this
    // flag. With any other action the same command clears it.
    if (name == "AuthorizeDamage") b_authorizeHit = Does(Act::AXE_EARTH);
    PlayClipCommand(name, {{"ClipThrown", BOSS_SFX::THROWN},
                           {"ClipAreaAttack", BOSS_SFX::AREA_ATTACK},
                           {"ClipWhistle", BOSS_SFX::WHISTLE},
                           {"ClipThrownAxe", BOSS_SFX::THROWN_AXE},
                           {"ClipCreateAxe", BOSS_SFX::CREATE_AXE},
                           {"ClipJump", BOSS_SFX::JUMP},
                           {"ClipAxeHit", BOSS_SFX::AXE_HIT},
                           {"ClipAxeHide", BOSS_SFX::AXE_HIDE},
                           {"ClipRecovery", BOSS_SFX::RECOVERY},
                           {"ClipSmile", BOSS_SFX::SMILE}});
    WalkingBoss::RunCommand(name, step);
}

// ---- Moving

void BossController::MovimentationProcessor() {
    if (b_stopMovimentationProcessor) return;
    HoldStick();
    // Exactly one way of moving runs in a frame. On the table, once the leap is over, none does,
    // and he stays where he is.
    if (IsLeaping())
        FlyToTable();
    else if (Does(Act::JUMP_ATTACK))
        Bounce();
    else if (!IsIn(ON_TABLE))
        MoveInRoom();
}

void BossController::MoveInRoom() {
    // A push outranks the stick: while it lasts he doesn't walk, and his speed along x comes from
    // the push alone. The stick also counts for nothing during an attack, in the air, or in states
    // other than IDLE and WALK.
    const bool isPushed = push.b_inForcedMovimentation;
    const bool walks = IsIn(IDLE, WALK) && !isPushed && !b_attackInAction && !b_inAir;
    const Vector2 held = walks ? input_boss->HeldDirection() : Vector2{};
    v2_currentSpeed.x = isPushed ? push.NextForcedSpeed() : held.x * Tuning().v2_walkingSpeed.x;
    if (b_inAir)
        FollowJumpArc(f_currentJumpPower, v2_currentSpeed.y, f_gravity);
    else
        v2_currentSpeed.y = held.y * Tuning().v2_walkingSpeed.y;
    // The state follows the stick only while he may walk, so that a push or an attack isn't
    // overwritten with IDLE.
    if (walks) Enter(held == Vector2{} ? IDLE : WALK);
    if (IsIn(GRAB) && !isPushed) {
        boxes.ForceAdjustPivos();
        if (input_boss->Is(INPUT_TYPE::DOWN, ButtonEdge::Pressed)) b_right = !b_right;
    }
    // ApplySpeed answers true when he comes down, which Bounce relies on too.
    if (ApplySpeed()) PlayAudio(BOSS_SFX::LANDS);
    if (IsIn(WALK)) FaceWhereHeGoes();
}

// The table stands behind the floor, and walls don't stop him in the air.
Vector2 BossController::KeepOnFloor(Vector2 ground) const {
    constexpr float HALF_HIS_WIDTH = 40, FAR = 1000;
    if (IsLeaping()) return ground;
    ground = KeepInArena(ground, HALF_HIS_WIDTH);
    const StageController* stage = stageController_stageController.Get();
    if (stage && stage->map_collision && !IsIn(JUMP)) {
        // The strip goes with him: at x = 300 it reaches from -700 to 1300, and in depth from
        // f_lowerLimit to f_upperLimit.
        AABBObject floor;
        floor.SetArea(ground.x - FAR, f_lowerLimit, ground.x + FAR, f_upperLimit);
        ground = stage->map_collision->GetValidPoint(ground, floor).v2_point;
    }
    return WalkingBoss::KeepOnFloor(ground);
}

void BossController::JumpOffTable() {
    constexpr float TABLE_HEIGHT = 30;
    // Land shrinks this value with each bounce, so it has to start from the full jump power.
    f_lastJumpValue = Tuning().f_jumpPower;
    i_currentBounceJumps = Tuning().i_bounceJumps;
    TakeOff(f_lastJumpValue);
    v2_groundReference.y -= TABLE_HEIGHT;
    PlayAudio(BOSS_SFX::JUMP);
}

// The same on every machine, so his copies need no steering.
void BossController::Bounce() {
    // With i_bounceJumps = 3 and a stop value of 1 he travels while the count is 3 and 2, then
    // goes up and down on the spot at 1 and 0.
    const bool goesOn = i_currentBounceJumps > Tuning().i_stopMovimentationWithXBounces;
    const float speed = goesOn ? Tuning().v2_inAirSpeed.x : 0;
    v2_currentSpeed.x = b_right ? speed : -speed;
    FollowJumpArc(f_currentJumpPower, v2_currentSpeed.y, f_gravity);
    if (ApplySpeed()) Land();
}

void BossController::Land() {
    PlayAudio(BOSS_SFX::LANDS);
    // The count is tested before it is lowered, so he lands once more than i_bounceJumps says.
    // With 2 bounces, power 10 and a coefficient of 0.5 he takes off with 10, 5 and 2.5, and the
    // third landing ends the attack. It has to end here, because AnimationCompleted passes over
    // JUMP_ATTACK.
    if (i_currentBounceJumps <= 0) {
        DropAttack();
        Enter(IDLE);
        return;
    }
    --i_currentBounceJumps;
    f_lastJumpValue *= Tuning().f_coefficientOfRestitution;
    TakeOff(f_lastJumpValue);
    PlayAudio(BOSS_SFX::JUMP);
    SHAKE_CAM();
}

// ---- Striking

bool BossController::MayStrike(const NormalPlayerController&) const {
    // The jump strikes only in the air, and on its last arc, when the count is 0, only once he is
    // in the airborne state. Other attacks strike only from the ground.
    if (Does(Act::JUMP_ATTACK)) return b_inAir && (GetInAirborneState() || i_currentBounceJumps > 0);
    return b_attackInAction && !b_inAir;
}

void BossController::ConfirmHit(TriggerBox* myCollider, TriggerBox* otherCollider, PlayerController* other,
                                bool playSound) {
    // ChooseAttack goes on with PUNCH_2 when this is set; MakeAttack clears it as either punch
    // begins.
    if (Does(Act::PUNCH_1)) b_firstPunchHit = true;
    StageBoss::ConfirmHit(myCollider, otherCollider, other, playSound);
}

// ---- Being struck

bool BossController::TakeBlow(const Blow& blow) {
    if (IsLeaping() || IsIn(ON_TABLE)) return false;
    // He blocks when he already does, or when his count of blows is used up and no attack is under
    // way.
    const bool blocks = IsIn(BLOCK) || (counters.i_currentHitsToBlock <= 0 && !b_attackInAction);
    // A firm boss loses life but carries on with what he was doing. He is firm in the air, against
    // jump attacks, and during an attack that hasn't set b_authorizeHit. One who is already
    // staggering staggers again in any case.
    const bool isFirm = b_inAir || (b_attackInAction && !b_authorizeHit) || blow.attack.IsJumpAttack();
    if (blocks)
        BlockBlow(blow);
    else if (IsIn(RECEIVE_DAMAGE) || !isFirm)
        Stagger(blow);
    else
        LoseLife(blow, Tuning().f_damageFactorInAttack);
    // This comes after the life is taken and before isLast reads it, so that a blow before the
    // last phase isn't counted as his death.
    if (GetPlayerIsOwner() && !IsInLastPhase()) KeepLeastLife();

    const bool isLast = GetPlayerIsOwner() && f_currentLife <= 0;  // his death is told in its place
    if (!isLast) TellHit("RPCBossReceiveHit", blow, b_right, blow.forced, blocks);
    return !blocks;
}

// Only blows that find him staggering already count towards his block.
void BossController::Stagger(const Blow& blow) {
    constexpr float SHARE_OF_THE_PUSH = 0.5f;
    // The state is read before Enter changes it. With a count of 3 the first blow only staggers
    // him, the next three bring it to 0, and the fifth is blocked, if he doesn't recover in
    // between.
    if (IsIn(RECEIVE_DAMAGE) && GetPlayerIsOwner()) --counters.i_currentHitsToBlock;
    BreakOff();
    Enter(RECEIVE_DAMAGE);
    PlayReceiveHitSound();
    TurnTowards(blow.origin);
    counters.f_currentTimeToRecoveryFromDamage = blow.configuration.f_timeToRecoveryFromDamage;
    if (animation_playerAnimation) animation_playerAnimation->b_changeHitSprite = true;
    // The push has to start after BreakOff, which stops any forced movement.
    KnockBack(blow.configuration, SHARE_OF_THE_PUSH);
    LoseLife(blow, Tuning().f_damageFactor);
}

void BossController::RecoverFromStagger() {
    // CountDown stands first so that the time runs on every machine, while only the owner ends the
    // stagger. In the air he waits until he is down.
    if (!CountDown(counters.f_currentTimeToRecoveryFromDamage) || !GetPlayerIsOwner() || b_inAir) return;
    push.StopForcedMovimentation();
    Enter(IDLE);
}

void BossController::BlockBlow(const Blow& blow) {
    constexpr float SHARE_OF_THE_PUSH = 0.3f;
    // Kept from before MakeBlock, which enters BLOCK: the blow that opens a block counts but can't
    // set off the area attack. With 2 drawn, that blow leaves 1, and the next brings 0 and the
    // answer.
    const bool wasBlocking = IsIn(BLOCK);
    if (wasBlocking)
        TurnTowards(blow.origin);
    else
        MakeBlock();
    PlayAudio(BOSS_SFX::BLOCK);
    counters.f_currentTimeToCancelBlock = Tuning().f_timeToCancelBlock;
    if (GetPlayerIsOwner()) --i_currentHitsInBlockToMakeAreaAttack;

    const bool hasHadEnough = wasBlocking && GetPlayerIsOwner() && i_currentHitsInBlockToMakeAreaAttack <= 0;
    if (!hasHadEnough) {
        LoseLife(blow, Tuning().f_damageFactorInDefence);
        KnockBack(blow.configuration, SHARE_OF_THE_PUSH);
    } else if (!b_inAir) {
        // CancelBlock also draws a new count of blows to the next block; without it the old one
        // would stay used up and he would block again right after the attack.
        CancelBlock();
        MakeAndTell(Act::AREA_ATTACK, b_right);
    }
}

void BossController::MakeBlock() {
    BreakOff();
    counters.f_currentTimeToRecoveryFromDamage = 0;
    // Drawn anew for each block, so how many blows he bears before he answers varies within the
    // limits of the setup.
    i_currentHitsInBlockToMakeAreaAttack =
        Random::Range(Tuning().i_minHitsInBlockToMakeAreaAttack, Tuning().i_maxHitsInBlockToMakeAreaAttack);
    Enter(BLOCK);
}

void BossController::CancelBlock() {
    push.StopForcedMovimentation();
    counters.i_currentHitsToBlock = Random::Range(Tuning().i_minHitsToBlock, Tuning().i_maxHitsToBlock);
    Enter(IDLE);
}
