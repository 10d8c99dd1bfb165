// How Captain Suds's copies follow his owner. They cruise by themselves, and each call puts them in place.
#include "bosses/hardokko/ExplosiveBarrel.h"
#include "bosses/hardokko/HardOkkoController.h"

// ---- Calls

void HardOkkoController::RPCSendHardOkkoStartWalk() {
    if (list_spotsSequence.empty()) return;
    // A leg travels as the index of its spot in list_spots, and -1 stands for a leg past the end
    // or a spot that isn't in the list. A course over the spots 4, 0 and 2 goes out as 4, 0, 2,
    // -1, -1.
    auto idOfLeg = [this](size_t leg) {
        if (leg >= list_spotsSequence.size()) return -1;
        const auto spot =
            std::ranges::find(list_spots, list_spotsSequence[leg].Get(), &Ref<SceneObject>::Get);
        return spot == list_spots.end() ? -1 : int(spot - list_spots.begin());
    };
    Tell("RPCHardOkkoStartWalk", idOfLeg(0), idOfLeg(1), idOfLeg(2), idOfLeg(3), idOfLeg(4));
}

// The first one comes before the battle has begun here.
void HardOkkoController::RPCHardOkkoStartWalk(int spot1, int spot2, int spot3, int spot4, int spot5) {
    if (IsDying()) return;
    list_spotsSequence.clear();
    // The first index that names no spot ends the course, so 4, 0, -1, 2, -1 gives two legs and
    // the 2 is dropped.
    for (int id : {spot1, spot2, spot3, spot4, spot5}) {
        if (id < 0 || size_t(id) >= list_spots.size() || !list_spots[size_t(id)]) break;
        list_spotsSequence.push_back(list_spots[size_t(id)]);
    }
    if (list_spotsSequence.empty()) return;
    b_firstAttack = true;
    HeadForNextSpot();
    // A running attack keeps its state; only the course beneath it has been replaced.
    if (!b_attackInAction) Enter(WALK);
}

void HardOkkoController::RPCSendHardOkkoMakeAction(Act action, int barrels) {
    Decide("RPCHardOkkoMakeAction", int(action), barrels, GetTransformPosition());
}

void HardOkkoController::RPCHardOkkoMakeAction(int action, int barrels, Vector2 position) {
    if (!HearDecision()) return;
    // Count and place are taken over before the action starts, so that it begins from the owner's
    // values and not from those this copy has reached by itself.
    i_currentBarrels = barrels;
    PlaceAt(position, position);
    MakeAction(Act(action));
}

void HardOkkoController::RPCHardOkkoBathingPreparing(Vector2 groundPosition, Vector2 transPosition) {
    // While an attack still runs here the call is dropped whole: he is neither moved nor put into
    // the bath.
    if (!HearDecision() || b_attackInAction) return;
    PlaceAt(groundPosition, transPosition);
    Enter(BATHING_PREPARING);
}

// A blow on this machine may have stunned him before word of the other one comes.
void HardOkkoController::RPCHardOkkoStunStart(Vector2 position) {
    // The clock is asked as well as the state, because a blow during the stun puts him in
    // RECEIVE_DAMAGE while the stun time is still running.
    const bool isStunned = IsIn(STUN_INITIAL, STUN) || timers.f_currentTimeToRecoveryFromStun > 0;
    if (!IsFighting() || isStunned) return;
    DropAttack();
    Enter(STUN_INITIAL);
    ScreenColor(false);
    PlaceAt(position, position);
}

// The two positions and the facing that come with the call are ignored; the rest goes on to
// HearHit.
void HardOkkoController::RPCHardOkkoReceiveHit(Vector2, Vector3, float currentLife, float currentStun,
                                               int badPlayerId, Vector3 damageOrigin, bool,
                                               bool forceHitSuccess, const AttackConfigurations& config,
                                               Vector2 hitSparkPosi) {
    HearHit(currentLife, currentStun, badPlayerId, damageOrigin, forceHitSuccess, config, hitSparkPosi);
}

// What the last owner was about to decide will never come.
void HardOkkoController::ChangeOwner() {
    if (!GetPlayerIsOwner() || !IsFighting()) return;
    if (IsIn(RECOVERY)) return MakeAreaAttack(Act::ATTACK_AREA_FROM_RECOVERY);
    // Only an idle pause with nothing chosen is cut short. After a flood (barrels at -1) that
    // holds only if the count of hits has come down to 0; with 2 still to go, nothing is changed
    // here.
    if (!IsIn(IDLE) || !Does(Act::NONE) || (i_currentBarrels < 0 && i_currentHitsToStun != 0)) return;
    // 0 makes the next decision due at once, whereas NOTHING_PENDING (-1) would leave him without
    // one.
    timers.f_currentBossActionTime = 0;
    if (i_currentBarrels < 0) i_currentHitsToStun = Tuning().i_maxHitsToStun;
}

