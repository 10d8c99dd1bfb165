// What Tigro decides.
#include "bosses/espirro/EspirroController.h"

#include "bosses/espirro/EspirroAnimation.h"
#include "bosses/espirro/EspirroGhostController.h"
#include "bosses/espirro/GasporinhoController.h"
#include "bosses/espirro/TigradaInfinityBlitz.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/walk/Wall.h"
#include "engine/math/Random.h"
#include "stage/StageController.h"

DESCRIBE_RECORD(EspirroSetup, v2_walkingVelocity, f_runningVelocity, f_blitzVelocity, f_timeToAlign,
                f_timeToChangeSide, f_startBlitzMargin, f_timeToAuthorizeThrowGasporinho,
                f_timeBetweenFireAttacks, f_timeBetweenPunchAttacks, f_throwForce, f_throwMinForce,
                f_throwDrag, f_noGravityTime, i_maxHitsToStun, f_timeToRecoveryFromStun,
                f_timeToRecoveryFromDamage, f_damageFactor, f_damageFactorOutOfStun, f_stunChance,
                f_stayTimeToSearchGasporinho, b_killGhostInAnyHit, waveConfig_Config)
DESCRIBE(EspirroController, WalkingBoss,
         FIELDS(setups, attackInfo_areaAttack, attackInfo_punch, attackInfo_fire, attackInfo_blitz,
                attackInfo_throw, aabb_areaPunch, aabb_areaFire, aabb_areaAttack, aabb_throwArea,
                controller_gasporinho, go_myContent, go_cryTarget, f_alignMargin, str_hit,
                sprAnim_remoteControl, str_dropControl, f_deathVelocity, f_deathLimit, go_deathParticle,
                aabb_right1, aabb_right2, aabb_left1, aabb_left2, f_rightMargin, f_leftMargin,
                aabb_areaTigers, list_tigers, go_center, go_tigersLimitLeft, go_tigersLimitRight,
                espirroGhost_ghost1, espirroGhost_ghost2, b_isGhost, espirroGhost_myGhost),
         METHODS(RPCEspirroTurnOn, RPCEspirroAction, RPCEspirroStartSearch, RPCEspirroTigerRun,
                 RPCEspirroReceiveHit, RPCEspirroDeath, RPCEspirroReset))

void EspirroController::CheckContent(Reading& reading) const {
    CheckAttacks(reading, {&attackInfo_areaAttack, &attackInfo_punch, &attackInfo_fire, &attackInfo_blitz,
                           &attackInfo_throw});
    if (f_deathLimit > f_upperLimit) reading.Mistake("he would never reach f_deathLimit");
}

void EspirroController::Started() {
    if (controller_gasporinho) controller_gasporinho->SetEspirroController(this);
    for (const Ref<TigradaInfinityBlitz>& tiger : list_tigers)
        if (tiger) tiger->SetEspirroController(this);
    GetGasporinho();
    BossOf::Started();
}

void EspirroController::BeginBattle() {
    enum_currentSpot = SelectSpot(/*invertSide=*/false);
    i_currentHitsToStun = Tuning().i_maxHitsToStun;
    GetGasporinho();
    DropAttack();
    Enter(IDLE);
    TellAsOwner("RPCEspirroTurnOn");
}

void EspirroController::Reset() {
    if (IsDying()) return;
    GetGasporinho();
    SendGhostsAway();
    ResetControl();
    boxes.SwitchOff();
    input_boss->ResetAll();
    controller_target = nullptr;
    enum_currentSpot = ACTION_SPOT::NONE;
    i_currentHitsToStun = 0;
    timers = {.f_currentTimeBetweenPunchAttacks = timers.f_currentTimeBetweenPunchAttacks};
    f_firstRangeValue = f_secondRangeValue = 0;
    locks_ = {};
    v2_runOrigin = {};
    b_callTigersRun = b_hitInStun = b_makeStun = b_laneLevel1 = b_moveInDeath = false;
    b_firstGhost = b_secondGhost = false;
    BossOf::Reset();
    if (auto* animation = Get<EspirroAnimation>()) animation->PlayIdle();
}

void EspirroController::Processors() {
    if (IsIn(SEARCH) && b_withGasporinho) Enter(IDLE);
    b_friendlyFire = false;
    if (!IsIn(STUN)) b_hitInStun = false;
    BossOf::Processors();
}

// ---- What he strikes with

void EspirroController::AttackProcessor() {
    if (IsIn(RECEIVE_DAMAGE, RECOVERY, DROP_GASPORINHO, CLONE) || b_attackInAction || !GetPlayerIsOwner())
        return;
    if (WaitsForSearchStart() || !HasSpots() || !GetStageController()) return;
    if (b_withGasporinho)
        ChooseAttack();
    else
        GuardOrSearch();
    LaunchTigers();
}

