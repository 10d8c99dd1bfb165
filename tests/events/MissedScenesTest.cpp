// One of two machines is at a scene that the other has missed.
#include "events/staging/CameraTakeover.h"
#include "events/staging/Walk.h"
#include "network/NetworkEventManager.h"
#include "stage/camera/CameraController.h"
#include "stage/waves/Wave.h"
#include "tests/events/CutsceneTest.h"
#include "tests/events/Mishaps.h"
#include "tests/events/ScriptCases.h"
#include "tests/support/OnlinePair.h"

namespace {
// A gang at 300 bars the way to the first talk at 900. Nothing but the test begins the talks.
void OpenStreet(Side& side) {
    GameState::currentCutsceneDialogsEnabled = false;
    AddBareStage(R"({"name": "Gang", "template": "Stage/Wave", "position": [300, 0], "components": {"Wave": {
            "i_id": 1, "gang": {"who": ["nip"], "seconds": 60, "atOnce": 2, "attackers": 1}}}},
        {"name": "Script", "template": "Cutscenes/Talk", "position": [900, 0]},
        {"name": "Next", "template": "Cutscenes/Talk", "position": [1100, 0]})");
    side.EnterStage("Test");
    side.Wait(2);
}

const ActionList& ListOf(const std::string& object) { return The<ActionList>(object); }

// Puts this side at the talk at 900 without a fight. The gang's wave is finished first, then the
// camera goes to 680 and the fighter to the talk's own place. The takeover lasts until the
// function returns, so it still holds the camera during the step and while the fighter is placed.
void GetAhead(Side& side) {
    The<Wave>("Gang").FinishWave();
    CameraTakeover camera;
    camera.MoveTo({680, 0});
    side.Step();
    PlaceFighter(Fighter(side.seat), {900, 40});
}

// Sends what a waiting machine would send, though this side need not be in any scene: first the
// scene's name and the turn, then a sync request under its own id.
void SayThatOneWaits(const std::string& scene, int turn = 1) {
    NetView& view = *NetworkEventManager::instance->Get<NetView>();
    view.Send(To::Others, NetworkEventManager::RPC_WAITS_IN_SCENE, scene, turn);
    view.Send(To::Others, NetworkEventManager::RPC_SYNC_REQUEST, Rooms::Me().id);
}
}  // namespace

TEST(MissedScenes, TheOtherMachineIsBroughtThereOutOfAFight) {
    // Both seats take the role of the one ahead, so host and guest are each left behind once.
    for (const int ahead : {0, 1})
        OnlinePair().Play([&](Side& side) {
            OpenStreet(side);
            const Wave& gang = The<Wave>("Gang");
            if (side.seat == ahead) {
                GetAhead(side);
                StartScript();
            } else {
                PlaceFighter(Fighter(side.seat), {520, 40});
                // The one behind stands at 520, past the gang at 300, and must be in a fight that
                // has begun before the wait below is measured.
                side.WaitUntil([&] { return gang.b_waveStarted; });
                // The call must come neither at once nor too late: more than 8 seconds of waiting,
                // with 17 as the limit.
                EXPECT_GT(side.WaitUntil([] { return ListOf("Script").TimesBegun() > 0; }, 17), 8);
                EXPECT_TRUE(gang.b_waveEnded);
                EXPECT_GT(CameraController::Main()->Position().x, 600);
                EXPECT_GT(Fighter(side.seat).v2_groundReference.x, 600);
            }
            // One beginning together with no running event means that the talk has been played to
            // its end here.
            side.WaitUntil([] { return ListOf("Script").TimesBegun() == 1 && !GameState::IsInEvent; }, 30);
            side.Wait(1);
            ExpectAllGivenBack();

            // Just the side ahead starts the next talk at 1100. The other has to be brought along
            // again, which its camera beyond 1000 shows.
            if (side.seat == ahead) The("Next").Send("Interact");
            side.WaitUntil([] { return ListOf("Next").TimesBegun() == 1 && !GameState::IsInEvent; }, 30);
            if (side.seat != ahead) {
                EXPECT_GT(CameraController::Main()->Position().x, 1000) << "to the next one, too";
            }
        });
}

TEST(MissedScenes, WavesThatOneIsBroughtPastDoNotComeAgain) {
    OnlinePair().Play([](Side& side) {
        OpenStreet(side);
        const Wave& gang = The<Wave>("Gang");
        if (side.isHost) {
            GetAhead(side);
            StartScript();
        }
        side.WaitUntil([] { return ListOf("Script").TimesBegun() > 0; }, 17);
        side.Wait(1);
        // The wave counts as ended without ever having started, on the host through FinishWave and
        // on the guest through being brought past it.
        EXPECT_FALSE(gang.b_waveStarted);
        EXPECT_TRUE(gang.b_waveEnded);
    });
}

TEST(MissedScenes, WhoWaitInDifferentScenesBothGetOn) {
    OnlinePair().Play([](Side& side) {
        OpenStreet(side);
        // Both sides go ahead, but the host begins the talk at 900 and the guest the one at 1100,
        // so each waits for a partner who is elsewhere. Neither may stay held after 25 seconds.
        GetAhead(side);
        The(side.isHost ? "Script" : "Next").Send("Interact");
        side.Wait(25);
        ExpectAllGivenBack();
    });
}

// A stranger may say that he waits anywhere. The gang is still to come.
TEST(MissedScenes, NobodyIsCalledPastASceneOrAWave) {
    // Besides the two real talks, the claims name a wave and nothing at all. With either seat as
    // the liar that makes eight runs.
    for (const std::string scene : {"/Next", "/Script", "/Gang", ""})
        for (const int liar : {0, 1})
            OnlinePair().Play([&](Side& side) {
                OpenStreet(side);
                if (side.seat == liar) SayThatOneWaits(scene);
                side.Wait(14);
                // Neither talk may begin on either side, and the camera must stay short of 100, so
                // the gang at 300 is still ahead.
                EXPECT_EQ(ListOf("Script").TimesBegun() + ListOf("Next").TimesBegun(), 0) << scene;
                EXPECT_FALSE(The<Wave>("Gang").b_waveEnded) << scene;
                EXPECT_LT(CameraController::Main()->Position().x, 100) << scene;
            });
}

TEST(MissedScenes, NobodyIsCalledBackIntoAScene) {
    OnlinePair().Play([](Side& side) {
        OpenStreet(side);
        GetAhead(side);
        StartScript();
        side.WaitUntil([] { return ListOf("Script").TimesBegun() == 1 && !GameState::IsInEvent; }, 30);
        side.Meet();
        // Turn 2 claims a second showing of a talk that both sides have already finished once. The
        // count of 1 below shows that the claim starts nothing.
        if (!side.isHost) SayThatOneWaits("/Script", 2);
        side.Wait(14);
        EXPECT_EQ(ListOf("Script").TimesBegun(), 1);
        ExpectAllGivenBack();
    });
}