// ---- Records

HardOkkoVO HardOkkoController::GetHardOkkoVO() const {
    // The values are given by position: first the timers as the base, then the fields in the order
    // in which HardOkkoVO declares them. A field moved there has to move here too.
    HardOkkoVO vo{timers,        GetPlayerState(),       GetCurrentAction(), i_currentHitsToStun,
                  f_currentLife, GetTransformPosition(), v2_currentSpeed,    v2_groundReference};
    // The record has five places. With three barrels the last two stay all zero, which reads as
    // lying in the tub.
    for (size_t i = 0; i < std::min(list_explosiveBarrels.size(), vo.v3_barrels.size()); ++i)
        if (const ExplosiveBarrel* barrel = list_explosiveBarrels[i].Get())
            vo.v3_barrels[i] = {barrel->GetTarget(), barrel->GetActiveBarrel() ? 1.f : 0.f};
    return vo;
}

void HardOkkoController::FillFromHardOkkoVO(const HardOkkoVO& vo) {
    if (IsDying()) return;
    // This has to come before the timers are overwritten, since FollowState still weighs the pain
    // clock of this machine against the record.
    FollowState(vo);
    f_currentLife = vo.f_currentLife;
    i_currentHitsToStun = vo.i_currentHitsToStun;
    // Of the two recovery clocks the longer one wins: with 0.8 left here and 0.5 in the record,
    // 0.8 stays, so a blow already felt here isn't cut short. The action clock is simply taken
    // over.
    timers = {vo.f_currentBossActionTime,
              std::max(vo.f_currentTimeToRecoveryFromStun, timers.f_currentTimeToRecoveryFromStun),
              std::max(vo.f_currentTimeToRecoveryFromDamage, timers.f_currentTimeToRecoveryFromDamage)};
    FollowBarrels(vo);
}

void HardOkkoController::FollowState(const HardOkkoVO& vo) {
    const bool isStunned = vo.f_currentTimeToRecoveryFromStun > 0;
    const bool isInPain = IsIn(RECEIVE_DAMAGE) && timers.f_currentTimeToRecoveryFromDamage > 0;
    if (vo.i_playerState == WALK && IsIn(IDLE)) Enter(WALK);
    if (vo.i_currentAction == Act::BATHING) {
        DropAttack();
        // ATTACK can't stand once the attack is dropped, so it becomes IDLE; in other states just
        // the action changes.
        Enter(IsIn(ATTACK) ? IDLE : GetPlayerState(), Act::BATHING);
    }
    if (vo.i_playerState == RECEIVE_DAMAGE && vo.f_currentTimeToRecoveryFromDamage > 0) {
        if (!IsIn(RECEIVE_DAMAGE))
            Flinch(vo.f_currentTimeToRecoveryFromDamage, isStunned ? list_hit : list_hitWithGlasses);
    } else if (vo.i_playerState == STUN && isStunned && !isInPain && !IsIn(STUN_INITIAL)) {
        // Reached only when the local flinch has run out and STUN_INITIAL is over, so that the
        // record cuts neither short.
        DropAttack();
        Enter(STUN);
    }
}

void HardOkkoController::FollowBarrels(const HardOkkoVO& vo) {
    // Entries are matched to barrels by landing place, not by index, as this copy may have thrown
    // another barrel at the same spot. Each match leaves the list, and what remains at the end was
    // claimed by no entry.
    list_voTest.clear();
    for (const Ref<ExplosiveBarrel>& barrel : list_explosiveBarrels)
        if (barrel) list_voTest.push_back(barrel.Get());
    for (const Vector3& entry : vo.v3_barrels)
        if (entry.z == 1) FollowBarrel(entry);
    for (ExplosiveBarrel* unclaimed : list_voTest)
        if (unclaimed->GetBarrelState() == ExplosiveBarrel::BARREL_STATE::STAY) TakeBarrel(unclaimed);
}

void HardOkkoController::FollowBarrel(Vector2 landing) {
    auto barrel = std::ranges::find_if(list_voTest, [&](auto* each) { return each->InTarget(landing); });
    if (barrel == list_voTest.end()) {
        // No barrel here is bound for that place. Nothing is thrown if the landing isn't chosen
        // yet or if a barrel has already burst there, or else the same throw would be seen twice.
        const bool isOverHere = std::ranges::any_of(
            list_explosiveBarrels, [&](const auto& each) { return each && each->HasBurstAt(landing); });
        if (landing == Vector2{} || isOverHere) return;
        barrel = std::ranges::find(list_voTest, false, &ExplosiveBarrel::CheckInAttack);
        if (barrel == list_voTest.end()) return;
        (*barrel)->ForceAttack(landing);
    }
    // Once claimed, a barrel can't answer for a second entry with the same landing.
    list_voTest.erase(barrel);
}
