// No script leaves the game stuck, whatever falls into it.
#include "audio/AudioPlayer.h"
#include "core/animation/PlayerAnimation.h"
#include "events/cutscene/ActionListManager.h"
#include "events/dialog/DialogBox.h"
#include "events/staging/Players.h"
#include "events/staging/Walk.h"
#include "gui/StageGUI.h"
#include "stage/waves/Wave.h"
#include "tests/events/Mishaps.h"
#include "tests/events/ScriptCases.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/SeatPlayer.h"
#include "tests/support/StreetPlayer.h"

// Either sign is enough: an action list at work, or the event flag still set between or after
// actions. Outside "Test" the answer is false whatever the two say, so a script that has led to
// another scene counts as ended.
static bool IsScriptRunning() {
    return Scenes::Current() == "Test" &&
           (ActionListManager::Instance().IsActionRunning() || GameState::IsInEvent);
}

// ---- On one machine

class ScriptsTest : public MishapTest, public testing::WithParamInterface<ScriptCase> {
protected:
    // As a player would, who confirms whatever waits for it.
    static void SitThrough() {
        // The limit is sixty seconds of the real clock and not of game time, so a script that
        // hangs ends the test however fast the frames run.
        const double end = Clock::RealTime() + 60;
        // A paused game keeps the loop going even when no script runs: the menu opened by
        // Mishap::InMenu has to be closed before the checks that follow, which need a fighter who
        // can walk.
        while (IsScriptRunning() || StageController::IsGamePaused) {
            ASSERT_LT(Clock::RealTime(), end) << "it never ends";
            // JUMP is pressed only when a page or a menu waits for it. At other times the loop
            // just lets 0.1 s pass, so the presses don't make the fighter jump about in a script
            // without talk.
            if (The<DialogBox>("Screen/Talk").IsTalking() || StageController::IsGamePaused) Tap(0, "JUMP");
            Pass(0.1f);
        }
    }

    // For scripts that stay in the stage. It looks at what the script borrowed, at the music and,
    // by really pressing a key, at whether each fighter obeys his player again.
    static void ExpectFreePlay() {
        Pass(4);  // who has died is back
        ExpectAllGivenBack();
        EXPECT_TRUE(The<AudioPlayer>("Music").IsPlayingBGM());
        for (int seat : {0, 1}) {
            // The second seat is empty in a round for one player, and a seat may have left the
            // game in the round.
            if (!Seat(seat).IsInGame()) continue;
            // A copy, since a reference to the fighter's position would change with him and the
            // comparison below could never tell a difference.
            const Vector2 before = Fighter(seat).v2_groundReference;
            Tap(seat, "RIGHT");
            EXPECT_NE(Fighter(seat).v2_groundReference, before) << "seat " << seat << " can't walk";
        }
    }

    // Plays one round from an empty world to its end. One test runs many rounds in the same
    // process, so world, menus and controllers are reset first; otherwise a menu left open or a
    // controller tied to seat 1 would reach into the next round.
    static void PlayScript(int players, Mishap mishap, float moment) {
        World::Clear(true);
        GUIState::ResetState();
        for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
            device->AssociateWithPlayer(-1);
        Open(GetParam().objects);
        if (players == 2) Join();
        // Joining and the menu must be under way before the script starts, so they are begun here;
        // Happen is still called with them once the moment has passed.
        if (mishap == Mishap::Joining) BeginToJoin();
        if (mishap == Mishap::InMenu) Tap(0, "START");
        StartScript();
        Pass(moment);
        // A script that leaves the stage may be gone before the moment has passed, and then there
        // is nobody left for the mishap to befall.
        if (Scenes::Current() == "Test") Happen(mishap);
        SitThrough();
        Pass(0.1f);
        if (GetParam().leavesStage)
            EXPECT_NE(Scenes::Current(), "Test");
        else
            ExpectFreePlay();
    }
};

