// A weapon: lies about, is held, wears out with each blow and each throw, and flies at whom it is thrown.
// While it is held nobody sees it: the fighter's own pictures have it in hand.
#pragma once

#include "core/attack/AttackInfo.h"
#include "items/Item.h"
#include "items/ItemSounds.h"

class BottleBrokenGlass;
class SoundSource;

enum class WEAPON_TYPE { PIPE, BAT, BOTTLE, BROKEN_BOTTLE, KNIFE };
NAMED_VALUES(WEAPON_TYPE, PIPE, BAT, BOTTLE, BROKEN_BOTTLE, KNIFE)

class ItemWeapon : public Item {
public:
    using SFX = ItemAudioBank::SFX;

    // Content.
    WEAPON_TYPE enum_weaponType = WEAPON_TYPE::PIPE;
    bool b_heavyWeapon = false;
    float f_weaponLife = 0;
    int i_dropQtd = 0;                            // how often it can be thrown or dropped
    float f_hitDamage = 0, f_hitBlitzDamage = 0;  // to itself, with each hit
    float f_destroyBlink = 0;                     // how long it blinks once it is spent
    std::string str_destroyAnimation;             // lying, spent
    // The same after its first hit.
    std::string str_inGroundBrokenAnimation, str_dropBrokenAnimation, str_destroyBrokenAnimation;
    Ref<BottleBrokenGlass> brokenGlass_glass;
    std::shared_ptr<AttackInfo> attackInfo_throwItem;  // what it does to whom it hits in flight
    Ref<SoundSource> audioSource_source;
    SFX enum_hit = SFX::NONE, enum_brokenHit = SFX::NONE, enum_drop = SFX::NONE;

    ItemWeapon() { enum_type = ITEM_TYPE::WEAPON; }

    bool WeaponIsBroken() const { return f_currentLife <= 0 || i_currrentDrops <= 0; }
    void HideWeapon(bool blockRPC);
    void DecrementDrop();
    void SetItemInUse(bool inUse) override;
    void DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                  bool blockRPC) override;
    void DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, Vector2 speed,
                  bool blockRPC) override;
    void ThrowWeapon(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, bool blockRpc);

    // It has hit somebody, in the hand or (`drop`) in flight.
    void ConfirmHit(float damage, bool drop, Vector2 itemPosition);
    AudioBank::Clip GetHitClip();

    void RPCThrownWeapon(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                         float currentLife, int currentDrop);
    void RPCWeaponDrop(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                       float currentLife, int currentDrop);
    void RPCWeaponDrop2(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, Vector2 speed,
                        float currentLife, int currentDrop);
    void RPCHideWeapon() { SetItemInScene(false); }

    void CheckContent(Reading& reading) const override;
    void Created() override;
    void AfterFrame() override;
    DESCRIBED

protected:
    bool Fall(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, Vector2 speed) override;
    void Land() override;
    const std::string& CurrentAnimation() const override;
    bool CanBeTouched() const override;
    bool HitsAnewInEachFrame() const override;

private:
    bool IsBottle() const;
    bool IsOutOfStage() const;
    void EndSpent();
    void Break(Vector2 place);
    void PlaySound(const AudioBank::Clip& clip) const;

    float f_currentLife = 0;
    int i_currrentDrops = 0;
    bool isUntouched_ = true;    // still where the stage has put it
    bool b_brokenState = false;  // has hit somebody, and shows it
    bool b_nextHitIsBroken = false;
};
