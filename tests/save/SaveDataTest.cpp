/*
 * Checks the save data by driving its setters and getters and comparing the results with the JSON
 * it writes. Each test gets a new SaveData from the fixture, feeds it raw values one key at a time
 * through ParseJsonData, and reads the whole state back through ToJsonData. That gives two views,
 * the number kept in storage and the value the getters make of it, and some tests expect them to
 * differ. The play mode and the online flag live in GameState, outside the object, so tests that
 * change them depend on the fixture to put them back.
 */
#include "save/SaveData.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "core/Core.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/object/Content.h"
#include "platform/devices/KeyboardInput.h"
#include "stage/session/PlayerSlot.h"

using Json = nlohmann::ordered_json;

class SaveDataTest : public testing::Test {
protected:
    SaveDataTest() {
        RegisterCore();
        Content::Open("content");
        save = std::make_unique<SaveData>("0");
    }
    // GameState and World outlive the fixture, so a test that goes online or changes the mode
    // would otherwise alter the results of the tests after it.
    ~SaveDataTest() override {
        GameState::isOnline = false;
        GameState::currentPlayMode = Game_Mode::CAMPAIGN;
        World::Clear(true);
    }
    // Every call serializes and parses anew, so the result is a snapshot that later setters do not
    // change. The ordered JSON type keeps keys in written order.
    Json Stored() const { return Json::parse(save->ToJsonData()); }
    // Sends an object with a single key; parsing leaves absent keys as they were, so calls can be
    // combined. The ASSERT macro needs a void function and on failure leaves only this helper, not
    // the calling test.
    void Store(const char* key, const Json& value) {
        ASSERT_TRUE(save->ParseJsonData(Json{{key, value}}.dump()));
    }

    std::unique_ptr<SaveData> save;
};

TEST_F(SaveDataTest, BeginsWithWhatANewPlayerHas) {
    Json stored = Stored();
    std::vector<std::string> keys;
    for (auto& [key, value] : stored.items()) keys.push_back(key);
    // The comparison covers order as well as names, so moving a field in the output fails here
    // even if nothing is lost.
    EXPECT_EQ(keys, (std::vector<std::string>{"saveDataVersion",
                                              "randomSeed",
                                              "commitVal",
                                              "cloudSyncState",
                                              "characterUpgradesList",
                                              "stageProgressList",
                                              "levelEx1Unlocked",
                                              "levelEx2Unlocked",
                                              "gameModeTrovalisUnlocked",
                                              "continueData",
                                              "ownerUID",
                                              "amountXP",
                                              "gallery1",
                                              "gallery2",
                                              "achieves1",
                                              "achieves2",
                                              "prefs",
                                              "playerStats",
                                              "joystickProfilesList",
                                              "untoldAchievements"}));
    EXPECT_EQ(stored["saveDataVersion"], 2);
    EXPECT_EQ(stored["commitVal"], 0);
    EXPECT_EQ(stored["cloudSyncState"], -1);
    EXPECT_EQ(stored["stageProgressList"], Json({0, 0, 0, -1}));
    EXPECT_EQ(stored["playerStats"]["totalDeadEnemies"], Json(std::vector<int>(100)));
    EXPECT_EQ(stored["characterUpgradesList"].size(), 11u);
    // Index 4 holds character 5, as IDs start at 1. Blitz punch begins at 1 while the other three
    // upgrades begin at 0.
    EXPECT_EQ(
        stored["characterUpgradesList"][4].dump(),
        R"({"characterID":5,"isUnlocked":false,"didCompletedCampaign":false,"comboPunch":0,"comboKick":0,)"
        R"("blitzPunch":1,"blitzKick":0})");
    EXPECT_EQ(
        stored["continueData"].dump(),
        R"({"isAvailable":false,"selectedDifficulty":0,"inStage":0,"remainingLives":0,"remainingContinues":0,)"
        R"("chosenCharacter":0,"usedSuper":false,"isNewGamePlus":false})");
    EXPECT_EQ(
        stored["prefs"].dump(),
        R"({"volumeSFX":50,"volumeBGM":50,"languageID":0,"joystickTypeID":1,"joystickSpeakerEnabled":true,)"
        R"("rumbleEnabled":true,"cutsceneDialogsEnabled":true,"cloudRegionCode":1,"friendlyFireEnabled":false})");
    for (int character : {1, 2, 3, 4, 6, 7}) EXPECT_TRUE(save->IsCharacterUnlocked(character));
    // 50 has no entry among the eleven, and asking for it must answer false.
    for (int character : {5, 8, 9, 10, 11, 50}) EXPECT_FALSE(save->IsCharacterUnlocked(character));
}

