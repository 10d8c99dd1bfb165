/*
 * Adds to a fighter's shared state what an enemy intends and whom it is after, and moves its
 * ownership to that player's machine. WriteState and ReadState both end up in HandToTarget, so the
 * master can hand the enemy over whether it drives it or only follows. Frame notices when
 * ownership has changed here and tidies up after an owner who is gone.
 */
#include "network/NetworkEnemy.h"

#include "core/fighter/NormalPlayerController.h"
#include "enemies/Enemy.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "network/Bounds.h"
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
    if (!controller) return;
    // Noted in each frame, before any early return, because after a change the view names only the
    // new owner.
    const int lastOwner = std::exchange(owner_, Get<NetView>()->Owner());
    const bool isOwner = controller->GetPlayerIsOwner();
    if (isOwner == b_lastIsOwner) return;
    b_lastIsOwner = isOwner;
    controller->online.ChangeOwnerReset();
    // Its last owner left before it could take the body away.
    if (isOwner && controller->b_deadActionFinishCalled) return Rooms::Destroy(Host());
    if (isOwner && !Rooms::FindPlayer(lastOwner)) BringIntoReach();
}

// Moves only an enemy that no script holds and that is more than a picture's width or height
// outside, where the players left might never meet it.
void NetworkEnemy::BringIntoReach() {
    const StageController* stage = controller->GetStageController();
    if (!stage || controller->b_inEvent || Bounds::IsAboutPicture(controller->v2_groundReference, 1)) return;
    controller->v2_groundReference = stage->Respawn(controller->v2_groundReference);
    controller->SetTransformPosition(controller->v2_groundReference);
}

void NetworkEnemy::WriteState(ValueStream& out) {
    if (!IsInPlay() || !enemy) return;
    const PlayerController* target = enemy->playerController_target.Get();
    const int id = target && target->pv_netView ? target->pv_netView->Id() : -1;
    // The next owner has to know whom it is after, or it would hand the enemy back.
    const bool isTargetKnown = id == targetViewID;
    targetViewID = id;
    // With 7 told before and 12 as the new target, this state only tells 12; the next one may hand
    // over.
    if (isTargetKnown) HandToTarget();
    NetworkCharacter::WriteState(out);
    out.Write(enemy->enum_action, id);
}

void NetworkEnemy::ReadState(ValueStream& in) {
    if (!IsInPlay() || !enemy) return;
    NetworkCharacter::ReadState(in);
    IA_ACTION action;
    if (!in.Read(action, targetViewID)) return;
    // An action outside the enum is dropped, but the target that came with it still counts.
    if (action >= IA_ACTION::NONE && action <= IA_ACTION::PEEKING) enemy->enum_action = action;
    const StageController* stage = controller->GetStageController();
    PlayerController* target = stage ? stage->GetControllerByViewID(targetViewID) : nullptr;
    // An unknown view number leaves the copy with its earlier target.
    if (auto* fighter = dynamic_cast<NormalPlayerController*>(target)) enemy->SetTarget(fighter);
    HandToTarget();
}

// The room's master sees to it, whoever drives the enemy now.
void NetworkEnemy::HandToTarget() {
    const PlayerController* target = enemy->playerController_target.Get();
    // A dying enemy stays with its owner, who has to finish the death.
    const bool isDying = controller->b_deadActionStartCalled || controller->b_deadActionFinishCalled;
    if (Rooms::IsMaster() && target && target->pv_netView && !isDying && !b_dontChangeOwner)
        SetOwnership(target->pv_netView->Owner());
}
