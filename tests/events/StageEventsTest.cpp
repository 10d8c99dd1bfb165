/*
 * Checks how stages, matches and triggers come to their end: which scene follows, what is written
 * to the save, who has won and when a receiver is woken. The campaign tests set up a save, a
 * session or a room and call StageRouting::LeadOn, which returns the name of the next scene and
 * leaves its records in the save, where they are read back. The clear sequence is played frame by
 * frame in a real scene. StageEventsTest sets up the static state these share and clears it
 * afterwards, while the match and trigger tests run in a Playground of their own.
 */
#include <gtest/gtest.h>

#include "audio/AudioPlayer.h"
#include "core/fighter/PlayableCharacter.h"
#include "core/input/PlayerInput.h"
#include "core/object/DynamicLevelObject.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "events/cutscene/ActionList.h"
#include "events/scripts/ConfigEndVersusGUI.h"
#include "events/scripts/StageRouting.h"
#include "events/scripts/Winners.h"
#include "events/triggers/DynamicObjectTrigger.h"
#include "events/triggers/VisibleInFrustum.h"
#include "gui/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"
#include "tests/support/Playground.h"

class StageEventsTest : public testing::Test {
protected:
    // NORMAL is the difficulty under which offline progress is recorded, and the tests read it
    // back under the same one.
    StageEventsTest() {
        Game::Start();
        PlatformEnvironment::Choose(PlatformEnvironment::Kind::Desktop, "");
        GameState::currentDifficulty = Game_Difficulty::NORMAL;
        GameSession::CreateDefault();
    }
    // All of this is static and outlives a test. An online flag or a bonus stage left behind would
    // send the next test's LeadOn elsewhere.
    ~StageEventsTest() override {
        GameState::isOnline = false;
        GameState::EnteredBonusStage = Level::None;
        GUIState::ResetState();
        World::Clear(true);
        Rooms::Reset();
    }
    static void Pass(float seconds) {
        // Whole frames of a sixtieth of a second, with a remainder dropped: 0.1 s makes 6 frames
        // and 4.5 s makes 270.
        for (int i = 0; i < int(seconds * 60); ++i) Loop::Frame(1 / 60.f);
    }
    static SaveData& Save() { return *PlatformEnvironment::GetAppOwnerSaveData(); }
};

// Each row is a stage just cleared, the bonus stage entered, if any, and whether the run is being
// played. A bonus on the way is loaded directly and becomes the run's stage, though the progress
// already counts the next regular one: Level2 with LevelEX1 loads "Level07" and records Level3.
TEST_F(StageEventsTest, AClearedStageLeadsOnAndIsRecorded) {
    using enum Level;
    struct Case {
        Level played, bonus;
        bool hasRun;
        const char* scene;
        // None as progress means that the record must stay as it was before, as after the bonus
        // stages.
        Level run, progress;  // afterwards
        const char* loads = "";
    };
    for (const Case& each : {
             Case{Level2, None, true, "ComboShopScene", Level3, Level3},
             {Level2, LevelEX1, true, "LoadingAsync", LevelEX1, Level3, "Level07"},
             {Level5, LevelEX2, true, "LoadingAsync", LevelEX2, Level6, "Level08"},
             {LevelEX1, None, true, "LevelSelectScreen", LevelEX1, None},
             {LevelEX1, LevelEX1, true, "ComboShopScene", Level5, None},
             {LevelEX2, LevelEX2, true, "ComboShopScene", Level3, None},
             {LevelEX2, LevelEX2, false, "LevelSelectScreen", LevelEX2, None},
             {Level6, None, true, "Splashes", Level1, None},
         }) {
        SCOPED_TRACE("after " + NameOf(each.played) + ", on the way to bonus stage " + NameOf(each.bonus));
        // A new save for each row, or the unlocked bonus stages and the progress of earlier rows
        // would show up in later ones. The reference to the run is taken only afterwards.
        Save() = SaveData();
        const Level before = Save().GetStageProgressForDifficulty(Game_Difficulty::NORMAL);
        SaveData::ContinueData& run = *Save().GetContinueData();
        run.SetCurStage(each.played);
        GameSession::Instance->playsBesideRun = !each.hasRun;
        GameState::EnteredBonusStage = each.bonus;
        // Emptied first, so that a name left by the row before can't pass for one set by this
        // call; rows that load no stage expect it to remain empty.
        TempLoadAsync::SetLevelName("");
        EXPECT_EQ(StageRouting::LeadOn(), each.scene);
        EXPECT_EQ(Save().GetContinueData()->InStage(), each.run);
        EXPECT_EQ(Save().GetStageProgressForDifficulty(Game_Difficulty::NORMAL),
                  each.progress == None ? before : each.progress);
        EXPECT_EQ(TempLoadAsync::LevelName(), each.loads);
        EXPECT_EQ(Save().IsLevelEX1Unlocked(), each.bonus == LevelEX1);
        EXPECT_EQ(Save().IsLevelEX2Unlocked(), each.bonus == LevelEX2);
    }
}

