// A box of a player or common enemy: turns contacts into blows, holds and pick-ups.
#pragma once

#include "core/PlayerColliderInfo.h"

class ItemColliderInfo;
class NormalPlayerController;

class NormalPlayerColliderInfo : public PlayerColliderInfo {
public:
    void Enabled() override;
    void Disabled() override;
    void ConfigureCollider(const SheetBox& definition, Vector2 scaleFactor, bool orientation,
                           bool firstOrientationIsRight) override;
    void DisableCollider() override;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    void ContactEnded(TriggerBox& mine, TriggerBox& other) override;

    DESCRIBED
};
