// How Tigro moves, lets go of Pip, takes blows and dies.
#include "bosses/espirro/EspirroAnimation.h"
#include "bosses/espirro/EspirroBoxes.h"
#include "bosses/espirro/EspirroController.h"
#include "bosses/espirro/GasporinhoController.h"
#include "engine/math/Random.h"
#include "stage/scenery/AuthorizeAnimation.h"

void EspirroController::AdjustCollidersAndPivos() {
    KeepInFront({&aabb_throwArea});
    if (go_cryTarget) KeepInFront(*go_cryTarget);
    StageBoss::AdjustCollidersAndPivos();
}

void EspirroController::RunCommand(std::string_view name, const SheetClip::Step& step) {
    // A clip goes on for a moment after what began it was broken off.
    if (name == "ThrowGasporinho" && b_attackInAction) LetGoOfPip(/*isThrow=*/true);
    // Asks for no attack in action, since the drop belongs to the state DROP_GASPORINHO, which
    // follows a blow or his death.
    if (name == "DropGasporinho") LetGoOfPip(/*isThrow=*/false);
    if (name == "GetGasporinho" && !IsDying()) GetGasporinho();
    if (name == "Clone" && IsIn(CLONE)) Clone(/*forceFirst=*/false, /*forceSecond=*/false);
    // TotterBack moves him only between these two commands, so the clip decides when he steps.
    if (name == "MakeMoveInDeath") b_moveInDeath = true;
    if (name == "StopMoveInDeath") b_moveInDeath = false;
    if (auto* animation = Get<EspirroAnimation>(); animation && name == "Falling") {
        animation->ShowShadow(false);
        animation->ForceBackGround();
    }
    PlayClipCommand(name, {{"ClipAreaAttack", BOSS_SFX::AREA_ATTACK},
                           {"ClipClaw", BOSS_SFX::CLAW},
                           {"ClipClone", BOSS_SFX::CLONE},
                           {"ClipDeath", BOSS_SFX::DEATH},
                           {"ClipCry", BOSS_SFX::CRY},
                           {"ClipAffection", BOSS_SFX::AFFECTION},
                           {"ClipThrown", BOSS_SFX::THROWN},
                           {"ClipFire", BOSS_SFX::FIRE},
                           {"ClipClimb", BOSS_SFX::CLIMB}});
    WalkingBoss::RunCommand(name, step);
}

// ---- Pip

void EspirroController::GetGasporinho() {
    if (controller_gasporinho)
        controller_gasporinho->GetGasporinho(go_myContent ? go_myContent.Get() : &Host());
    b_withGasporinho = true;
}

// Does nothing unless Pip is with him and the frame has a P_BULLET. As b_withGasporinho is cleared
// at the end, a repeated command can't let go of him twice.
void EspirroController::LetGoOfPip(bool isThrow) {
    Vector2 from;
    if (!b_withGasporinho || !controller_gasporinho || !boxes.FindPoint("P_BULLET", from)) return;
    const EspirroSetup& setup = Tuning();
    if (isThrow) {
        controller_gasporinho->ThrowGasporinho(from, v2_groundReference, b_right, setup.f_noGravityTime,
                                               setup.f_throwForce, setup.f_throwMinForce, setup.f_throwDrag);
    } else {
        controller_gasporinho->DropGasporinho(from, v2_groundReference, !b_right);
        // Only a drop draws for the stun: with a chance of 0.3, a draw of 0.25 brings it and 0.5
        // doesn't.
        b_makeStun = Random::Value() <= setup.f_stunChance;
    }
    b_withGasporinho = false;
    enum_currentSpot = ACTION_SPOT::NONE;
    timers.f_currentTimeToSearchGasporinho = setup.f_stayTimeToSearchGasporinho;
}

// ---- Moving

