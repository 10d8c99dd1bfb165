// What may fall into a script, and what must hold after it all the same.
#pragma once

#include "engine/render/Camera.h"
#include "events/staging/Players.h"
#include "gui/StageGUI.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/camera/StageReferences.h"
#include "tests/events/CutsceneTest.h"

// Gives script tests a shared set of checks and a set of disturbances. The checks look at the
// state a script borrows: HUD view, input, camera and fighters, and in the wider check also the
// stage timer and the camera controller. A test names a Mishap, MishapTest brings it about on the
// seats and fighters in play, and the checks are made once the script is over.
inline void ExpectPlayersGivenBack() {
    EXPECT_EQ(StageGUI::Current->m_curViewState, StageGUI::ViewState::Main);
    EXPECT_TRUE(StageGUI::Current->mainPanel->IsActive());
    EXPECT_FALSE(GameState::IsInEvent);
    EXPECT_FALSE(GUIState::IsAllInputBlocked());
    EXPECT_EQ(Camera::Main(), StageReferences::Main()->camera_stageCamera.Get())
        << "it still shows a close-up";
    for (const NormalPlayerController* fighter : PlayersInGame()) {
        EXPECT_FALSE(fighter->b_inEvent || fighter->hits.b_disableReceiveHit);
        EXPECT_FALSE(fighter->b_disableFidget) << fighter->i_myPlayerIndex;
        EXPECT_FALSE(fighter->b_waitingBox) << fighter->i_myPlayerIndex;
        EXPECT_FALSE(fighter->b_stopAnimationUpdate) << fighter->i_myPlayerIndex;
        EXPECT_TRUE(fighter->movement.b_limitPlayerInScreenBounds);
    }
}

inline void ExpectAllGivenBack() {
    ExpectPlayersGivenBack();
    EXPECT_FALSE(StageController::Instance->isTimerPaused);
    EXPECT_FALSE(CameraController::Main()->b_ignoreAnyProcessing);
    EXPECT_FALSE(CameraController::Main()->m_cameraTarget->IgnoreProcessing);
}

// InMenu: the game is paused by a player when the script is told to begin.
enum class Mishap { None, Pause, InMenu, LaidAside, LostPad, Joining, Dying, LastLife };
NAMED_VALUES(Mishap, None, Pause, InMenu, LaidAside, LostPad, Joining, Dying, LastLife)

class MishapTest : public CutsceneTest {
protected:
    // Leaves seat 1 halfway through joining. One more JUMP completes it, which is what Join and
    // Mishap::Joining send.
    static void BeginToJoin() {
        Tap(1, "START");
        Tap(1, "RIGHT");
    }
    static void Join() {
        BeginToJoin();
        Tap(1, "JUMP");
        // A failed ASSERT leaves just this function, so the calling test goes on without the
        // second player.
        ASSERT_TRUE(Seat(1).IsInGame());
        Pass(1);
    }

    // None and InMenu do nothing here, so a test of InMenu has to pause the game itself. Joining
    // needs BeginToJoin to have run before, and LastLife needs a second fighter in play.
    static void Happen(Mishap mishap) {
        // Read before the pad takes over, because LostPad has to hand this same device back at the
        // end.
        const PlatformInput device = Seat(0).m_playerInput;
        if (mishap == Mishap::Pause) PauseFor(2);
        if (mishap == Mishap::LaidAside) {
            PlatformEnvironment::APP_CONSTRAINED(true);
            Pass(1);
            PlatformEnvironment::APP_CONSTRAINED(false);
        }
        if (mishap == Mishap::LostPad) {
            constexpr int PAD = 1;
            Input::PlugJoystick(PAD, "Pad");
            Pass(0.05f);
            Seat(0).ChangeInput(PlatformEnvironment::GetConnectedControllerList().back());
            Input::PullJoystick(PAD);
            Pass(1);
            Input::PlugJoystick(PAD, "Pad");
            Pass(0.05f);
            Seat(0).ChangeInput(device);
        }
        if (mishap == Mishap::Joining) Tap(1, "JUMP");
        // The lives go to 0 before the kill, so that this death finds none left.
        if (mishap == Mishap::LastLife) Seat(1).SetRemainingLives(0);
        if (mishap == Mishap::LastLife) Fighter(1).KillPlayer();
        if (mishap == Mishap::Dying) Fighter(0).KillPlayer();
    }
};
