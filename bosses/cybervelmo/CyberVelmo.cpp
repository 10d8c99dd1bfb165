/*
 * Makes Volto-9's parts known to the program: his controller, animation, shots, lamps and the
 * record that his owner sends. The network component joins the controller to that record through
 * BossProxy, which is given the method that writes it and the one that reads it.
 * RegisterCyberVelmo has to run before content or a record names any of these types.
 */
#include "bosses/cybervelmo/CyberVelmo.h"

#include "bosses/cybervelmo/CyberVelmoAnimation.h"
#include "bosses/cybervelmo/CyberVelmoController.h"
#include "bosses/cybervelmo/CyberVelmoShots.h"
#include "bosses/cybervelmo/CyberVelmoSigns.h"
#include "bosses/framework/BossProxy.h"
#include "bosses/framework/StageBossColliderInfo.h"

class CyberVelmoColliderInfo : public StageBossColliderInfo {
    DESCRIBED
};
DESCRIBE(CyberVelmoColliderInfo, StageBossColliderInfo, FIELDS(), METHODS())

class NetworkCyberVelmo : public BossProxy<CyberVelmoController, &CyberVelmoController::GetCyberVelmoVO,
                                           &CyberVelmoController::FillFromCyberVelmoVO> {
public:
    Ref<CyberVelmoController> controller_cyberVelmo;

    // The base gets the very field that content fills, so the two speak of one controller.
    NetworkCyberVelmo() : BossProxy(controller_cyberVelmo) {}
    DESCRIBED
};
DESCRIBE(NetworkCyberVelmo, Component, FIELDS(controller_cyberVelmo), METHODS())

void RegisterCyberVelmo() {
    RegisterTypes<CyberVelmoController, CyberVelmoAnimation, CyberVelmoColliderInfo, NetworkCyberVelmo,
                  CyberVelmoSigns, EnergyPoint, SimpleShot, WaveShot, LaserBeam,
                  CyberVelmoSimpleShotCollider>();
    RegisterBossRecord<CyberVelmoVO>(73);
}
