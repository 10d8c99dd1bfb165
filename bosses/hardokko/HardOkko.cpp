/*
 * Registers the boss's types and his record with the engine, and defines the two that need no file
 * of their own. One is a collider type that adds nothing to its base, the other a proxy that ties
 * the controller's two record functions to BossProxy.
 */
#include "bosses/hardokko/HardOkko.h"

#include "bosses/framework/BossProxy.h"
#include "bosses/framework/StageBossColliderInfo.h"
#include "bosses/hardokko/ExplosiveBarrel.h"
#include "bosses/hardokko/HardOkkoAnimation.h"
#include "bosses/hardokko/HardOkkoController.h"

class HardOkkoColliderInfo : public StageBossColliderInfo {
    DESCRIBED
};
DESCRIBE(HardOkkoColliderInfo, StageBossColliderInfo, FIELDS(), METHODS())

class NetworkHardOkko : public BossProxy<HardOkkoController, &HardOkkoController::GetHardOkkoVO,
                                         &HardOkkoController::FillFromHardOkkoVO> {
public:
    Ref<HardOkkoController> controller_hardOkko;

    // The base is constructed before the member it is handed, so BossProxy's constructor may bind
    // a reference to it but must not read it.
    NetworkHardOkko() : BossProxy(controller_hardOkko) {}
    DESCRIBED
};
DESCRIBE(NetworkHardOkko, Component, FIELDS(controller_hardOkko), METHODS())

void RegisterHardOkko() {
    RegisterTypes<HardOkkoController, HardOkkoAnimation, HardOkkoColliderInfo, NetworkHardOkko,
                  ExplosiveBarrel, ExplosiveBarrelColliderInfo>();
    RegisterBossRecord<HardOkkoVO>(70);
}
