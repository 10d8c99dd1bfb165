// How Captain Suds cruises, throws, takes blows and dies, and what becomes of the picture's colour.
#include "bosses/hardokko/ExplosiveBarrel.h"
#include "bosses/hardokko/HardOkkoAnimation.h"
#include "bosses/hardokko/HardOkkoController.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/walk/CollisionMap.h"
#include "engine/math/Random.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"

// Null when the animation is absent or of another type, so callers have to check it.
HardOkkoAnimation* HardOkkoController::GetOwnAnimation() const {
    return dynamic_cast<HardOkkoAnimation*>(GetAnimation());
}

// Names that aren't handled here go on to the base, and so do the sound names after their clip has
// been played. "CreateEnergyBall" releases a barrel at each "P_BULLET" point, so one step can
// throw several.
void HardOkkoController::RunCommand(std::string_view name, const SheetClip::Step& step) {
    PlayClipCommand(name, {{"ClipAreaAttack", BOSS_SFX::AREA_ATTACK},
                           {"ClipBarrelThrown", BOSS_SFX::BARREL_THROWN},
                           {"ClipDeath", BOSS_SFX::DEATH},
                           {"ClipBathComplete", BOSS_SFX::BATH_COMPLETE},
                           {"ClipSpin", BOSS_SFX::SPIN},
                           {"ClipWarCry", BOSS_SFX::WAR_CRY}});
    if (name == "MakeColor" || name == "MakeBlackWhite")
        ScreenColor(name == "MakeColor");
    else if (name == "CreateEnergyBall")
        boxes.ForEachPoint("P_BULLET", [this](Vector2 place) { ReleaseBarrel(place); });
    else
        StageBoss::RunCommand(name, step);
}

// ---- Cruising

void HardOkkoController::SelectNewSpots(bool setSpots) {
    // On a machine that isn't the owner a request for a new course does nothing; there he stays
    // until a course is set for him.
    if (setSpots && !GetPlayerIsOwner()) return;
    if (setSpots) {
        DrawCourse();
        // Called while the list is still whole, because HeadForNextSpot takes the first spot out
        // of it.
        RPCSendHardOkkoStartWalk();
    }
    HeadForNextSpot();
}

// Never to the spot where he is.
void HardOkkoController::DrawCourse() {
    constexpr uint64_t SEED_STEP = 137;
    int legs = Between(Tuning().i_minSpots, Tuning().i_maxSpots);
    list_spotsSequence.clear();
    // b_firstAttack is false until a course has been drawn, and again after Reset. That course
    // opens with go_startSpot, which uses up one of the legs: of 3 legs, 2 are left to draw.
    if (!b_firstAttack && go_startSpot) {
        list_spotsSequence.push_back(go_startSpot);
        --legs;
    }
    b_firstAttack = true;
    for (const SceneObject* previous = go_targetPosition.Get(); legs > 0 && !list_spots.empty(); --legs) {
        Random::Seed(Random::CurrentSeed() + SEED_STEP);
        size_t drawn = size_t(Random::Range(0, int(list_spots.size())));
        // Moves on to the neighbour in the list, with the last followed by the first: of 4 spots,
        // a drawn 3 where he already is becomes (3 + 1) % 4 = 0.
        if (list_spots[drawn].Get() == previous) drawn = (drawn + 1) % list_spots.size();
        previous = list_spots[drawn].Get();
        if (previous) list_spotsSequence.push_back(list_spots[drawn]);
    }
}

void HardOkkoController::HeadForNextSpot() {
    constexpr float LONGEST_LEG = 5;  // seconds; then he is there, whatever is in the way
    if (list_spotsSequence.empty()) return;
    go_targetPosition = list_spotsSequence.front();
    list_spotsSequence.erase(list_spotsSequence.begin());
    f_currentSpotTimeOut = LONGEST_LEG;
    if (!go_targetPosition) return;
    // Kept from the start of the leg, so that MovimentationProcessor can tell on which side of the
    // spot he set out.
    heading_ = Vector2(go_targetPosition->Position()) - GetTransformPosition();
    // On a leg straight up or down he keeps the side he faced.
    if (heading_.x != 0) b_right = heading_.x > 0;
}

