// The game from its first start to its last room, by the keys alone, and all that there is to earn in it.
#include <gmock/gmock.h>

#include <fstream>
#include <set>

#include "gui/StageGUI.h"
#include "tests/frontend/title/AtTheTitle.h"
#include "tests/support/CampaignPlayer.h"

using enum GameAchievement;
using testing::ElementsAre;
using testing::IsSupersetOf;

class WholeGame : public AtTheTitle {
protected:
    WholeGame() {
        PlatformEnvironment::ACHIEVEMENT_EARNED.Add(listener,
                                                    [this](GameAchievement one) { earned.insert(one); });
    }

    void PlayUntil(CampaignPlayer& player, const std::function<bool()>& condition, int minutes) {
        for (int frame = 0; !condition(); ++frame) {
            ASSERT_LT(frame, minutes * 3600) << testing::PrintToString(player.scenes);
            player.Play();
            Step();
            if (eachFrame) eachFrame();
        }
    }
    void PlayUntil(CampaignPlayer& player, const std::string& scene, int minutes) {
        PlayUntil(
            player, [&] { return Scenes::Current() == scene; }, minutes);
    }
    static void PressSlowly(const std::vector<std::string>& buttons) {
        for (const std::string& button : buttons) {
            Wait(1);
            Press(0, {button});
        }
    }
    void StartAgainAtTheTitle() {
        Launch();
        WaitFor("Splashes");
        Open("TitleScreen");
        Wait(2);
    }
    void PlayFirstCampaign() {
        Launch();
        PlayUntil(newcomer, "TitleScreen", 3);
        Wait(2);
        PressSlowly({"START", "JUMP", "JUMP", "JUMP", "UP", "JUMP"});
        PlayUntil(newcomer, "Quarto_Final_Jogo", 90);
    }

    const Object listener;
    std::set<GameAchievement> earned;
    std::function<void()> eachFrame;
    CampaignPlayer newcomer{0, StreetPlayer::Manner::WalksAndPunches};
};

TEST_F(WholeGame, FromNoSaveToTheLastRoomAndWhatIsThereAfterARestart) {
    ASSERT_NO_FATAL_FAILURE(PlayFirstCampaign());
    const std::string shop = "ComboShopScene", map = "LevelTransitionScreen";
    EXPECT_THAT(
        newcomer.scenes,
        ElementsAre("Launch", "Splashes", "Opening", "TitleScreen", "Tutorial", "CharacterSelect", "Level01",
                    shop, map, "Level02", "Level08", shop, map, "Level03", shop, map, "Level04", "Level07",
                    shop, map, "Level05", shop, map, "Level06", "Ending", "Credits", "EndGameOver"));
    EXPECT_THAT(earned, IsSupersetOf({First, GotFood, BeatSrWilmaro, BeatDonaFizzia, BeatHardko, BeatEspirro,
                                      BeatTatalmiro, BeatCyberVelmo, BeatFinalBoss, BeatBigFinalBoss,
                                      EnteredBonusStage1, EnteredBonusStage2, DidntUsedSuper}));

    constexpr int UNLOCKED = 8;
    StartAgainAtTheTitle();
    EXPECT_TRUE(Save().IsLevelEX1Unlocked() && Save().IsLevelEX2Unlocked());
    PressSlowly({"START", "JUMP", "UP", "JUMP"});
    CampaignPlayer survivor(0, StreetPlayer::Manner::OnlyPunches);
    survivor.fighter = UNLOCKED;
    PlayUntil(survivor, "ModeTrovalis_Level06", 1);
    EXPECT_EQ(Seat(0).m_selectedCharacter->characterID, UNLOCKED);
    PlayUntil(
        survivor, [] { return StageGUI::Current && StageGUI::Current->IsGameOver(); }, 20);
}

