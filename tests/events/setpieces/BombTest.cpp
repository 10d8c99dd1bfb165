#include "events/dialog/DialogBox.h"
#include "events/setpieces/bomb/BombViews.h"
#include "events/staging/Walk.h"
#include "tests/events/setpieces/SetPieceTest.h"

static BombTimeEvent& Bomb() { return The<BombTimeEvent>("Bomb"); }

class BombTest : public SetPieceTest {
protected:
    static void StartFight(int players = 1) {
        GameState::currentCutsceneDialogsEnabled = false;
        Load("Bomb", players);
        PassUntil([] { return Bomb().IsCounting(); });
        for (int seat = 0; seat < players; ++seat) Fighter(seat).hits.b_disableReceiveHit = true;
    }
    static void WaitForTheBang() {
        PassUntil([] { return !Bomb().IsCounting(); });
    }
    static bool Looks(const char* clip) { return The<SpriteAnimator>("Bomb/Bomb").IsPlaying(clip); }
    static std::string Counter() {
        std::string text;
        for (const auto& digit : Bomb().BombTimer->Get<BombCounterView>()->Digits) text += digit->text;
        return text;
    }
};

TEST_F(BombTest, ItCostsEachALifeAndTheFightStartsFromScratch) {
    StartFight(/*players=*/2);
    Seat(0).SetRemainingLives(9);
    const float clock = Stage().timeLeft;
    const int spark = The<SpriteAnimator>("Bomb/Bomb").CurrentStep();
    PassUntil([&] { return The<SpriteAnimator>("Bomb/Bomb").CurrentStep() != spark; }, 0.3f);
    EXPECT_TRUE(Looks("lit"));
    EXPECT_FALSE(The<AudioSFX>("Bomb/Bomb").IsPlayingSFX());
    EXPECT_TRUE(Bomb().BombTimer->IsActive() && !Bomb().GameGuiTimer->IsActive());
    EXPECT_EQ(Bomb().BombTimer->Position(), Bomb().GameGuiTimer->Position()) << "in its place";
    Pass(2.45f);
    PauseFor(3);
    EXPECT_EQ(Counter(), "009");
    EXPECT_TRUE(Looks("hurry"));
    PassUntil([] { return The<AudioSFX>("Bomb/Bomb").IsPlayingSFX(); }, 1.1f);  // it ticks
    Pass(0.1f);
    EXPECT_GT(The<SoundSource>("Bomb/Bomb").Time(), 0.05f);
    EXPECT_FALSE(Stage().isTimerPaused) << "no super is granted";
    InGameGUI::Instance->MakeFlash();  // somebody else's
    Bomb().Boss->f_currentLife /= 2;
    for (int seat : {0, 1}) {
        Fighter(seat).ForceOrientation(false);
        PlaceFighter(Fighter(seat), {300, 60});
    }
    WaitForTheBang();
    const long bang = Clock::FrameCount();
    EXPECT_TRUE(Looks("blast"));
    EXPECT_EQ(Stage().timeLeft, clock);
    EXPECT_TRUE(Stage().isTimerPaused) << "nor may one begin in the explosion";
    EXPECT_TRUE(GUIState::IsAllInputBlocked());
    for (int seat : {0, 1}) EXPECT_TRUE(Fighter(seat).input_playerInput->b_inputLocked);
    PassUntil([] { return Bomb().BlankScreen->IsActive(); });
    EXPECT_THAT(Unheard(bang, {"explosion_2"}), testing::IsEmpty());
    EXPECT_FALSE(Bomb().Boss->IsFighting());
    EXPECT_EQ(Bomb().Boss->v2_groundReference, Vector2(330, 48));

    PassUntil([] { return Bomb().IsCounting(); });
    EXPECT_EQ(Bomb().GetRemainingTime(), 12);
    EXPECT_EQ(Seat(0).RemainingLives(), 7) << "those are shared";
    for (int seat : {0, 1}) {
        EXPECT_NEAR(Fighter(seat).v2_groundReference.x, seat == 0 ? 128 : 66, 1);
        EXPECT_TRUE(Fighter(seat).b_right);
        EXPECT_FALSE(Fighter(seat).input_playerInput->b_inputLocked);
    }
    EXPECT_TRUE(Bomb().Boss->IsFighting());
    EXPECT_EQ(Bomb().Boss->f_currentLife, Bomb().Boss->f_maxLife);
    EXPECT_FALSE(Bomb().BlankScreen->IsActive() || GUIState::IsAllInputBlocked());

    for (int seat : {0, 1}) Fighter(seat).hits.b_disableReceiveHit = true;
    InGameGUI::Instance->MakeFlash();
    Pass(5);
    EXPECT_EQ(Bomb().GetRemainingTime(), 7) << "another flash is still nothing to it";
    WaitForTheBang();
    PassUntil([] { return Bomb().IsCounting(); });
    EXPECT_EQ(Seat(0).RemainingLives(), 5) << "again";
    EXPECT_FALSE(Bomb().BlankScreen->IsActive() || GUIState::IsAllInputBlocked());
}

