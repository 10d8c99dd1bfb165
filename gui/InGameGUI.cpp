#include "gui/InGameGUI.h"

#include "core/NormalPlayerController.h"
#include "core/PlayableCharacter.h"
#include "platform/TouchJoystickInput.h"
#include "stage/GameSession.h"
#include "stage/StageController.h"

Ref<InGameGUI> InGameGUI::Instance;

DESCRIBE(InGameGUI, Component, FIELDS(), METHODS())

void InGameGUI::Created() {
    Instance = this;
    if (!GameSession::Instance) GameSession::CreateDefault();
    GameSession::Instance->InitGameSession();
}

void InGameGUI::Enabled() { StageController::OnTimeUp.Add<&InGameGUI::OnTimeOver>(*this); }

void InGameGUI::Started() {
    StageController* stage = StageController::Instance.Get();
    for (auto& seat : GameSession::Instance->m_players) {
        if (!stage || !seat->IsInGame() || seat->IsRemote() || !seat->m_selectedCharacter) continue;
        stage->InstantiatePlayer(*seat->m_selectedCharacter, *seat, seat->m_selectedCharacter->resourcePath,
                                 [&](NormalPlayerController& fighter) { Seat(*seat, fighter); });
    }
    m_curViewState = ViewState::Main;
    if (auto touch = TouchJoystickInput::instance()) touch->HideItens(false);
}

void InGameGUI::Seat(PlayerSlot& seat, NormalPlayerController& fighter) {
    seat.CreateVisibleSprite(fighter);
    fighter.i_myPlayerIndex = seat.m_slotIdx;
    fighter.POINTS.Add<&PlayerSlot::IncreaseScore>(seat);
    fighter.StartSpecialAction.Add<&InGameGUI::OnPlayerFullScreenSpecialStart>(*this);
    fighter.HIT_ALL_ENEMIES.Add<&InGameGUI::HitAllEnemies>(*this);
    fighter.HIT_ALL_BOSSES.Add<&InGameGUI::HitAllBosses>(*this);
}

void InGameGUI::OnTimeOver() {
    for (auto& seat : GameSession::Instance->m_players)
        if (seat->IsInGame() && seat->m_playerController) seat->m_playerController->KillPlayer();
    StageController::Instance->ResetTime();
}

void InGameGUI::OnPlayerFullScreenSpecialStart(PlayerController& fighter, const std::string&, const Attack&) {
    fighter.SpecialEnd();
}

static void HitAll(std::vector<Ref<PlayerController>> victims, PlayerController& attacker,
                   const std::shared_ptr<AttackInfo>& attack) {
    for (const Ref<PlayerController>& victim : victims)
        if (victim && victim->Host().IsActive())
            victim->ReceiveHit(nullptr, nullptr, &attacker, attack, {}, true, false);
}
void InGameGUI::HitAllEnemies(PlayerController& attacker, const Attack& attack, bool) {
    HitAll(StageController::Instance->enemies, attacker, attack);
}
void InGameGUI::HitAllBosses(PlayerController& attacker, const Attack& attack, bool) {
    HitAll(StageController::Instance->bosses, attacker, attack);
}