// Each script goes through the product of dialogs on or off, one or two players, every mishap and
// two moments: 0.05 s, when it has barely begun, and 1.9 s, when it is well under way. The lines
// at the top of the loop strike out what makes no sense or costs too much.
TEST_P(ScriptsTest, ComesToItsEndWhateverFallsIntoIt) {
    for (bool dialogs : {true, false})
        for (int players : {1, 2})
            for (const NamedValue& named : NamesOf(Mishap{}))
                for (float moment : {0.05f, 1.9f}) {
                    const Mishap mishap = Mishap(named.value);
                    // The choice depends on the players: alone, the last life is left out, and
                    // with two, joining is, because both seats are taken already.
                    if (mishap == (players == 1 ? Mishap::LastLife : Mishap::Joining)) continue;
                    // The menu is opened before the script starts, so one moment is enough; it is
                    // tried with two players only.
                    if (mishap == Mishap::InMenu && (moment > 1 || players == 1)) continue;
                    if (mishap == Mishap::LastLife && GetParam().costsLife) continue;
                    // With dialogs, the early moment with two players is kept for each mishap that
                    // got this far. Without dialogs only Mishap::None is kept, for one player and
                    // for two. The late moment is dropped for all scripts that leave the stage.
                    const bool isOneOfFew = moment < 1 && (dialogs ? players == 2 : mishap == Mishap::None);
                    if (GetParam().leavesStage && !isOneOfFew) continue;  // each loads the stage's files anew
                    SCOPED_TRACE(testing::Message() << named.name << " after " << moment << " s, " << players
                                                    << " players, dialogs " << dialogs);
                    // Set anew in each round and before the script starts, as the setting is
                    // static and holds the value of the round before.
                    GameState::currentCutsceneDialogsEnabled = dialogs;
                    PlayScript(players, mishap, moment);
                }
}

// The name becomes part of the test's name, so gtest wants it unique among SCRIPTS and made of
// letters, digits and underscores only.
INSTANTIATE_TEST_SUITE_P(Each, ScriptsTest, testing::ValuesIn(SCRIPTS),
                         [](const auto& info) { return info.param.name; });

// ---- Between two processes

// Both are on the move, and the guest gets there later.
static void RunInto(Side& side, const ScriptCase& script, bool guestDies) {
    // Brings a side into the stage and starts the script while its fighter runs. Both processes
    // execute this same function and differ only where it asks for side.isHost.
    AddBareStage(script.objects);
    side.EnterStage("Test");
    const int right = KeyOfSeat(side.seat, "RIGHT");
    Input::Press(right);
    // Only the guest's process kills him, and it kills the fighter of seat 1, its own. The host
    // has to learn of it over the connection.
    if (guestDies && !side.isHost) GameSession::Instance->GetPlayer(1)->m_playerController->KillPlayer();
    // The guest starts the script about 0.4 s after the host. The key is released only after
    // StartScript, so each fighter is still running when the script takes hold of him.
    side.Wait(side.isHost ? 0.5f : 0.9f);
    StartScript();
    Input::Release(right);
    side.Wait(0.5f);
}

// Plays one side through to the end, by presses rather than by time: 600 rounds, each a press or
// six steps, are the limit. What it reports is compared by the caller between the two sides.
static void SitThroughOnline(Side& side, const ScriptCase& script) {
    for (int presses = 0; Scenes::Current() == "Test"; ++presses) {
        ASSERT_LT(presses, 600) << "it never ends";
        // The menu is asked first, because a press goes to it while it is open. PUNCH answers it
        // and JUMP turns the pages, so the two can't be mistaken for each other.
        const bool isInMenu = StageGUI::Current->m_curViewState != StageGUI::ViewState::Main;
        if (!isInMenu && !IsScriptRunning()) break;
        if (isInMenu)
            side.Press("PUNCH");
        else if (World::FindFirst<DialogBox>()->IsTalking())
            side.Press("JUMP");
        else
            side.Step(6);
    }
    side.Wait(0.1f);
    // Checked on each side by itself, so one machine that leaves while the other stays fails here.
    ASSERT_EQ(Scenes::Current() != "Test", script.leavesStage);
    if (script.leavesStage) return;
    // There may be no partner, as when he has crashed. Then nothing is measured, farthest stays 0
    // and the check below holds.
    const Ref<NormalPlayerController> partner =
        GameSession::Instance->GetPlayer(1 - side.seat)->m_playerController;
    const float x = partner ? partner->v2_groundReference.x : 0;
    float farthest = 0;
    for (int frame = 0; frame < 90; ++frame) {
        // The greatest distance over the 90 steps counts and not the last one, so a copy that
        // slides off and comes back is noticed too.
        if (partner) farthest = std::max(farthest, std::abs(partner->v2_groundReference.x - x));
        side.Step();
    }
    EXPECT_LT(farthest, 18) << "a friend glides about";
    ExpectAllGivenBack();
    for (const NormalPlayerController* fighter : PlayersInGame()) {
        EXPECT_FALSE(fighter->input_playerInput->b_inputLocked);
        // The values are pushed in the order of PlayersInGame and read by seat in the caller, so
        // both sides must list the fighters in the same order.
        side.report["x"].push_back(fighter->v2_groundReference.x);
        side.report["looks right"].push_back(fighter->b_right);
    }
}

