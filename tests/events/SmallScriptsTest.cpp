/*
 * Plays the small scripts and triggers of the stages on one machine, each in a scene of a few
 * objects. A test writes the objects as JSON or spawns them from a template, wakes the script with
 * a message such as "Interact" or "Run" or by moving a trigger into view, lets time pass and looks
 * at what has changed. The "Note" actions add their text to notes, which thus shows which actions
 * ran and in what order. PassUntil gives back the time it took, and that is how delays and fades
 * are measured.
 */
#include "debug/DialogsTestSceneController.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"
#include "events/props/AnimateRoundStartTrovalis.h"
#include "events/scripts/StageRouting.h"
#include "events/staging/CameraTakeover.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "tests/events/CutsceneTest.h"

using SmallScriptsTest = CutsceneTest;

// The picture is about 426.7 wide, so its left edge, middle and right edge lie at 0, 213.3 and
// 426.7. The trigger starts at 900, to the right of all three.
TEST_F(SmallScriptsTest, ATriggerFiresOnceWhenItsPointOfThePictureHasPassedIt) {
    const std::pair<std::string, float> cases[] = {
        {"anchor_lowerLeft", 0}, {"anchor_middleCenter", 213.3f}, {"anchor_upperRight", 426.7f}};
    for (const auto& [anchor, x] : cases) {
        Write(R"({"do": "Note", "text": "a"})",
              R"({"name": "Trigger", "position": [900, 0], "components": {"ConfigurableFrustumEvent":
                  {"eventReceiver": "/Cutscene", "ActivationPoint": ")" +
                  anchor + "\"}}}");
        // One to the right of the point nothing happens, one to the left the note comes. At -500
        // it must still be "a" and not "aa", which would mean a second firing.
        for (const auto& [offset, expected] : {std::pair{1.f, ""}, {-1.f, "a"}, {-500.f, "a"}}) {
            The("Trigger").SetPosition({x + offset, 0});
            Pass(0.1f);
            EXPECT_EQ(notes, expected) << anchor;
        }
    }
}

TEST_F(SmallScriptsTest, BothComeOntoTheQuayOneAheadOfTheOther) {
    StartRun(2);
    Open(R"({"name": "Cover", "template": "Cutscenes/Cover", "active": true},
            {"name": "Quay", "components": {"LocadoraStartEvent": {"fadeObj": "/Cover"}}})");
    The("Quay").Send("Interact");
    // The cover begins to clear here, the first moment at which a fighter standing in the picture
    // could be seen.
    PassUntil([] { return The<Sprite>("Cover").color.a < 1; });
    for (int seat : {0, 1}) EXPECT_LT(Fighter(seat).v2_groundReference.x, 0) << "nobody stands there yet";
    float nearest = 1000;
    PassUntil([&] {
        // The smallest gap of the whole walk, starting from a number larger than any real one. It
        // is signed, so seat 1 falling behind seat 0 would make it negative and fail too.
        nearest = std::min(nearest, Fighter(1).v2_groundReference.x - Fighter(0).v2_groundReference.x);
        return !GameState::IsInEvent;
    });
    EXPECT_FALSE(The("Cover").IsActive()) << "it is still dark";
    EXPECT_GT(nearest, 40);
    EXPECT_GT(Fighter(0).v2_groundReference.x, 80);
}

TEST_F(SmallScriptsTest, OutOfTheDarkTheyWalkIntoTheBaths) {
    StartRun(2);
    Open(
        R"({"name": "Cover", "template": "Cutscenes/Cover", "active": true, "components": {"Sprite": {"color": "#000000"}}},
            {"name": "Within", "components": {"BecoStartEvent": {"fadeObj": "/Cover"}}})");
    // The camera is moved so that the left edge of the picture lies at 1972. All positions below
    // are measured from there, and a script that took 0 for the edge would fail.
    CameraTakeover::SetLimits(1972, 5000);
    CameraTakeover().MoveTo({1972, 0});
    Pass(0.1f);
    The("Within").Send("Interact");
    const Sprite& cover = The<Sprite>("Cover");
    PassUntil([&] { return cover.color.a < 1; });
    for (int seat : {0, 1}) EXPECT_LT(Fighter(seat).v2_groundReference.x, 1972) << seat;
    // The wait starts when the cover has just begun to clear, so the time given back is that of
    // the fade: more than one second, and five at most.
    EXPECT_GT(PassUntil([&] { return cover.color.a == 0; }, 5), 1) << "it fades";
    PassUntil([] { return !GameState::IsInEvent; });
    // Seat 0 ends beyond 2072 and seat 1 at least 40 further, but before 2272, so that both are
    // well inside the picture.
    EXPECT_GT(Fighter(0).v2_groundReference.x, 1972 + 100);
    EXPECT_GT(Fighter(1).v2_groundReference.x, Fighter(0).v2_groundReference.x + 40);
    EXPECT_LT(Fighter(1).v2_groundReference.x, 1972 + 300);
}

TEST_F(SmallScriptsTest, TheFirstPrizeComesALittleAfterTheFirstFight) {
    std::vector<GameAchievement> earned;
    const Object listener;
    PlatformEnvironment::ACHIEVEMENT_EARNED.Add(listener, [&](auto one) { earned.push_back(one); });
    Open(R"({"name": "First steps", "components": {"FirstAchievement": {}}})");
    The("First steps").Send("UnlockFirstAchievement");
    // The prize must not come at once: more than a second has to pass after the message.
    EXPECT_GT(PassUntil([&] { return !earned.empty(); }, 5), 1);
    // The whole list is compared, so a prize given twice or another one beside it fails as well.
    EXPECT_EQ(earned, std::vector{GameAchievement::First});
}

TEST_F(SmallScriptsTest, ARoundsTitleStandsFirmAndIsGoneWhenItLeaves) {
    auto& banner = *World::Spawn("Gui/RoundBanner").Get<AnimateRoundStartTrovalis>();
    banner.Host().Send("Run");
    Pass(1);
    EXPECT_EQ(banner.m_roundTxt->color.a, 1);
    // The place while the title stands, taken before it leaves. At the end it has to be more than
    // 20 higher, so it may not be reset before it is hidden.
    const float place = banner.m_roundTxt->Host().LocalPosition().y;
    PassUntil([&] { return !banner.m_roundTxt->Host().IsActive(); });
    EXPECT_EQ(banner.m_roundTxt->color.a, 0);
    EXPECT_GT(banner.m_roundTxt->Host().LocalPosition().y, place + 20) << "back to where it came from";
    EXPECT_TRUE(banner.m_bora->IsActive()) << "GO!";
    PassUntil([&] { return !banner.m_bora->IsActive(); }, 3);
}

TEST_F(SmallScriptsTest, AStagesLastTuneFadesWithThePicture) {
    Open(R"({"name": "Clear", "template": "Stage/StageClear"})");
    The("Clear").Send("Run");
    const SoundSource& music = The<SoundSource>("Music");
    float last = 1;
    PassUntil([&] {
        // The scene is asked first, because the music belongs to "Test" and must not be touched
        // once that scene is gone. A tune that never plays leaves last at 1 and fails.
        if (Scenes::Current() == "Test" && music.IsPlaying()) last = music.volume;
        return Scenes::Current() != "Test";
    });
    EXPECT_LT(last, 0.2f);
}

TEST_F(SmallScriptsTest, WhoWinsAMatchHasAPrize) {
    std::vector<GameAchievement> earned;
    const Object listener;
    PlatformEnvironment::ACHIEVEMENT_EARNED.Add(listener, [&](auto one) { earned.push_back(one); });
    Open(R"({"name": "Wins"}, {"name": "Draw"}, {"name": "End", "components": {"ConfigEndVersusGUI": {
            "winsElement": "/Wins", "drawElement": "/Draw"}}})");
    The("End").Send("Run");
    Pass(0.1f);
    EXPECT_EQ(earned, std::vector{GameAchievement::WonVSMatch});
}

