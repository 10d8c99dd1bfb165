// What Baron Gantry does as his life runs out: he leaps onto the table, to ring, to eat, and to give up.
#include "bosses/baron/BossController.h"
#include "core/object/JumpArc.h"
#include "stage/waves/Wave.h"

float BossController::GetLifePercentage() const {
    // Rounding lets a life a hair above a bound count as having reached it: 300.4 of 1000 gives
    // 0.3. Without a greatest life the share is 0.
    return f_maxLife > 0 ? float(std::round(1000.0 * f_currentLife / f_maxLife) / 1000) : 0;
}

// Stagger, eating and the level for the bar run on each machine, but only the owner decides on a
// visit to the table or on death.
void BossController::LifeProcessor() {
    if (IsIn(RECEIVE_DAMAGE)) RecoverFromStagger();
    if (Does(Act::RECHARGE_LOOP)) Eat();
    if (GetPlayerIsOwner() && !IsDying()) {
        // Read before the life is raised, so the answer doesn't hang on how the raised life
        // rounds.
        const bool isPhaseOver = GetLifePercentage() <= Tuning().f_minLife;
        KeepLeastLife();
        // With f_minLife 0.3, a blow that leaves 250 of 1000 ends the phase: the life goes back to
        // 300 and he leaves to eat. If he is in the air he can't go yet; the life stays at the
        // bound and the next pass tries again.
        if (isPhaseOver && !IsInLastPhase() && MayGoToTable())
            GoToTable(/*toEat=*/true);
        else if (isPhaseOver && IsInLastPhase() && !b_recharge)
            f_currentLife = 0;
        else if (f_currentLife > 0 && GetLifePercentage() <= counters.f_nextLaneForCallEnemies &&
                 MayGoToTable())
            GoToTable(/*toEat=*/false);
        DieWhenBeaten();
    }
    // Unrounded, and a share equal to a bound belongs to the lower level: exactly f_highLifeMeter
    // is MID.
    const float share = f_maxLife > 0 ? f_currentLife / f_maxLife : 0;
    enum_lifeLevel = share > f_highLifeMeter     ? LIFE_LEVEL::HIGH
                     : share > f_normalLifeMeter ? LIFE_LEVEL::MID
                                                 : LIFE_LEVEL::LOW;
}

void BossController::KeepLeastLife() {
    // Only ever raises the life. Where f_minLife is 0 it still lifts a life below zero to 0.
    f_currentLife = std::max(f_currentLife, Tuning().f_minLife * f_maxLife);
}

void BossController::GoToTable(bool toEat) {
    // NO_LANE is below any share of a living boss, so he isn't sent to ring again until
    // RingForStaff sets the next lane.
    counters.f_nextLaneForCallEnemies = BaronCounters::NO_LANE;
    b_recharge = toEat;
    // toEat goes out as minLife, from which the copies learn both to eat and to lower their life
    // to the bound.
    MakeAndTell(Act::JUMP_ON_THE_TABLE_START, /*side=*/false, toEat);
}

void BossController::BeginDeath() {
    counters = {};
    // Beaten in mid-leap, he flies on as he is; otherwise he starts from the crouch. Either way he
    // ends on the table, where LandOnTable calls DeadFinish.
    if (!IsLeaping()) Crouch();
    TellAsOwner("RPCBossDeath", v2_groundReference, GetTransformPosition());
}

// ---- The way there

void BossController::Crouch() {
    BreakOff();
    CancelBlock();
    b_right = false;
    b_prepareJumpState = true;
    Enter(JUMP, Act::JUMP_ON_THE_TABLE_START);
}

void BossController::Leap() {
    const Vector2 ground = v2_groundReference;  // he may be in the air already, when he is beaten
    b_prepareJumpState = false;
    TakeOff(v2_jumpOnTheTableVelocity.y);
    v2_groundReference = ground;
    PlayAudio(BOSS_SFX::JUMP);
}