class OnlineScriptsTest : public testing::TestWithParam<ScriptCase> {};

// Only the guest reads the dialogs; it is dying when the script begins, and opens the menu in the middle of
// it.
TEST_P(OnlineScriptsTest, ComesToItsEndOnBothMachines) {
    const auto [host, guest] = OnlinePair().Play([](Side& side) {
        RunInto(side, GetParam(), /*guestDies=*/true);
        GameState::currentCutsceneDialogsEnabled = !side.isHost;
        // Zeros to begin with, so that both sides have a value even when nobody talks or waits: a
        // script without talk compares 0 with 0 and passes.
        side.report["talked until"] = side.report["waited until"] = 0;
        side.eachFrame = [&] {
            if (Scenes::Current() != "Test") return;
            // Overwritten in each frame of talk, so what remains is the time of the last one. The
            // same goes for the waiting below; the host's last wait may not be earlier than the
            // guest's last page.
            if (World::FindFirst<DialogBox>()->IsTalking()) side.report["talked until"] = Clock::RealTime();
            const auto fighter = GameSession::Instance->GetPlayer(0)->m_playerController;
            if (!fighter || !fighter->b_waitingBox) return;
            side.report["waited until"] = Clock::RealTime();
            // Whoever waits for the other player's dialogs can't defend himself, so hits must not
            // reach him meanwhile.
            EXPECT_TRUE(fighter->hits.b_disableReceiveHit);
        };
        if (!side.isHost) side.Press("START");
        side.Wait(0.5f);
        SitThroughOnline(side, GetParam());
    });
    if (HasFailure()) return;
    EXPECT_GE(host["waited until"], guest["talked until"]) << "WAITING stands over who has no dialogs";
    // Positions are reported only by scripts that stay in the stage; after the others there is no
    // "x" to read.
    if (GetParam().leavesStage) return;
    for (size_t seat : {0, 1}) EXPECT_NEAR(host["x"][seat], guest["x"][seat], 8) << "seat " << seat;
    EXPECT_EQ(host["looks right"], guest["looks right"]);
}

INSTANTIATE_TEST_SUITE_P(Each, OnlineScriptsTest, testing::ValuesIn(SCRIPTS),
                         [](const auto& info) { return info.param.name; });

// Or one machine might see the other one on the left, and have them change places.
TEST(OnlineStoryTest, WhoRanIntoASceneStandsInOneSpotOnBothMachines) {
    const auto [host, guest] = OnlinePair().Play([](Side& side) {
        // The script holds the players and then waits 9 s. The positions are read 2 s after it
        // starts, while it still has hold of both.
        AddBareStage(R"({"name": "Script", "components": {"Cutscene": {"actions": [
            {"do": "HoldPlayers"}, {"do": "WaitForSeconds", "m_amountTime": 9}]}}})");
        side.EnterStage("Test");
        side.Meet();
        const int right = KeyOfSeat(side.seat, "RIGHT");
        Input::Press(right);
        side.Wait(0.3f);
        Input::Release(right);
        StartScript();
        side.Wait(2);
        for (int seat : {0, 1}) side.report["x"].push_back(Fighter(seat).v2_groundReference.x);
    });
    // Exact equality, without the tolerance of the other tests: the held players are put on a spot
    // both machines must agree on.
    EXPECT_EQ(host["x"], guest["x"]);
}

// Each seat is the leaver once. Nobody dies here, so the loss of the partner is the only thing
// that could hold the script up.
TEST(OnlineStoryTest, WhoIsLeftAloneInAScriptGetsOn) {
    for (int leaver : {0, 1})
        OnlinePair().Play([&](Side& side) {
            RunInto(side, SCRIPTS[0], /*guestDies=*/false);
            if (side.seat == leaver) side.Crash();
            SitThroughOnline(side, SCRIPTS[0]);
        });
}

TEST(OnlineStoryTest, APressInTheMenuTurnsNoPageOfTheTalkUnderIt) {
    OnlinePair().Play([](Side& side) {
        AddBareStage(R"({"name": "Script", "template": "Cutscenes/Talk", "position": [200, 0]})");
        side.EnterStage("Test");
        StartScript();
        const DialogBox& box = *World::FindFirst<DialogBox>();
        // The page has to be waiting for a press, which the mark shows. Before that, an unchanged
        // text would not prove that the menu kept the press to itself.
        side.WaitUntil([&] { return box.IsTalking() && box.goOnMark->IsActive(); });
        const std::string page = box.Text->text;
        side.Press("START");
        side.Wait(0.5f);
        EXPECT_EQ(StageGUI::Current->m_curViewState, StageGUI::ViewState::ExitConfirmPopup);
        side.Press("JUMP");  // he stays
        // The next JUMP is meant for the talk, so the menu must be gone first.
        side.WaitUntil([] { return StageGUI::Current->m_curViewState == StageGUI::ViewState::Main; });
        EXPECT_EQ(box.Text->text, page);
        EXPECT_TRUE(box.IsTalking());
        side.Press("JUMP");
        // The press may turn to another page or end the talk, if this page was the last one.
        // Either shows that the box hears the player again.
        EXPECT_TRUE(box.Text->text != page || !box.IsTalking());
    });
}

