// The game from its first start to its last room, by the keys alone, and all that there is to earn in it.
#include <gmock/gmock.h>

#include <fstream>
#include <set>

#include "engine/service/GameServices.h"
#include "frontend/shop/ComboShopGUI.h"
#include "gui/StageGUI.h"
#include "tests/frontend/title/AtTheTitle.h"
#include "tests/support/CampaignPlayer.h"

using enum GameAchievement;
using testing::ElementsAre;
using testing::IsSupersetOf;

// Plays whole campaigns by pressing keys and checks which scenes, achievements and saves come of
// it. The constructor subscribes to the achievement event, which fills earned and forBosses while
// PlayUntil runs the game frame by frame. The tests chain such stretches of play with menu choices
// and restarts, and Veteran adds prepared saves, a second player and shopping. A fatal failure
// leaves only the helper in which it happens, so callers wrap helpers in ASSERT_NO_FATAL_FAILURE
// wherever the next step relies on them.
class WholeGame : public AtTheTitle {
protected:
    WholeGame() {
        PlatformEnvironment::ACHIEVEMENT_EARNED.Add(listener, [this](GameAchievement one) {
            earned.insert(one);
            // This relies on the bosses standing side by side in the enum. A boss reported twice
            // would be listed twice here, though only once in earned.
            if (one >= BeatSrWilmaro && one <= BeatBigFinalBoss) forBosses.push_back(one);
        });
    }

    void PlayUntil(CampaignPlayer& player, const std::function<bool()>& condition, int minutes) {
        for (int frame = 0; !condition(); ++frame) {
            // A minute counts as 3600 frames, so 3 minutes end after 10800. The condition is
            // tested first: if it already holds, no frame is played, and it may still come true on
            // the very last one.
            if (frame == minutes * 3600)
                FAIL() << minutes << " minutes were too few, through "
                       << testing::PrintToString(player.scenes);
            player.Play();
            Step();
            if (eachFrame) eachFrame();
        }
    }
    void PlayUntil(CampaignPlayer& player, const std::string& scene, int minutes) {
        SCOPED_TRACE("on the way to " + scene);
        PlayUntil(
            player, [&] { return Scenes::Current() == scene; }, minutes);
    }
    static void PressSlowly(const std::vector<std::string>& buttons) {
        for (const std::string& button : buttons) {
            Wait(1);
            Press(0, {button});
        }
    }
    // From the title on.
    static void ChooseByKeys(const std::vector<std::string>& items) {
        PressSlowly({"START"});
        for (const std::string& item : items) {
            Wait(1);
            // The item is looked for before each press, so one that is already selected needs
            // none. It may take up to five presses of DOWN.
            for (int presses = 0; !IsShown("Screen/Menu/" + item + "/Selected"); ++presses) {
                ASSERT_LT(presses, 5) << item << " is not on offer";
                Press(0, {"DOWN"});
            }
            Press(0, {"JUMP"});
        }
    }
    static void Commit() {
        PlatformEnvironment::CommitSaveData(PlatformEnvironment::GetAppOwnerInput(), /*aQuick=*/false);
        Wait(0.1f);
    }
    void StartAgainAtTheTitle() {
        Launch();
        WaitFor("Splashes");
        Open("TitleScreen");
        Wait(2);
    }
    void PlayFirstCampaign() {
        Launch();
        ASSERT_NO_FATAL_FAILURE(PlayUntil(newcomer, "TitleScreen", 3));
        Wait(2);
        ChooseByKeys({"Main/Local", "Local/Campaign", "Campaign/New game", "Difficulty/Easy"});
        PlayUntil(newcomer, "Quarto_Final_Jogo", 90);
    }

    const Object listener;
    std::set<GameAchievement> earned;
    std::vector<GameAchievement> forBosses;  // in the order in which they fell
    // Runs after the step, so it sees what the frame has left behind. Lambdas put here hold
    // references to locals, and must be taken out again before those go out of scope.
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
    // Further achievements may come along here, while the bosses below have to match exactly and
    // in order.
    EXPECT_THAT(earned,
                IsSupersetOf({First, GotFood, EnteredBonusStage1, EnteredBonusStage2, DidntUsedSuper}));
    EXPECT_THAT(forBosses, ElementsAre(BeatSrWilmaro, BeatDonaFizzia, BeatHardko, BeatEspirro, BeatTatalmiro,
                                       BeatCyberVelmo, BeatFinalBoss, BeatBigFinalBoss));

    constexpr int UNLOCKED = 8;
    StartAgainAtTheTitle();
    EXPECT_TRUE(Save().IsLevelEX1Unlocked() && Save().IsLevelEX2Unlocked());
    ChooseByKeys({"Main/Local", "Local/Survival"});
    CampaignPlayer survivor(0, StreetPlayer::Manner::OnlyPunches);
    survivor.fighter = UNLOCKED;
    ASSERT_NO_FATAL_FAILURE(PlayUntil(survivor, "ModeTrovalis_Level06", 1));
    EXPECT_EQ(Seat(0).m_selectedCharacter->characterID, UNLOCKED);
    PlayUntil(
        survivor, [] { return StageGUI::Current && StageGUI::Current->IsGameOver(); }, 20);
}

