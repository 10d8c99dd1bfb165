#include "events/scripts/ConfigEndVersusGUI.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/object/Read.h"
#include "events/staging/Players.h"
#include "gui/hud/HUDBar.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"

DESCRIBE(ConfigEndVersusGUI, ComplexEvent, FIELDS(winsElement, drawElement, pElement), METHODS())

PlayerSlot* ConfigEndVersusGUI::FindWinner() const {
    constexpr float VISIBLE = 0.005f;  // a pixel of the bar
    PlayerSlot* winner = nullptr;
    bool isDraw = false;
    float most = 0;
    for (PlayerSlot* seat : SeatsInGame()) {
        const NormalPlayerController* fighter = seat->m_playerController.Get();
        if (!fighter || fighter->f_currentLife <= 0) continue;
        const float life = ShareOf(fighter->f_currentLife, fighter->f_maxLife);
        isDraw = winner && std::abs(life - most) < VISIBLE;
        if (winner && life <= most) continue;
        winner = seat;
        most = life;
    }
    return isDraw ? nullptr : winner;
}

void ConfigEndVersusGUI::LetCheer(NormalPlayerController& winner) {
    constexpr float UNTIL_THE_SCENE_ENDS = 60;
    winner.StartRoutine(PoseFighter(winner, "victory", UNTIL_THE_SCENE_ENDS));
}

Routine ConfigEndVersusGUI::Run() {
    PlayerSlot* winner = FindWinner();
    SetEventFlag(true);
    for (NormalPlayerController* fighter : PlayersInGame()) {
        fighter->input_playerInput->InputLocked(true, *this);
        SetInEvent(*fighter, true);
    }
    if (winner) LetCheer(*winner->m_playerController);
    winsElement->SetActive(winner);
    drawElement->SetActive(!winner);
    for (size_t i = 0; i < pElement.size(); ++i)
        pElement[i]->SetActive(winner && size_t(winner->m_slotIdx) == i);
    if (winner)
        PlatformEnvironment::UnlockAchievement(GameAchievement::WonVSMatch, winner->m_playerInput.get());
    co_return;
}
