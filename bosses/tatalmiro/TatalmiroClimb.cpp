// Gumbo's way up a tree, and down on a player.
#include "bosses/tatalmiro/TatalmiroController.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/math/Random.h"
#include "stage/StageController.h"

Tree* TatalmiroController::GetTreeFromId(int id) const {
    // An id of -1 or one past the list gives null, so callers can pass on what they were told and
    // test the result. The sign is tested before the cast, which would make a negative id huge.
    return id >= 0 && size_t(id) < list_targets.size() ? list_targets[size_t(id)].Get() : nullptr;
}

int TatalmiroController::GetIdFromTree(const Tree* tree) const {
    const auto found = std::ranges::find(list_targets, tree, &Ref<Tree>::Get);
    // The test of tree matters when the list has an empty slot: a null tree would match it and get
    // a valid id.
    return tree && found != list_targets.end() ? int(found - list_targets.begin()) : -1;
}

void TatalmiroController::SelectTree() {
    if (IsDeciding()) return;
    // If the draw gives no tree, the last one stays. If there was none before either, -1 goes out.
    if (Tree* drawn = GetTreeFromId(Random::Range(0, int(list_targets.size())))) tree_targetTree = drawn;
    Decide("RPCTatalmiroGoToTree", GetIdFromTree(tree_targetTree.Get()));
}

// Copies find the way by themselves and wait there, since their owner may have stopped to strike.
void TatalmiroController::WalkToTree() {
    // The stick is let go first, so without a tree to walk to he stands still.
    input_boss->ResetAll();
    if (!tree_targetTree || !tree_targetTree->go_target) return;
    b_inWalkBack = false;
    WalkTowards(tree_targetTree->go_target->Position(), v2_treeMargin);
    // A stick at rest after WalkTowards means that he is within the margin of the tree. If he is
    // at a blow or stunned just then, the climb waits until he is in IDLE or WALK again.
    if (input_boss->HeldDirection() != Vector2{} || !IsIn(IDLE, WALK) || !GetPlayerIsOwner()) return;
    Enter(PREPARE_TO_CLIMB);
    Tell("RPCTatalmiroClimb", GetIdFromTree(tree_targetTree.Get()), v2_groundReference,
         GetTransformPosition());
}

void TatalmiroController::Climb() {
    b_inAir = true;
    if (GetTransformPosition().y < f_maxClimbHeight) {
        v2_currentSpeed.y = Tuning().f_climbVelocity;
        return;
    }
    // At the top no speed is set, and MovimentationProcessor has already cleared it, so he stops
    // in this very frame.
    timers.f_currentAimingTime = Tuning().f_aimingTime;
    Enter(AIMING);
    if (tree_targetTree) tree_targetTree->Idle();
}

void TatalmiroController::Aim() {
    // b_selectedTarget lets him draw a target once for each climb. He stays in AIMING until the
    // order is carried out, and would otherwise draw a new one in every frame.
    if (!CountDown(timers.f_currentAimingTime) || b_selectedTarget) return;
    b_selectedTarget = true;
    SelectFallingTarget();
    Order(Act::START_FALLING, b_right);
}

// With nobody to fall on he comes down where he went up.
void TatalmiroController::SelectFallingTarget() {
    const PlayerController* player = GetStageController() ? GetStageController()->GetRandomTarget() : nullptr;
    v2_fallingTarget = player ? player->v2_groundReference : v2_groundReference;
    MoveOverTarget();
}

void TatalmiroController::MoveOverTarget() {
    b_inAir = true;
    // Only the floor under him moves to the target; his height stays, so he comes straight down
    // and lands at the target's depth.
    v2_groundReference = v2_fallingTarget;
    SetTransformPosition({v2_fallingTarget.x, GetTransformPosition().y});
}

void TatalmiroController::Land() {
    MakeAttack(Act::ATTACK_AREA, b_right);
    SHAKE_CAM();
}

// Online no machine knows of all whom he has hit.
void TatalmiroController::LandingCompleted() {
    const TatalmiroSetup& setup = Tuning();
    if (b_areaAttackHit || GameState::isOnline)
        Enter(AREA_ATTACK_SUCCESS);
    else
        Exhaust(EXHAUSTED_AREA_ATTACK, setup.f_exhaustedAreaAttackTime);
    if (groundDamage_stun) groundDamage_stun->Shake(setup.f_shakeTime);
    timers.f_currentTimeToAuthorizeTreeAttack = setup.f_timeToAuthorizeAreaAttack;
    // It has stayed true since the tree was chosen, through the climb and the fall. The wait for
    // the next tree runs only once it is false.
    b_goToTree = false;
}
