#include "bosses/framework/StageBoss.h"
#include "gui/GameOverScreen.h"
#include "gui/StageGUI.h"
#include "stage/session/SavedRun.h"
#include "tests/frontend/BetweenStages.h"

class LastLife : public BetweenStages {
protected:
    LastLife() {
        StartRun({1});
        World::KeepAcrossScenes(GameSession::Instance->Host());
        BeginSavedRun(Level::Level2);
        Load("Level02");
        WaitUntil([] { return StageGUI::IsStagePlayed() && Seat(0).m_playerController; });
        Seat(0).SetRemainingLives(1);
    }
    static std::string WhereRunWaits() { return World::FindFirst<GameOverScreen>()->runTxt->text; }
};

TEST_F(LastLife, ALostTryKeepsWhatItHasEarned) {
    Seat(0).IncreaseScore(700);
    Seat(0).m_playerController->KillPlayer();
    WaitUntil([] { return StageGUI::Current->IsGameOver(); });
    WaitUntil([] { return !GUIState::IsAllInputBlocked(); });
    EXPECT_EQ(WhereRunWaits(), InWords("Your run waits in the menu: IDS_MENU_CONTINUE_GAME"));
    Press(0, {"START"});
    WaitFor("TitleScreen");
    EXPECT_EQ(Save().AmountXP(), 700);
    EXPECT_EQ(Save().GetContinueData()->InStage(), Level::Level2);
    EXPECT_EQ(Save().GetContinueData()->RemainingLives(), LifeManager::LIVES_OF_A_RUN) << "as it began";
}

TEST_F(LastLife, AStagePlayedBesideTheRunWaitsNowhere) {
    GameSession::Instance->playsBesideRun = true;
    Seat(0).m_playerController->KillPlayer();
    WaitUntil([] { return StageGUI::Current->IsGameOver(); });
    EXPECT_EQ(WhereRunWaits(), "");
}

TEST_F(LastLife, AClickLeadsOutOfGameOver) {
    Seat(0).m_playerController->KillPlayer();
    WaitUntil([] { return StageGUI::Current->IsGameOver(); });
    WaitUntil([] { return !GUIState::IsAllInputBlocked(); });
    WaitUntil([] { return !StageGUI::Current->audioPlayer->bgm->IsPlaying(); });  // its tune is played once
    Input::MoveMouse({640, 360});
    Input::PressMouse(true);
    WaitFor("TitleScreen");
}

TEST_F(LastLife, WhoFallsAsTheStageIsClearedHasClearedIt) {
    The("End").Send("Interact");
    Seat(0).m_playerController->KillPlayer();
    WaitUntil([] { return Scenes::Current() == "ComboShopScene"; });
}

TEST_F(LastLife, WhoFallsTogetherWithTheBossHasClearedTheStage) {
    SceneObject& captain = The("Captain Suds");
    captain.SetActive(true);
    Step();
    Seat(0).m_playerController->KillPlayer();
    Wait(0.5f);
    captain.Get<StageBoss>()->DeadStart();
    WaitUntil([] { return Seat(0).m_playerController->f_currentLife > 0; });
    EXPECT_EQ(Seat(0).RemainingLives(), 1) << "he gets up to cheer";
    WaitUntil([] { return Scenes::Current() == "ComboShopScene"; });
}
