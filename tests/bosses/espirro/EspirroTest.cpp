#include "core/attack/EnergyBall.h"
#include "engine/object/World.h"
#include "engine/service/Wire.h"
#include "tests/bosses/Arena.h"
#include "tests/bosses/espirro/EspirroPlayer.h"

static void ExpectNoGhostsAndNoFire() {
    const auto& tigro = *World::Find("Boss")->Get<EspirroController>();
    for (const auto& ghost : {tigro.espirroGhost_ghost1, tigro.espirroGhost_ghost2})
        EXPECT_FALSE(ghost->GetMyController()->go_myContent->IsActive());
    EXPECT_EQ(tigro.controller_gasporinho->GetPlayerState(), GasporinhoState::CRY);
    EXPECT_FALSE(World::FindFirst<EnergyBall>());
}

BOSS_CASE(Espirro,
          {"IDLE", "WALK", "RUN", "BLITZ", "STUN", "STUN_FINISH", "RECEIVE_DAMAGE", "RECOVERY",
           "DROP_GASPORINHO", "CLONE", "ATTACK_PUNCH", "ATTACK_FIRE", "ATTACK_AREA", "ATTACK_AREA_RECOVERY",
           "THROW"},
          MakePlayer<EspirroPlayer>, ExpectNoGhostsAndNoFire);
