// A weapon: lies about, is held, wears out, is thrown.
#pragma once

#include "audio/AudioBank.h"
#include "items/Item.h"

enum class WEAPON_TYPE { PIPE, BAT, BOTTLE, BROKEN_BOTTLE, KNIFE };
NAMED_VALUES(WEAPON_TYPE, PIPE, BAT, BOTTLE, BROKEN_BOTTLE, KNIFE)

class ItemWeapon : public Item {
public:
    WEAPON_TYPE enum_weaponType = WEAPON_TYPE::PIPE;
    bool b_heavyWeapon = false;
    float f_hitDamage = 0, f_hitBlitzDamage = 0;  // wear
    float f_weaponLife = 0;
    int i_dropQtd = 0;

    bool WeaponIsBroken() const;
    void HideWeapon(bool blockRPC);
    void DecrementDrop();
    void DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, bool blockRPC);
    void ThrowWeapon(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, bool blockRpc);
    void ConfirmHit(float damage, bool drop, Vector2 itemPosition);
    AudioBank::Clip GetHitClip();

    void Created() override;
    DESCRIBED

private:
    float f_currentLife = 0;
    int i_currrentDrops = 0;
};
