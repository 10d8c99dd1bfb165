// How Volto-9 keeps his distance, by floating and by teleports.
#include "bosses/cybervelmo/CyberVelmoController.h"
#include "core/fighter/NormalPlayerController.h"
#include "stage/StageController.h"

// ---- Floating

void CyberVelmoController::MovimentationProcessor() {
    HoldStick();
    // Unless he is free his speed is zero, so a stick still held can't carry him through an attack
    // or a teleport.
    v2_currentSpeed = IsFree() ? SpeedByStick(Tuning().v2_walkingSpeed) : Vector2{};
    if (IsFree()) Enter(v2_currentSpeed == Vector2{} ? IDLE : WALK);
    ApplySpeed();
    FaceWhereHeGoes();
}

// He also stands while a decision is on its way, for a shot begins where it was decided.
void CyberVelmoController::InputProcessor() {
    input_boss->ResetAll();
    const bool isInSeries = f_currentTimeBetweenWaves > 0 || f_currentTimeBetweenNormalShots > 0;
    if (!IsFree() || isInSeries || IsDeciding() || !FollowTarget()) return;

    const Vector2 place = controller_target->v2_groundReference, way = place - v2_groundReference;
    // Cornered means that the player is near in both directions and the way he flees has come to
    // its end.
    const bool isCornered = std::abs(way.x) < Tuning().f_proximitTeleportingDistance &&
                            std::abs(way.y) < f_laneMargin && IsAtLimit(b_goRight, v2_groundReference.x);
    if (isCornered || i_currentChangeSidesInEscape > Tuning().i_maxChangeSidesInEscape) {
        // He lands on the other side of the player: if he fled to the right, the side is false and
        // the point lies to the left of where the player stood.
        DecideTeleport(Act::TELEPORTING_ESCAPE, place, !b_goRight);
        controller_target = nullptr;
    } else {
        KeepDistance(std::abs(way.x));
    }
    // With no step to the side he looks at the player, who is on the side he doesn't flee to.
    if (input_boss->HeldDirection().x == 0) b_right = !b_goRight;
    constexpr float IN_LANE = 1;  // once he follows, he does it to the end
    // With an f_laneMargin of 10, a gap of 8 leaves him standing if he stood, but if he is already
    // moving up or down he goes on until the gap is 1 or less.
    const float margin = v2_currentSpeed.y != 0 ? IN_LANE : f_laneMargin;
    input_boss->GetDummyInput().UpDown(way.y > margin);
    input_boss->GetDummyInput().DownDown(way.y < -margin);
}

// Counts how often it passes him. False when nobody stands.
bool CyberVelmoController::FollowTarget() {
    if (controller_target && controller_target->IsIn(::PLAYER_STATE::STUN, ::PLAYER_STATE::DEAD_TIME))
        controller_target = nullptr;
    // A new target sets the side to flee to without counting as a change of sides, which only the
    // same target can cause by getting past him.
    const bool isNew = !controller_target || !controller_target->Host().IsActive();
    if (isNew) {
        b_maxDistanceAchieved = false;
        controller_target =
            GetStageController() ? GetStageController()->GetValidClosestPlayer(v2_groundReference) : nullptr;
        if (!controller_target) return false;
    }
    const float way = controller_target->v2_groundReference.x - v2_groundReference.x;
    if (isNew) {
        b_goRight = way <= 0;
    } else if (b_goRight ? way > 0 : way < 0) {
        b_goRight = !b_goRight;
        ++i_currentChangeSidesInEscape;
    }
    return true;
}

// Two bounds keep him from trembling at one distance. With 100 and 200 he flees until he is 200
// away, then rests until the player is nearer than 100. At the end of the hall he stands.
void CyberVelmoController::KeepDistance(float distance) {
    if (b_maxDistanceAchieved)
        b_maxDistanceAchieved = distance >= f_minXDistance;
    else if (distance >= f_maxXDistance)
        b_maxDistanceAchieved = true;
    else if (!IsAtLimit(b_goRight, v2_groundReference.x))
        input_boss->GetDummyInput().HoldSideways(b_goRight);
}

// A limit that isn't set is never reached, so on that side every place counts as within the
// limits.
bool CyberVelmoController::IsAtLimit(bool right, float x) const {
    if (right) return go_upperRightLimit && x >= go_upperRightLimit->Position().x;
    return go_lowerLeftLimit && x <= go_lowerLeftLimit->Position().x;
}

bool CyberVelmoController::IsWithinLimits(float x) const {
    return !IsAtLimit(/*right=*/false, x) && !IsAtLimit(/*right=*/true, x);
}

Vector2 CyberVelmoController::PlaceOf(const Ref<SceneObject>& spot, Vector2 otherwise) {
    return spot ? Vector2(spot->Position()) : otherwise;
}

// ---- Teleports

bool CyberVelmoController::DecideTeleport(Act kind, Vector2 point, bool side, int light, int waveCount) {
    return Decide("RPCCyberVelmoTeleporting", int(kind), ViewIdOf(nullptr), point, side, light, waveCount);
}

