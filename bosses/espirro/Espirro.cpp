/*
 * Makes this boss known to the engine through RegisterEspirro, which registers his types and his
 * record. NetworkEspirro is defined here because nothing else in this code needs it: it only gives
 * the proxy his controller and the pair of methods for his EspirroVO.
 */
#include "bosses/espirro/Espirro.h"

#include "bosses/espirro/EspirroAnimation.h"
#include "bosses/espirro/EspirroBoxes.h"
#include "bosses/espirro/EspirroController.h"
#include "bosses/espirro/EspirroGhostController.h"
#include "bosses/espirro/GasporinhoController.h"
#include "bosses/espirro/TigradaInfinityBlitz.h"
#include "bosses/framework/BossProxy.h"

class NetworkEspirro : public BossProxy<EspirroController, &EspirroController::GetEspirroVO,
                                        &EspirroController::FillFromEspirroVO> {
public:
    Ref<EspirroController> controller_espirro;

    NetworkEspirro() : BossProxy(controller_espirro) {}
    DESCRIBED
};
DESCRIBE(NetworkEspirro, Component, FIELDS(controller_espirro), METHODS())

void RegisterEspirro() {
    RegisterTypes<EspirroController, EspirroAnimation, EspirroColliderInfo, EspirroGhostController,
                  GasporinhoController, GasporinhoColliderInfo, TigradaInfinityBlitz,
                  TigradaInfinityBlitz_ColliderInfo, NetworkEspirro>();
    RegisterBossRecord<EspirroVO>(74);
}
