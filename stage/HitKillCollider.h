// A place that kills: a pit, a train. It strikes whichever fighter of this machine touches it.
#pragma once

#include "core/attack/AttackInfo.h"
#include "core/attack/PlayerColliderInfo.h"

class HitKillCollider : public PlayerColliderInfo {
public:
    std::shared_ptr<AttackInfo> m_hit;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override { Strike(mine, other); }
    void ContactStays(TriggerBox& mine, TriggerBox& other) override { Strike(mine, other); }
    DESCRIBED

private:
    void Strike(TriggerBox& mine, TriggerBox& other) const;
};