void EspirroController::ChooseAttack() {
    const bool mayThrow = CountDown(timers.f_currentTimeToAuthorizeThrowGasporinho);
    const bool mayBurn = CountDown(timers.f_currentTimeBetweenFireAttacks);
    const bool mayClaw = CountDown(timers.f_currentTimeBetweenPunchAttacks);
    if (IsDeciding()) return;

    bool side = false;
    auto find = [&](const Ref<GenericAABB>& area) { return FindPlayerIn(area, side); };
    const NormalPlayerController* burnt = mayBurn ? find(aabb_areaFire) : nullptr;
    const bool jumpsAtHim = burnt && burnt->b_inAir;
    if (jumpsAtHim) timers.f_currentTimeBetweenFireAttacks = Tuning().f_timeBetweenFireAttacks;
    const bool claws = mayClaw && aabb_areaPunch ? find(aabb_areaPunch) != nullptr : jumpsAtHim;
    const bool facesTheMiddle = HasReached(/*right=*/!b_right, b_laneLevel1);
    const bool throws = mayThrow && facesTheMiddle && find(aabb_throwArea);

    if (claws) {
        timers.f_currentTimeBetweenPunchAttacks = Tuning().f_timeBetweenPunchAttacks;
        SendAction(Act::ATTACK_PUNCH, side);
    } else if (burnt) {
        timers.f_currentTimeBetweenFireAttacks = Tuning().f_timeBetweenFireAttacks;
        SendAction(Act::ATTACK_FIRE, side);
    } else if (throws) {
        b_makeStun = Random::Value() <= Tuning().f_stunChance;
        timers.f_currentTimeToAuthorizeThrowGasporinho = Tuning().f_timeToAuthorizeThrowGasporinho;
        SendAction(Act::THROW, side);
    }
}

void EspirroController::SendAction(Act action, bool side) {
    Decide("RPCEspirroAction", action, side, v2_groundReference, GetTransformPosition(),
           b_makeStun && b_withGasporinho);
}

const StageBoss::Attack* EspirroController::AttackOf(Act action) const {
    if (!b_withGasporinho)
        return IsOneOf(action, Act::ATTACK_AREA, Act::ATTACK_AREA_RECOVERY) ? &attackInfo_areaAttack
                                                                            : nullptr;
    return action == Act::ATTACK_PUNCH  ? &attackInfo_punch
           : action == Act::ATTACK_FIRE ? &attackInfo_fire
           : action == Act::THROW       ? &attackInfo_throw
                                        : nullptr;
}

void EspirroController::MakeAttack(Act action, bool side) {
    if (IsIn(RECEIVE_DAMAGE, DROP_GASPORINHO) || IsDying() || b_attackInAction) return;
    if (!IsNamed(action) || IsOneOf(action, Act::NONE, Act::RUN, Act::BLITZ)) return;
    b_right = side;
    const Attack* attack = AttackOf(action);
    Enter(attack && StartAttack(*attack) ? ATTACK : GetPlayerState(), action);
}

// ---- His tigers

// Once each time he crosses, at players who keep to the ends.
void EspirroController::LaunchTigers() {
    constexpr float OUT_OF_SIGHT = 500;
    if (!b_callTigersRun || b_isGhost ||
        !IsOneOf(enum_currentSpot, ACTION_SPOT::GO_TO_RIGHT, ACTION_SPOT::GO_TO_LEFT))
        return;
    if (!aabb_areaTigers || !aabb_areaTigers->aabb_myObject.CheckPointInsideObject(v2_groundReference))
        return;
    if (!ArePlayersAt(/*right=*/true) && !ArePlayersAt(/*right=*/false)) return;
    b_callTigersRun = false;

    auto placeOf = [&](const Ref<SceneObject>& mark, float fromHim) {
        return mark ? mark->Position().x : v2_groundReference.x + fromHim;
    };
    const auto& players = GetStageController()->players;
    for (size_t i = 0; i < players.size(); ++i)
        if (players[i])
            Announce("RPCEspirroTigerRun", int(i), players[i]->v2_groundReference, placeOf(go_center, 0),
                     placeOf(go_tigersLimitLeft, -OUT_OF_SIGHT), placeOf(go_tigersLimitRight, OUT_OF_SIGHT));
}

void EspirroController::MakeTigerRun(int tigerId, Vector2 target, float center, float leftLimit,
                                     float rightLimit) {
    if (size_t(tigerId) < list_tigers.size() && list_tigers[size_t(tigerId)])
        list_tigers[size_t(tigerId)]->MakeRun(target, center, leftLimit, rightLimit);
}

// ---- Fetching Pip

void EspirroController::GuardOrSearch() {
    if (!controller_gasporinho || controller_gasporinho->GetPlayerState() != GasporinhoState::CRY) return;
    if (!CountDown(timers.f_currentTimeToSearchGasporinho)) {
        if (CheckPlayersInAABBArea(aabb_areaAttack)) SendAction(Act::ATTACK_AREA, b_right);
    } else if (IsIn(IDLE)) {
        b_starGasporinhoSearch = true;
        f_currentTimeToSendNewStartGasporinhoSearch = 0;
        Announce("RPCEspirroStartSearch");
    }
}