void BossController::FlyToTable() {
    constexpr float NEAR_ENOUGH = 5;
    // False during the crouch too, so until Leap clears the flag he stands without speed or drift
    // and leaves at the return below.
    const bool rises = Does(Act::JUMP_ON_THE_TABLE_START) && !b_prepareJumpState;
    b_right = false;
    v2_currentSpeed = {rises ? -v2_jumpOnTheTableVelocity.x : 0, b_inAir ? v2_currentSpeed.y : 0};
    if (b_inAir) FollowJumpArc(f_currentJumpPower, v2_currentSpeed.y, f_gravity);
    // Keeps gravity from turning him back before he reaches go_airLimit, the height that ends the
    // rise.
    if (rises) f_currentJumpPower = std::max(f_currentJumpPower, v2_minJumpOnTheTableVelocity.y);

    // He drifts in depth towards the spot and stops within 5 of it, which keeps him from swinging
    // about it. With the spot 12 below his ground the drift is -1; 12 above, it is 1, or 0 once he
    // is at f_upperLimit.
    const float depth = rises && go_airSpot ? go_airSpot->Position().y - v2_groundReference.y : 0;
    const float drift =
        depth < -NEAR_ENOUGH ? -1 : depth > NEAR_ENOUGH && v2_groundReference.y < f_upperLimit;
    if (ApplySpeed(drift * Tuning().v2_inAirSpeed.y) && Does(Act::JUMP_ON_THE_TABLE_FINISH))
        return LandOnTable();
    if (!rises || (go_airLimit && GetTransformPosition().y <= go_airLimit->Position().y)) return;

    if (go_airLimit && go_airSpot && go_table)
        PlaceAt({go_airSpot->Position().x, go_table->Position().y}, go_airSpot->Position());
    // The drop starts from rest; what is left of the rise would carry him up again.
    b_inAir = true;
    f_currentJumpPower = 0;
    v2_currentSpeed = {};
    Enter(JUMP, Act::JUMP_ON_THE_TABLE_FINISH);
}

void BossController::LandOnTable() {
    PlayAudio(BOSS_SFX::LANDS);
    if (go_table) PlaceAt(go_table->Position(), go_table->Position());
    b_right = true;
    Enter(ON_TABLE, Act::SMILE);
    DeadFinish();
}

// ---- On it

void BossController::TableClipCompleted() {
    // The clips run from SMILE through the three RECHARGE actions to CALL_ENEMIES and JUMP_ATTACK,
    // or straight from SMILE to CALL_ENEMIES. RECHARGE_LOOP has no branch here, since Eat ends it,
    // or on a copy the owner's record.
    if (Does(Act::SMILE)) {
        MakeAction(b_recharge ? Act::RECHARGE_START : Act::CALL_ENEMIES, b_right);
    } else if (Does(Act::RECHARGE_START)) {
        MakeAction(Act::RECHARGE_LOOP, b_right);
        PlayAudio(BOSS_SFX::RECOVERY, VOICE, /*loop=*/true);
    } else if (Does(Act::RECHARGE_END)) {
        // Set outright, because a copy told to finish early hasn't eaten its fill.
        f_currentLife = Tuning().f_rechargePercentage * f_maxLife;
        sounds.StopAudio(VOICE);
        MakeAction(Act::CALL_ENEMIES, b_right);
    } else if (Does(Act::CALL_ENEMIES)) {
        MakeAction(Act::JUMP_ATTACK, b_right);
    }
}

void BossController::BeginNextPhase() {
    if (IsInLastPhase()) {
        counters.f_nextLaneForCallEnemies = BaronCounters::NO_LANE;
        return;
    }
    phase_ = BossPhase(int(phase_) + 1);
    // Back before the first lane, so that RingForStaff starts the list from its top.
    counters.i_currentLifeLaneToCallEnemies = -1;
    ChangeEscort();
}

void BossController::Eat() {
    constexpr float FRAMES_A_SECOND = 60;
    // The factor 60 makes the gain independent of the frame rate: a velocity of 2 gives 2 in a
    // sixtieth of a second and 4 in a thirtieth.
    f_currentLife += f_rechargeVelocity * GetFrameTime() * FRAMES_A_SECOND;
    if (GetLifePercentage() < Tuning().f_rechargePercentage) return;
    f_currentLife = Tuning().f_rechargePercentage * f_maxLife;
    MakeAction(Act::RECHARGE_END, b_right);
}

// Lanes that his life has passed meanwhile are left out.
void BossController::RingForStaff() {
    if (!GetPlayerIsOwner()) {
        b_recharge = false;
        return;
    }
    const std::vector<float>& lanes = Tuning().list_enemiesLanes;
    const int count = int(lanes.size());
    // With lanes 0.8, 0.6 and 0.4, the first already used and life at 0.55, next starts at 1,
    // passes 0.6 and stops at 0.4. Past the end of the list there is no lane.
    int next = std::clamp(counters.i_currentLifeLaneToCallEnemies, -1, count) + 1;
    while (next < count && lanes[size_t(next)] >= GetLifePercentage()) ++next;
    counters.i_currentLifeLaneToCallEnemies = next;
    counters.f_nextLaneForCallEnemies = next < count ? lanes[size_t(next)] : BaronCounters::NO_LANE;
    if (wave_myWave && !b_disableWaves) wave_myWave->CallEnemies();
}