// The file is replaced in one step, so these are all the states in which a killed game can leave it.
TEST_F(WholeGame, KilledAtAnyMomentItGoesOnFromTheLastSave) {
    // A stage, and the lives and points with which it begins.
    using Entry = std::tuple<std::string, int, int>;
    // The 0 matters: LevelTransitionScreen and LevelSelectScreen begin with "Level" too.
    const auto isInStage = [] { return Scenes::Current().starts_with("Level0"); };
    const auto entryOf = [](const std::string& stage) {
        // Fewer lives than LIVES_OF_A_RUN are raised to that number. The expected side below does
        // the same, so the two stay comparable.
        return Entry{stage, std::max(Seat(0).RemainingLives(), LifeManager::LIVES_OF_A_RUN),
                     Seat(0).m_totalScore};
    };
    std::vector<Entry> entries;
    struct File {
        std::string bytes;
        size_t next;  // the number of the entry that followed it
        int lives, points;
    };
    std::vector<File> files;
    std::string scene;
    eachFrame = [&] {
        // This comes before the file is read, so a save found in the first frame of a stage
        // already points to the stage after it.
        if (scene != Scenes::Current() && isInStage()) entries.push_back(entryOf(Scenes::Current()));
        scene = Scenes::Current();
        if (Clock::FrameCount() % 20 != 0) return;
        // A file that does not exist yet gives empty bytes, which the loop below passes over.
        std::string bytes(std::istreambuf_iterator<char>(std::ifstream(saveFile).rdbuf()), {});
        if (files.empty() || files.back().bytes != bytes) {
            const bool isSeated = GameSession::Instance.Get();
            // entries.size() is the index of the entry still to come: a file found while Level01
            // is played, with one entry listed, gets next = 1 and so has to lead to the second
            // stage.
            files.push_back({std::move(bytes), entries.size(), isSeated ? Seat(0).RemainingLives() : 0,
                             isSeated ? Seat(0).m_totalScore : 0});
        }
    };
    ASSERT_NO_FATAL_FAILURE(PlayFirstCampaign());
    eachFrame = nullptr;
    // Files found after the last stage was entered have next equal to the number of stages, so
    // without this entry entries[next] would reach past the end.
    entries.push_back(entryOf("Level01"));  // of the new game plus

    std::set<size_t> reached;
    for (const auto& [bytes, next, lives, points] : files) {
        if (bytes.empty()) continue;
        // The temporary stream closes at the end of this statement, so the whole file is written
        // before the game starts again.
        std::ofstream(saveFile) << bytes;
        StartAgainAtTheTitle();
        if (!Save().HasContinueData()) continue;
        ChooseByKeys({"Main/Local", "Local/Campaign", "Campaign/Continue"});
        WaitUntil([] { return bool(GameSession::Instance); });
        Entry entry = entryOf("");  // before the shop
        CampaignPlayer player(0);
        ASSERT_NO_FATAL_FAILURE(PlayUntil(player, isInStage, 1));
        // Lives and points were taken when the session appeared, but the stage is known only now.
        // They may match those at the stage's entry or those held when the file was found.
        std::get<0>(entry) = Scenes::Current();
        // In a shop there are as many states as purchases.
        EXPECT_THAT(entry, testing::AnyOf(entries[next],
                                          Entry{std::get<0>(entries[next]),
                                                std::max(lives, LifeManager::LIVES_OF_A_RUN), points}));
        reached.insert(next);
    }
    // Each stage, and the new game plus, must have been reached from at least one file.
    EXPECT_EQ(reached.size(), entries.size());
}

// Of somebody who has often come as far as the tower. Each run is a start of the game, and plays that stage.
class Veteran : public WholeGame {
protected:
    void FinishCampaign(Game_Difficulty difficulty, const std::vector<int>& fighters) {
        const char* const ITEMS[] = {"Easy", "Normal", "Hard", "Elite"};
        StartAgainAtTheTitle();
        Save().SetAmountXP(200000);
        ChooseByKeys({"Main/Local", "Local/Campaign", "Campaign/Stage select",
                      std::string("Difficulty/") + ITEMS[int(difficulty)]});
        Save().SetStageProgressForDifficulty(difficulty, Level::Level6);
        ASSERT_NO_FATAL_FAILURE(PlayTogether(fighters, "LevelSelectScreen", 1));
        // KICK leads from the map to the shop, for which BuyEverything waits first.
        PressSlowly({"KICK"});
        BuyEverything(int(fighters.size()));
        WaitFor("LevelSelectScreen");
        PressSlowly({"UP", "UP"});
        PlayTogether(fighters, "Credits", 20);
    }

    void PlayTogether(const std::vector<int>& fighters, const std::string& until, int minutes) {
        CampaignPlayer first(0), second(1);
        first.fighter = fighters.front();
        second.fighter = fighters.back();
        // The second player's keys are set after the step and so count from the next frame. With
        // one fighter, second exists but never plays. PlayUntil returns even when it fails, so the
        // reset below is reached either way.
        if (fighters.size() > 1) eachFrame = [&] { second.Play(); };
        PlayUntil(first, until, minutes);
        eachFrame = nullptr;
    }

