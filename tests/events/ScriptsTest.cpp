// No script leaves the game stuck, whatever falls into it.
#include "engine/render/Camera.h"
#include "events/cutscene/ActionListManager.h"
#include "events/dialog/DialogBox.h"
#include "events/staging/Players.h"
#include "gui/StageGUI.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "tests/events/CutsceneTest.h"
#include "tests/events/ScriptCases.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StreetPlayer.h"

static void ExpectAllGivenBack() {
    EXPECT_EQ(StageGUI::Current->m_curViewState, StageGUI::ViewState::Main);
    EXPECT_TRUE(StageGUI::Current->mainPanel->IsActive());
    EXPECT_FALSE(GameState::IsInEvent);
    EXPECT_FALSE(GUIState::IsAllInputBlocked());
    EXPECT_FALSE(StageController::Instance->isTimerPaused);
    EXPECT_FALSE(CameraController::Main()->b_ignoreAnyProcessing);
    EXPECT_FALSE(CameraController::Main()->m_cameraTarget->IgnoreProcessing);
    EXPECT_EQ(Camera::Main(), StageReferences::Main()->camera_stageCamera.Get());
    for (const NormalPlayerController* fighter : PlayersInGame()) {
        EXPECT_FALSE(fighter->b_inEvent || fighter->hits.b_disableReceiveHit);
        EXPECT_TRUE(fighter->movement.b_limitPlayerInScreenBounds);
    }
}

static bool IsScriptRunning() {
    return Scenes::Current() == "Test" && (ActionListManager::Instance().IsActionRunning() || GameState::IsInEvent);
}

// ---- On one machine

enum class Mishap { None, Pause, LaidAside, LostPad, Joining, Dying, LastLife };
NAMED_VALUES(Mishap, None, Pause, LaidAside, LostPad, Joining, Dying, LastLife)

class ScriptsTest : public CutsceneTest, public testing::WithParamInterface<ScriptCase> {
protected:
    static void BeginToJoin() {
        Tap(1, "START");
        Tap(1, "RIGHT");
    }
    static void Join() {
        BeginToJoin();
        Tap(1, "JUMP");
        ASSERT_TRUE(Seat(1).IsInGame());
        Pass(1);
    }

    static void Happen(Mishap mishap) {
        const PlatformInput device = Seat(0).m_playerInput;
        if (mishap == Mishap::Pause) PauseFor(2);
        if (mishap == Mishap::LaidAside) {
            PlatformEnvironment::APP_CONSTRAINED(true);
            Pass(1);
            PlatformEnvironment::APP_CONSTRAINED(false);
        }
        if (mishap == Mishap::LostPad) {
            PlatformEnvironment::CONTROLLER_DISCONNECTED(device);
            Pass(1);
            PlatformEnvironment::CONTROLLER_CONNECTED(device);
        }
        if (mishap == Mishap::Joining) Tap(1, "JUMP");
        if (mishap == Mishap::LastLife) Seat(1).SetRemainingLives(0);
        if (mishap == Mishap::LastLife) Fighter(1).KillPlayer();
        if (mishap == Mishap::Dying) Fighter(0).KillPlayer();
    }

    // As a player would, who confirms whatever waits for it.
    static void SitThrough() {
        const double end = Clock::RealTime() + 60;
        while (IsScriptRunning() || StageController::IsGamePaused) {
            ASSERT_LT(Clock::RealTime(), end) << "it never ends";
            if (The<DialogBox>("Screen/Talk").IsTalking() || StageController::IsGamePaused) Tap(0, "JUMP");
            Pass(0.1f);
        }
    }

    static void ExpectFreePlay() {
        Pass(4);  // who has died is back
        ExpectAllGivenBack();
        for (int seat : {0, 1}) {
            if (!Seat(seat).IsInGame()) continue;
            const Vector2 before = Fighter(seat).v2_groundReference;
            Tap(seat, "RIGHT");
            EXPECT_NE(Fighter(seat).v2_groundReference, before) << "seat " << seat << " can't walk";
        }
    }

    static void PlayScript(int players, Mishap mishap, float moment) {
        World::Clear(true);
        GUIState::ResetState();
        for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
            device->AssociateWithPlayer(-1);
        Open(GetParam().objects);
        if (players == 2) Join();
        if (mishap == Mishap::Joining) BeginToJoin();
        StartScript();
        Pass(moment);
        if (Scenes::Current() == "Test") Happen(mishap);
        SitThrough();
        Pass(0.1f);
        if (GetParam().leavesStage)
            EXPECT_NE(Scenes::Current(), "Test");
        else
            ExpectFreePlay();
    }
};

