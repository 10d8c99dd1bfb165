// How Gumbo moves, gives and takes blows, and dies.
#include "bosses/tatalmiro/Fish.h"
#include "bosses/tatalmiro/TatalmiroController.h"
#include "engine/object/World.h"
#include "stage/camera/StageReferences.h"

void TatalmiroController::AdjustCollidersAndPivos() {
    KeepInFront({&aabb_areaPunch, &aabb_areaRod, &aabb_areaCyclonic});
    StageBoss::AdjustCollidersAndPivos();
}

void TatalmiroController::RunCommand(std::string_view name, const SheetClip::Step& step) {
    // The throw ends here and is not handed on to WalkingBoss; the other commands go on through
    // the sounds to the base.
    if (name == "CreateEnergyBall") return MakeFish(/*isThrown=*/true);
    if (name == "DropFish") MakeFish(/*isThrown=*/false);
    // Between these two commands of the casting clip a blow stuns him, which TakeBlow reads.
    // DropAttack clears the flag too, so a cast that is cut short doesn't leave it open.
    if (name == "AuthorizeStunHit") b_getFishStunAuthorized = true;
    if (name == "DisableStunHit") b_getFishStunAuthorized = false;
    // AIMING repeats the same clip, so without the test of the state he would be heard climbing
    // while he hangs still.
    if (name == "ClipClimb" && IsIn(CLIMB)) PlayAudio(BOSS_SFX::CLIMB);
    PlayClipCommand(name, {{"ClipChestBeatingVoice", BOSS_SFX::CHEST_BEATING_VOICE},
                           {"ClipChestBeatingNoVoice", BOSS_SFX::CHEST_BEATING_NO_VOICE},
                           {"ClipFishDamage", BOSS_SFX::FISH_DAMAGE},
                           {"ClipExhausted", BOSS_SFX::EXHAUSTED},
                           {"ClipDeath", BOSS_SFX::DEATH},
                           {"ClipThrownFish", BOSS_SFX::THROWN_FISH},
                           {"ClipNuclearJump", BOSS_SFX::NUCLEAR_JUMP},
                           {"ClipExhaustedJump", BOSS_SFX::EXHAUSTED_JUMP},
                           {"ClipRecovery", BOSS_SFX::RECOVERY},
                           {"ClipPunch", BOSS_SFX::PUNCH},
                           {"ClipGetFish", BOSS_SFX::GET_FISH}});
    WalkingBoss::RunCommand(name, step);
}

void TatalmiroController::MakeFish(bool isThrown) {
    if (fish_fish.empty() || IsDying()) return;
    // One fish for each P_BULLET point of the boxes, and none where there is no such point.
    boxes.ForEachPoint("P_BULLET", [&](Vector2 place) {
        Fish* fish = World::Spawn(fish_fish, place).Get<Fish>();
        if (!fish) return;
        if (isThrown)
            fish->ThrownFish(this, place, Tuning().v2_fishForce);
        else
            fish->DropFish(this, place);
    });
}

// ---- Moving

void TatalmiroController::MovimentationProcessor() {
    if (b_stopMovimentationProcessor) return;
    // The owner walks to the tree from InputProcessor; a copy does it here.
    if (b_goToTree && !GetPlayerIsOwner())
        WalkToTree();
    else
        HoldStick();

    // Cleared in each frame, so in a state that no branch below names he stands still.
    v2_currentSpeed = {};
    // Climb comes before the test of b_inAir: he is in the air while he climbs, and the fall would
    // pull him down again. AIMING is kept out of the fall so that he hangs where he is.
    if (IsIn(CLIMB))
        Climb();
    else if (b_inAir && !IsIn(AIMING))
        v2_currentSpeed.y = Tuning().f_fallingVelocity;
    else if (Does(Act::ATTACK_CYCLONIC))
        Spin();
    else if (IsIn(IDLE, WALK))
        Walk();
    // Only a fall he chose ends in the landing attack. If he is stunned out of the tree he comes
    // down by the same speed but just reaches the floor.
    if (ApplySpeed() && IsIn(FALLING)) Land();
    FaceWhereHeGoes();
}

void TatalmiroController::Walk() {
    v2_currentSpeed = SpeedByStick(Tuning().v2_walkingSpeed * GetHaste());
    Enter(v2_currentSpeed == Vector2{} ? IDLE : WALK);
}

void TatalmiroController::StartSpin() {
    const Vector2 speed = Tuning().v2_cyclonicVelocity;
    // Cleared here as well as in CoolDown, which doesn't run on copies.
    b_authorizeCyclonicAttack = b_inWalkBack = false;
    f_currentCyclonicTime = Tuning().f_cyclonicTime;
    // The first speed is kept beside the current one because the slowing at the end is reckoned
    // from it.
    v2_currentCyclonicVelocity = v2_initialCyclonicVelocity = {b_right ? speed.x : -speed.x, speed.y};
}