void HardOkkoController::MovimentationProcessor() {
    if (!IsIn(WALK) || b_attackInAction) return;
    // This is how a cruise begins after BeginBattle or Reset, when there is no spot yet.
    if (!go_targetPosition) return SelectNewSpots(/*setSpots=*/true);
    attackInfo_currentAttack = attackInfo_starAttack;
    const Vector2 spot = go_targetPosition->Position();
    const Vector2 way = spot - GetTransformPosition();
    const float step = Tuning().f_velocity * GetFrameTime();
    // The last step ends on the spot: with 2 left and a step of 3 he goes 2. This also keeps a way
    // of length 0 out of the division.
    const Vector2 place = CalculateValidPoint(
        way.Length() <= step ? spot : GetTransformPosition() + way * (step / way.Length()));
    PlaceAt(place, place);
    // An axis is done when he has reached or passed the spot on it. Setting out with an x heading
    // of 8, 1 left gives 8 and he goes on; 1 too far gives -8 and the axis is cleared. Judging the
    // axes apart lets him arrive although the collision map has pushed him off the straight line.
    if ((spot.x - place.x) * heading_.x <= 0) heading_.x = 0;
    if ((spot.y - place.y) * heading_.y <= 0) heading_.y = 0;
    // The countdown stands first so that it runs in each frame of the leg, whatever the heading.
    if (!CountDown(f_currentSpotTimeOut) && heading_ != Vector2{}) return;

    // Put on the spot without asking the collision map, so that the next leg starts from there
    // even when the time has run out on the way.
    PlaceAt(spot, spot);
    if (list_spotsSequence.empty())
        Arrive();
    else
        SelectNewSpots(/*setSpots=*/false);
}

Vector2 HardOkkoController::CalculateValidPoint(Vector2 point) {
    // The box follows his x with 1000 to either side, so in effect it limits just the y, to
    // between 5 and 90.
    constexpr float LOWER_LIMIT = 5, UPPER_LIMIT = 90, FAR_AWAY = 1000;
    const StageController* stage = GetStageController();
    if (!stage || !stage->map_collision) return point;
    const float x = GetTransformPosition().x;
    return stage->map_collision
        ->GetValidPoint(point, AABBObject({x - FAR_AWAY, LOWER_LIMIT}, {x + FAR_AWAY, UPPER_LIMIT}))
        .v2_point;
}

// ---- His barrels

ExplosiveBarrel* HardOkkoController::ThrownBarrel() {
    // A barrel counts as free once DisableBarrel has run. When all are out the result is null, and
    // the throw goes through without a barrel.
    const auto free = std::ranges::find_if(list_explosiveBarrels, [](const Ref<ExplosiveBarrel>& each) {
        return each && !each->GetActiveBarrel();
    });
    if (free == list_explosiveBarrels.end() || !GetStageController()) return nullptr;
    (*free)->SetTarget(GetStageController()->GetRandomTarget(), collider_playerBarrelArea.Get(),
                       collider_bigBarrelArea.Get());
    return free->Get();
}

void HardOkkoController::ReleaseBarrel(Vector2 place) {
    // BeginDeath has gathered the barrels by then, and a late clip event must not send one up
    // again.
    ExplosiveBarrel* barrel = IsDying() ? nullptr : ThrownBarrel();
    if (!barrel) return;
    // All this has to be set before EnableBarrel, which shows the barrel at once and sorts it by
    // its ground point.
    barrel->v2_groundReference = v2_groundReference;
    barrel->SetTransformPosition(place);
    barrel->ForceOrientation(b_right);
    barrel->SetHardOkkoController(this);
    barrel->EnableBarrel();
}

void HardOkkoController::TakeBarrel(ExplosiveBarrel* barrel) {
    if (!barrel) return;
    // Also called for barrels that are already in the tub, on Reset and on death; they just end up
    // where they were.
    barrel->DisableBarrel();
    barrel->Host().SetParent(&Host());
    barrel->Host().SetLocalPosition({});
}

void HardOkkoController::TakeAllBarrels() {
    for (const Ref<ExplosiveBarrel>& barrel : list_explosiveBarrels) TakeBarrel(barrel.Get());
}

// ---- Being struck

bool HardOkkoController::GenericHitConfirmation(const AttackInfo& attack, bool friendlyFire, bool isEnemy,
                                                Vector2 otherGroundReference) {
    return !IsIn(BATHING_FULL) &&
           StageBoss::GenericHitConfirmation(attack, friendlyFire, isEnemy, otherGroundReference);
}

float HardOkkoController::DamageFactor() const {
    // His area attacks can't be hurt through, whereas a volley can.
    if (IsIn(ATTACK) && !Does(Act::ATTACK_BARRELS)) return 0;
    // Pain inside a stun leaves the stun time running, so a time above 0 tells it from the pain of
    // a broken volley.
    const bool isOpen =
        IsIn(STUN, BATHING_PREPARING) || (IsIn(RECEIVE_DAMAGE) && timers.f_currentTimeToRecoveryFromStun > 0);
    return isOpen ? Tuning().f_damageFactor : Tuning().f_damageFactorOutOfStun;
}

