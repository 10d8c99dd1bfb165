/*
 * Ties Baron Gantry's classes to the engine and adds his grab. When the box of his hand touches a
 * player, BossColliderInfo passes the catch on to BossController; other touches go the common way.
 * NetworkBoss hands its controller to BossProxy, together with the functions that give and take
 * its BossVO.
 */
#include "bosses/baron/Baron.h"

#include "bosses/baron/BossAnimation.h"
#include "bosses/baron/BossController.h"
#include "bosses/framework/BossProxy.h"
#include "bosses/framework/StageBossColliderInfo.h"
#include "core/fighter/NormalPlayerController.h"

class BossColliderInfo : public StageBossColliderInfo {
    void TouchPlayer(StageBoss& boss, NormalPlayerController& player, PlayerColliderInfo& its) override;
    DESCRIBED
};
DESCRIBE(BossColliderInfo, StageBossColliderInfo, FIELDS(), METHODS())

void BossColliderInfo::TouchPlayer(StageBoss& boss, NormalPlayerController& player, PlayerColliderInfo& its) {
    // A hand never falls back to the common touch: on a box other than GRAB_AREA, or when CanGrab
    // refuses, nothing happens.
    if (enum_colliderType != COLLIDER_TYPE::GRAB_HAND)
        return StageBossColliderInfo::TouchPlayer(boss, player, its);
    auto* baron = dynamic_cast<BossController*>(&boss);
    if (baron && its.enum_colliderType == COLLIDER_TYPE::GRAB_AREA && baron->CanGrab(player))
        baron->GrabPlayer(&player, /*blockRpc=*/false);
}

class NetworkBoss
    : public BossProxy<BossController, &BossController::GetBossVO, &BossController::FillFromBossVO> {
public:
    Ref<BossController> controller_boss;

    // Bases are built before members, so BossProxy's constructor may bind to controller_boss but
    // not read it.
    NetworkBoss() : BossProxy(controller_boss) {}
    DESCRIBED
};
DESCRIBE(NetworkBoss, Component, FIELDS(controller_boss), METHODS())

void RegisterBaron() {
    RegisterTypes<BossController, BossAnimation, BossColliderInfo, NetworkBoss>();
    RegisterBossRecord<BossVO>(69);
}