TEST_P(ScriptsTest, ComesToItsEndWhateverFallsIntoIt) {
    for (bool dialogs : {true, false})
        for (int players : {1, 2})
            for (const NamedValue& named : NamesOf(Mishap{}))
                for (float moment : {0.05f, 1.9f}) {
                    const Mishap mishap = Mishap(named.value);
                    if (mishap == (players == 1 ? Mishap::LastLife : Mishap::Joining)) continue;
                    SCOPED_TRACE(testing::Message() << named.name << " after " << moment << " s, " << players
                                                    << " players, dialogs " << dialogs);
                    GameState::currentCutsceneDialogsEnabled = dialogs;
                    PlayScript(players, mishap, moment);
                }
}

INSTANTIATE_TEST_SUITE_P(Each, ScriptsTest, testing::ValuesIn(SCRIPTS),
                         [](const auto& info) { return info.param.name; });

// ---- Between two processes

enum class Trouble { None, OnlyGuestReads, Menu, Dying, GuestLeaves, HostLeaves };
NAMED_VALUES(Trouble, None, OnlyGuestReads, Menu, Dying, GuestLeaves, HostLeaves)

static void PlayScriptOnline(Side& side, const ScriptCase& script, Trouble trouble) {
    auto fighter = [](int seat) { return GameSession::Instance->GetPlayer(seat)->m_playerController; };
    AddBareStage(script.objects);
    side.EnterStage("Test");
    side.Wait(1);
    GameState::currentCutsceneDialogsEnabled = trouble != Trouble::OnlyGuestReads || !side.isHost;

    // Both are on the move, and the guest gets there later.
    const int right = Game::ForHeadlessRuns().seats[size_t(side.seat)].at("RIGHT");
    Input::Press(right);
    if (trouble == Trouble::Dying && !side.isHost) fighter(1)->KillPlayer();
    side.Wait(side.isHost ? 0.5f : 0.9f);
    StartScript();
    Input::Release(right);
    side.Wait(1);
    if (trouble == (side.isHost ? Trouble::HostLeaves : Trouble::GuestLeaves)) side.Crash();
    if (trouble == Trouble::Menu && !side.isHost) side.Press("START");

    for (int rounds = 0; Scenes::Current() == "Test"; ++rounds) {
        ASSERT_LT(rounds, 300) << "it never ends";
        const bool isInMenu = StageGUI::Current->m_curViewState != StageGUI::ViewState::Main;
        if (!isInMenu && !IsScriptRunning() && !script.leavesStage) break;
        if (isInMenu || World::FindFirst<DialogBox>()->IsTalking()) side.Press("JUMP");
        side.Wait(0.2f);
    }
    ASSERT_EQ(Scenes::Current() != "Test", script.leavesStage);
    if (script.leavesStage) return;
    side.Wait(3);
    ExpectAllGivenBack();
    EXPECT_FALSE(fighter(side.seat)->input_playerInput->b_inputLocked);
    for (const NormalPlayerController* each : PlayersInGame())
        side.report["x"].push_back(each->v2_groundReference.x);
}

class OnlineScriptsTest : public testing::TestWithParam<ScriptCase> {};

TEST_P(OnlineScriptsTest, ComesToItsEndOnBothMachines) {
        for (const NamedValue& named : NamesOf(Trouble{})) {
            SCOPED_TRACE(named.name);
            const Trouble trouble = Trouble(named.value);
            const auto [host, guest] =
                OnlinePair().Play([&](Side& side) { PlayScriptOnline(side, GetParam(), trouble); });
            if (!host.contains("x") || !guest.contains("x")) continue;
            for (size_t seat : {0, 1}) EXPECT_NEAR(host["x"][seat], guest["x"][seat], 8) << "seat " << seat;
        }
}

INSTANTIATE_TEST_SUITE_P(Each, OnlineScriptsTest, testing::ValuesIn(SCRIPTS),
                         [](const auto& info) { return info.param.name; });

TEST(OnlineStoryTest, BothMachinesTellTheFirstStageUpToItsManhole) {
    OnlinePair().Play([](Side& side) {
        side.seesOpening = true;
        side.EnterStage("Level01");
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        int talks = 0;
        World::FindFirst<DialogBox>()->OnEndText.Add(*StageController::Instance, [&] { ++talks; });
        side.eachFrame = [&] {
            player.Play();
            for (NormalPlayerController* fighter : PlayersInGame()) fighter->f_currentLife = fighter->f_maxLife;
        };
        side.WaitUntil([&] { return talks == 2 && !GameState::IsInEvent; }, 300);
        side.Wait(0.5f);
        ExpectAllGivenBack();
    });
}
