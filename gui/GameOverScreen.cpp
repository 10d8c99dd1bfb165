/*
 * Plays the end of a run and then waits for the press that leads out. Begin starts a coroutine
 * that blocks input, stops the stage and its fighters, changes the music and lets the curtain
 * fall. UpdateState returns early until that coroutine has lifted its blocks; after that it shows
 * the hints and listens. The way out leads through the stage screen, by its dialogs or, online, by
 * its own exit.
 */
#include "gui/GameOverScreen.h"

#include "core/input/PlayerInput.h"
#include "engine/input/Input.h"
#include "engine/object/Read.h"
#include "gui/CurtainShow.h"
#include "gui/StageDialogs.h"
#include "gui/StageGUI.h"
#include "gui/menu/ContinueButton.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "stage/session/SavedRun.h"

DESCRIBE(GameOverScreen, Component,
         FIELDS(gameOverPanel, gameOverCurtainFull, gameOverCurtainBG, gameOverLeftSpotlight,
                gameOverRightSpotlight, gameOver_GameW, gameOver_OverW, gameOverAnimTxt, gameOverClip, hints,
                runTxt),
         METHODS(OnSkipGameOverBtn))

void GameOverScreen::Created() {
    screen_ = Host().GetAbove<StageGUI>();
    gameOverPanel->SetActive(false);
}

void GameOverScreen::Begin() { StartRoutine(Play()); }

void GameOverScreen::StopTheWorld() {
    if (StageController* stage = screen_->Stage()) {
        stage->TogglePause(true, *this);
        stage->ToggleTimerPause(true, *this);
        for (const Ref<PlayerController>& enemy : stage->enemies)
            if (enemy) enemy->b_stopMovimentationProcessor = true;
    }
    for (NormalPlayerController* fighter : PlayersInGame())
        fighter->input_playerInput->InputLocked(true, *this);
    TouchJoystickInput::ShowControls(false);
}

Routine GameOverScreen::Play() {
    // Both flags go up before the first wait, so UpdateState ignores presses for as long as the
    // curtain plays.
    GUIState::SetAllInputBlocked(true, *this);
    GUIState::SetTransitioning(true);
    StopTheWorld();
    if (AudioPlayer* music = screen_->audioPlayer.Get()) {
        music->Loop() = false;
        music->ChangeBGM(gameOverClip, 0.2f);
    }
    // The line is written now, though UpdateState shows the hints that hold it only after the
    // show.
    ShowWhereRunWaits();
    gameOverPanel->SetActive(true);
    screen_->mainPanel->SetActive(false);
    const CurtainShow show{*gameOverCurtainFull,    *gameOverCurtainBG, *gameOverLeftSpotlight,
                           *gameOverRightSpotlight, *gameOver_GameW,    *gameOver_OverW,
                           *gameOverAnimTxt};
    co_await show.Play();
    GUIState::SetTransitioning(false);
    GUIState::SetAllInputBlocked(false, *this);
    GUIState::SetAllInputBlocked(false);  // a script that the end cut short will never let go
}

void GameOverScreen::ShowWhereRunWaits() {
    const SaveData::ContinueData* run = RunInPlay();
    // Without a run to take up again the text stays as the scene has it.
    if (run && run->IsAvailable())
        runTxt->text = LocalizationTool::Format(IDS_HUD_RUN_WAITS, {ContinueButton::NameFor(*run)});
}

void GameOverScreen::UpdateState() {
    if (GUIState::IsAllInputBlocked() || GUIState::IsTransitioning()) return;
    hints->SetActive(true);
    PlatformInput& device = screen_->m_pausedPlayerInput;
    auto master = PlatformEnvironment::GetMasterInput();
    // Online this returns before a press is read: the first frame with input free already asks for
    // the exit.
    if (GameState::isOnline) return screen_->OnConfirmExitOnline();
    if (Input::IsTapped() || master->StartPress(device) || master->GUIActionPress(device))
        screen_->dialogs->OnConfirmExitBtn();
}

void GameOverScreen::OnSkipGameOverBtn() {
    // A button calls this outside UpdateState, so it has to check for itself that the game is over
    // and the curtain done.
    if (screen_->IsGameOver() && !GUIState::IsTransitioning()) screen_->dialogs->OnConfirmExitBtn();
}