void EspirroController::MovimentationProcessor() {
    if (!HasSpots()) return;
    if (b_withGasporinho) HoldStick();
    // Starts from zero, so he stands in every state that sets no speed below.
    v2_currentSpeed = {};
    if (IsIn(DEATH_WALK)) {
        TotterBack();
    } else if (IsIn(SEARCH)) {
        RunToPip();
    } else if (IsIn(IDLE, WALK) && b_withGasporinho) {
        v2_currentSpeed = SpeedByStick(Tuning().v2_walkingVelocity);
        Enter(v2_currentSpeed == Vector2{} ? IDLE : WALK);
    }
    ApplySpeed();
    // In DEATH_WALK TotterBack turns him itself, and Face would only get in its way.
    if (!IsIn(SEARCH, DEATH_WALK, DEATH_FALLING)) Face();
}

// In a spot he looks inwards, to the left from the right one and to the right from the left one,
// unless an attack is in action.
void EspirroController::Face() {
    if (IsOneOf(enum_currentSpot, ACTION_SPOT::IN_SPOT_RIGHT, ACTION_SPOT::IN_SPOT_LEFT) && !b_attackInAction)
        b_right = enum_currentSpot == ACTION_SPOT::IN_SPOT_LEFT;
    else if (IsIn(IDLE, WALK))
        FaceWhereHeGoes();
}

// ---- Being struck

std::optional<bool> EspirroController::ReceiveHitOnBox(TriggerBox* strikingBox, PlayerColliderInfo& struckBox,
                                                       PlayerController& hitMe, const Attack& attack,
                                                       Vector3 damageOrigin, bool byProjectile) {
    const auto* box = dynamic_cast<const EspirroColliderInfo*>(&struckBox);
    // Blows by hand on Pip's box are sorted here: from the ground they have no result, and offline
    // a jump attack goes to SpecialReceiveHit. Projectiles and the rest take the ordinary way.
    if (box && box->b_gasporinho && !byProjectile) {
        if (!hitMe.b_inAir) return std::nullopt;  // an uppercut has hit his belly already
        if (!GameState::isOnline && attack->IsJumpAttack())
            return SpecialReceiveHit(strikingBox, box->collider_boxCollider.Get(), &hitMe, attack,
                                     damageOrigin);
    }
    return BossOf::ReceiveHitOnBox(strikingBox, struckBox, hitMe, attack, damageOrigin, byProjectile);
}

bool EspirroController::SpecialReceiveHit(TriggerBox* myCollider, TriggerBox* otherCollider,
                                          PlayerController* hitMe, const Attack& attack,
                                          Vector3 damageOrigin) {
    if (!attack || attack->list_configurations.empty() || !IsFighting()) return false;
    const Vector2 spark =
        ShowHitSpark(myCollider, otherCollider, hitMe ? hitMe->GetStrikingSprite() : nullptr);
    // The spark shows on each touch, but while he still reels from the last blow nothing more is
    // counted.
    if (IsIn(RECEIVE_DAMAGE)) return true;

    DropAttack();
    TurnTowards(damageOrigin);
    if (GetAnimation()) GetAnimation()->PlayAttack(str_hit);
    timers.f_currentTimeToRecoveryFromDamage = Tuning().f_timeToRecoveryFromDamage;
    // A ghost loses no life, yet its count of hits goes down like his.
    if (!b_isGhost)
        LoseLife({hitMe, *attack, *attack->GetAttackConfigurations(), damageOrigin, /*forced=*/false,
                  /*isReplay=*/false, spark},
                 Tuning().f_damageFactorOutOfStun);
    enum_currentSpot = ACTION_SPOT::NONE;
    // Starting at 3, two blows lead to RECEIVE_DAMAGE and the third, which reaches 0, makes him
    // drop Pip. The count never falls below 0.
    i_currentHitsToStun = std::max(i_currentHitsToStun - 1, 0);
    return Enter(i_currentHitsToStun > 0 ? RECEIVE_DAMAGE : DROP_GASPORINHO);
}