bool EspirroController::WaitsForSearchStart() {
    constexpr float LOST_AFTER = 5;  // seconds
    if (!b_starGasporinhoSearch) return false;
    f_currentTimeToSendNewStartGasporinhoSearch += GetFrameTime();
    if (f_currentTimeToSendNewStartGasporinhoSearch < LOST_AFTER) return true;
    f_currentTimeToSendNewStartGasporinhoSearch = 0;
    b_starGasporinhoSearch = false;
    return false;
}

Vector2 EspirroController::SearchPoint() const {
    return go_cryTarget ? Vector2(go_cryTarget->Position()) : v2_groundReference;
}

void EspirroController::StartGasporinhoSearch() {
    b_starGasporinhoSearch = false;
    f_currentTimeToSendNewStartGasporinhoSearch = 0;
    if (IsIn(SEARCH) || !controller_gasporinho) return;
    DropAttack();  // online a roar may have arrived together with this
    locks_ = RunLocks::For(controller_gasporinho->v2_groundReference - SearchPoint());
    if (locks_.b_lockedLeft || locks_.b_lockedRight) b_right = locks_.b_lockedRight;
    controller_target = nullptr;
    v2_runOrigin = v2_groundReference;
    Enter(SEARCH, Act::RUN);
}

void EspirroController::RunToPip() {
    if (!controller_gasporinho) return;
    const Vector2 pip = controller_gasporinho->v2_groundReference, way = pip - SearchPoint();
    const bool charges = Does(Act::BLITZ);
    if (charges) {
        attackInfo_currentAttack = attackInfo_blitz;
        b_friendlyFire = true;
    }
    v2_currentSpeed =
        RunLocks::SpeedAlong(way, charges ? Tuning().f_blitzVelocity : Tuning().f_runningVelocity);
    if (pip.x != v2_groundReference.x) b_right = pip.x > v2_groundReference.x;

    locks_.Release(way);
    if (locks_.IsOver()) return ReachPip();
    const bool isUnderWay = Distance(SearchPoint(), v2_runOrigin) > Tuning().f_startBlitzMargin;
    if (isUnderWay && !charges && attackInfo_blitz)
        sounds.PlayAudio(attackInfo_blitz->GetAttackConfigurations()->audioS_voice, VOICE);
    Enter(SEARCH, isUnderWay ? Act::BLITZ : Act::RUN);
}

void EspirroController::ReachPip() {
    v2_currentSpeed = {};
    if (b_makeStun) timers.f_currentTimeToRecoveryFromStun = Tuning().f_timeToRecoveryFromStun;
    Enter(b_makeStun ? STUN : RECOVERY);
    b_makeStun = false;
}

// ---- What follows from a timer's or a clip's end

void EspirroController::LifeProcessor() {
    if (IsIn(STUN) && CountDown(timers.f_currentTimeToRecoveryFromStun))
        Enter(b_hitInStun ? STUN_FINISH : RECOVERY);
    if (IsIn(RECEIVE_DAMAGE) && CountDown(timers.f_currentTimeToRecoveryFromDamage)) Enter(IDLE);
    if (!b_isGhost) DieWhenBeaten();
    FollowLifeBand();
    if (IsIn(DEATH_WALK, DEATH_FALLING)) SendGhostsAway();
}

void EspirroController::AnimationCompleted(SpriteAnimator*, const SheetClip*) {
    if (IsIn(ATTACK)) {
        AttackCompleted();
    } else if (IsIn(STUN_FINISH)) {
        LeaveStun();
    } else if (IsIn(RECOVERY, CLONE)) {
        i_currentHitsToStun = Tuning().i_maxHitsToStun;
        ghostsToCall_ = IsIn(RECOVERY) ? CountMissingGhosts() : ghostsToCall_ - 1;
        Enter(ghostsToCall_ > 0 ? CLONE : IDLE);
    } else if (IsIn(DROP_GASPORINHO)) {
        Enter(IsDying() ? DEATH_WALK : IDLE);
    } else if (IsIn(DEATH_FALLING)) {
        DeadFinish();
    }
}

void EspirroController::AttackCompleted() {
    if (Does(Act::ATTACK_FIRE)) timers.f_currentTimeBetweenFireAttacks = Tuning().f_timeBetweenFireAttacks;
    DropAttack();
    Enter(Does(Act::ATTACK_AREA_RECOVERY) ? RECOVERY : IDLE);
}

// Online he always roars: two machines would not agree on who is near.
void EspirroController::LeaveStun() {
    if (b_isGhost) return KillCloneGhost();
    if (GameState::isOnline || CheckPlayersInAABBArea(aabb_areaAttack))
        MakeAttack(Act::ATTACK_AREA_RECOVERY, b_right);
    if (!b_attackInAction) Enter(RECOVERY);
}
