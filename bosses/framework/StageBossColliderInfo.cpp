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
    const StageBoss::Attack attack = boss.attackInfo_currentAttack;
    if (enum_colliderType != COLLIDER_TYPE::HIT || its.enum_colliderType != COLLIDER_TYPE::BODY || !attack ||
        !boss.MayStrike(player) ||
        !player.GenericHitConfirmation(*attack, boss.b_friendlyFire, boss.b_isEnemy, boss.v2_groundReference))
        return;
    TriggerBox *mine = collider_boxCollider.Get(), *struck = its.collider_boxCollider.Get();
    boss.ConfirmHit(mine, struck, &player, /*playSound=*/true);
    player.ReceiveHit(mine, struck, &boss, attack, boss.Position(), /*force=*/false, /*blockRPC=*/false);
}

void StageBossColliderInfo::StrikeContainer(StageBoss& boss, ItemColliderInfo& its) {
    const StageBoss::Attack attack = boss.attackInfo_currentAttack;
    ItemContainer* container = its.ContainerInReach(boss.v2_groundReference, attack.get());
    if (enum_colliderType != COLLIDER_TYPE::HIT || !container) return;
    TriggerBox* mine = collider_boxCollider.Get();
    container->ReceiveHit(boss.v2_groundReference, mine, boss.GetStrikingSprite(), attack.get(),
                          /*forceBreak=*/false, /*blockRpc=*/false);
    boss.ConfirmHit(mine, its.collider_boxCollider.Get(), nullptr, /*playSound=*/false);
}