// The cases build on each other in one save: ROOK brings OTTILIE, and when she wins, ZEPH comes.
// Changing their order changes what is expected.
TEST_F(StageEventsTest, WhoeverWinsTheCampaignForTheFirstTimeBringsAnother) {
    enum { ROOK = 1, TANSY, MUNGO, QUILL, VESPER, BRUNO, KIKO, OTTILIE, DANTE, MAROLA, ZEPH };
    struct Case {
        std::vector<int> winners;
        // Zero means that nobody comes, as when ROOK wins a second time; the characters themselves
        // count from 1.
        int newcomer;
    };
    Save() = SaveData();
    std::set<int> unlocked{ROOK, TANSY, MUNGO, QUILL, BRUNO, KIKO};
    for (const Case& each : {Case{{ROOK}, OTTILIE},
                             {{ROOK}, 0},
                             {{KIKO}, DANTE},
                             {{OTTILIE}, ZEPH},
                             {{TANSY}, MAROLA},
                             {{MUNGO, QUILL}, 0},
                             {{BRUNO, DANTE}, 0},
                             {{MAROLA, ZEPH}, VESPER}}) {
        GameSession::Seats seats = GameSession::FreeSeats();
        // The winners take the seats from 0 on, each with a controller of his own, so a case may
        // not have more winners than there are controllers connected.
        for (size_t i = 0; i < each.winners.size(); ++i)
            seats[i]->JoinGame(PlayableCharacterList::GetCharacter(each.winners[i]),
                               PlatformEnvironment::GetConnectedControllerList()[i]);
        GameSession::Create(std::move(seats));
        if (each.newcomer) {
            // Asked before LeadOn, while these winners are still missing: 1 for OTTILIE, 2 for
            // VESPER, who comes through MAROLA and ZEPH together.
            EXPECT_EQ(Winners::StillNeededFor(each.newcomer, Save()), int(each.winners.size()));
        }
        Save().GetContinueData()->SetCurStage(Level::Level6);
        StageRouting::LeadOn();
        if (each.newcomer) unlocked.insert(each.newcomer);
        // All eleven are looked at, so one unlocked too many fails just like one too few.
        for (int character = ROOK; character <= ZEPH; ++character)
            EXPECT_EQ(Save().IsCharacterUnlocked(character), unlocked.contains(character))
                << PlayableCharacterList::GetCharacter(character)->charName_ENG << " after "
                << PlayableCharacterList::GetCharacter(each.winners.front())->charName_ENG << " has won";
    }
}

// The clear is recorded while the stage still runs, and LeadOn comes later. The run must move from
// Level1 to Level2 once and not on to Level3, yet the 500 points scored in between still have to
// reach the XP.
TEST_F(StageEventsTest, AStageIsOnRecordFromItsClearOnAndOnlyOnce) {
    World::Create("Stage").Add<StageController>();
    Save().GetContinueData()->SetCurStage(Level::Level1);
    StageRouting::RecordClear();
    EXPECT_EQ(Save().GetContinueData()->InStage(), Level::Level2);
    GameSession::Instance->GetPlayer(0)->IncreaseScore(500);  // the last of the gang fall now
    EXPECT_EQ(StageRouting::LeadOn(), "ComboShopScene");
    EXPECT_EQ(Save().GetContinueData()->InStage(), Level::Level2);
    EXPECT_EQ(Save().AmountXP(), 500);
}