TEST_F(BombTest, TheEasierTheLongerItTicks) {
    for (const auto& [difficulty, limit] : {std::pair{Game_Difficulty::OKKO, &BombTimeEvent::TimeLimitEasy},
                                            {Game_Difficulty::NORMAL, &BombTimeEvent::TimeLimitNormal},
                                            {Game_Difficulty::ELITE, &BombTimeEvent::TimeLimitElite}}) {
        GameState::currentDifficulty = difficulty;
        StartFight();
        const int seconds = Bomb().GetRemainingTime();
        EXPECT_EQ(seconds, Bomb().*limit);
        Pass(0.5f);
        EXPECT_EQ(std::stoi(Counter()), (seconds - 1) / 60 * 100 + (seconds - 1) % 60) << "minutes, seconds";
    }
    EXPECT_GT(Bomb().TimeLimitEasy, Bomb().TimeLimitElite);
}

TEST_F(BombTest, ABossBeatenInTimeOrInTheLastMomentStaysBeaten) {
    for (const bool isLast : {false, true}) {
        StartFight();
        const int lives = Seat(0).RemainingLives();
        const long start = Clock::FrameCount();
        PassUntil([&] { return isLast ? !Bomb().IsCounting() : Bomb().GetRemainingTime() == 1; });
        Pass(1);
        Bomb().Boss->f_currentLife = 0;
        Pass(2.5f);
        EXPECT_EQ(Unheard(start, {"explosion_2"}).empty(), isLast);
        EXPECT_TRUE(Bomb().Boss->IsDying());
        EXPECT_GT(Fighter().f_currentLife, 0);
        EXPECT_EQ(Seat(0).RemainingLives(), lives);
        EXPECT_FALSE(Bomb().BlankScreen->IsActive() || Bomb().IsCounting());
        EXPECT_EQ(The<SpriteAnimator>("Bomb/Bomb").CurrentClip()->name, "unlit");
    }
}

TEST_F(BombTest, WithTheLastLifeTheGameIsOverAndNothingStartsAgain) {
    StartFight();
    Seat(0).SetRemainingLives(0);
    Bomb().ExplosionDuration = 0.2f;  // the end comes long before the talk would
    WaitForTheBang();
    PassUntil([] { return InGameGUI::Instance->IsGameOver(); });
    Pass(1);
    EXPECT_FALSE(Bomb().Boss->IsFighting() || Bomb().IsCounting() || GameState::IsInEvent);
    Pass(15);
    EXPECT_FALSE(GUIState::IsAllInputBlocked()) << "no key leads out";
}

TEST_F(OnlineSetPieceTest, TheBombCostsEachPlayerOneLifeAndBothStartAgain) {
    constexpr float HANG = 1.5f;  // the guest's clock stands meanwhile
    for (const char* scene : {"Bomb", "EndlessBomb"}) {
        const auto [host, guest] = OnlinePair().Play([&](Side& side) {
            Enter(side, scene);
            Bomb().TimeLimitNormal = 3;
            const PlayerSlot& seat = *GameSession::Instance->GetPlayer(side.seat);
            const int lives = seat.RemainingLives();
            side.WaitUntil([] { return Bomb().IsCounting(); });
            for (int bangs : {1, 2}) {
                PlaceFighter(*seat.m_playerController, {380, 60});
                side.WaitUntil([] { return !Bomb().IsCounting(); });
                side.WaitUntil([] { return Bomb().BlankScreen->IsActive(); });
                if (!side.isHost) side.Freeze(HANG);
                for (int presses = 0; !Bomb().IsCounting() && presses < 200; ++presses) side.Press("JUMP");
                side.report["again"].push_back(Clock::RealTime() + (side.isHost ? 0 : HANG * bangs));
                EXPECT_LT(seat.m_playerController->v2_groundReference.x, 130) << "back at the start";
                side.Wait(1);
                EXPECT_TRUE(Bomb().IsCounting() && Bomb().Boss->IsFighting());
                EXPECT_EQ(seat.RemainingLives(), lives - bangs);
                EXPECT_FALSE(seat.m_playerController->input_playerInput->b_inputLocked ||
                             GameState::IsInEvent || Bomb().BlankScreen->IsActive());
            }
        });
        for (size_t bangs : {0, 1}) EXPECT_NEAR(host["again"][bangs], guest["again"][bangs], 0.4);
    }
}

TEST_F(OnlineSetPieceTest, TheBombDoesNotWaitForAMachineThatHungMeanwhile) {
    for (const char* scene : {"Bomb", "EndlessBomb"})
        OnlinePair().Play([&](Side& side) {
            Enter(side, scene);
            Bomb().TimeLimitNormal = 12;
            if (auto* endless = dynamic_cast<BombTimeEvent_Trovalis*>(&Bomb())) endless->TimeLimit = 12;
            side.WaitUntil([] { return Bomb().IsCounting(); });
            if (!side.isHost) side.Freeze(8);
            side.WaitUntil([] { return !Bomb().IsCounting(); }, side.isHost ? 13 : 7);
        });
}
