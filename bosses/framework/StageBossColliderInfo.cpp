/*
 * Turns the contacts of a boss's boxes into blows. ContactBegan sorts out what was touched: a
 * player's box goes by TouchPlayer to StrikePlayer, an item's to StrikeContainer. Both of these
 * take the striker's current attack, want a HIT box, and tell the striker by ConfirmHit as well as
 * the one struck by ReceiveHit.
 */
#include "bosses/framework/StageBossColliderInfo.h"

#include "bosses/framework/StageBoss.h"
#include "core/fighter/NormalPlayerController.h"
#include "items/ItemContainer.h"

DESCRIBE(StageBossColliderInfo, PlayerColliderInfo, FIELDS(), METHODS())

void StageBossColliderInfo::Created() {
    PlayerColliderInfo::Created();
    Host().SetActive(false);  // until a frame has it
}

void StageBossColliderInfo::ContactBegan(TriggerBox&, TriggerBox& other) {
    auto* boss = dynamic_cast<StageBoss*>(playerController_player.Get());
    // Body and grab area don't strike by touch. Boxes of other types go on, and the strike methods
    // below ask for HIT themselves.
    if (!boss || !boss->IsFighting() ||
        IsOneOf(enum_colliderType, COLLIDER_TYPE::BODY, COLLIDER_TYPE::GRAB_AREA))
        return;
    if (auto* its = other.Get<PlayerColliderInfo>()) {
        auto* player = dynamic_cast<NormalPlayerController*>(its->playerController_player.Get());
        if (player && player->GetPlayerIsOwner()) TouchPlayer(*boss, *player, *its);
    } else if (auto* item = other.Get<ItemColliderInfo>()) {
        StrikeContainer(*boss, *item);
    }
}

void StageBossColliderInfo::TouchPlayer(StageBoss& boss, NormalPlayerController& player,
                                        PlayerColliderInfo& its) {
    if (boss.MayStrike(player)) StrikePlayer(boss, boss, player, its);
}

// His body is so broad that who stands at his back still touches the arm that strikes ahead.
static bool IsAtTheBackOf(const PlayerController& striker, const NormalPlayerController& player) {
    constexpr float SAME_SPOT = 4;
    if (!striker.placeOfBlow) return false;
    const float way = player.v2_groundReference.x - striker.v2_groundReference.x;
    // With the blow to the right and the striker at x 100, a player at 90 gives -10 and is spared;
    // at 97 he gives -3 and can still be hit.
    return (striker.placeOfBlow->x > 0 ? way : -way) < -SAME_SPOT;
}

void StageBossColliderInfo::StrikePlayer(PlayerController& striker, PlayerController& from,
                                         NormalPlayerController& player, PlayerColliderInfo& its) {
    // Held by value, so that both calls below speak of the same attack even if the striker's
    // changes between them.
    const StageBoss::Attack attack = striker.attackInfo_currentAttack;
    if (enum_colliderType != COLLIDER_TYPE::HIT || its.enum_colliderType != COLLIDER_TYPE::BODY || !attack ||
        IsAtTheBackOf(striker, player) ||
        !player.GenericHitConfirmation(*attack, striker.b_friendlyFire, striker.b_isEnemy,
                                       striker.v2_groundReference))
        return;
    TriggerBox *mine = collider_boxCollider.Get(), *struck = its.collider_boxCollider.Get();
    striker.ConfirmHit(mine, struck, &player, /*playSound=*/true);
    player.ReceiveHit(mine, struck, &from, attack, striker.Position(), /*forceHitSuccess=*/false,
                      /*blockRPC=*/false);
}

void StageBossColliderInfo::StrikeContainer(PlayerController& striker, ItemColliderInfo& its) {
    const StageBoss::Attack attack = striker.attackInfo_currentAttack;
    ItemContainer* container = its.ContainerInReach(striker.v2_groundReference, attack.get());
    if (enum_colliderType != COLLIDER_TYPE::HIT || !container) return;
    TriggerBox* mine = collider_boxCollider.Get();
    container->ReceiveHit(striker.v2_groundReference, mine, striker.GetStrikingSprite(), attack.get(),
                          /*forceBreak=*/false, /*blockRpc=*/false);
    // No fighter was struck, hence the null; the call still tells the striker that his attack hit
    // something.
    striker.ConfirmHit(mine, its.collider_boxCollider.Get(), nullptr, /*playSound=*/false);
}
