// What Volto-9's clips command, how he takes blows and dies, and what that does to his lamps.
#include "bosses/cybervelmo/CyberVelmoController.h"
#include "bosses/cybervelmo/CyberVelmoShots.h"
#include "engine/math/Random.h"

void CyberVelmoController::AdjustCollidersAndPivos() {
    KeepInFront({&aabb_normalAttackArea});
    StageBoss::AdjustCollidersAndPivos();
}

// Sounds that play once are in the table. The two charge sounds loop on HUM, the channel that Stun
// uses too. The base gets each name as well, even one handled here.
void CyberVelmoController::RunCommand(std::string_view name, const SheetClip::Step& step) {
    PlayClipCommand(name, {{"ClipDeath", BOSS_SFX::DEATH},
                           {"ClipHelmetDrop", BOSS_SFX::HELMET_DROP},
                           {"ClipLaser", BOSS_SFX::LASER},
                           {"ClipWave", BOSS_SFX::WAVE},
                           {"ClipScanner", BOSS_SFX::SCANNER},
                           {"ClipStun", BOSS_SFX::STUN},
                           {"ClipTeleportingStart", BOSS_SFX::TELEPORTING_START},
                           {"ClipTeleportingFinish", BOSS_SFX::TELEPORTING_FINISH},
                           {"ClipShot", BOSS_SFX::SHOT}});
    if (name == "ClipChargeOne") PlayAudio(BOSS_SFX::CHARGE_ONE, HUM, /*loop=*/true);
    if (name == "ClipChargeTwo") PlayAudio(BOSS_SFX::CHARGE_TWO, HUM, /*loop=*/true);
    if (name == "CallEnergyLagOnOff") SetCurrentLight(EnergyPoint::LAG_ON_OFF);
    if (name == "CallEnergyOff") SetCurrentLight(EnergyPoint::OFF);
    if (name == "ShowAllEnergy") ShowAllEnergyPoints();
    if (name == "ShowHelmet" && go_helmet) go_helmet->SetActive(true);
    StageBoss::RunCommand(name, step);
}

// Prepares each shot by its kind: the two that travel get the marks at which they end, and the
// laser is remembered so that LifeProcessor can put it out. Nothing is prepared if the base made
// no ball.
EnergyBall* CyberVelmoController::CreateEnergyBall(Vector2 place, bool sendToBack) {
    EnergyBall* ball = StageBoss::CreateEnergyBall(place, sendToBack);
    if (!ball) return nullptr;
    ball->b_recycle = false;
    if (auto* shot = dynamic_cast<SimpleShot*>(ball))
        shot->SetDestroyReferences(go_simpleShotLeft, go_simpleShotRight);
    if (auto* wave = dynamic_cast<WaveShot*>(ball)) wave->SetDestroyReferences(go_waveLeft, go_waveRight);
    if (auto* laser = dynamic_cast<LaserBeam*>(ball)) laser_laserBeam = laser;
    return ball;
}

// ---- His lamps

std::array<EnergyPoint*, 3> CyberVelmoController::Lights() const {
    // A lamp that content leaves out is null here, so whoever walks through them must check.
    return {energyPoint_lightLeft.Get(), energyPoint_lightRight.Get(), energyPoint_topNeon.Get()};
}

void CyberVelmoController::SetCurrentLight(EnergyPoint::CURRENT_STATE state) {
    if (energyPoint_currentPoint) energyPoint_currentPoint->SetState(state);
}

void CyberVelmoController::ShowAllEnergyPoints() {
    // A lamp that is already on is passed over, or it would go through its lighting again.
    for (EnergyPoint* light : Lights())
        if (light && light->GetState() != EnergyPoint::ON) light->SetState(EnergyPoint::LAG_OFF_ON);
}

void CyberVelmoController::ShowLagOnOffEnergyPoints() {
    for (EnergyPoint* light : Lights())
        if (light) light->SetState(EnergyPoint::LAG_ON_OFF);
}

// ---- Being struck

