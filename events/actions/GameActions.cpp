// Steps that stop the world or the clock, take the game out of the players' hands, and show a boss's bar.
#include "engine/object/World.h"
#include "events/actions/Actions.h"
#include "events/cutscene/Action.h"
#include "events/staging/Players.h"
#include "gui/InGameGUI.h"
#include "gui/hud/BossHUD.h"
#include "gui/menu/GUIState.h"
#include "stage/StageController.h"

// ---- The world and the clock

class StageAction : public CustomEvent {
    Ref<StageController> m_stageController;  // none: the scene's

    virtual void ActOn(StageController& stage) = 0;
    void Act() override {
        if (!m_stageController) m_stageController = StageController::Instance;
        if (m_stageController) ActOn(*m_stageController);
    }
    DESCRIBED
};
DESCRIBE(StageAction, CustomEvent, FIELDS(m_stageController), METHODS())

class ActionPauseGame : public StageAction {
    void ActOn(StageController& stage) override {
        stage.TogglePause(true);
        stage.ToggleTimerPause(true);
    }
    PauseEffect EffectOfPause() const override { return PauseEffect::Begins; }
    DESCRIBED
};
DESCRIBE(ActionPauseGame, StageAction, FIELDS(), METHODS())

class ActionResumeGame : public StageAction {
    void ActOn(StageController& stage) override {
        stage.TogglePause(false);
        stage.ToggleTimerPause(false);
    }
    PauseEffect EffectOfPause() const override { return PauseEffect::Ends; }
    DESCRIBED
};
DESCRIBE(ActionResumeGame, StageAction, FIELDS(), METHODS())

class ActionPauseTimer : public StageAction {
    void ActOn(StageController& stage) override { stage.ToggleTimerPause(true); }
    DESCRIBED
};
DESCRIBE(ActionPauseTimer, StageAction, FIELDS(), METHODS())

class ActionResumeTimer : public StageAction {
    void ActOn(StageController& stage) override { stage.ToggleTimerPause(false); }
    DESCRIBED
};
DESCRIBE(ActionResumeTimer, StageAction, FIELDS(), METHODS())

// ---- The players' hands

class ActionGUIInputControl : public CustomEvent {
    bool m_blockAllPlayers = false;

    void Act() override { GUIState::SetAllInputBlocked(m_blockAllPlayers); }
    DESCRIBED
};
DESCRIBE(ActionGUIInputControl, CustomEvent, FIELDS(m_blockAllPlayers), METHODS())

class ActionSetEventFlag : public CustomEvent {
    bool m_inEvent = false;

    void Act() override { SetEventFlag(m_inEvent); }
    DESCRIBED
};
DESCRIBE(ActionSetEventFlag, CustomEvent, FIELDS(m_inEvent), METHODS())

// These two stand for all the steps with which a cutscene begins and ends.
class ActionHoldPlayers : public CustomEvent {
    Routine Run() override { return HoldPlayers(); }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }
    DESCRIBED
};
DESCRIBE(ActionHoldPlayers, CustomEvent, FIELDS(), METHODS())

class ActionReleasePlayers : public CustomEvent {
    void Act() override { ReleasePlayers(); }
    void Check(StepCheck& check) const override {
        if (m_onlineSync != OnlineSyncOptions::None)
            check.Mistake("waiting for the other machine locks the players again: do it one step earlier");
    }
    DESCRIBED
};
DESCRIBE(ActionReleasePlayers, CustomEvent, FIELDS(), METHODS())

// ---- The screen

class ActionSetupBossHud : public CustomEvent {
    Ref<InGameGUI> GUI;  // none: the scene's
    Ref<PlayerController> Boss;
    std::string bossName_EN, bossName_BR;
    BossHUD::BossType bossType = BossHUD::BossType::SrWilmaro;

    void Act() override {
        if (!GUI) GUI = World::FindFirst<InGameGUI>();
        BossHUD* bar = GUI && GUI->bossHUDReference ? GUI->bossHUDReference->Get<BossHUD>() : nullptr;
        if (!bar || !Boss) return;
        bar->playerController = Boss;
        bar->localizedName_EN = bossName_EN;
        bar->localizedName_BR = bossName_BR;
        bar->bossType = bossType;
        bar->Init();
        GUI->OnBossHUDEnable();
    }
    DESCRIBED
};
DESCRIBE(ActionSetupBossHud, CustomEvent, FIELDS(GUI, Boss, bossName_EN, bossName_BR, bossType), METHODS())

class ActionHideBossHud : public CustomEvent {
    void Act() override {
        if (auto* screen = World::FindFirst<InGameGUI>()) screen->OnBossHUDDisable();
    }
    DESCRIBED
};
DESCRIBE(ActionHideBossHud, CustomEvent, FIELDS(), METHODS())

class ActionShowBossHud : public CustomEvent {
    void Act() override {
        if (auto* screen = World::FindFirst<InGameGUI>()) screen->OnBossHUDEnable();
    }
    DESCRIBED
};
DESCRIBE(ActionShowBossHud, CustomEvent, FIELDS(), METHODS())

void RegisterGameActions() {
    RegisterActions<ActionPauseGame, ActionResumeGame, ActionPauseTimer, ActionResumeTimer,
                    ActionGUIInputControl, ActionSetEventFlag, ActionHoldPlayers, ActionReleasePlayers,
                    ActionSetupBossHud, ActionHideBossHud, ActionShowBossHud>();
}