TEST_F(SaveDataTest, StageProgressNeverGoesBackAndKnowsNoBonusStages) {
    // A bonus stage is ignored as progress, so the value remains at Level1.
    save->SetStageProgressForDifficulty(Game_Difficulty::NORMAL, Level::LevelEX1);
    EXPECT_EQ(save->GetStageProgressForDifficulty(Game_Difficulty::NORMAL), Level::Level1);
    save->SetStageProgressForDifficulty(Game_Difficulty::NORMAL, Level::Level5);
    save->SetStageProgressForDifficulty(Game_Difficulty::NORMAL, Level::Level3);
    EXPECT_EQ(save->GetStageProgressForDifficulty(Game_Difficulty::NORMAL), Level::Level5);
    EXPECT_LT(save->GetStageProgressForDifficulty(Game_Difficulty::ELITE), Level::Level1);
    // Only NORMAL has reached Level5, yet versus mode reports Level5 for other difficulties too,
    // because it takes the furthest progress of them all. The campaign keeps them apart, so OKKO
    // is still at Level1.
    for (const Game_Difficulty difficulty : {Game_Difficulty::OKKO, Game_Difficulty::ELITE})
        EXPECT_EQ(save->GetStageProgressForMode(Game_Mode::VERSUS, difficulty), Level::Level5)
            << "matches are fought wherever one has been";
    EXPECT_EQ(save->GetStageProgressForMode(Game_Mode::CAMPAIGN, Game_Difficulty::OKKO), Level::Level1);
}

TEST_F(SaveDataTest, OpensWhatItIsToldAndNothingElse) {
    for (const Level bonus : {Level::LevelEX1, Level::LevelEX2}) {
        // A new object for each bonus stage, so that the first unlock cannot show up in the second
        // round.
        SaveData other;
        other.UnlockEXLevel(bonus);
        EXPECT_EQ(other.IsLevelEX1Unlocked(), bonus == Level::LevelEX1);
        EXPECT_EQ(other.IsLevelEX2Unlocked(), bonus == Level::LevelEX2);
    }
    save->UnlockCharacter(8);
    save->MarkCharacterAsCompletedCampaign(9);
    for (int character = 1; character <= 11; ++character) {
        // 1 to 7 without 5 are open from the start and 8 was opened above. 9 has completed the
        // campaign but stays locked, since the two flags are independent.
        const bool isFromTheStart = character <= 7 && character != 5;
        EXPECT_EQ(save->IsCharacterUnlocked(character), isFromTheStart || character == 8) << character;
        EXPECT_EQ(save->DidCharacterCompletedCampaign(character), character == 9) << character;
    }
}

TEST_F(SaveDataTest, VolumesAreKeptAsPercentsWithHalvesToTheEvenSide) {
    // 0.125 and 0.375 are exact in binary, so 12.5 and 37.5 are true ties: they go to 12 and 38,
    // the even neighbours. Values outside 0 to 1 are clamped first or last, ending at 0 and 100.
    for (auto [volume, percent] : {std::pair{0.125f, 12}, {0.375f, 38}, {-0.3f, 0}, {1.7f, 100}}) {
        save->GetPreferences().SetVolumeSFX(volume);
        EXPECT_EQ(Stored()["prefs"]["volumeSFX"], percent) << volume;
        // The getter works from the stored percent, so 0.125 comes back as 0.12 and not as it was
        // set.
        EXPECT_FLOAT_EQ(save->GetPreferences().VolumeSFX(), float(percent) / 100);
    }
}