bool CyberVelmoController::TakeBlow(const Blow& blow) {
    // Taken and cleared at once, so that it serves a single blow whichever way the method ends.
    const bool stuns = b_forceStun;
    b_forceStun = false;
    PlayReceiveHitSound();
    // The blow that forces a stun has factor 0. Of the others, those during a stun count by
    // f_damageFactor and the rest by f_damageFactorOutOfStun.
    const float factor = stuns ? 0 : IsIn(STUN) ? Tuning().f_damageFactor : Tuning().f_damageFactorOutOfStun;
    LoseLife(blow, factor);
    // A last blow outside a stun ends here with false, without stagger, teleport or call. During a
    // stun it goes on and is told like any other.
    if (f_currentLife <= 0 && !stuns && !IsIn(STUN)) {
        f_currentLife = 0;
        return false;
    }

    if (stuns) {
        Stun();
    } else if (IsIn(CHARGE)) {
        BreakCharge(blow);
    } else if (!IsReeling() && !Does(Act::ATTACK_CHARGE)) {
        // Struck while free to act, he gives up his series and tries to teleport from the one who
        // hit him, to a side drawn evenly. If the teleport is refused, the blow is told in the
        // usual way.
        if (IsIn(ATTACK)) BreakSeries();
        // His copies see by the teleport that he was struck, and get his life with the next record.
        if (blow.from &&
            DecideTeleport(Act::TELEPORTING_SHOT, blow.from->v2_groundReference, Random::Value() < 0.5f))
            return true;
    }
    TellHit("RPCCyberVelmorReceiveHit", blow, b_right, blow.forced, stuns);
    return true;
}

void CyberVelmoController::BreakCharge(const Blow& blow) {
    WaitAgainFor(Act::ATTACK_CHARGE);
    SetCurrentLight(EnergyPoint::OFF);
    InvertControls(false);
    // With i_hitsToStun at 3, the first two blows on a charge only stagger him and the third
    // stuns. Stun sets the count back to 0.
    if (++i_stunCount >= Tuning().i_hitsToStun) return Stun();
    PlayAudio(BOSS_SFX::STUN);
    timers.f_currentTimeToRecoveryFromDamage = blow.configuration.f_timeToRecoveryFromDamage;
    Enter(RECEIVE_DAMAGE);
}

void CyberVelmoController::BreakSeries() {
    // Needs the action that is being broken, so it comes before anything that changes it. Then the
    // shots or waves still owed are dropped, or they would carry over.
    WaitAgainFor(GetCurrentAction());
    if (Does(Act::ATTACK_SIMPLE)) {
        f_currentTimeBetweenNormalShots = 0;
        i_energyBallsToShot = 0;
    } else if (Does(Act::ATTACK_WAVE)) {
        f_currentTimeBetweenWaves = 0;
        i_wavesToShot = 0;
    }
}

void CyberVelmoController::Stun() {
    DropAttack();
    i_stunCount = 0;
    timers.f_currentTimeToRecoveryFromStun = Tuning().f_timeToRecoveryFromStun;
    Enter(STUN);
    PlayAudio(BOSS_SFX::STUN, HUM, /*loop=*/true);
}

void CyberVelmoController::LifeProcessor() {
    // A beam outlives the attack that made it, so it is put out here as soon as he reels.
    if (IsReeling() && laser_laserBeam && laser_laserBeam->b_enabled) laser_laserBeam->DestroyPower();
    if (IsIn(RECEIVE_DAMAGE)) RecoverFromStagger();
    if (IsIn(STUN)) {
        // Repeated in each pass of the stun, so a lamp that something else lights meanwhile goes
        // dark again.
        for (EnergyPoint* light : Lights())
            if (light) light->Switch(EnergyPoint::OFF);
        // In the stun only the owner counts, and his call ends it everywhere; a copy whose own
        // count ran ahead would get up too soon.
        if (GetPlayerIsOwner() && CountDown(timers.f_currentTimeToRecoveryFromStun))
            Decide("RPCCyberVelmoOutOfStun");
    }
    StageBoss::LifeProcessor();
}

// A record may have told of a stun meanwhile.
void CyberVelmoController::RecoverFromStagger() {
    const bool isOver = CountDown(timers.f_currentTimeToRecoveryFromDamage);
    if (timers.f_currentTimeToRecoveryFromStun > 0) {
        // Whichever timer ends first leads into the stun: with 0.2 seconds of stagger and 3 of
        // stun he enters it with 2.8 left. The stun's count stands first in the condition, so it
        // also runs in the pass that ends the stagger.
        if (CountDown(timers.f_currentTimeToRecoveryFromStun) || isOver) Enter(STUN);
    } else if (isOver) {
        Enter(IDLE);
    }
}

void CyberVelmoController::BeginDeath() {
    SetCurrentLight(EnergyPoint::OFF);
    // Players must not keep inverted controls once he is beaten, even if he dies in the middle of
    // a charge.
    InvertControls(false);
    Teleporting(Act::TELEPORTING_DEAD, nullptr, DeadSpot(), b_right);
    TellAsOwner("RPCCyberVelmoDeath");
}
