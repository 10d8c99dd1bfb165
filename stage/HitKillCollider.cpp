#include "stage/HitKillCollider.h"

#include "core/attack/NormalPlayerColliderInfo.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"

DESCRIBE(HitKillCollider, PlayerColliderInfo, FIELDS(m_hit), METHODS())

void HitKillCollider::Strike(TriggerBox& mine, TriggerBox& other) const {
    const auto* box = other.Get<NormalPlayerColliderInfo>();
    if (!box || box->enum_colliderType != COLLIDER_TYPE::BODY) return;
    auto* fighter = dynamic_cast<NormalPlayerController*>(box->playerController_player.Get());
    // Who dies already must come to rest, or it never comes back.
    if (fighter && fighter->GetPlayerIsOwner() && !fighter->IsIn(PLAYER_STATE::DEAD_TIME))
        fighter->ReceiveHit(&mine, &other, nullptr, m_hit, {}, /*forceHitSuccess=*/true, /*blockRPC=*/false);
}