TEST_F(StageEventsTest, OnlineTheRoomSaysWhereToGo) {
    GameState::isOnline = true;
    // Without a level in the room there is no stage to go to, and the players are sent back to the
    // start.
    EXPECT_EQ(StageRouting::LeadOn(), "Splashes");
    Rooms::ChangeRoom({{"Level", 2}, {"NextLevel", 3}, {"Difficult", int(Game_Difficulty::HARD)}});
    EXPECT_EQ(StageRouting::LeadOn(), "ComboShopScene");
    // Levels in the room count from 0, so 3 is Level4. Progress goes under the room's HARD,
    // although the fixture's own difficulty is NORMAL.
    EXPECT_EQ(Save().GetStageProgressForDifficulty(Game_Difficulty::HARD), Level::Level4);
    Rooms::ChangeRoom({{"Level", 0}, {"NextLevel", 1}, {"Difficult", int(Game_Difficulty::ELITE)}});
    StageRouting::LeadOn();
    EXPECT_EQ(Save().GetStageProgressForDifficulty(Game_Difficulty::ELITE), Level::Level2);
    Rooms::ChangeRoom({{"NextLevel", 7}, {"Difficult", 99}});
    EXPECT_EQ(StageRouting::LeadOn(), "LoadingAsync");
    EXPECT_EQ(TempLoadAsync::LevelName(), "Level08");
    // No stage has the number 70, so this ends like a room without a level.
    Rooms::ChangeRoom({{"NextLevel", 70}});
    EXPECT_EQ(StageRouting::LeadOn(), "Splashes");
}

TEST_F(StageEventsTest, StageClearShowsItsLabelPlaysItsTuneAndLeaves) {
    Content::AddScene("Next", R"({"objects": []})");
    Content::AddScene("Cleared", R"({"objects": [
        {"name": "Music", "template": "Stage/Music"}, {"name": "Clear", "template": "Stage/StageClear"}]})");
    Scenes::Load("Cleared");
    // The change of scene is carried out here at once, so that the objects of "Cleared" can be
    // found below.
    Scenes::ChangeIfAsked();
    Pass(0.1f);
    const SceneObject& clear = *World::Find("Clear");
    SceneObject& label = *World::Find("Clear/Label");
    EXPECT_FALSE(label.IsActive());
    World::Find("Clear")->Send("Run");
    EXPECT_TRUE(label.IsActive());
    // Set on purpose, to see that leaving the stage clears it.
    GameSession::Instance->PersistPlayerStatus = true;
    Pass(0.3f);
    // A change of volume during the fade must neither stop the tune nor bring the fade to an early
    // end.
    World::Find("Music")->Get<AudioPlayer>()->ChangeVolumeBGM(0.3f);  // in the middle of its fade
    Pass(2.7f);
    // 0.1 s after loading and 3 s after "Run" the stage is still there and the tune is heard;
    // after 4 s more it has been left.
    EXPECT_EQ(Scenes::Current(), "Cleared");
    EXPECT_TRUE(World::Find("Music")->Get<AudioPlayer>()->IsPlayingBGM());
    EXPECT_GT(World::Find("Music")->Get<SoundSource>()->volume, 0);
    EXPECT_TRUE(clear.IsActive());
    Pass(4);
    EXPECT_EQ(Scenes::Current(), "ComboShopScene");
    EXPECT_FALSE(GameSession::Instance->PersistPlayerStatus);
    EXPECT_FALSE(Rooms::IsPaused());
}

// The script's only action waits for the component beside it, since "." names its own object.
// After 3 s it must still be running, or the players would be given back under the label; after
// 7.5 s the shop is reached.
TEST_F(StageEventsTest, TheEndOfTigrosFightLastsUntilTheStageIsLeft) {
    Content::AddScene("Cleared", R"({"objects": [
        {"name": "Music", "template": "Stage/Music"}, {"name": "Clear", "template": "Stage/StageClear"},
        {"name": "End", "components": {"EspirroBossFightEndEvent": {"StageClearEvent": "/Clear"},
            "Cutscene": {"actions": [{"do": "ComplexEvent", "m_complexEventScript": "."}]}}}]})");
    Scenes::Load("Cleared");
    Scenes::ChangeIfAsked();
    Pass(0.1f);
    World::Find("End")->Send("Interact");
    Pass(3);
    EXPECT_TRUE(World::Find("Clear/Label")->IsActive());
    EXPECT_TRUE(World::Find("End")->Get<ActionList>()->IsRunning());
    Pass(4.5f);
    EXPECT_EQ(Scenes::Current(), "ComboShopScene");
}

