/*
 * Runs two timers one after the other: with 2 and 3 seconds the content appears after 2 and, if a
 * player is there, the battles begin after 5. Frame counts where the view is owned, or on every
 * machine if there is none, and tells the others about the content but not about the battle.
 */
#include "bosses/framework/TURN_ON_CONTENT.h"

#include "engine/service/Rooms.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"

DESCRIBE(TURN_ON_CONTENT, Component,
         FIELDS(pv_view, f_timeToTurnOnContent, f_timeToTurnStartBattle, go_content, boss_srWilmaro,
                boss_hardokko, boss_espirro, boss_tatalmiro, boss_cyberVelmo, boss_boss, boss_bigBoss),
         METHODS(RPCTurnOnContent))

void TURN_ON_CONTENT::Started() {
    // The owner's call may come before Started; the timer must not run a second time then.
    if (!isContentOn_) f_currentTimeToTurnOnContent = f_timeToTurnOnContent;
    f_currentTimeToStartBattle = f_timeToTurnStartBattle;
}

// A boss's life goes by the number of players, so his battle waits for one.
static bool IsAnybodyThere() {
    // Without a stage controller nobody can be counted, so the battle doesn't wait.
    return !StageController::Instance || !StageController::Instance->players.empty();
}

void TURN_ON_CONTENT::Frame() {
    if (pv_view && !pv_view->IsMine()) return;
    if (f_currentTimeToTurnOnContent > 0) {
        f_currentTimeToTurnOnContent -= Clock::Delta();
        if (f_currentTimeToTurnOnContent > 0) return;
        TurnOnContent();
        RPCSendTurnOnContent();
    } else if (f_currentTimeToStartBattle > 0 && IsAnybodyThere()) {
        f_currentTimeToStartBattle -= Clock::Delta();
        if (f_currentTimeToStartBattle <= 0) StartBattles();
    }
}

void TURN_ON_CONTENT::TurnOnContent() {
    // Ends the timer on a copy too, so that a machine which takes over goes straight to the
    // battle's timer.
    f_currentTimeToTurnOnContent = 0;
    isContentOn_ = true;
    if (go_content) go_content->SetActive(true);
}

void TURN_ON_CONTENT::RPCSendTurnOnContent() {
    if (pv_view && GameState::isOnline) pv_view->Send(To::Others, "RPCTurnOnContent");
}

// The battle's timer stays, for the case that the owner leaves before it is over.
void TURN_ON_CONTENT::RPCTurnOnContent() { TurnOnContent(); }

void TURN_ON_CONTENT::StartBattles() {
    for (const Ref<StageBoss>& boss : {boss_srWilmaro, boss_hardokko, boss_espirro, boss_tatalmiro,
                                       boss_cyberVelmo, boss_boss, boss_bigBoss})
        if (boss && !boss->b_startBattle) boss->StartBattle();
}
