// A box of a boss: what it strikes is hurt or broken.
#pragma once

#include "core/attack/PlayerColliderInfo.h"

class ItemColliderInfo;
class NormalPlayerController;
class StageBoss;

class StageBossColliderInfo : public PlayerColliderInfo {
public:
    void Created() override;
    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    DESCRIBED

protected:
    // Only players of this machine: each sees for themselves whether they are hit.
    virtual void TouchPlayer(StageBoss& boss, NormalPlayerController& player, PlayerColliderInfo& its);

    // With the attack of `striker`, who is the boss or something of his. The player sees it come from `from`.
    void StrikePlayer(PlayerController& striker, PlayerController& from, NormalPlayerController& player,
                      PlayerColliderInfo& its);
    void StrikeContainer(PlayerController& striker, ItemColliderInfo& its);
};
