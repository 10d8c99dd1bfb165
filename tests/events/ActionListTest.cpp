/*
 * Plays cutscenes written as JSON and judges them by the letters their Note steps leave behind,
 * which show what ran, in which order and how often. Covered are the step that follows each step,
 * starting and cutting off lists, lists that wait for each other or for a wave, what the manager
 * reports as running or as blocking the play, and the mistakes found on loading. A path of "."
 * means the list itself and "/Other" a second one in the same scene. Simulated time moves only
 * when a test passes it.
 */
#include "events/cutscene/ActionListManager.h"
#include "gui/StageGUI.h"
#include "stage/waves/Wave.h"
#include "tests/events/CutsceneTest.h"

using ActionListTest = CutsceneTest;

// Takes one second, which keeps a list running long enough to be looked at or cut off.
static const std::string SECOND = R"({"do": "WaitForSeconds", "m_amountTime": 1})";

// The letter serves as the step's name too, so that skipActionActual can lead to it. Further
// fields get their comma only if there are some, as a trailing one would break the JSON.
static std::string Note(const std::string& text, const std::string& more = "") {
    return R"({"do": "Note", "text": ")" + text + R"(", "name": ")" + text + '"' + (more.empty() ? "" : ",") +
           more + "}";
}

TEST_F(ActionListTest, EachStepSaysWhatFollows) {
    struct Case {
        std::string first, second, notes;
    };
    const std::string toOther = R"("linkedCutscene": "/Other")";
    // A skip to number 1 lands on b, which is switched off there, so c follows; number 0 just goes
    // on and -1 ends the list. RunCutscene as the end action gives the list up for the other one,
    // whereas a link alone runs the other and then continues: "aX" against "aXbc".
    for (const Case& each : {
             Case{"", "", "abc"},
             {R"("endAction": "Stop")", "", "a"},
             {R"("endAction": "Skip", "skipActionActual": "c")", "", "ac"},
             {R"("endAction": "Skip", "skipAction": 0)", "", "abc"},
             {R"("endAction": "Skip", "skipAction": 1)", R"("isEnabled": false)", "ac"},
             {R"("endAction": "Skip", "skipAction": -1)", "", "a"},
             {R"("endAction": "RunCutscene")", "", "abc"},
             {R"("endAction": "RunCutscene",)" + toOther, "", "aX"},
             {toOther, "", "aXbc"},
         }) {
        SCOPED_TRACE(each.first);
        Cutscene& list = Write(Note("a", each.first) + "," + Note("b", each.second) + "," + Note("c"),
                               Named("Other", Note("X")));
        EXPECT_EQ(Play(list), 0);
        EXPECT_EQ(notes, each.notes);
    }
}

TEST_F(ActionListTest, WithoutDialogsAStepIsLeftOutButStillLeadsOn) {
    GameState::currentCutsceneDialogsEnabled = false;
    // The first X comes from the link of the step left out, the second from the RunCutscene that
    // is meant for this very case. The skippable message is not sent, or there would be a third.
    Play(Write(Note("a", R"("m_canBeSkipped": true, "linkedCutscene": "/Other")") + R"(,
        {"do": "SendMessage", "linkedObject": "/Other", "messageToSend": "Interact", "m_canBeSkipped": true},
        {"do": "RunCutscene", "m_cutscene": "/Other", "m_runOnlyIfSkipIsActive": true},)" +
                   Note("b"),
               Named("Other", Note("X"))));
    EXPECT_EQ(notes, "XXb");
}

TEST_F(ActionListTest, AListIsNotStartedAgainWhileItIsDelayedOrRuns) {
    Cutscene& list = Write(Note("a") + "," + SECOND + "," + Note("b"));
    int ends = 0;
    ActionList::OnEndCutsceneEvent.Add(list, [&](const std::string&) { ++ends; });
    list.triggerTime = 2;
    list.Interact();
    Pass(1.9f);
    // Asked again after 1.9 of the 2 seconds of delay. The list still begins at 2, so the second
    // call neither starts the delay anew nor adds another run.
    list.Interact();
    EXPECT_FALSE(list.IsRunning());
    Pass(0.2f);
    EXPECT_TRUE(list.IsRunning());
    EXPECT_TRUE(ActionListManager::Instance().IsGameplayBlocked());
    // The type is looked at while the list runs, so the play is free again at once though the list
    // goes on.
    list.actionListType = ActionListType::RunInBackground;
    EXPECT_FALSE(ActionListManager::Instance().IsGameplayBlocked());
    list.Interact();
    Pass(5);
    EXPECT_EQ(notes, "ab");
    EXPECT_EQ(ends, 1);
}