// Life is compared as a share of each fighter's own maximum, not as a number, because the two
// maxima differ: 130 and 100.
TEST(MatchEndTest, TheFullerBarWins) {
    Playground street;
    RegisterTypes<GameSession>();
    GameSession& session = GameSession::Create(GameSession::FreeSeats());
    auto& panel = World::Create("Panel").Add<ConfigEndVersusGUI>();
    panel.winsElement = &World::Create("Wins");
    panel.drawElement = &World::Create("Draw");
    panel.pElement = {&World::Create("P1"), &World::Create("P2")};
    NormalPlayerController* fighters[] = {&street.AddFighter({100, 40}), &street.AddFighter({200, 40})};
    auto seat = [&](int i) -> PlayerSlot& { return *session.GetPlayer(i); };
    for (int i : {0, 1}) {
        seat(i).SetSlotState(PlayerSlot::PlayableState::InGame);
        seat(i).m_playerController = fighters[i];
    }
    fighters[0]->f_maxLife = 130;
    fighters[1]->f_maxLife = 100;
    fighters[1]->f_currentLife = 60;
    panel.Host().Send("Run");
    street.Wait(0.1f);
    // The winner's usual animation is held so that his cheer isn't overwritten; the loser's goes
    // on.
    EXPECT_TRUE(fighters[0]->b_stopAnimationUpdate) << "he cheers";
    EXPECT_FALSE(fighters[1]->b_stopAnimationUpdate);

    struct Case {
        float first, second;
        int winner;
    };
    // 90 of 130 is 0.69: more than 60 of 100, but less than 80 of 100, although 90 is the larger
    // number. 91 of 130 and 70 of 100 are both 0.7, a draw, as are two full bars. A single point
    // beats none.
    for (const Case& each : {Case{90, 60, 0}, {90, 80, 1}, {91, 70, -1}, {130, 100, -1}, {1, 0, 0}}) {
        fighters[0]->f_currentLife = each.first;
        fighters[1]->f_currentLife = each.second;
        // The same panel is run again for each case, so it must also switch off what the case
        // before has shown.
        panel.Host().Send("Run");
        EXPECT_EQ(panel.winsElement->IsActive(), each.winner >= 0);
        EXPECT_EQ(panel.drawElement->IsActive(), each.winner < 0);
        for (int i : {0, 1}) {
            EXPECT_EQ(panel.pElement[size_t(i)]->IsActive(), each.winner == i);
            EXPECT_TRUE(fighters[i]->input_playerInput->b_inputLocked && fighters[i]->b_inEvent);
        }
    }
    // Only seats in the game can win. With seat 1 watching, seat 0 wins; when both watch, there is
    // no winner and the result is null.
    seat(1).SetSlotState(PlayerSlot::PlayableState::Watching);
    EXPECT_EQ(panel.FindWinner(), &seat(0));
    seat(0).SetSlotState(PlayerSlot::PlayableState::Watching);
    EXPECT_EQ(panel.FindWinner(), nullptr);
}

class TriggeredObject : public DynamicLevelObject {
public:
    int count = 0;
    void OnTriggered() override { ++count; }
};

TEST(TriggerTest, APositionTriggerFiresOnceWhenItsTargetHasComeThere) {
    Playground street;
    auto& trigger = World::Create("Trigger").Add<DynamicObjectTrigger>();
    trigger.SetPosition({100, 0});
    auto& runner = World::Create("Runner").Add<TriggeredObject>();
    trigger.Target = &runner;
    // Reaching 100 exactly is enough. Going back to 90 and past the point again must not count a
    // second time.
    for (auto [x, count] : {std::pair{99.f, 0}, {100.f, 1}, {90.f, 1}, {200.f, 1}}) {
        runner.SetPosition({x, 0});
        street.Step();
        EXPECT_EQ(runner.count, count);
    }
}

TEST(TriggerTest, ComingIntoViewWakesTheReceiverALittleLater) {
    Playground street;
    auto& receiver = World::Create("Receiver");
    receiver.SetActive(false);
    auto& trigger = World::Create("Trigger").Add<VisibleInFrustum>();
    trigger.eventReceiver = &receiver;
    trigger.TurnOnReceiver = true;
    trigger.waitTimeBeforeDispatch = 0.5f;
    trigger.SetPosition({-10, 0});
    // Longer than the delay of 0.5 s, and still nothing happens: the delay doesn't run while the
    // trigger is out of view.
    street.Wait(1);
    EXPECT_FALSE(receiver.IsActive());
    trigger.SetPosition({200, 0});
    // The delay counts from the moment the trigger comes into view: after 0.4 s the receiver still
    // sleeps, after 0.6 s it is awake.
    street.Wait(0.4f);
    EXPECT_FALSE(receiver.IsActive());
    street.Wait(0.2f);
    EXPECT_TRUE(receiver.IsActive());
}