TEST_F(SaveDataTest, EachSettingIsKeptByItself) {
    using Preferences = SaveData::Preferences;
    // One row per setting: its JSON key, the value expected there, a setter call and a check. The
    // lambdas capture nothing, which lets them convert to plain function pointers.
    struct Case {
        const char* key;
        Json value;
        void (*set)(Preferences&);
        bool (*isSet)(const Preferences&);
    };
    const Json usual = Stored()["prefs"];
    // Only the first row names Case; that fixes the element type, and the rest can be bare braces.
    for (const Case& each :
         {Case{"volumeSFX", 20, [](auto& it) { it.SetVolumeSFX(0.2f); },
               [](auto& it) { return it.VolumeSFX() == 0.2f; }},
          {"volumeBGM", 20, [](auto& it) { it.SetVolumeBGM(0.2f); },
           [](auto& it) { return it.VolumeBGM() == 0.2f; }},
          {"languageID", 3, [](auto& it) { it.SetLanguageID(Language::German); },
           [](auto& it) { return it.LanguageID() == Language::German; }},
          {"joystickTypeID", 0, [](auto& it) { it.SetJoystickType(JoystickType::Fixed); },
           [](auto& it) { return it.JoystickType() == JoystickType::Fixed; }},
          {"joystickSpeakerEnabled", false, [](auto& it) { it.SetJoystickSpeakerEnabled(false); },
           [](auto& it) { return !it.JoystickSpeakerEnabled(); }},
          {"rumbleEnabled", false, [](auto& it) { it.SetRumbleEnabled(false); },
           [](auto& it) { return !it.RumbleEnabled(); }},
          {"cutsceneDialogsEnabled", false, [](auto& it) { it.SetCutsceneDialogsEnabled(false); },
           [](auto& it) { return !it.CutsceneDialogsEnabled(); }},
          {"cloudRegionCode", 2, [](auto& it) { it.SetOnlineServerRegion(2); },
           [](auto& it) { return it.OnlineServerRegion() == 2; }},
          {"friendlyFireEnabled", true, [](auto& it) { it.SetFriendlyFireEnabled(true); },
           [](auto& it) { return it.FriendlyFireEnabled(); }}}) {
        // Back to the defaults before each row, so exactly one key may differ afterwards.
        Store("prefs", usual);
        Preferences& preferences = save->GetPreferences();
        // Each row must pick a value other than the default, or this check fails and the setter
        // would prove nothing.
        EXPECT_FALSE(each.isSet(preferences)) << each.key;
        each.set(preferences);
        EXPECT_TRUE(each.isSet(preferences)) << each.key;
        // Comparing the whole object also catches a setter that writes to a neighbouring key.
        Json expected = usual;
        expected[each.key] = each.value;
        EXPECT_EQ(Stored()["prefs"], expected);
    }
}

TEST_F(SaveDataTest, WhatAFileSaysOutsideTheKnownRangeStaysThereButHarmsNobody) {
    Store("prefs", {{"volumeBGM", 900}, {"languageID", 77}});
    Store("continueData", {{"selectedDifficulty", -4}, {"inStage", 1000}});
    Store("stageProgressList", {99, -7});
    Store("playerStats", {{"totalDeadEnemies", {3}}});
    // The getters bring stray numbers into range: 900 percent reads as 1, language 77 as English,
    // difficulty -4 as OKKO and stage 1000 as LevelEX2. Stage progress stops earlier, at Level6,
    // because it excludes bonus stages.
    EXPECT_EQ(save->GetPreferences().VolumeBGM(), 1);
    EXPECT_EQ(save->GetPreferences().LanguageID(), Language::English);
    EXPECT_EQ(save->GetContinueData()->SelectedDifficulty(), Game_Difficulty::OKKO);
    EXPECT_EQ(save->GetContinueData()->InStage(), Level::LevelEX2);
    EXPECT_EQ(save->GetStageProgressForDifficulty(Game_Difficulty::OKKO), Level::Level6);
    EXPECT_LT(save->GetStageProgressForDifficulty(Game_Difficulty::ELITE), Level::Level1) << "filled up";
    // The stored list had a single count. Enemy 149 needs slot 99, as slot 0 belongs to enemy 50,
    // so the list must grow and still keep the 3.
    save->GetPlayerStatistics().IncreaseDefeatedEnemy(149);
    EXPECT_EQ(save->GetPlayerStatistics().DefeatedEnemies(50), 3);
    EXPECT_EQ(save->GetPlayerStatistics().DefeatedEnemies(149), 1);
    // Limits apply on reading only; the raw numbers are written back unchanged. The short progress
    // list is filled up with the defaults for its missing places, 0 and -1.
    EXPECT_EQ(Stored()["prefs"]["volumeBGM"], 900);
    EXPECT_EQ(Stored()["stageProgressList"], Json({99, -7, 0, -1}));
}

