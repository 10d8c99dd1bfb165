// What Volto-9 attacks with, and when.
#include "bosses/cybervelmo/CyberVelmoController.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "core/walk/Wall.h"
#include "engine/math/Random.h"

DESCRIBE_RECORD(CyberVelmoSetup, v2_walkingSpeed, f_timeToAuthorizeChargeAttack, f_timeToAuthorizeWaveAttack,
                f_timeToAuthorizeCommonAttack, f_timeToAuthorizeInvertControls, f_timeToRecoveryFromStun,
                b_authorizeInvertControls, i_minWaveShots, i_maxWaveShots, f_timeBetweenWaves,
                i_minNormalShots, i_maxNormalShots, f_timeBetweenNormalShots, i_hitsToStun, f_damageFactor,
                f_damageFactorOutOfStun, f_timeDebitForEachTeleporting, i_maxChangeSidesInEscape,
                f_proximitTeleportingDistance, f_escapeTeleportingDistance, f_attackTeleportingDistance,
                waveConfig_Config)
DESCRIBE(CyberVelmoController, WalkingBoss,
         FIELDS(setups, attackInfo_simpleEnergyBall, attackInfo_chargedEnergyBall, attackInfo_wave,
                attackInfo_invertControls, aabb_normalAttackArea, f_minXDistance, f_maxXDistance,
                f_laneMargin, go_helmet, energyPoint_lightLeft, energyPoint_lightRight, energyPoint_topNeon,
                go_lowerLeftSpotBase, go_upperRightSpotBase, go_leftWaveSpot, go_rightWaveSpot, go_deadSpot,
                go_lowerLeftLimit, go_upperRightLimit, go_simpleShotLeft, go_simpleShotRight, go_waveLeft,
                go_waveRight),
         METHODS(RPCCyberVelmoTurnOn, RPCCyberVelmoDeath, RPCCyberVelmoTeleporting, RPCCyberVelmoMakeAttack,
                 RPCCyberVelmoOutOfStun, RPCCyberVelmorReceiveHit))

void CyberVelmoController::CheckContent(Reading& reading) const {
    CheckAttacks(reading, {&attackInfo_simpleEnergyBall, &attackInfo_chargedEnergyBall, &attackInfo_wave,
                           &attackInfo_invertControls});
}

// Every attack starts with its full wait. A timer at 0 means the attack is allowed, so without
// this he would strike in his first free frame.
void CyberVelmoController::BeginBattle() {
    TellAsOwner("RPCCyberVelmoTurnOn");
    for (Act attack : {Act::ATTACK_CHARGE, Act::ATTACK_WAVE, Act::ATTACK_SIMPLE, Act::ATTACK_INVERT_CONTROLS})
        WaitAgainFor(attack);
}

// Once he is dying nothing is put back. Otherwise the timers fall to 0, which means "allowed", and
// it is BeginBattle() that fills them again. Clearing both pauses also ends a series that was
// under way, because AttackProcessor() goes on with one only while its pause is above 0.
void CyberVelmoController::Reset() {
    if (IsDying()) return;
    timers = {};
    f_currentTimeBetweenWaves = f_currentTimeBetweenNormalShots = 0;
    i_stunCount = 0;
    sounds.StopAudio(HUM);
    InvertControls(false);
    ShowAllEnergyPoints();
    BossOf::Reset();
}

// LifeProcessor() comes before the test for dying, so a death that begins there already keeps him
// from attacking in the same frame. Teleports still run then, as they belong to his death too. The
// hum is stopped here for all states but STUN and CHARGE, so no way out of those two has to see to
// it.
void CyberVelmoController::Processors() {
    AdjustCollidersAndPivos();
    LifeProcessor();
    if (!IsDying()) AttackProcessor();
    TeleportProcessor();
    MovimentationProcessor();
    AnimationProcessor();
    if (!IsIn(STUN, CHARGE)) sounds.StopAudio(HUM);
}

// ---- What he decides

