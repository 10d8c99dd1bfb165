/*
 * Checks roster lookups, stepping between playable characters, localized names and the text that
 * sums up a save. The fixture opens the content before each test body, and the tests then call the
 * roster and the text tools through static functions. The chosen language is shared state that
 * outlasts a test, so it is set back to English after each one.
 */
#include "core/Utils.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/object/Content.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "save/SaveData.h"
#include "tests/support/Playground.h"

class RosterTest : public testing::Test {
protected:
    Playground street;
    RosterTest() { Content::Open("content"); }
    ~RosterTest() override { LocalizationTool::InitWithLanguage(Language::English); }
};

TEST_F(RosterTest, KnowsPlayersAndEnemiesByTheirId) {
    EXPECT_EQ(PlayableCharacterList::GetCharacter(2)->charName_ENG, "TANSY");
    EXPECT_EQ(PlayableCharacterList::GetCharacter(2)->superPower, SuperPowerID::Lightning);
    // An id is not an index: id 50 sits at index 11. An unknown id gives nullptr or -1, so callers
    // must check before using either.
    EXPECT_EQ(PlayableCharacterList::GetCharacterIndex(50), 11);
    EXPECT_EQ(PlayableCharacterList::GetCharacter(99), nullptr);
    EXPECT_EQ(PlayableCharacterList::GetCharacterIndex(99), -1);
}

TEST_F(RosterTest, TellsTheStrongFromTheQuick) {
    const PlayableCharacter &mungo = *PlayableCharacterList::GetCharacter(3),
                            &kiko = *PlayableCharacterList::GetCharacter(7);
    EXPECT_GT(mungo.strLevel, mungo.spdLevel);
    EXPECT_GT(kiko.spdLevel, kiko.strLevel);
}

TEST_F(RosterTest, StepsRoundThePlayersBothWaysAndLeavesEnemiesOut) {
    // Stepping wraps between 10 and 0, so index 11, where id 50 was found, is not reached.
    EXPECT_EQ(PlayableCharacterList::StepOverPlayable(3, 1), 4);
    EXPECT_EQ(PlayableCharacterList::StepOverPlayable(3, -1), 2);
    EXPECT_EQ(PlayableCharacterList::StepOverPlayable(10, 1), 0);
    EXPECT_EQ(PlayableCharacterList::StepOverPlayable(0, -1), 10);
}

TEST_F(RosterTest, OnlyPortugueseHasNamesOfItsOwn) {
    for (auto [language, name] :
         {std::pair{Language::French, "BRISK"}, std::pair{Language::Portuguese, "LIGEIRO"}}) {
        // French falls back to the shared name. The name is looked up at each call, so it follows
        // the language set here.
        LocalizationTool::InitWithLanguage(language);
        EXPECT_EQ(PlayableCharacterList::GetCharacter(140)->characterName(), name);
    }
}

TEST_F(RosterTest, SumsUpASaveEvenOneWithAFighterThatIsGone) {
    SaveData save;
    save.ParseJsonData(R"({
        "characterUpgradesList": [{"characterID": 1, "isUnlocked": true, "didCompletedCampaign": true},
                                  {"characterID": 2, "isUnlocked": false}, {"characterID": 4, "isUnlocked": true}],
        "continueData": {"isAvailable": true, "chosenCharacter": 99, "remainingLives": 3, "inStage": 1}})");
    std::string summary = Utils::GetSaveDetailsString(&save);
    auto text = [](LocalizedTextID id) { return LocalizationTool::GetText(id); };
    // QUILL's line ends right after the name because that entry has no completed campaign. Id 99
    // is not in the roster and leaves its name blank, and inStage counts from zero, so 1 shows as
    // stage 2.
    for (const std::string& part : {"  ROOK: " + text(IDS_SAVE_DETAILS_COMPLETE_CAMPAIGN) + "\n  QUILL\n",
                                    "  " + text(IDS_SAVE_DETAILS_CHOSEN_CHAR) + ": \n", std::string(": 3\n"),
                                    ": " + text(IDS_STAGE_SELECT_STAGE_2) + "\n"})
        EXPECT_NE(summary.find(part), summary.npos) << part << " is missing in\n" << summary;
    EXPECT_EQ(summary.find("TANSY"), summary.npos);
    EXPECT_EQ(Utils::GetSaveDetailsString(nullptr), summary);
}
