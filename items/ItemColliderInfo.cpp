#include "items/ItemColliderInfo.h"

#include "core/attack/PlayerColliderInfo.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "items/ItemContainer.h"
#include "items/ItemWeapon.h"

DESCRIBE(ItemColliderInfo, FrameBox, FIELDS(enum_type), METHODS())

void ItemColliderInfo::ContactBegan(TriggerBox&, TriggerBox& other) {
    auto* weapon = enum_type == COLLIDER_TYPE::HIT ? dynamic_cast<ItemWeapon*>(item_myItem.Get()) : nullptr;
    if (!weapon || weapon->b_inDrop || !weapon->attackInfo_throwItem || !weapon->GetItemIsOwner()) return;
    PlayerController* thrower = weapon->controller_myOwner.Get();
    if (!thrower) return;
    if (auto* fighter = other.Get<PlayerColliderInfo>())
        StrikeFighter(*weapon, *thrower, *fighter);
    else if (auto* container = other.Get<ItemColliderInfo>())
        StrikeContainer(*weapon, *container);
}

void ItemColliderInfo::StrikeFighter(ItemWeapon& weapon, PlayerController& thrower, PlayerColliderInfo& its) {
    PlayerController* victim = its.playerController_player.Get();
    const auto& attack = weapon.attackInfo_throwItem;
    if (!victim || victim == &thrower || its.enum_colliderType != ::COLLIDER_TYPE::BODY ||
        !victim->GenericHitConfirmation(*attack, thrower.b_friendlyFire, thrower.b_isEnemy,
                                        weapon.v2_groundReference))
        return;

    constexpr float FROM_AFAR = 1000;  // it throws back whom it hits, wherever the thrower is by now
    TriggerBox* struck = its.collider_boxCollider.Get();
    const Vector3 origin = struck->Position() + Vector3{weapon.b_right ? -FROM_AFAR : FROM_AFAR, 0};
    if (victim->IsBoss()) {
        const Lane lane = attack->GetLane();
        if (!thrower.CheckObjectInLane(victim->v2_groundReference, lane.lower, lane.upper,
                                       /*otherReference=*/false) ||
            !victim->ReceiveHitOnBox(collider_boxCollider.Get(), its, thrower, attack, origin,
                                     /*byProjectile=*/true))
            return;
    } else {
        victim->ReceiveHit(collider_boxCollider.Get(), struck, &thrower, attack, origin,
                           /*forceHitSuccess=*/false, /*blockRPC=*/false);
    }
    ConfirmHit(weapon, struck);
}

ItemContainer* ItemColliderInfo::ContainerInReach(Vector2 ground, const AttackInfo* attack) const {
    if (!itemC_container || !attack) return nullptr;
    const Lane lane = attack->GetLane();
    const bool isNear =
        itemC_container->CheckObjectInLane(ground, std::min(lane.lower, -11.f), std::max(lane.upper, 15.f));
    return isNear ? itemC_container.Get() : nullptr;
}

void ItemColliderInfo::StrikeContainer(ItemWeapon& weapon, ItemColliderInfo& its) {
    const Vector2 ground = weapon.v2_groundReference;
    ItemContainer* container = its.ContainerInReach(ground, weapon.attackInfo_throwItem.get());
    if (!container) return;
    container->ReceiveHit(ground, collider_boxCollider.Get(), container->GetSprite(),
                          weapon.attackInfo_throwItem.get(), /*forceBreak=*/false, /*blockRpc=*/false);
    ConfirmHit(weapon, its.collider_boxCollider.Get());
}

void ItemColliderInfo::ConfirmHit(ItemWeapon& weapon, const TriggerBox* struck) {
    weapon.ConfirmHit(weapon.f_hitDamage, /*drop=*/true,
                      PlayerController::GetPointOfContact(collider_boxCollider.Get(), struck));
}
