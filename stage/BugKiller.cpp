#include "stage/BugKiller.h"

#include <algorithm>

#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "stage/StageController.h"

DESCRIBE(BugKiller, Component, FIELDS(stageCont_stageController, playerCont_stageBoss), METHODS())

void BugKiller::Started() {
    StageController::IsGamePaused = StageController::SpecialInAction = false;
    if (!stageCont_stageController) stageCont_stageController = StageController::Instance;
    if (playerCont_stageBoss) playerCont_stageBoss->DEAD_START.Add<&BugKiller::SavePlayers>(*this);
}

void BugKiller::SavePlayers(PlayerController&, Vector2) {
    if (!stageCont_stageController) return;
    stageCont_stageController->isWon = true;
    for (const Ref<PlayerController>& player : stageCont_stageController->players)
        if (auto* fighter = dynamic_cast<NormalPlayerController*>(player.Get())) {
            fighter->hits.b_invincible = true;
            // Who was struck down in this very moment can't fall any more, nor stand there without life.
            if (!fighter->b_deadActionStartCalled)
                fighter->f_currentLife = std::max(fighter->f_currentLife, 1.f);
        }
}
