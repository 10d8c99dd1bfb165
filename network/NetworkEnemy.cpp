#include "network/NetworkEnemy.h"

#include "core/NormalPlayerController.h"
#include "enemies/Enemy.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "stage/StageController.h"

DESCRIBE(NetworkEnemy, NetworkCharacter, FIELDS(b_dontChangeOwner), METHODS())

void NetworkEnemy::Created() {
    NetworkCharacter::Created();
    enemy = Get<Enemy>();
    if (NetView* view = Get<NetView>(); view && b_dontChangeOwner) view->fixedOwner = true;
}

void NetworkEnemy::Enabled() {
    NetworkCharacter::Enabled();
    b_lastIsOwner = !controller || controller->GetPlayerIsOwner();
}

void NetworkEnemy::Frame() {
    if (!controller || !enemy || !controller->pv_netView || Rooms::IsOffline() || !Rooms::InRoom()) return;
    const bool isOwner = controller->GetPlayerIsOwner();
    if (isOwner != std::exchange(b_lastIsOwner, isOwner)) controller->online.ChangeOwnerReset();
    if (!isOwner) FollowTarget();
    if (Rooms::IsMaster()) HandToTarget();
}

void NetworkEnemy::FollowTarget() {
    enemy->ResetChangeTargetTime();  // should this machine take it over
    const StageController* stage = controller->GetStageController();
    PlayerController* target = stage ? stage->GetControllerByViewID(targetViewID) : nullptr;
    if (auto* fighter = dynamic_cast<NormalPlayerController*>(target)) enemy->SetTarget(fighter);
}

void NetworkEnemy::HandToTarget() {
    const PlayerController* target = enemy->playerController_target.Get();
    const bool isDying = controller->b_deadActionStartCalled || controller->b_deadActionFinishCalled;
    if (!target || !target->pv_netView || isDying || b_dontChangeOwner) return;
    controller->pv_netView->HandTo(target->pv_netView->Owner());
}

void NetworkEnemy::WriteState(ValueStream& out) {
    if (!IsInPlay() || !enemy) return;
    NetworkCharacter::WriteState(out);
    const PlayerController* target = enemy->playerController_target.Get();
    targetViewID = target && target->pv_netView ? target->pv_netView->Id() : -1;
    out.Write(enemy->enum_action, targetViewID);
}

void NetworkEnemy::ReadState(ValueStream& in) {
    if (!IsInPlay() || !enemy) return;
    NetworkCharacter::ReadState(in);
    IA_ACTION action;
    if (in.Read(action, targetViewID) && action >= IA_ACTION::NONE && action <= IA_ACTION::PEEKING)
        enemy->enum_action = action;
}
