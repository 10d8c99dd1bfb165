// How Mister Tilt moves, takes blows and dies.
#include "bosses/srwilmaro/SrWilmaroController.h"
#include "core/object/JumpArc.h"

void SrWilmaroController::AdjustCollidersAndPivos() {
    KeepInFront({&aabb_punch, &aabb_blitz, &aabb_jump, &aabb_kick});
    StageBoss::AdjustCollidersAndPivos();
}

void SrWilmaroController::RunCommand(std::string_view name, const SheetClip::Step& step) {
    PlayClipCommand(name, {{"ClipExhausted", BOSS_SFX::CANSADO_1},
                           {"ClipWalk", BOSS_SFX::WALK},
                           {"ClipRecovery", BOSS_SFX::RECOVERY},
                           {"ClipDead", BOSS_SFX::DEATH}});
    // The base gets each command too, even one that has a sound above.
    WalkingBoss::RunCommand(name, step);
}

// ---- Moving

void SrWilmaroController::MovimentationProcessor() {
    constexpr float IN_SIGHT = 58, REELING_SPEED = 75;
    if (b_stopMovimentationProcessor) return;
    if (!IsIn(GLITCH)) HoldStick();
    if (b_makeJump) {
        // Cleared at once, so that one finished preparing clip gives exactly one take-off.
        b_makeJump = false;
        TakeOff(Tuning().f_jumpPower);
        PlayAudio(BOSS_SFX::JUMP);
    }

    // Pushed, preparing a jump or in any other state, he ignores the stick, and held stays zero.
    const bool steers = IsIn(IDLE, WALK, JUMP) && !push.b_inForcedMovimentation && !b_prepareJumpState;
    const Vector2 held = steers ? input_boss->HeldDirection() : Vector2{};
    const Vector2 speed = b_inAir ? Tuning().v2_inAirSpeed : Tuning().v2_walkingSpeed;
    // A push replaces the walking speed and isn't added to it.
    v2_currentSpeed.x = push.b_inForcedMovimentation ? push.NextForcedSpeed() : held.x * speed.x;
    if (b_inAir)
        FollowJumpArc(f_currentJumpPower, v2_currentSpeed.y, Tuning().f_gravity);
    else if (IsDying())  // he reels back from the front, where the last talk would lie over him
        v2_currentSpeed.y = v2_groundReference.y < IN_SIGHT ? REELING_SPEED : 0;
    else
        v2_currentSpeed.y = held.y * speed.y;
    // A running attack keeps its action through the change between IDLE and WALK; without one the
    // action is cleared.
    if (steers && !b_inAir)
        Enter(held == Vector2{} ? IDLE : WALK, b_attackInAction ? GetCurrentAction() : Act::NONE);

    // In the air v2_currentSpeed.y belongs to the jump arc, so the stick's speed in depth is
    // handed over separately.
    if (ApplySpeed(held.y * speed.y)) Land();
    if (b_inAir && GetPlayerIsOwner() && !IsIn(RECEIVE_DAMAGE, EXHAUSTED)) Enter(JUMP, GetCurrentAction());
    if (IsIn(WALK, JUMP)) FaceWhereHeGoes();
}

// His lunges would carry him out of the picture, to freeze where nobody can reach him.
Vector2 SrWilmaroController::KeepOnFloor(Vector2 ground) const {
    constexpr float HALF_HIS_WIDTH = 44;
    // The arena's edge, drawn in by half his width, is applied first, and the base has the last
    // word on the floor.
    return WalkingBoss::KeepOnFloor(KeepInArena(ground, HALF_HIS_WIDTH));
}

void SrWilmaroController::Land() {
    PlayAudio(BOSS_SFX::LAND);
    // BeginDeath lets the push of a death in the air run on; it ends here, with the fall.
    if (IsDying()) push.StopForcedMovimentation();
    // A kick still running at touchdown costs him KICK_RECOVERY and then EXHAUSTED. If its clip
    // ended in the air, he lands without either.
    if (!b_attackInAction) return;
    DropAttack();
    timers.f_currentTimeToAuthorizeAirKick = Tuning().f_timeToRecoveryFromJumpKick;
    Enter(KICK_RECOVERY);
}

// ---- Being struck

bool SrWilmaroController::TakeBlow(const Blow& blow) {
    const SrWilmaroSetup& setup = Tuning();
    PlayReceiveHitSound();
    // The factor depends on the state he was struck in, so life is taken before Stagger can change
    // that state.
    LoseLife(blow, IsIn(GLITCH)      ? setup.f_damageFactor
                   : IsIn(EXHAUSTED) ? setup.f_damageFactorInExhausted
                                     : setup.f_damageFactorOutOfGlitch);
    // While firm he loses life but isn't thrown off what he is doing. A copy also counts as firm
    // while his owner has him in the air, even if he stands on the ground here.
    const bool isFirm = IsIn(GLITCH, JUMP) || IsBusy() || b_inAir || (isOwnerInAir_ && !GetPlayerIsOwner());
    if (IsIn(RECEIVE_DAMAGE) || !isFirm) Stagger(blow);
    TellHit("RPCSrWilmaroReceiveHit", blow, b_right, blow.forced);
    return true;
}

// Further blows push him on, but don't keep him any longer.
void SrWilmaroController::Stagger(const Blow& blow) {
    constexpr float SHARE_OF_THE_PUSH = 0.5f;
    // Must stand before Enter, after which the test could no longer tell a first blow from a
    // further one. If the first gives 0.6 seconds and a second lands with 0.2 left, 0.2 remains.
    if (!IsIn(RECEIVE_DAMAGE))
        timers.f_currentTimeToRecoveryFromDamage = blow.configuration.f_timeToRecoveryFromDamage;
    Enter(RECEIVE_DAMAGE);
    TurnTowards(blow.origin);
    KnockBack(blow.configuration, SHARE_OF_THE_PUSH);
}

void SrWilmaroController::BeginDeath() {
    b_prepareJumpState = b_makeJump = false;
    // In the air the push goes on, so that he flies in an arc and doesn't drop straight down; Land
    // stops it.
    if (!b_inAir) push.StopForcedMovimentation();
    timers = {};
    Enter(DEAD_TIME);
    TellAsOwner("RPCSrWilmaroDeath", v2_groundReference, GetTransformPosition());
}