// Offline, HARD leads to ELITE, and ELITE stays as there is nothing above it. Online, the player's
// own run keeps its HARD, though the reward is given there too.
TEST_F(SmallScriptsTest, WhoHasWonTheCampaignIsRewardedAndHisOwnNextOneIsHarderUpToTheHardest) {
    using enum Game_Difficulty;
    SaveData::ContinueData& run = *PlatformEnvironment::GetAppOwnerSaveData()->GetContinueData();
    for (const auto& [isOnline, won, next] :
         {std::tuple{false, HARD, ELITE}, {false, ELITE, ELITE}, {true, HARD, HARD}}) {
        // A new session for each case, so that unlocked can't still be set from the case before.
        GameSession::CreateDefault();
        GameState::isOnline = isOnline;
        if (isOnline) Rooms::ChangeRoom({{"Level", int(Level::Level6)}});
        run.SetSelectedDifficulty(won);
        run.SetCurStage(Level::Level6);
        StageRouting::LeadOn();
        EXPECT_TRUE(GameSession::Instance->unlocked) << isOnline;
        EXPECT_EQ(run.SelectedDifficulty(), next) << isOnline;
    }
    // The flag is static and would make the tests after this one play online.
    GameState::isOnline = false;
}

TEST_F(SmallScriptsTest, ASwitchTurnsItsReceiverOffWhenItIsSeen) {
    Open(
        R"({"name": "Lamp"}, {"name": "Switch", "position": [900, 0], "components": {"VisibleInFrustumTurnOnOff":
             {"eventReceiver": "/Lamp", "TurnOnOrOff": false}}})");
    EXPECT_TRUE(The("Lamp").IsActive());
    // At 900 the switch is outside the picture, at 200 inside it.
    The("Switch").SetPosition({200, 0});
    Pass(0.1f);
    EXPECT_FALSE(The("Lamp").IsActive());
}

