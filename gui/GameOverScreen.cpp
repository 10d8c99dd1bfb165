#include "gui/GameOverScreen.h"

#include "core/input/PlayerInput.h"
#include "engine/input/Input.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "gui/StageDialogs.h"
#include "gui/StageGUI.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"

DESCRIBE(GameOverScreen, Component,
         FIELDS(gameOverPanel, gameOverCurtainFull, gameOverCurtainBG, gameOverLeftSpotlight,
                gameOverRightSpotlight, gameOver_GameW, gameOver_OverW, gameOverAnimTxt, gameOverClip, hints),
         METHODS(OnSkipGameOverBtn))

void GameOverScreen::Created() {
    screen_ = Host().GetAbove<StageGUI>();
    gameOverPanel->SetActive(false);
    // "GAME" and "OVER", "FIM" and "DE JOGO".
    const std::string text = LocalizationTool::GetText(IDS_HUD_GAME_OVER);
    const size_t gap = std::min(text.find(' '), text.size());
    gameOver_GameW->text = text.substr(0, gap);
    gameOver_OverW->text = text.substr(std::min(gap + 1, text.size()));
}

void GameOverScreen::Begin() { StartRoutine(Play()); }

void GameOverScreen::StopTheWorld() {
    if (StageController* stage = screen_->Stage()) {
        stage->TogglePause(true, *this);
        stage->ToggleTimerPause(true, *this);
        for (const Ref<PlayerController>& enemy : stage->enemies)
            if (enemy) enemy->b_stopMovimentationProcessor = true;
    }
    for (const auto& seat : screen_->Session().m_players)
        if (seat->IsInGame() && seat->m_playerController)
            seat->m_playerController->input_playerInput->InputLocked(true, *this);
    if (auto touch = TouchJoystickInput::instance()) touch->HideItens(true);
}

Routine GameOverScreen::Play() {
    constexpr float LOWERED = -550, FALL = 800, FADE = 0.5f;
    GUIState::SetAllInputBlocked(true, *this);
    GUIState::SetTransitioning(true);
    StopTheWorld();
    if (AudioPlayer* music = screen_->audioPlayer.Get()) {
        music->Loop() = false;
        music->ChangeBGM(gameOverClip, 0.2f);
    }
    SceneObject &leftLight = gameOverLeftSpotlight->Host(), &rightLight = gameOverRightSpotlight->Host(),
                &firstWord = gameOver_GameW->Host(), &lastWord = gameOver_OverW->Host();
    auto show = [](bool now, SceneObject& light, SceneObject& word) {
        light.SetActive(now);
        word.SetActive(now);
    };
    show(false, leftLight, firstWord);
    show(false, rightLight, lastWord);
    gameOverAnimTxt->Host().SetActive(false);
    gameOverPanel->SetActive(true);
    screen_->mainPanel->SetActive(false);

    while (gameOverCurtainFull->LocalPosition().y > LOWERED) {
        Vector3 place = gameOverCurtainFull->LocalPosition();
        place.y = MoveTowards(place.y, LOWERED, FALL * Clock::Delta());
        gameOverCurtainFull->SetLocalPosition(place);
        co_await NextFrame{};
    }
    co_await WaitSeconds{0.2f};
    for (auto [light, word] : {std::pair{&leftLight, &firstWord}, {&rightLight, &lastWord}}) {
        show(true, *light, *word);
        co_await WaitSeconds{0.1f};
        show(false, *light, *word);
        co_await WaitSeconds{0.1f};
        show(true, *light, *word);
        if (word == &firstWord) co_await WaitSeconds{0.2f};
    }
    gameOverLeftSpotlight->Play("spotlight");
    gameOverRightSpotlight->Play("spotlight");

    for (float time = 0; time < FADE; time += Clock::Delta()) {
        gameOver_GameW->color.a = gameOver_OverW->color.a = 1 - time / FADE;
        gameOverCurtainBG->color.a = time / FADE;
        co_await NextFrame{};
    }
    gameOver_GameW->color.a = gameOver_OverW->color.a = 0;
    gameOverCurtainBG->color.a = 1;
    gameOverAnimTxt->Host().SetActive(true);
    co_await WaitSeconds{0.1f};
    gameOverAnimTxt->Play("AnimTxt");
    co_await WaitUntil{[this] { return !gameOverAnimTxt->IsPlaying("AnimTxt") && IsTuneOver(); }};
    GUIState::SetTransitioning(false);
    GUIState::SetAllInputBlocked(false, *this);
    GUIState::SetAllInputBlocked(false);  // a script that the end cut short will never let go
}

bool GameOverScreen::IsTuneOver() const {
    return !screen_->audioPlayer || !screen_->audioPlayer->IsPlayingBGM();
}

void GameOverScreen::UpdateState() {
    if (GUIState::IsAllInputBlocked() || GUIState::IsTransitioning() || !IsTuneOver()) return;
    hints->SetActive(true);
    PlatformInput& device = screen_->m_pausedPlayerInput;
    auto master = PlatformEnvironment::GetMasterInput();
    const auto& touches = Input::Touches();
    const bool isTapped = TouchJoystickInput::instance() && !touches.empty() &&
                          touches.front().phase == Input::Touch::Phase::Began;
    if (GameState::isOnline) return screen_->OnConfirmExitOnline();
    if (isTapped || master->StartPress(device) || master->GUIActionPress(device))
        screen_->dialogs->OnConfirmExitBtn();
}

void GameOverScreen::OnSkipGameOverBtn() {
    if (screen_->IsGameOver() && !GUIState::IsTransitioning() && IsTuneOver())
        screen_->dialogs->OnConfirmExitBtn();
}