TEST_F(SaveDataTest, ReadsOnlyWhatFitsAndLeavesTheRest) {
    save->SetAmountXP(70);
    std::string before = save->ToJsonData();
    // Parsing is all or nothing. In the row with amountXP 1 and a prefs array the first key is
    // valid, but the 70 must survive because the second is not. 3000000000 is too large for a
    // signed 32-bit number.
    for (const char* text :
         {"", "null", "[]", "{", R"({"amountXP": "many"})", R"({"amountXP": 3000000000})",
          R"({"commitVal": -1})", R"({"amountXP": 1, "prefs": []})", R"({"prefs": {"volumeSFX": true}})",
          R"({"joystickProfilesList": [{"keyBindings": [5]}]})"}) {
        EXPECT_FALSE(save->ParseJsonData(text)) << text;
        EXPECT_EQ(save->ToJsonData(), before) << text;
    }
    // Unknown keys are skipped and null is accepted. 2147483648 is 2 to the 31st, which fits
    // achieves1 because that is unsigned.
    EXPECT_TRUE(save->ParseJsonData(
        R"({"newerThanWe": 1, "achieves1": 2147483648, "prefs": null, "gallery1": null})"));
    EXPECT_EQ(Stored()["achieves1"], 2147483648u);
    EXPECT_EQ(save->AmountXP(), 70);
    EXPECT_EQ(save->GetPreferences().VolumeSFX(), SaveData().GetPreferences().VolumeSFX());
}

TEST_F(SaveDataTest, TheFirstVersionIsBroughtUpToDateByPlaceInItsList) {
    const Json present = Stored()["saveDataVersion"];
    constexpr int PLACES = 11, NEVER = 99;
    // For each place, the smallest number of completed campaigns, counted from the front of the
    // list, that unlocks it. Place 8 needs 1, so place 0 must be done; place 4 needs 10, so places
    // 0 to 9 are done. NEVER lies beyond the 11 rounds can reach.
    constexpr int ENDS_THAT_UNLOCK[PLACES] = {NEVER, NEVER, NEVER, NEVER, 10, 0, 0, 2, 1, 4, 3};
    for (int ends = 0; ends <= PLACES; ++ends) {
        Json characters = Json::array();
        // IDs from 30 up match no usual character, so the upgrade can only go by position.
        for (int place = 0; place < PLACES; ++place)
            characters.push_back(
                {{"characterID", 30 + place}, {"isUnlocked", false}, {"didCompletedCampaign", place < ends}});
        Store("characterUpgradesList", characters);
        // Set again in each round, because a successful validation raises the version and the next
        // would then upgrade nothing.
        Store("saveDataVersion", 1);

        // A foreign owner is refused before the upgrade starts, so the version is still 1.
        EXPECT_FALSE(save->ValidateData("abc")) << "somebody else's";
        EXPECT_EQ(Stored()["saveDataVersion"], 1);
        EXPECT_TRUE(save->ValidateData());
        for (int place = 0; place < PLACES; ++place)
            EXPECT_EQ(save->IsCharacterUnlocked(30 + place), ends >= ENDS_THAT_UNLOCK[place])
                << place << " after " << ends;
        EXPECT_EQ(save->IsTrovalisModeUnlocked(), ends > 0);
    }
    EXPECT_EQ(Stored()["saveDataVersion"], present);
    std::string upgraded = save->ToJsonData();
    // Validating data that is already current changes nothing.
    EXPECT_TRUE(save->ValidateData());
    EXPECT_EQ(save->ToJsonData(), upgraded);

    // With no characters in the list the first version cannot be upgraded, and validation fails.
    Store("characterUpgradesList", Json::array());
    Store("saveDataVersion", 1);
    EXPECT_FALSE(save->ValidateData());
}

