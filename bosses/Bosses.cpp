/*
 * Registers the types that the bosses share and then those of each boss, so that one call to
 * RegisterBosses covers the seven named here. A new boss needs its header and its own call added.
 */
#include "bosses/Bosses.h"

#include "bosses/framework/BossInput.h"
#include "bosses/framework/GroundDamage.h"
#include "bosses/framework/StageBossColliderInfo.h"
#include "bosses/framework/TURN_ON_CONTENT.h"

#include "bosses/baron/Baron.h"
#include "bosses/cybervelmo/CyberVelmo.h"
#include "bosses/espirro/Espirro.h"
#include "bosses/giant/BigBoss.h"
#include "bosses/hardokko/HardOkko.h"
#include "bosses/srwilmaro/SrWilmaro.h"
#include "bosses/tatalmiro/Tatalmiro.h"

void RegisterBosses() {
    RegisterTypes<BossInput, StageBossColliderInfo, GroundDamage, GroundDamageWithoutPlayerBase,
                  GroundDamageWithoutPlayerBaseColliderInfo, TURN_ON_CONTENT>();
    RegisterBaron();
    RegisterEspirro();
    RegisterSrWilmaro();
    RegisterCyberVelmo();
    RegisterTatalmiro();
    RegisterHardOkko();
    RegisterBigBoss();
}