// No ordinary blow staggers him.
bool EspirroController::TakeBlow(const Blow& blow) {
    // A blow reaches him without changing his state here. He loses life by a factor that depends
    // on the stun, and none in CLONE; for a ghost it only matters whether the blow would kill it.
    const bool killsGhost = b_isGhost && DiesOfBlow(blow);
    if (!b_isGhost && !IsIn(CLONE))
        LoseLife(blow, IsIn(STUN) ? Tuning().f_damageFactor : Tuning().f_damageFactorOutOfStun);
    if (IsIn(STUN)) {
        PlayReceiveHitSound();
        // Once set it stays set. Any blow during the stun counts for him, but for a ghost only a
        // deadly one.
        b_hitInStun |= !b_isGhost || killsGhost;
    }
    b_killGhost = false;
    TellHit("RPCEspirroReceiveHit", blow, b_right, blow.forced, killsGhost);
    return true;
}

// ---- Dying: he totters backwards off the pier

void EspirroController::BeginDeath() {
    timers = {};
    // Kept because WayToOpenWater needs the place where he died, not the one he has reached since.
    if (GetPlayerIsOwner()) diesAt_ = v2_groundReference.x;
    if (b_withGasporinho) i_currentHitsToStun = 0;
    // With Pip he starts with the drop, whose clip lets go of Pip, instead of walking off with
    // him.
    Enter(b_withGasporinho ? DROP_GASPORINHO : DEATH_WALK);
    PlayAudio(BOSS_SFX::DEATH, VOICE);
    DropControl();
    SendGhostsAway();
    TellAsOwner("RPCEspirroDeath");
}

// What stands in the middle of the pier's edge would hide his fall.
float EspirroController::WayToOpenWater() const {
    if (!aabb_areaTigers) return 0;
    const AABBObject& middle = aabb_areaTigers->aabb_myObject;
    const float left = middle.v2_lowerLeftPoint.x, right = middle.v2_upperRightPoint.x;
    const float x = v2_groundReference.x;
    return x <= left || x >= right ? 0.f : diesAt_ < (left + right) / 2 ? -1.f : 1.f;
}

void EspirroController::TotterBack() {
    const float aside = WayToOpenWater();
    // He faces away from where he goes, which makes the walk go backwards.
    if (aside != 0) b_right = aside < 0;
    // He falls only when he is both clear of the middle and far enough up; with either one lacking
    // he walks on.
    if (aside == 0 && v2_groundReference.y >= f_deathLimit)
        Enter(DEATH_FALLING);
    else if (b_moveInDeath)
        v2_currentSpeed = Vector2{2 * aside, 1} * f_deathVelocity;
}

void EspirroController::EndDeath() {
    constexpr float CRIES_ON = 3, CALMS_DOWN = 3;  // seconds
    if (go_deathParticle) {
        // Taken off him first, so that it no longer moves or disappears with him.
        go_deathParticle->SetParent(nullptr);
        go_deathParticle->SetTurned(!b_right);
        go_deathParticle->SetActive(true);
    }
    if (controller_gasporinho)
        controller_gasporinho->sounds.ChangeAudioVolume(EFFECTS, 0, CALMS_DOWN, CRIES_ON);
    // Undoes any earlier fade at once, or the splash that follows might not be heard.
    sounds.ChangeAudioVolume(EFFECTS, /*volume=*/1, /*fadeTime=*/0, /*startFadeDelay=*/0);
    PlayAudio(BOSS_SFX::WATER);
}

void EspirroController::DropControl() {
    SpriteAnimator* control = sprAnim_remoteControl.Get();
    if (!control || str_dropControl.empty()) return;
    // From here on it belongs to no one, so it stays where he died while he totters on.
    control->Host().SetParent(nullptr);
    control->SetPosition(GetTransformPosition());
    control->Host().SetTurned(!b_right);
    control->Host().SetActive(true);
    AuthorizeAnimation::TryPlay(control, str_dropControl, /*lockedAnimation=*/false);
}

// Takes back what DropControl did, but hangs the control beside him under his parent, hidden until
// it is dropped again.
void EspirroController::ResetControl() {
    if (!sprAnim_remoteControl) return;
    sprAnim_remoteControl->Host().SetParent(Host().Parent());
    sprAnim_remoteControl->Host().SetActive(false);
}
