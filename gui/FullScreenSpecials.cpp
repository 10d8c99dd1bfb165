#include "gui/FullScreenSpecials.h"

#include "engine/object/Read.h"
#include "gui/StageGUI.h"
#include "stage/StageController.h"

DESCRIBE(FullScreenSpecials, Component, FIELDS(), METHODS())

void FullScreenSpecials::Created() {
    Get<StageGUI>()->FIGHTER_JOINED.Add<&FullScreenSpecials::Register>(*this);
}

void FullScreenSpecials::Register(PlayerSlot&, NormalPlayerController& fighter) {
    fighter.StartSpecialAction.Add<&FullScreenSpecials::OnPlayerFullScreenSpecialStart>(*this);
    fighter.HIT_ALL_ENEMIES.Add<&FullScreenSpecials::HitAllEnemies>(*this);
    fighter.HIT_ALL_BOSSES.Add<&FullScreenSpecials::HitAllBosses>(*this);
}

void FullScreenSpecials::OnPlayerFullScreenSpecialStart(PlayerController& fighter, const std::string&,
                                                        const Attack&) {
    fighter.SpecialEnd();
}

static void HitAll(std::vector<Ref<PlayerController>> victims, PlayerController& attacker,
                   const std::shared_ptr<AttackInfo>& attack) {
    for (const Ref<PlayerController>& victim : victims)
        if (victim && victim->Host().IsActive())
            victim->ReceiveHit(nullptr, nullptr, &attacker, attack, {}, true, false);
}
void FullScreenSpecials::HitAllEnemies(PlayerController& attacker, const Attack& attack, bool) {
    HitAll(StageController::Instance->enemies, attacker, attack);
}
void FullScreenSpecials::HitAllBosses(PlayerController& attacker, const Attack& attack, bool) {
    HitAll(StageController::Instance->bosses, attacker, attack);
}