bool HardOkkoController::TakeBlow(const Blow& blow) {
    PlayReceiveHitSound();
    // Has to come before the state changes below, since DamageFactor reads the state. A blow in
    // BATHING_PREPARING counts with the open factor; after Enter(STUN_INITIAL) it would count with
    // the other.
    LoseLife(blow, DamageFactor());
    const bool isStunned = IsIn(STUN, RECEIVE_DAMAGE) && timers.f_currentTimeToRecoveryFromStun > 0;
    // In a stun or a volley he flinches, in IDLE he strikes back with an area attack, and while
    // preparing his bath he is stunned. In other states he just loses life.
    if (isStunned || Does(Act::ATTACK_BARRELS)) {
        if (!isStunned) BreakVolley();
        TurnTowards(blow.origin);
        Flinch(blow.configuration.f_timeToRecoveryFromDamage, isStunned ? list_hit : list_hitWithGlasses);
    } else if (IsIn(IDLE)) {
        MakeAreaAttack(Act::ATTACK_AREA_FROM_BARRELS);
    } else if (IsIn(BATHING_PREPARING)) {
        Enter(STUN_INITIAL);
        Tell("RPCHardOkkoStunStart", GetTransformPosition());
    }
    TellHit("RPCHardOkkoReceiveHit", blow, b_right, blow.forced);
    return true;
}

// A volley costs him one hit however many blows land in it, because StartVolley alone clears
// b_validHitForStun. From 3, three broken volleys lead to 0, and Arrive then chooses the bath. The
// owner does the counting, while the barrels left are dropped on whichever machine runs this.
void HardOkkoController::BreakVolley() {
    i_currentBarrels = 0;
    if (!GetPlayerIsOwner() || b_validHitForStun) return;
    b_validHitForStun = true;
    --i_currentHitsToStun;
}

void HardOkkoController::Flinch(float seconds, const std::vector<std::string>& clips) {
    DropAttack();
    timers.f_currentTimeToRecoveryFromDamage = seconds;
    Enter(RECEIVE_DAMAGE);
    // Played after Enter, as ShowState picks no clip for RECEIVE_DAMAGE and leaves this one
    // running.
    if (HardOkkoAnimation* animation = GetOwnAnimation(); animation && !clips.empty())
        animation->PlayPain(Random::OneOf(clips));
}

// ---- What is seen and heard of a stun

void HardOkkoController::ShowDaze() {
    const bool isDazed = IsIn(STUN) || timers.f_currentTimeToRecoveryFromStun > 0;
    // Acts on a change alone; without this the looping sound would be started anew in each frame
    // of the stun.
    if (isDazed == isDazed_) return;
    isDazed_ = isDazed;
    if (HardOkkoAnimation* animation = GetOwnAnimation()) animation->EnableStarsParticle(isDazed);
    if (isDazed)
        PlayAudio(BOSS_SFX::STUN, VOICE, /*loop=*/true);
    else
        sounds.StopAudio(VOICE);
}

// The world stays grey through his rage, until he has had his bath.
void HardOkkoController::FollowStateWithColor() {
    // RECEIVE_DAMAGE, ATTACK and RECOVERY are in neither list, so the picture keeps the colour it
    // had.
    if (IsIn(STUN_INITIAL, STUN))
        ScreenColor(false);
    else if (IsIn(IDLE, WALK, BATHING_FULL, DEAD_TIME))
        ScreenColor(true);
}

void HardOkkoController::ScreenColor(bool makeColor) {
    if (makeColor == b_colorScreen) return;
    const StageReferences* references = StageReferences::Main();
    Camera* lens = references ? references->camera_stageCamera.Get() : nullptr;
    if (!lens || (!makeColor && lens->colorfulness <= 0)) return;  // it is grey for some other reason
    // Set once a camera has been found. Until then FollowStateWithColor asks again in the next
    // frame.
    b_colorScreen = makeColor;
    // Two fades running at once would pull the same camera both ways.
    StopRoutine(colorFade_);
    colorFade_ = StartRoutine(FadeColor(lens, makeColor ? 1 : 0));
}

Routine HardOkkoController::FadeColor(Ref<Camera> lens, float goal) {
    if (lens->colorfulness == goal) co_return;
    // The camera may be gone after a wait, so the loop asks for it again each time round. With an
    // f_pbTime of 0 the loop is skipped and the colour changes at once.
    for (float time = 0; lens && time < f_pbTime;) {
        if (!b_stopUpdateProcessor && !StageController::IsWorldStill()) {
            // Runs from the opposite end to the goal: with f_pbTime 2 and goal 0, half a second in
            // gives Lerp(1, 0, 0.25) = 0.75.
            lens->colorfulness = Lerp(1 - goal, goal, time / f_pbTime);
            time += GetFrameTime();
        }
        co_await NextFrame{};
    }
    // The last step of the loop falls short of the goal, and the comparison at the top needs the
    // exact value.
    if (lens) lens->colorfulness = goal;
}

// ---- Dying

void HardOkkoController::BeginDeath() {
    // With the stun time at 0 and the state no longer STUN, the next ShowDaze takes away the stars
    // and stops the looping sound.
    timers = {};
    Enter(DEAD_TIME);
    TakeAllBarrels();
    TellAsOwner("RPCHardOkkoDeath", v2_groundReference, GetTransformPosition());
}

void HardOkkoController::EndDeath() {
    if (HardOkkoAnimation* animation = GetOwnAnimation()) animation->EnableDeathParticle(true);
}
