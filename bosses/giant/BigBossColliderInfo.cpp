/*
 * Settles what happens when a box of the giant touches one of a player's. A grabbing hand can only
 * catch; any other box needs a running attack and the player's body. A confirmed blow is reported
 * to the giant first and then dealt to the player.
 */
#include "bosses/giant/BigBossColliderInfo.h"

#include "bosses/giant/BigBossController.h"
#include "core/fighter/NormalPlayerController.h"

DESCRIBE(BigBossColliderInfo, StageBossColliderInfo, FIELDS(b_leftHand, b_head), METHODS())

// Whichever hand it is, his left one gives the depth.
void BigBossColliderInfo::TouchPlayer(StageBoss& boss, NormalPlayerController& player,
                                      PlayerColliderInfo& its) {
    auto* giant = dynamic_cast<BigBossController*>(&boss);
    if (!giant || !giant->go_leftHandGroundRef) return;
    const Vector2 ground = giant->go_leftHandGroundRef->Position();

    if (enum_colliderType == COLLIDER_TYPE::GRAB_HAND) {
        if (its.enum_colliderType == COLLIDER_TYPE::GRAB_AREA && giant->CanGrab(player) &&
            player.v2_groundReference.y > ground.y)
            giant->GrabPlayer(&player, /*blockRpc=*/false);
        // Whether or not he caught somebody, a grabbing hand never goes on to hurt.
        return;
    }

    const StageBoss::Attack attack = boss.attackInfo_currentAttack;
    if (its.enum_colliderType != COLLIDER_TYPE::BODY || !attack) return;
    // A squeeze hurts only the player he holds, with no further test; other blows must pass the
    // player's own confirmation, which gets the hand's depth.
    const bool hurts =
        enum_colliderType == COLLIDER_TYPE::GRAB_HIT
            ? boss.controller_playerCapturedByMe == &player
            : player.GenericHitConfirmation(*attack, boss.b_friendlyFire, boss.b_isEnemy, ground);
    if (!hurts) return;
    TriggerBox *mine = collider_boxCollider.Get(), *struck = its.collider_boxCollider.Get();
    boss.ConfirmHit(mine, struck, &player, /*playSound=*/false);
    player.ReceiveHit(mine, struck, &boss, attack, boss.Position(), /*forceHitSuccess=*/false,
                      /*blockRPC=*/false);
}