// The file is replaced in one step, so these are all the states in which a killed game can leave it.
TEST_F(WholeGame, KilledAtAnyMomentItGoesOnFromTheLastSave) {
    using Entry =
        std::tuple<std::string, int, int>;  // a stage, and the lives and points with which it begins
    const auto isInStage = [] { return Scenes::Current().starts_with("Level0"); };
    const auto entry = [] {
        return Entry{Scenes::Current(), Seat(0).RemainingLives(), Seat(0).m_totalScore};
    };
    std::vector<Entry> entries;
    std::vector<std::pair<std::string, size_t>> files;  // each with the number of stages begun by then
    std::string scene;
    eachFrame = [&] {
        if (std::exchange(scene, Scenes::Current()) != Scenes::Current() && isInStage())
            entries.push_back(entry());
        if (entries.empty() || scene == "Ending" || Save().GetContinueData()->IsNewGamePlus()) return;
        if (Clock::FrameCount() % 20 != 0) return;
        std::string bytes(std::istreambuf_iterator<char>(std::ifstream(saveFile).rdbuf()), {});
        if (files.empty() || files.back().first != bytes)
            files.emplace_back(std::move(bytes), entries.size());
    };
    ASSERT_NO_FATAL_FAILURE(PlayFirstCampaign());
    eachFrame = nullptr;

    ASSERT_GE(files.size(), entries.size());
    for (const auto& [bytes, begun] : files) {
        std::ofstream(saveFile) << bytes;
        StartAgainAtTheTitle();
        PressSlowly({"START", "JUMP", "JUMP", "JUMP"});
        CampaignPlayer player(0);
        ASSERT_NO_FATAL_FAILURE(PlayUntil(player, isInStage, 1));
        EXPECT_THAT(entry(),
                    testing::AnyOf(entries[begun - 1], entries[std::min(begun, entries.size() - 1)]));
    }
}

// These take many campaigns. Here each is only finished; the points for the shop are given, and so are the
// first 98 of what is counted to 99.
TEST_F(WholeGame, WhoPlaysOnUnlocksEverybodyAndEarnsAllTheRest) {
    using enum Game_Difficulty;
    const std::pair<Game_Difficulty, std::vector<int>> campaigns[] = {
        {OKKO, {2}},       {NORMAL, {1, 6}}, {HARD, {3, 4}}, {ELITE, {7, 8}},
        {NORMAL, {9, 10}}, {NORMAL, {11}},   {NORMAL, {5}}};
    for (const auto& [difficulty, fighters] : campaigns) {
        for (int fighter : fighters) ASSERT_TRUE(Save().IsCharacterUnlocked(fighter)) << fighter;
        ASSERT_GE(Save().GetStageProgressForDifficulty(difficulty), Level::Level1);
        Open("TitleScreen");
        GameState::currentDifficulty = difficulty;
        StartRun(fighters);
        Open("ComboShopScene");
        for (int seat = 0; seat < int(fighters.size()); ++seat) {
            Seat(seat).m_totalScore = 200000;
            for (int move = 0; move < 4; ++move) {
                Press(seat, std::vector<std::string>(9, "JUMP"));
                Press(seat, {"DOWN"});
            }
        }
        Load("Ending");
        PlayUntil(newcomer, "Credits", 3);
    }
    using Statistics = SaveData::PlayerStatistics;
    Open("TitleScreen");
    for (int times = 0; times < 98; ++times) {
        Save().GetPlayerStatistics().IncreaseTotalLostLives();
        for (int kind = 0; kind < 20; ++kind)
            Save().GetPlayerStatistics().IncreaseDefeatedEnemy(Statistics::FIRST_ENEMY + kind);
    }
    StartRun({1});
    Load("Level01");
    {
        CampaignPlayer stander(0, StreetPlayer::Manner::OnlyPunches);
        PlayUntil(
            stander, [&] { return earned.contains(Beat100SameEnemy) && earned.contains(LostTrovalis); }, 10);
    }

    Open("TitleScreen");
    GameState::currentPlayMode = Game_Mode::VERSUS;
    StartRun({1, 2});
    Load("Versus_Level01");
    PlayUntil(
        newcomer, [&] { return earned.contains(WonVSMatch); }, 4);

    for (int each = int(TalmsFullyUpgraded); each <= int(FinishedWithCoOp); ++each)
        EXPECT_TRUE(earned.contains(GameAchievement(each)) || GameAchievement(each) == GotFood)
            << NameOf(GameAchievement(each));
}