TEST_F(SmallScriptsTest, AnAreaBlinks) {
    Open(R"({"name": "Area"}, {"name": "Blink", "active": false,
             "components": {"BlinkArea": {"go_area": "/Area", "f_blinkTime": 0.25}}})");
    The("Blink").SetActive(true);
    // Frames are stepped by hand at 0.02 s so they can be counted. The area goes off in the first
    // frame and is back in the fifteenth, at 0.3 s, after the 0.25 s of the blink have run out in
    // the thirteenth.
    for (int frame = 1; frame <= 15; ++frame) {
        Loop::Frame(0.02f);
        EXPECT_EQ(The("Area").IsActive(), frame == 15) << frame;
    }
}

TEST_F(SmallScriptsTest, ADisplayRunsBackwardsAndGoesAlsoWhenItsClipIsShort) {
    Open(R"({"name": "Display", "components": {"StageClearDisabler": {}}, "children": [{"name": "Part",
             "components": {"Sprite": {"collection": "sprites/rook"}, "SpriteAnimator": {"clip": "punch_1"}}}]})");
    The("Display").Send("Interact");
    EXPECT_TRUE(The("Display").IsActive());
    Pass(0.3f);
    EXPECT_FALSE(The("Display").IsActive());
}

TEST_F(SmallScriptsTest, TheWritersSceneTalksWithWhoeverIsPutIntoIt) {
    Content::AddScene("Writers", R"({"objects": [{"name": "Box", "template": "Gui/DialogBox"},
        {"name": "Tansy", "template": "Fighters/tansy"}, {"name": "Mungo", "template": "Fighters/mungo"},
        {"name": "Test", "components": {"Cutscene": {"actions": [{"do": "Dialog"}]}, "DialogsTestSceneController":
            {"Players": ["/Tansy"], "Dialog": "/Box", "EventTargets": [".", "."]}}}]})");
    Scenes::Load("Writers");
    Pass(0.1f);
    auto& test = The<DialogsTestSceneController>("Test");
    // Tansy, named in the scene, is replaced after loading, so the text expected below is the one
    // for Mungo.
    test.Players = {&The<NormalPlayerController>("Mungo")};
    Pass(0.1f);
    test.StartTest(1);
    EXPECT_EQ(test.Dialog->Text->text, LocalizationTool::GetText(IDS_TALK_STAGE_2_SCENE_1_ID_1_TYPE_3));
}

TEST_F(SmallScriptsTest, ADeveloperStartsAStageInTheMiddleOfACutscene) {
    Open(Named("Boss", R"({"do": "Note", "text": "a"}, {"do": "Note", "text": "b"})") + R"(,
        {"name": "Cheats", "components": {"Cutscene": {"actions": [{"do": "Note", "text": "X"}]},
         "EnableCheats": {"m_overrideFirstEvent": true, "EventObject": "/Boss", "StartCutsceneAtAction": 1}}})");
    // The cheat's own script writes "X" first. Then the boss's script starts at action 1, counted
    // from 0, so "a" is skipped and only "b" follows.
    EXPECT_EQ(notes, "Xb");
}