TEST_F(SaveDataTest, OnlyTheCampaignCountsEnemiesAndLives) {
    auto& statistics = save->GetPlayerStatistics();
    for (Game_Mode mode : {Game_Mode::VERSUS, Game_Mode::CAMPAIGN, Game_Mode::MODETROVALIS}) {
        GameState::currentPlayMode = mode;
        // 50 and 149 are the first and last enemies counted; 49 and 150 lie just outside and must
        // be ignored.
        for (int character : {49, 50, 149, 150}) statistics.IncreaseDefeatedEnemy(character);
        statistics.IncreaseTotalLostLives();
    }
    EXPECT_EQ(statistics.TotalLostLives(), 1);
    // The loop ended in MODETROVALIS, where the count reads as 0 although the campaign round has
    // stored 1. The lost lives above are readable in the same mode.
    EXPECT_EQ(statistics.DefeatedEnemies(50), 0) << "not in the endless mode";
    GameState::currentPlayMode = Game_Mode::CAMPAIGN;
    statistics.IncreaseDefeatedEnemy(50);
    // Enemy 50 has 2: one from the campaign round of the loop and one from the call just above.
    for (auto [character, defeated] : {std::pair{49, 0}, {50, 2}, {149, 1}, {150, 0}})
        EXPECT_EQ(statistics.DefeatedEnemies(character), defeated) << character;
}

TEST_F(SaveDataTest, ARunCanBeContinuedButNotOnline) {
    PlayerSlot seat(0, true);
    seat.JoinGame(PlayableCharacterList::GetCharacter(3), std::make_shared<KeyboardInput>(0));
    seat.SetRemainingContinues(2);
    // Lives are kept between 1 and 99, so a run saved with 0 lives can still be continued with
    // one.
    for (auto [lives, stored] : {std::pair{0, 1}, {150, 99}, {5, 5}}) {
        seat.SetRemainingLives(lives);
        save->GetContinueData()->UpdateFromPlayer(seat);
        EXPECT_EQ(save->GetContinueData()->RemainingLives(), stored);
    }
    save->GetContinueData()->SetSelectedDifficulty(Game_Difficulty::HARD);
    save->GetContinueData()->SetCurStage(Level::Level4);
    const SaveData::ContinueData& run = *save->GetContinueData();
    // The extra parentheses keep the commas inside the braces from splitting the macro's
    // arguments.
    EXPECT_EQ((std::tuple{run.ChosenCharacter(), run.RemainingContinues(), run.SelectedDifficulty(),
                          run.InStage()}),
              (std::tuple{3, 2, Game_Difficulty::HARD, Level::Level4}));
    // Filling in the run is not enough; it counts as available only after EnableData.
    EXPECT_FALSE(save->HasContinueData());
    save->GetContinueData()->EnableData();
    EXPECT_TRUE(save->HasContinueData());
    GameState::isOnline = true;
    EXPECT_FALSE(save->HasContinueData());
    // Online the pointer itself is null, so callers must check it before use.
    EXPECT_EQ(save->GetContinueData(), nullptr);
}

