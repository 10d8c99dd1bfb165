/*
 * Registers the boss's controller, animation, collider and network types, along with the record
 * that carries his state to his copies. NetworkSrWilmaro hands BossProxy the controller's methods
 * for writing and reading that record.
 */
#include "bosses/srwilmaro/SrWilmaro.h"

#include "bosses/framework/BossProxy.h"
#include "bosses/framework/StageBossColliderInfo.h"
#include "bosses/srwilmaro/SrWilmaroAnimation.h"
#include "bosses/srwilmaro/SrWilmaroController.h"

class SrWilmaroColliderInfo : public StageBossColliderInfo {
    DESCRIBED
};
DESCRIBE(SrWilmaroColliderInfo, StageBossColliderInfo, FIELDS(), METHODS())

class NetworkSrWilmaro : public BossProxy<SrWilmaroController, &SrWilmaroController::GetSrWilmaroVO,
                                          &SrWilmaroController::FillFromSrWilmaroVO> {
public:
    Ref<SrWilmaroController> controller_srWilmaro;

    // The base is built before controller_srWilmaro, so its constructor may keep a reference to
    // the member but must not read it.
    NetworkSrWilmaro() : BossProxy(controller_srWilmaro) {}
    DESCRIBED
};
DESCRIBE(NetworkSrWilmaro, Component, FIELDS(controller_srWilmaro), METHODS())

void RegisterSrWilmaro() {
    RegisterTypes<SrWilmaroController, SrWilmaroAnimation, SrWilmaroColliderInfo, NetworkSrWilmaro>();
    RegisterBossRecord<SrWilmaroVO>(68);
}
