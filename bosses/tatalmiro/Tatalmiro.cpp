/*
 * Makes the boss's types known by one call: the collider and network classes described here are
 * registered together with the controller, the animation, the fish and the tree, and then the
 * record TatalmiroVO, which the proxy takes from the controller and fills into it by the two
 * methods named in its template arguments.
 */
#include "bosses/tatalmiro/Tatalmiro.h"

#include "bosses/framework/BossProxy.h"
#include "bosses/framework/StageBossColliderInfo.h"
#include "bosses/tatalmiro/Fish.h"
#include "bosses/tatalmiro/TatalmiroAnimation.h"
#include "bosses/tatalmiro/TatalmiroController.h"

class TatalmiroColliderInfo : public StageBossColliderInfo {
    DESCRIBED
};
DESCRIBE(TatalmiroColliderInfo, StageBossColliderInfo, FIELDS(), METHODS())

class NetworkTatalmiro : public BossProxy<TatalmiroController, &TatalmiroController::GetTatalmiroVO,
                                          &TatalmiroController::FillFromTatalmiroVO> {
public:
    Ref<TatalmiroController> controller_tatalmiro;

    NetworkTatalmiro() : BossProxy(controller_tatalmiro) {}
    DESCRIBED
};
DESCRIBE(NetworkTatalmiro, Component, FIELDS(controller_tatalmiro), METHODS())

void RegisterTatalmiro() {
    RegisterTypes<TatalmiroController, TatalmiroAnimation, TatalmiroColliderInfo, NetworkTatalmiro, Fish,
                  Tree>();
    RegisterBossRecord<TatalmiroVO>(72);
}