TEST_F(SaveDataTest, UpgradesPointsAndAchievementsHaveTheirLimits) {
    auto& own = *save->GetCharacterUpgrades(2);
    own.UpgradeComboPunch();
    for (int i = 0; i < 2; ++i) {
        own.UpgradeComboKick();
        own.UpgradeBlitzPunch();
    }
    // Blitz punch started at 1, so two upgrades make 3. Four different results show that no
    // upgrade lands in another's field.
    EXPECT_EQ((std::vector{own.ComboPunch(), own.ComboKick(), own.BlitzPunch(), own.BlitzKick()}),
              (std::vector{1, 2, 3, 0}));
    auto& upgrades = *save->GetCharacterUpgrades(1);
    // Five rounds go past the limit of 3, and the extra ones have no effect. Two maxed upgrades
    // out of four do not count as fully upgraded.
    for (int i = 0; i < 5; ++i) {
        EXPECT_FALSE(upgrades.IsFullyUpgraded());
        upgrades.UpgradeComboPunch();
        upgrades.UpgradeBlitzPunch();
    }
    EXPECT_EQ(upgrades.ComboPunch(), 3);
    EXPECT_EQ(upgrades.BlitzPunch(), 3);
    while (upgrades.ComboKick() < 3) upgrades.UpgradeComboKick();
    EXPECT_FALSE(upgrades.IsFullyUpgraded());
    while (upgrades.BlitzKick() < 3) upgrades.UpgradeBlitzKick();
    EXPECT_TRUE(upgrades.IsFullyUpgraded());
    // Two billion still fits a signed 32-bit number, so this tests the cap and not an overflow.
    save->SetAmountXP(2'000'000'000);
    EXPECT_EQ(save->AmountXP(), 999'999'999);
    save->MarkAchievementUnlocked(GameAchievement::BeatEspirro);
    save->MarkAchievementUnlocked(GameAchievement::Platinum);
    // Achievements are bits in two words: BeatEspirro is the top bit of the first, Platinum is bit
    // 6 of the second, with the value 64.
    EXPECT_EQ(Stored()["achieves1"], 1u << 31);
    EXPECT_EQ(Stored()["achieves2"], 1 << 6);
    save->MarkAchievementTold(GameAchievement::BeatEspirro);
    // Telling takes an achievement off the untold list only; the loop below finds BeatEspirro
    // still unlocked.
    EXPECT_EQ(save->UntoldAchievements(), std::vector{GameAchievement::Platinum});
    for (const NamedValue& each : NamesOf(GameAchievement{})) {
        const GameAchievement achievement{each.value};
        const bool isEarned =
            achievement == GameAchievement::BeatEspirro || achievement == GameAchievement::Platinum;
        EXPECT_EQ(save->IsAchievementUnlocked(achievement), isEarned) << each.name;
        // Returns true only when the achievement is new, so a repeated call reports false.
        EXPECT_EQ(save->MarkAchievementUnlocked(achievement), !isEarned) << each.name;
        EXPECT_FALSE(save->MarkAchievementUnlocked(achievement)) << each.name;
    }
}

TEST_F(SaveDataTest, KeepsOneProfileForEachDevice) {
    KeyboardInput left(0), right(1);
    left.SetKeyBinding(INPUT_TYPE::PUNCH, 'x');
    for (int i = 0; i < 2; ++i) save->SetToJoystickProfile(left);
    EXPECT_EQ(Stored()["joystickProfilesList"].size(), 1u);
    // Clears the binding in the device, so that 'x' can only come back from the stored profile.
    left.ResetKeyBindings();
    save->GetFromJoystickProfile(left);
    save->GetFromJoystickProfile(right);
    EXPECT_EQ(left.GetKeyBinding(INPUT_TYPE::PUNCH), 'x');
    EXPECT_EQ(right.GetKeyBinding(INPUT_TYPE::PUNCH), KeyboardInput(1).GetKeyBinding(INPUT_TYPE::PUNCH))
        << "has none of its own";
    right.SetKeyBinding(INPUT_TYPE::KICK, 'y');
    save->SetToJoystickProfile(right);
    // Saved after the right device has its own entry, so the update must find the left one by
    // device and not touch the other.
    left.SetKeyBinding(INPUT_TYPE::PUNCH, 'z');  // thinks better of it
    save->SetToJoystickProfile(left);
    for (KeyboardInput* each : {&left, &right}) {
        each->ResetKeyBindings();
        save->GetFromJoystickProfile(*each);
    }
    EXPECT_EQ(left.GetKeyBinding(INPUT_TYPE::PUNCH), 'z');
    EXPECT_EQ(right.GetKeyBinding(INPUT_TYPE::KICK), 'y');

    // Left still holds 'z' here. Loading a profile with no bindings must bring back the default
    // key instead of leaving that one.
    Store("joystickProfilesList", {{{"inputName", left.ProfileName()}, {"keyBindings", Json::array()}}});
    save->GetFromJoystickProfile(left);
    EXPECT_EQ(left.GetKeyBinding(INPUT_TYPE::PUNCH), KeyboardInput(0).GetKeyBinding(INPUT_TYPE::PUNCH))
        << "without a text it has its usual key";
}