void CyberVelmoController::AttackProcessor() {
    // A running pause between waves goes first, then one between shots, and both run on every
    // machine. Only when neither runs does the owner let the waits pass and choose, so a series
    // also holds up all other attacks. A wave pause that runs out while he isn't free drops the
    // rest of the waves, since this branch needs a pause above 0.
    if (b_attackInAction || IsReeling()) return;
    if (f_currentTimeBetweenWaves > 0) {
        if (CountDown(f_currentTimeBetweenWaves) && IsFree()) MakeAttack(Act::ATTACK_WAVE, b_right);
    } else if (f_currentTimeBetweenNormalShots > 0) {
        if (CountDown(f_currentTimeBetweenNormalShots)) ShootAgain();
    } else if (GetPlayerIsOwner()) {
        CoolDown();
        if (IsFree() && !IsDeciding()) ChooseAttack();
    }
}

void CyberVelmoController::CoolDown() {
    CountDown(timers.f_currentTimeToAuthorizeChargeAttack);
    CountDown(timers.f_currentTimeToAuthorizeWaveAttack);
    CountDown(timers.f_currentTimeToAuthorizeCommonAttack);
    if (Tuning().b_authorizeInvertControls) CountDown(timers.f_currentTimeToAuthorizeInvertControlsAttack);
}

// Restarts the one wait that belongs to the attack. An action that is no attack, such as a
// teleport, changes nothing.
void CyberVelmoController::WaitAgainFor(Act attack) {
    const CyberVelmoSetup& setup = Tuning();
    if (attack == Act::ATTACK_CHARGE)
        timers.f_currentTimeToAuthorizeChargeAttack = setup.f_timeToAuthorizeChargeAttack;
    if (attack == Act::ATTACK_WAVE)
        timers.f_currentTimeToAuthorizeWaveAttack = setup.f_timeToAuthorizeWaveAttack;
    if (attack == Act::ATTACK_SIMPLE)
        timers.f_currentTimeToAuthorizeCommonAttack = setup.f_timeToAuthorizeCommonAttack;
    if (attack == Act::ATTACK_INVERT_CONTROLS)
        timers.f_currentTimeToAuthorizeInvertControlsAttack = setup.f_timeToAuthorizeInvertControls;
}

// At most one attack is chosen, in the order charge, waves, inversion, shots. One that is passed
// over keeps its timer at 0 and stays due: with charge and waves both at 0 he charges now, and the
// waves are still allowed afterwards.
void CyberVelmoController::ChooseAttack() {
    const bool isInversionDue =
        Tuning().b_authorizeInvertControls && timers.f_currentTimeToAuthorizeInvertControlsAttack <= 0;
    const bool inverts = isInversionDue && IsAnybodyLeftToInvert();
    // With nobody left to turn round, the inversion waits its full time again instead of being
    // tested in each free frame.
    if (isInversionDue && !inverts) WaitAgainFor(Act::ATTACK_INVERT_CONTROLS);

    if (timers.f_currentTimeToAuthorizeChargeAttack <= 0)
        DecideCharge();
    else if (timers.f_currentTimeToAuthorizeWaveAttack <= 0)
        DecideWaves();
    else if (inverts)
        DecideInversion();
    else if (timers.f_currentTimeToAuthorizeCommonAttack <= 0)
        DecideShots();
}

// At a side lamp that still burns; when both are out, he draws from the neon.
void CyberVelmoController::DecideCharge() {
    auto isLit = [](const Ref<EnergyPoint>& light) { return light && light->GetState() == EnergyPoint::ON; };
    const bool left = isLit(energyPoint_lightLeft), right = isLit(energyPoint_lightRight);
    // Equal lamps, both lit or both out, leave the side to chance. Otherwise the lit one decides:
    // with left on and right off, left == right fails, side takes the value of right, which is
    // false, and he goes to the left lamp. A missing lamp counts as out.
    const bool side = left == right ? Random::Value() < 0.5f : right;
    const int light = !left && !right ? TOP_NEON : side ? RIGHT_LIGHT : LEFT_LIGHT;
    const Vector2 low = PlaceOf(go_lowerLeftSpotBase, {0, 0}), high = PlaceOf(go_upperRightSpotBase, {1, 1});
    DecideTeleport(Act::TELEPORTING_CHARGE, {side ? high.x : low.x, Random::Range(low.y, high.y)}, side,
                   light);
    // The wait starts with the decision already, because a charge that is broken never gets to
    // AttackCompleted(), which would start it again.
    WaitAgainFor(Act::ATTACK_CHARGE);
}