// Begins a teleport, also the second try after a missed landing. The check of the kind relies on
// the order of the enum: the teleports must stay together, with the escape first and the inverted
// controls last.
bool CyberVelmoController::Teleporting(Act kind, PlayerController* target, Vector2 point, bool side) {
    if (kind < Act::TELEPORTING_ESCAPE || kind > Act::TELEPORTING_INVERT_CONTROLS || IsIn(DEAD_TIME))
        return false;
    // A dying boss accepts only TELEPORTING_DEAD, and that kind is refused to a living one.
    // Reeling forbids the others.
    if (IsDying() != (kind == Act::TELEPORTING_DEAD) || (IsReeling() && !IsDying())) return false;
    // Recovery times and the waits within a series end here, so that they don't run on into the
    // teleport.
    timers.f_currentTimeToRecoveryFromStun = timers.f_currentTimeToRecoveryFromDamage = 0;
    f_currentTimeBetweenWaves = f_currentTimeBetweenNormalShots = 0;
    DropAttack();
    controller_teleportingTarget = target;
    v2_teleportingTarget = point;
    b_teleportingSide = side;
    return Enter(TELEPORTING_START, kind);
}

// The side says where he lands as seen from the base: with the base at 300 and a distance of 120,
// left gives 180 and right gives 420. A target given here goes before the default position.
Vector2 CyberVelmoController::CalculateTeleportingPoint(const PlayerController* target,
                                                        Vector2 defaultPosition, bool rightSide,
                                                        bool attack) const {
    const Vector2 base = target ? target->v2_groundReference : defaultPosition;
    if (!HasSetup()) return base;
    const float distance =
        attack ? Tuning().f_attackTeleportingDistance : Tuning().f_escapeTeleportingDistance;
    return base + Vector2{rightSide ? distance : -distance, 0};
}

void CyberVelmoController::TeleportProcessor() {
    CountDown(f_timeAheadOfOwner);
    if (!IsTeleporting() || !CountDown(f_timeToFinishTeleporting)) return;
    // Filled up before the step, so that the next half of the teleport has its full time and
    // doesn't end at once.
    f_timeToFinishTeleporting = LONGEST_TELEPORT;
    AdvanceTeleport();
}

// Moves the teleport on by one half: from the start he appears, and from the end he arrives if he
// stands within the limits. Otherwise the same kind begins again from the x of go_deadSpot, if
// there is one, and to the other side.
void CyberVelmoController::AdvanceTeleport() {
    i_currentChangeSidesInEscape = 0;
    if (IsIn(TELEPORTING_START)) return Appear();
    if (IsWithinLimits(v2_groundReference.x)) return Arrive();
    ++missedLandings_;
    Teleporting(GetCurrentAction(), nullptr,
                {PlaceOf(go_deadSpot, v2_teleportingTarget).x, v2_teleportingTarget.y}, !b_teleportingSide);
}

void CyberVelmoController::Appear() {
    constexpr int MOST_MISSES = 2;  // then the hall is too narrow for his distances
    Vector2 point = v2_teleportingTarget;
    // Only these two kinds keep a distance from the point; the others land right on it.
    if (Does(Act::TELEPORTING_ESCAPE, Act::TELEPORTING_SHOT))
        point = CalculateTeleportingPoint(controller_teleportingTarget.Get(), point, b_teleportingSide,
                                          Does(Act::TELEPORTING_SHOT));
    if (missedLandings_ >= MOST_MISSES) {
        // One unit inside, because standing on a limit already counts as outside. With limits at 0
        // and 100, a point at 130 becomes 99.
        if (go_lowerLeftLimit) point.x = std::max(point.x, go_lowerLeftLimit->Position().x + 1);
        if (go_upperRightLimit) point.x = std::min(point.x, go_upperRightLimit->Position().x - 1);
    }
    PlaceAt(point, point);
    // Having landed to the right of the point he looks left, back at it; in death he looks the
    // other way.
    b_right = Does(Act::TELEPORTING_DEAD) ? b_teleportingSide : !b_teleportingSide;
    // The action goes along, for Arrive chooses by it what follows.
    Enter(TELEPORTING_END, GetCurrentAction());
}

void CyberVelmoController::Arrive() {
    const CyberVelmoSetup& setup = Tuning();
    missedLandings_ = 0;
    // Each landing shortens the waits for all three attacks: with a debit of 0.5, a wait of 3
    // becomes 2.5.
    for (float* wait :
         {&timers.f_currentTimeToAuthorizeChargeAttack, &timers.f_currentTimeToAuthorizeWaveAttack,
          &timers.f_currentTimeToAuthorizeCommonAttack})
        *wait -= setup.f_timeDebitForEachTeleporting;

    // Read before Enter, which is given no action here. The attacks come after it, so that they
    // start from the new state.
    const Act kind = GetCurrentAction();
    Enter(kind == Act::TELEPORTING_DEAD ? DEAD_TIME : kind == Act::TELEPORTING_CHARGE ? CHARGE : IDLE);
    if (kind == Act::TELEPORTING_SHOT) MakeAttack(Act::ATTACK_SIMPLE, b_right);
    if (kind == Act::TELEPORTING_INVERT_CONTROLS) MakeAttack(Act::ATTACK_INVERT_CONTROLS, b_right);
    // With both bounds at zero there are no waves to fire, and he stays idle.
    if (kind == Act::TELEPORTING_WAVE && (setup.i_minWaveShots > 0 || setup.i_maxWaveShots > 0))
        MakeAttack(Act::ATTACK_WAVE, b_right);
}