TEST_F(ActionListTest, AListMayLeadBackToItself) {
    for (const std::string& back :
         {Note("", R"("linkedCutscene": ".")"),
          std::string(R"({"do": "SendMessage", "linkedObject": ".", "messageToSend": "Interact"})")}) {
        Cutscene& list = Write(Note("a") + "," + SECOND + "," + back);
        list.Interact();
        // An a at 0, 1 and 2 seconds. A list that is running ignores Interact, but here its own
        // last step sends it, and that does start the next round.
        Pass(2.5f);
        EXPECT_EQ(notes, "aaa");
        EXPECT_TRUE(list.IsRunning());
    }
    // The wait has no time given, yet it breaks the ring up, so that it may turn for ever without
    // blocking the program: over 70 rounds in 3 seconds.
    Write(Note("a") + R"(, {"do": "WaitForSeconds", "linkedCutscene": "."})").Interact();
    Pass(3);
    EXPECT_GT(notes.size(), 70u) << "for ever";
}

// Without a wait in the ring the first Interact would never return. Both forms are tried, back to
// b and back to the start.
TEST_F(ActionListTest, ARingThatTakesNoTimeIsStopped) {
    for (const char* back : {R"("endAction": "Skip", "skipAction": 1)", R"("linkedCutscene": ".")"})
        EXPECT_EQ(Play(Write(Note("a") + "," + Note("b") + "," + Note("c", back))), 0);
}

TEST_F(ActionListTest, AListThatIsCutOffNoLongerCountsAndCanRunAgain) {
    for (const char* message : {"Kill", "TurnOff"}) {
        Cutscene& list =
            Write(Note("a") + R"(, {"do": "SendMessage", "linkedObject": ".", "messageToSend": ")" + message +
                  "\"}," + Note("b"));
        for (int round = 0; round < 2; ++round) {
            // TurnOff leaves the list switched off, so it has to be turned on for its second
            // round. The b must not appear in either.
            list.TurnOn();
            Play(list);
            EXPECT_FALSE(ActionListManager::Instance().IsActionRunning());
            EXPECT_EQ(list.NextActionNumber(), -1);
        }
        EXPECT_EQ(notes, "aa") << message;
    }
}

TEST_F(ActionListTest, AfterAKillTheOldWaitDoesNotEndTheNewOne) {
    Cutscene& list = Write(R"({"do": "SetVibration", "breakVibrationTime": 1, "m_waitCompletion": true})");
    list.Interact();
    Pass(0.6f);
    ActionListManager::Instance().KillAllLists();
    // The first wait had 0.4 seconds left when it was killed. If it still counted, the new run
    // would end after 0.4 instead of 1.
    EXPECT_NEAR(Play(list), 1, 0.06f);
}

TEST_F(ActionListTest, WaitingForAWaveIsNoCutsceneAndAWaveThatIsOverIsNotWaitedFor) {
    // Used twice in a row: the first wait is ended by the wave, the second meets a wave that is
    // already over and must not wait at all.
    const std::string wait = R"({"do": "WaitWaveFinish", "m_wave": "/Wave"})";
    Cutscene& list = Write(SECOND + "," + wait + "," + wait + "," + Note("a"),
                           R"({"name": "Wave", "template": "Stage/Wave", "position": [1500, 0],
                               "components": {"Wave": {"i_id": 1}}})");
    list.Interact();
    EXPECT_TRUE(ActionListManager::Instance().IsActionRunning());
    Pass(2);
    EXPECT_TRUE(list.IsRunning());
    EXPECT_FALSE(ActionListManager::Instance().IsActionRunning());
    The<Wave>("Wave").FinishWave();
    Pass(0.1f);
    EXPECT_EQ(notes, "a");
}

TEST_F(ActionListTest, AListWaitsForTheOneThatRunsBesideIt) {
    Play(Write(R"({"do": "RunCutscene", "m_cutscene": "/Other"},
                  {"do": "WaitCutsceneFinish", "m_cutscenesList": ["/Other"]},)" +
                   Note("b"),
               Named("Other", SECOND + "," + Note("X"))));
    EXPECT_EQ(notes, "Xb");
}