TEST(OnlineStoryTest, BothMachinesSeeTheWinnersCheerInTheSamePlaces) {
    OnlinePair pair;
    pair.ping = 250;
    const auto [host, guest] = pair.Play([](Side& side) {
        AddBareStage(R"({"name": "Script", "template": "Cutscenes/StageClear"})");
        side.EnterStage("Test");
        // Seat 0 stands at 200 and seat 1 at 200 - 105 = 95, so the guest starts on the left and
        // runs past the host.
        for (int seat : {0, 1}) PlaceFighter(Fighter(seat), {200 - 105 * float(seat), 40});
        side.Wait(0.5f);
        side.Meet();
        if (!side.isHost) side.Hold("RIGHT");
        side.Wait(1);  // he has just passed the host, who is yet to see that
        StartScript();
        side.Wait(4);
        for (int seat : {0, 1}) {
            side.report["x"].push_back(Fighter(seat).v2_groundReference.x);
            const auto& body = *Fighter(seat).animation_playerAnimation->animator_sprAnimatorBase;
            EXPECT_EQ(body.CurrentClip()->name, "victory") << seat;
            EXPECT_GE(Fighter(seat).v2_groundReference.y, 62) << "behind the banner";
        }
    });
    for (size_t seat : {0, 1}) EXPECT_NEAR(host["x"][seat], guest["x"][seat], 8) << "seat " << seat;
}

// As when the host's fighter is held one step past the trigger, and his copy has stopped short of it.
TEST(OnlineStoryTest, AScriptThatOnlyOneMachineHasReachedBeginsOnBoth) {
    // The number is the distance at which the trigger goes off, so objects can be placed a little
    // beyond it: with 90, "Script" stands at 90 + 20 = 110 and "Next" at 150; with 0, at 20 and
    // 60.
    const std::pair<std::string, float> triggers[] = {
        {R"("PlayerProximityTrigger": {"m_eventReceiver": ".", "m_checkLocalPlayersOnly": false})", 90},
        {R"("ConfigurableFrustumEvent": {"eventReceiver": ".", "ActivationPoint": "anchor_lowerLeft"})", 0}};
    for (const auto& [trigger, reached] : triggers)
        OnlinePair().Play([&](Side& side) {
            GameState::currentCutsceneDialogsEnabled = false;
            auto talk = [&](const std::string& name, float beyond) {
                return R"({"name": ")" + name + R"(", "template": "Cutscenes/Talk", "position": [)" +
                       std::to_string(reached + beyond) + R"(, 0], "components": {)" + trigger + "}}";
            };
            AddBareStage(talk("Script", 20) + "," + talk("Next", 60));
            side.EnterStage("Test");
            int begun = 0;
            Object listener;
            ActionList::OnBeginCutsceneEvent.Add(listener, [&](ActionList&) { ++begun; });
            side.Wait(2);
            // Only the host starts the script. The guest's own trigger is still out of reach, so
            // his count can rise only through the host.
            if (side.isHost) StartScript();
            side.Wait(3);
            // One on each side means two things: "Script" has begun on the guest too, and "Next",
            // which nobody has reached, has not begun with it.
            EXPECT_EQ(begun, 1) << trigger;
            ExpectAllGivenBack();
        });
}

TEST(OnlineStoryTest, TheFirstStageOpensWithItsTalkOnBothMachines) {
    OnlinePair().Play([](Side& side) {
        side.seesOpening = true;
        side.EnterStage("Level01");
        StreetPlayer player(side.seat, StreetPlayer::Manner::Mixes);
        // He plays in every frame, so that the talk is read and the way to the first wave is
        // walked as by a real player.
        side.eachFrame = [&] { player.Play(); };
        side.WaitUntil([] { return World::FindFirst<DialogBox>()->IsTalking(); });
        side.WaitUntil([] { return bool(StageController::Instance->wave_currentWave); }, 30);
        ExpectAllGivenBack();
    });
}