// Takes the bounds in either order and lifts negative ones to 0. The + 1 lets the larger bound be
// drawn as well: 3 and 1 give Range(1, 4), so 1, 2 or 3, while -2 and -1 give Range(0, 1), so 0.
static int DrawSeriesLength(int one, int other) {
    return Random::Range(std::max(std::min(one, other), 0), std::max({one, other, 0}) + 1);
}

void CyberVelmoController::DecideWaves() {
    const bool side = Random::Value() < 0.5f;
    // A missing right spot is replaced by the place where he stands, and a missing left spot by
    // whatever the right one gave.
    const Vector2 right = PlaceOf(go_rightWaveSpot, v2_groundReference);
    // The length is drawn once, by the owner, and travels with the teleport, so that the copies
    // count down the same series.
    i_wavesToShot = DrawSeriesLength(Tuning().i_minWaveShots, Tuning().i_maxWaveShots);
    DecideTeleport(Act::TELEPORTING_WAVE, side ? right : PlaceOf(go_leftWaveSpot, right), side, NOT_GIVEN,
                   i_wavesToShot);
    WaitAgainFor(Act::ATTACK_WAVE);
}

// Only its own machine knows whether a player's controls are turned.
bool CyberVelmoController::IsAnybodyLeftToInvert() {
    bool hasOwn = false, ownIsLeft = false, anyIsLeft = false;
    for (const Ref<PlayerController>& each : Players()) {
        const auto* player = dynamic_cast<const NormalPlayerController*>(each.Get());
        if (!player || !player->input_playerInput) continue;
        const bool isOwn = player->GetPlayerIsOwner(), isLeft = !player->input_playerInput->b_invertControls;
        hasOwn |= isOwn;
        ownIsLeft |= isOwn && isLeft;
        anyIsLeft |= isLeft;
    }
    // A fighter of this machine settles the answer alone. If he is turned already while another
    // player's copy looks unturned, the result is still false, since InvertControls() never sets
    // the flag on such a copy.
    return hasOwn ? ownIsLeft : anyIsLeft;
}

void CyberVelmoController::DecideInversion() {
    Vector2 point = v2_groundReference;
    if (go_lowerLeftSpotBase && go_upperRightSpotBase) {
        const Vector2 low = go_lowerLeftSpotBase->Position(), high = go_upperRightSpotBase->Position();
        point = {Random::Range(low.x, high.x), Random::Range(low.y, high.y)};
    }
    DecideTeleport(Act::TELEPORTING_INVERT_CONTROLS, point, /*side=*/false);
    WaitAgainFor(Act::ATTACK_INVERT_CONTROLS);
}

// Without a player in the area and within the lane margin it returns before the wait restarts. The
// timer then stays at 0, and the test is repeated until somebody comes into line.
void CyberVelmoController::DecideShots() {
    const NormalPlayerController* aim = FindPlayerIn(aabb_normalAttackArea);
    if (!aim) return;
    const Vector2 way = aim->v2_groundReference - v2_groundReference;
    if (std::abs(way.y) > f_laneMargin) return;
    const CyberVelmoSetup& setup = Tuning();
    if (setup.i_minNormalShots > 0 || setup.i_maxNormalShots > 0)
        i_energyBallsToShot = DrawSeriesLength(setup.i_minNormalShots, setup.i_maxNormalShots);
    WaitAgainFor(Act::ATTACK_SIMPLE);
    // No teleport comes before these shots, so his ground and position go along for the copies to
    // stand in the same place. NOT_GIVEN leaves their count of waves alone.
    Decide("RPCCyberVelmoMakeAttack", int(Act::ATTACK_SIMPLE), v2_groundReference, GetTransformPosition(),
           way.x > 0, i_energyBallsToShot, NOT_GIVEN);
}

