// How Baron Gantry takes hold of a player, and lets go. The player's own machine decides both.
#include "bosses/baron/BossController.h"
#include "core/fighter/NormalPlayerController.h"

bool BossController::CanGrab(const NormalPlayerController& player) const {
    const Lane lane;
    return HasHandsFree() && !IsDown(player) && !player.IsIn(::PLAYER_STATE::CAPTURED) && !player.b_inAir &&
           player.hits.f_currentInvincibilityTime <= 0 && !player.grabs.HasJustGotFree() &&
           player.b_isEnemy != b_isEnemy &&
           CheckObjectInLane(player.v2_groundReference, lane.lower, lane.upper, /*otherReference=*/false);
}

void BossController::GrabPlayer(PlayerController* capturedPlayer, bool blockRpc) {
    if (!capturedPlayer || !IsFighting()) return;
    BreakOff();
    boxes.ForceAdjustPivos();
    capturedPlayer->CapturedByPlayer(this);
    if (capturedPlayer->controller_playerWhoCapturedMe != this) {  // the dying can't be held
        Enter(IDLE);
        return;
    }
    controller_playerCapturedByMe = capturedPlayer;
    i_currentHitsInGrab = 0;
    Enter(GRAB);
    MakeAction(Act::GRAB_ATTACK, b_right);
    PlayAudio(BOSS_SFX::GRAB);
    if (!blockRpc)
        Tell("RPCBossGrabPlayer", v2_groundReference, Position(), b_right, ViewIdOf(capturedPlayer),
             capturedPlayer->b_right);
}

// A blow or a throw that he has begun goes on, with empty hands.
void BossController::BreakGrab(bool selfCall, bool blockRpc) {
    if (controller_playerCapturedByMe && !blockRpc) Tell("RPCBossBreakGrab");
    StageBoss::BreakGrab(selfCall, blockRpc);
    if (IsIn(GRAB)) Enter(IDLE, b_attackInAction ? GetCurrentAction() : Act::NONE);
}

void BossController::GrabProcessor() {
    if (IsIn(GRAB) != bool(controller_playerCapturedByMe)) BreakGrab(/*selfCall=*/true, /*blockRpc=*/false);
}

void BossController::AnimationProcessor() {
    StageBoss::AnimationProcessor();
    const PlayerController* held = controller_playerCapturedByMe.Get();
    if (!held || !held->animation_playerAnimation || !animation_playerAnimation) return;
    const int order = animation_playerAnimation->spr_base->order;
    held->animation_playerAnimation->ForceSpriteBaseLayer(order + 1);
    held->animation_playerAnimation->ForceSpriteFrontLayer(order + 2);
}

// The other machine hasn't seen him leap yet: there he must let go again.
void BossController::RPCBossGrabPlayer(Vector2 ground, Vector3 position, bool side, int heldId,
                                       bool heldSide) {
    PlayerController* player = FindFighter(heldId);
    if (!IsFighting() || !player || IsIn(GRAB)) return;
    if (IsIn(JUMP, ON_TABLE)) return Tell("RPCBossBreakGrab");
    b_inAir = false;
    PlaceAt(ground, position);
    ForceOrientation(side);
    player->ForceOrientation(heldSide);
    GrabPlayer(player, /*blockRpc=*/true);
}

void BossController::RPCBossBreakGrab() {
    if (IsFighting()) BreakGrab(/*selfCall=*/true, /*blockRpc=*/true);
}
