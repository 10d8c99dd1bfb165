// A box of a player or common enemy: turns contacts into blows, holds and pick-ups.
#pragma once

#include "core/attack/AttackInfo.h"
#include "core/attack/PlayerColliderInfo.h"

class ItemColliderInfo;
class NormalPlayerController;

// FOOT and ITEM_HAND boxes keep a fixed size and deal with items; the other kinds leave their
// rectangle to the base class. Fighter and item are looked up anew at each contact, and what was
// in reach is remembered in the fighter, not here.
class NormalPlayerColliderInfo : public PlayerColliderInfo {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void ConfigureCollider(const SheetBox& definition, Vector2 scaleFactor, bool orientation,
                           bool firstOrientationIsRight) override;
    void DisableCollider() override;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    void ContactStays(TriggerBox& mine, TriggerBox& other) override;
    void ContactEnded(TriggerBox& mine, TriggerBox& other) override;

    DESCRIBED

private:
    bool IsForItems() const;
    // Null when the owner is unset or isn't a NormalPlayerController, so callers test it.
    NormalPlayerController* Fighter() const;
    void TouchFighter(NormalPlayerController& fighter, PlayerColliderInfo& its);
    void TouchItem(NormalPlayerController& fighter, ItemColliderInfo& its);
    // In this and the next ones `fighter` owns this box, and `its` is the box that was touched.
    void Strike(NormalPlayerController& fighter, NormalPlayerController& other, TriggerBox* its);
    void StrikeHeld(NormalPlayerController& fighter, NormalPlayerController& other, TriggerBox* its);
    void StrikeBoss(NormalPlayerController& fighter, PlayerController& boss, PlayerColliderInfo& its);
    void StrikeContainer(NormalPlayerController& fighter, ItemColliderInfo& its);
};