TEST_F(ActionListTest, ADestroyedListIsNotWaitedFor) {
    Cutscene& list = Write(R"({"do": "RunCutscene", "m_cutscene": "/Other", "m_waitCompletion": true})",
                           Named("Other", SECOND));
    list.Interact();
    Pass(0.5f);
    EXPECT_TRUE(list.IsRunning());
    // The waiting list would otherwise hold the play up for ever, as nobody is left to report the
    // end.
    World::Destroy(The("Other"));
    Pass(0.1f);
    EXPECT_FALSE(ActionListManager::Instance().IsGameplayBlocked());
}

TEST_F(ActionListTest, TheManagersOwnListBlocksThePlayWithoutBeingRegistered) {
    Open(R"({"name": "Own", "components": {"ActionListManager": {}, "RuntimeActionList": {"actions": [
        {"do": "WaitForSeconds", "m_amountTime": 1}, {"do": "Note", "text": "a"}]}}})");
    ActionListManager& manager = The<ActionListManager>("Own");
    The("Own").Send("Interact");
    EXPECT_TRUE(manager.IsGameplayBlocked());
    EXPECT_FALSE(manager.IsActionRunning());
    Pass(1.1f);
    EXPECT_EQ(notes, "a");
    EXPECT_FALSE(manager.IsGameplayBlocked());
}

TEST_F(ActionListTest, ALostGameBreaksOffEveryListAndLetsNoneBegin) {
    Cutscene& list =
        Write(Note("a") + "," + SECOND,
              Named("Beside", SECOND) + R"(, {"name": "Own", "components": {"ActionListManager": {},
        "RuntimeActionList": {"actions": [{"do": "WaitForSeconds", "m_amountTime": 1}]}}})");
    const ActionListManager& manager = The<ActionListManager>("Own");
    for (const char* each : {"Cutscene", "Beside", "Own"}) The(each).Send("Interact");
    Pass(0.1f);
    EXPECT_TRUE(manager.IsActionRunning() && manager.IsGameplayBlocked());
    // Running lists end without their remaining steps, and the Interact further down must add no
    // second a.
    StageGUI::Current->m_curViewState = StageGUI::ViewState::GameOver;
    Pass(0.1f);
    EXPECT_FALSE(manager.IsActionRunning() || manager.IsGameplayBlocked());
    list.Interact();
    EXPECT_EQ(notes, "a");
}

TEST_F(ActionListTest, MistakesAreToldWithFileAndStep) {
    // The step under trial is always the second, behind a PauseGame, hence actions[1]. For that
    // reason a skip to 2 leaves the list, and a plain wait of a second is a mistake too: time
    // stands still in the pause, so it would never end.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"do": "Dance"})", "there is no action \"Dance\""},
        {R"({"do": "WaitForSeconds", "m_time": 1})", "WaitForSeconds has no such field"},
        {R"({"do": "MoveObject", "m_obj": "/Music", "m_speed": 9})", "needs m_targetPos"},
        {R"({"do": "ScrollCameraSmooth", "m_target": "/Music"})", "m_endSpeed must be above 0"},
        {R"({"do": "SendMessage", "linkedObject": "/Music", "customMessage": "Hum"})", "understand \"Hum\""},
        {R"({"do": "PlaySpriteAnimation", "m_spriteAnimator": "/Rook", "m_clipName": "x"})", "no clip \"x\""},
        {R"({"do": "PlaySpriteAnimation", "m_spriteAnimator": "/Rook", "m_clipName": "idle",
             "m_waitAnimationEnd": true})",
         "repeats"},
        {R"({"do": "LoadLevel", "m_loadLevel": "Moon"})", "no scene \"Moon\""},
        {R"({"do": "WaitCutsceneFinish", "m_cutscenesList": ["."]})", "waits for itself"},
        {Note("a", R"("endAction": "Skip", "skipAction": 2)"), "skips out of the list"},
        {Note("a", R"("endAction": "Skip", "skipActionActual": "z")"), "skips to \"z\""},
        {Note("a", R"("m_canBeSkipped": true, "m_onlineSync": "WaitingInfo")"), "both m_canBeSkipped and"},
        {SECOND, "the list has paused the game"},
    };
    // Write itself has to throw, on loading; nothing is played.
    for (const auto& [step, told] : cases) try {
            Write(R"({"do": "PauseGame"},)" + step, R"({"name": "Rook", "components":
                {"Sprite": {"collection": "sprites/rook"}, "SpriteAnimator": {}}})");
            ADD_FAILURE() << step;
        } catch (const ContentError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr("scenes/Test.json: Cutscene: actions[1]"));
            EXPECT_THAT(error.what(), testing::HasSubstr(told));
        }
}