// ---- What follows from it

void CyberVelmoController::ShootAgain() {
    // Later shots turn after a player in the area but don't test the lane again. With nobody
    // there, or somebody at exactly his x, he shoots the way he already faces.
    const NormalPlayerController* aim = FindPlayerIn(aabb_normalAttackArea);
    if (aim && aim->v2_groundReference.x != v2_groundReference.x)
        b_right = aim->v2_groundReference.x > v2_groundReference.x;
    if (IsFree()) MakeAttack(Act::ATTACK_SIMPLE, b_right);
}

void CyberVelmoController::MakeAttack(Act action, bool side) {
    // Calls from the owner and local pauses both end up here, so a second start during an attack
    // is refused. CHARGE is let in because the laser follows straight from it.
    if (b_attackInAction || !IsIn(IDLE, WALK, CHARGE) || !IsFighting()) return;
    const Attack attack = action == Act::ATTACK_SIMPLE            ? attackInfo_simpleEnergyBall
                          : action == Act::ATTACK_CHARGE          ? attackInfo_chargedEnergyBall
                          : action == Act::ATTACK_WAVE            ? attackInfo_wave
                          : action == Act::ATTACK_INVERT_CONTROLS ? attackInfo_invertControls
                                                                  : nullptr;
    if (!attack) return;
    b_right = side;
    // The count is what remains after this shot: a series of 3 leaves 2, 1, then 0, and
    // AttackCompleted() sets no further pause at 0. A drawn 0 becomes -1 and still gives one shot.
    if (action == Act::ATTACK_SIMPLE) --i_energyBallsToShot;
    if (action == Act::ATTACK_WAVE) --i_wavesToShot;
    if (StageBoss::StartAttack(attack)) Enter(ATTACK, action);  // his have no lunge
}

// All his clips end here, and his state tells which one it was. The end of a charge means that no
// blow broke it, so the laser follows, to the side he already faces.
void CyberVelmoController::AnimationCompleted(SpriteAnimator*, const SheetClip*) {
    if (!HasSetup()) return;
    if (b_attackInAction) {
        AttackCompleted();
    } else if (IsTeleporting()) {
        AdvanceTeleport();
    } else if (IsIn(CHARGE)) {
        ShowLagOnOffEnergyPoints();
        MakeAttack(Act::ATTACK_CHARGE, b_right);
    } else if (IsIn(DEAD_TIME)) {
        DeadFinish();
    }
}

// The action has to be read before DropAttack() and Enter(IDLE), which leave the attack behind. A
// finished laser clears the broken charges, so only those in a row add up to a stun, and it gives
// the players their controls back.
void CyberVelmoController::AttackCompleted() {
    WaitAgainFor(GetCurrentAction());
    if (Does(Act::ATTACK_CHARGE)) {
        ShowAllEnergyPoints();
        i_stunCount = 0;
        InvertControls(false);
    } else if (Does(Act::ATTACK_SIMPLE)) {
        f_currentTimeBetweenNormalShots = i_energyBallsToShot > 0 ? Tuning().f_timeBetweenNormalShots : 0;
    } else if (Does(Act::ATTACK_WAVE)) {
        // Each wave also puts off the common shots, so they don't follow on its heels.
        WaitAgainFor(Act::ATTACK_SIMPLE);
        f_currentTimeBetweenWaves = i_wavesToShot > 0 ? Tuning().f_timeBetweenWaves : 0;
    } else if (Does(Act::ATTACK_INVERT_CONTROLS)) {
        InvertControls(true);
    }
    DropAttack();
    Enter(IDLE);
}

// Touches only fighters that this machine owns. Every machine plays the attack to its end and so
// turns its own players.
void CyberVelmoController::InvertControls(bool inverted) {
    for (const Ref<PlayerController>& each : Players()) {
        auto* player = dynamic_cast<NormalPlayerController*>(each.Get());
        if (player && player->input_playerInput && player->GetPlayerIsOwner())
            player->input_playerInput->b_invertControls = inverted;
    }
}
