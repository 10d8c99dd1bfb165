/*
 * Registers the giant's types and his record with the engine in one call of RegisterBigBoss.
 * NetworkBigBoss joins the shared proxy to his controller by the two methods that give and take in
 * his record.
 */
#include "bosses/giant/BigBoss.h"

#include "bosses/framework/BossProxy.h"
#include "bosses/giant/BigBossController.h"
#include "bosses/giant/CraneArm.h"

class NetworkBigBoss : public BossProxy<BigBossController, &BigBossController::GetBigBossVO,
                                        &BigBossController::FillFromBigBossVO> {
public:
    Ref<BigBossController> controller_bigBoss;

    NetworkBigBoss() : BossProxy(controller_bigBoss) {}
    DESCRIBED
};
DESCRIBE(NetworkBigBoss, Component, FIELDS(controller_bigBoss), METHODS())

void RegisterBigBoss() {
    RegisterTypes<BigBossController, BigBossAnimation, BigBossColliderInfo, ChangeHitColor, CraneArm,
                  NetworkBigBoss>();
    RegisterBossRecord<BigBossVO>(71);
}
