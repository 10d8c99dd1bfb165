// No script leaves the game stuck, whatever falls into it.
#include "engine/render/Camera.h"
#include "events/cutscene/ActionListManager.h"
#include "events/dialog/DialogBox.h"
#include "gui/StageDialogs.h"
#include "gui/StageGUI.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "tests/events/CutsceneTest.h"
#include "tests/events/ScriptCases.h"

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
        while (Scenes::Current() == "Test" && (ActionListManager::Instance().IsActionRunning() ||
                                               GameState::IsInEvent || StageController::IsGamePaused)) {
            ASSERT_LT(Clock::RealTime(), end) << "it never ends";
            if (The<DialogBox>("Screen/Talk").IsTalking() || StageController::IsGamePaused) Tap(0, "JUMP");
            Pass(0.1f);
        }
    }

    static void ExpectFreePlay() {
        Pass(4);  // who has died is back
        EXPECT_EQ(StageGUI::Current->m_curViewState, StageGUI::ViewState::Main);
        EXPECT_TRUE(StageGUI::Current->mainPanel->IsActive());
        EXPECT_FALSE(GameState::IsInEvent);
        EXPECT_FALSE(GUIState::IsAllInputBlocked());
        EXPECT_FALSE(Stage().isTimerPaused);
        EXPECT_FALSE(CameraController::Main()->b_ignoreAnyProcessing);
        EXPECT_FALSE(CameraController::Main()->m_cameraTarget->IgnoreProcessing);
        EXPECT_EQ(Camera::Main(), StageReferences::Main()->camera_stageCamera.Get());
        for (int seat : {0, 1}) {
            if (!Seat(seat).IsInGame()) continue;
            EXPECT_FALSE(Fighter(seat).b_inEvent || Fighter(seat).hits.b_disableReceiveHit);
            EXPECT_TRUE(Fighter(seat).movement.b_limitPlayerInScreenBounds);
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
