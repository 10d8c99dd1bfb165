#include "items/ItemWeapon.h"

#include "core/NormalPlayerController.h"
#include "engine/object/Read.h"

DESCRIBE(ItemWeapon, Item,
         FIELDS(enum_weaponType, b_heavyWeapon, f_hitDamage, f_hitBlitzDamage, f_weaponLife, i_dropQtd),
         METHODS())

void ItemWeapon::Created() { f_currentLife = f_weaponLife, i_currrentDrops = i_dropQtd; }
bool ItemWeapon::WeaponIsBroken() const { return f_currentLife <= 0 || i_currrentDrops <= 0; }
void ItemWeapon::HideWeapon(bool) { b_itemInScene = false; }
void ItemWeapon::DecrementDrop() { --i_currrentDrops; }

void ItemWeapon::DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, bool) {
    SetItemInUse(false);
    b_itemInScene = true;
    b_right = orientationIsRight;
    v2_groundReference = groundPosition;
    SetTransformPosition(startPosition);
    controller_myOwner = nullptr;
}

void ItemWeapon::ThrowWeapon(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                             bool blockRpc) {
    DropItem(startPosition, groundPosition, orientationIsRight, blockRpc);
    DecrementDrop();
}

void ItemWeapon::ConfirmHit(float damage, bool, Vector2) { f_currentLife -= damage; }
AudioBank::Clip ItemWeapon::GetHitClip() { return nullptr; }
