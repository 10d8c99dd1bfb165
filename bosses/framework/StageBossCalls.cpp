// What a boss and his copies on other machines tell each other.
#include "bosses/framework/StageBoss.h"
#include "engine/service/Rooms.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"

bool StageBoss::IsShared() const { return pv_netView && GameState::isOnline && Rooms::InRoom(); }

int StageBoss::ViewIdOf(const PlayerController* fighter) {
    return fighter && fighter->pv_netView ? fighter->pv_netView->Id() : -1;
}

PlayerController* StageBoss::FindFighter(int viewId) {
    return viewId >= 0 && GetStageController() ? GetStageController()->GetControllerByViewID(viewId)
                                               : nullptr;
}

void StageBoss::PlaceAt(Vector2 ground, Vector2 position) {
    v2_groundReference = ground;
    SetTransformPosition(position);
}

// ---- Whose he is

void StageBoss::TransferOwnership() {
    if (!IsShared() || !GetPlayerIsOwner()) return;
    const std::vector<RoomPlayer> others = Rooms::Others();
    if (!others.empty()) pv_netView->HandTo(others.front().id);
}

void StageBoss::FollowOwner() {
    CountDown(decisionWait_);
    if (b_netViewIsMine == GetPlayerIsOwner()) return;
    b_netViewIsMine = GetPlayerIsOwner();
    decisionWait_ = 0;
    ChangeOwner();
}

// ---- Decisions

bool StageBoss::BeginDecision() {
    constexpr float LONGEST_WAIT = 2;  // seconds; then it counts as lost
    if (IsDeciding() || IsDying() || !GetPlayerIsOwner()) return false;
    decisionWait_ = LONGEST_WAIT;
    return true;
}

bool StageBoss::HearDecision() {
    decisionWait_ = 0;
    if (b_turnOn && !b_startBattle) StartBattle();  // after a lost packet both calls come in one frame
    return IsFighting();
}

// ---- Blows

// A blow is seen where its attacker is at home.
bool StageBoss::ReportsHere(const Blow& blow) const {
    if (blow.isReplay || IsDying()) return false;
    return blow.from ? blow.from->GetPlayerIsOwner() : b_isEnemy || GetPlayerIsOwner();
}

// The owner's life has the blow in it; a copy's has not, and the owner takes it off when he hears of it.
void StageBoss::HearHit(float life, float stun, int attackerId, Vector3 origin, bool forced,
                        const AttackConfigurations& configuration, Vector2 spark) {
    if (!IsFighting()) return;
    f_currentLife = std::min(f_currentLife, life);
    f_currentStun = stun;
    PlayerController* attacker = FindFighter(attackerId);
    const Attack attack = AttackInfo::Of(configuration);
    ReceiveHit(nullptr, nullptr, attacker, attack, origin, forced, /*blockRPC=*/true);
    ShowHitSparkFake(spark, attacker);
    if (!attacker) return;
    attacker->ConfirmHit(nullptr, nullptr, this, /*playSound=*/false);
    attacker->PlayConfirmHitSound(attack.get());
}

void StageBoss::HearDeath(Vector2 ground, Vector2 position) {
    if (IsDying()) return;
    PlaceAt(ground, position);
    DeadStart();
}