    static void Buy(int seat, const std::vector<std::string>& buttons) {
        Press(seat, buttons);
        const ShopSlot& side = *World::FindFirst<ComboShopGUI>()->shopSlot[size_t(seat)];
        // Only a purchase that asks for confirmation gets the extra JUMP; otherwise the press
        // could set off something else.
        if (side.CurrentViewState() == ShopView::ConfirmBuy) Press(seat, {"JUMP"});
    }

    static void BuyEverything(int seats) {
        WaitFor("ComboShopScene");
        WaitUntil([] { return !GUIState::IsAllInputBlocked(); });
        for (int seat = 0; seat < seats; ++seat) {
            // Three purchases for each of four moves, with DOWN after each move. The fourth DOWN
            // leaves the moves, and the lives are bought from there.
            for (int move = 0; move < 4; ++move) {
                for (int level = 0; level < 3; ++level) Buy(seat, {"JUMP"});
                Press(seat, {"DOWN"});
            }
            for (int life = 0; life < 10; ++life) Buy(seat, {"JUMP", "JUMP"});
            Press(seat, {"PUNCH", "JUMP"});
        }
    }
};

TEST_F(Veteran, UnlocksEverybodyAndEarnsWhatTakesManyCampaigns) {
    using enum Game_Difficulty;
    StartAgainAtTheTitle();
    using Statistics = SaveData::PlayerStatistics;
    // Of the 99 that count. Whoever plays this well loses few lives.
    for (int lost = 0; lost < 97; ++lost) Save().GetPlayerStatistics().IncreaseTotalLostLives();
    // No kind starts at a hundred, so Beat100SameEnemy rests on what the campaigns add to these
    // 90.
    for (int beaten = 0; beaten < 90; ++beaten)
        for (int kind = 0; kind < Statistics::ENEMIES; ++kind)
            Save().GetPlayerStatistics().IncreaseDefeatedEnemy(Statistics::FIRST_ENEMY + kind);
    Commit();

    // Together the pairs hold each fighter from 1 to 11 once, and each difficulty occurs at least
    // once.
    const std::pair<Game_Difficulty, std::vector<int>> campaigns[] = {
        {OKKO, {2, 7}}, {NORMAL, {1, 6}}, {HARD, {3, 4}}, {ELITE, {8, 9}}, {OKKO, {10, 11}}, {OKKO, {5}}};
    for (const auto& [difficulty, fighters] : campaigns)
        ASSERT_NO_FATAL_FAILURE(FinishCampaign(difficulty, fighters));

    for (int each = int(TalmsFullyUpgraded); each <= int(LostTrovalis); ++each)
        EXPECT_TRUE(earned.contains(GameAchievement(each)) || GameAchievement(each) == GotFood)
            << NameOf(GameAchievement(each));
    EXPECT_TRUE(earned.contains(Beat100SameEnemy));
}

TEST_F(Veteran, WinsAMatch) {
    StartAgainAtTheTitle();
    ChooseByKeys({"Main/Local", "Local/Versus"});
    ASSERT_NO_FATAL_FAILURE(PlayTogether({1, 2}, "LevelSelectScreen", 1));
    // PlayTogether has emptied eachFrame, so from here on only seat 0 is played.
    PlayUntil(
        newcomer, [&] { return earned.contains(WonVSMatch); }, 4);
}

// A phone's services hand it out, and only a phone shows the list.
TEST_F(Veteran, WhoLacksOnlyABonusStageGetsTheLastAchievementThere) {
    const auto startAgain = [&] {
        World::Clear(true);
        // The folder is the same at each start, so what Commit wrote is found again.
        PlatformEnvironment::Choose(Kind::Phone, folder.string() + "/");
        Load("Launch");
        WaitFor("Splashes");
        OpenMainMenu();
    };
    startAgain();
    // Reports everything that stands before EnteredBonusStage2 in the enum as complete.
    for (int each = 0; each < int(EnteredBonusStage2); ++each)
        GameServices::ReportProgress(NameOf(GameAchievement(each)), 100, listener, nullptr);
    Save().GetContinueData()->SetCurStage(Level::LevelEX1);
    StartRun({1});
    // Needs the seat that StartRun has just filled, so it cannot move up.
    Save().GetContinueData()->UpdateFromPlayer(Seat(0));
    Save().GetContinueData()->EnableData();
    Commit();

    startAgain();
    Choose({"Menu/Main/Local", "Menu/Local/Campaign", "Menu/Campaign/Continue"});
    WaitUntil([&] { return earned.contains(Platinum); });
    // A set is sorted by enum value, so this order says nothing about time. The exact match also
    // shows that the achievements reported above raised no event here.
    EXPECT_THAT(earned, ElementsAre(EnteredBonusStage2, Platinum));

    startAgain();
    Choose({"Menu/Services"});
    Wait(1);
    const std::string all = std::to_string(PlatformEnvironment::TOTAL_ACHIEVEMENTS);
    EXPECT_EQ(TextOf("Screen/Menu/Achievements/Count"), all + " / " + all);
}