void TatalmiroController::Spin() {
    const TatalmiroSetup& setup = Tuning();
    const float haste = GetHaste();
    // Haste shortens the time and raises the speed alike: at a haste of 2, a spin of 4 seconds
    // lasts 2 and still covers about as much ground.
    f_currentCyclonicTime -= haste * GetFrameTime();
    if (f_currentCyclonicTime <= 0) {
        DropAttack();
        timers.f_currentTimeToAuthorizeWarCry = setup.f_timeToAuthorizeCyclonicAttack;
        return Exhaust(EXHAUSTED, setup.f_exhaustedCyclonicTime);
    }
    // Over the last stretch the speed falls with the time left. With a stop time of 2 and 0.5 left
    // the share is 0.25, so a first speed of 8 gives 2, or 3 if that is the minimum. Taking the
    // share of the first speed keeps it from shrinking twice, and the sign of the current one
    // keeps the bounces.
    if (f_currentCyclonicTime <= setup.f_stopCyclonicTime) {
        const float share = f_currentCyclonicTime / setup.f_stopCyclonicTime;
        for (float Vector2::*axis : {&Vector2::x, &Vector2::y}) {
            const float speed = std::max(share * std::abs(v2_initialCyclonicVelocity.*axis),
                                         setup.v2_cyclonicMinVelocity.*axis);
            v2_currentCyclonicVelocity.*axis = v2_currentCyclonicVelocity.*axis > 0 ? speed : -speed;
        }
    }
    // Before the speed is taken over, so that a turn counts in the same frame.
    Bounce();
    v2_currentSpeed = v2_currentCyclonicVelocity * haste;
}

void TatalmiroController::Bounce() {
    const StageReferences* view = StageReferences::Main();
    const SceneObject *left = go_leftObject.Get(), *right = go_rightObject.Get();
    // His own limits come first, then the corners of the view; with neither, that side is open.
    if (!left && view) left = view->anchor_lowerLeft.Get();
    if (!right && view) right = view->anchor_upperRight.Get();

    // The speed is pointed inwards and not just reversed, so standing on the edge for two frames
    // doesn't turn him out again. At -1 with a least of 0 and a speed of -6 he is put at 0 with 6,
    // and keeps 6 if he is still at 0 in the next frame.
    auto turnAt = [](float least, float most, float& place, float& speed) {
        if (place > least && place < most) return;
        speed = place <= least ? std::abs(speed) : -std::abs(speed);
        place = place <= least ? least : most;
    };
    Vector2 place = GetTransformPosition();
    turnAt(left ? left->Position().x : -INFINITY, right ? right->Position().x : INFINITY, place.x,
           v2_currentCyclonicVelocity.x);
    turnAt(f_lowerLimit, f_upperLimit, place.y, v2_currentCyclonicVelocity.y);
    SetTransformPosition(place);
}

// ---- Blows

void TatalmiroController::ConfirmHit(TriggerBox* myCollider, TriggerBox* otherCollider,
                                     PlayerController* other, bool playSound) {
    StageBoss::ConfirmHit(myCollider, otherCollider, other, playSound);
    // LandingCompleted reads this to choose between triumph and exhaustion.
    if (Does(Act::ATTACK_AREA)) b_areaAttackHit = true;
}

// Only the machine where a blow is struck decides whether it stuns.
bool TatalmiroController::TakeBlow(const Blow& blow) {
    constexpr float LEAST_LIFE_IN_A_TREE = 0.01f;
    const bool stuns = b_forceStun || (b_getFishStunAuthorized && !blow.isReplay);
    if (stuns || IsIn(STUN, ATTACK, EXHAUSTED, EXHAUSTED_AREA_ATTACK)) PlayReceiveHitSound();
    // Life is taken before the state changes, so the blow counts by the state it found him in. One
    // that stuns counts as out of stun.
    LoseLife(blow, stuns ? Tuning().f_damageFactorOutOfStun : DamageFactor());
    // He can't die up there: with 5 left, a blow of 8 leaves him 0.01, and the last blow has to
    // wait until he is down.
    if (IsInTree() && f_currentLife <= 0) f_currentLife = LEAST_LIFE_IN_A_TREE;
    // A blow on one who is already stunned takes life but doesn't start the stun over.
    if (stuns && !IsIn(STUN_INITIAL, STUN)) {
        BreakOff();
        Enter(STUN_INITIAL);
    }
    TellHit("RPCTatalmiroReceiveHit", blow, b_right, blow.forced, stuns);
    return true;
}

float TatalmiroController::DamageFactor() const {
    if (IsIn(STUN)) return Tuning().f_damageFactor;
    if (IsIn(EXHAUSTED, EXHAUSTED_AREA_ATTACK)) return Tuning().f_damageFactorInExhausted;
    return Tuning().f_damageFactorOutOfStun;
}

void TatalmiroController::BeginDeath() {
    // Read before Enter puts DEAD_TIME in place of the state he died in. BreakOff needs the old
    // state too, to stop the stun's voice and still the tree.
    b_deadWithHat = !IsIn(STUN_INITIAL, STUN, RECOVERY);
    BreakOff();
    boxes.SwitchOff();
    b_goToTree = false;
    timers = {};
    Enter(DEAD_TIME);
    TellAsOwner("RPCTatalmiroDeath", v2_groundReference, GetTransformPosition());
}
