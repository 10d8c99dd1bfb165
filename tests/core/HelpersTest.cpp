/*
 * Checks helpers for bits, wrapping, names, Base64 and scene names with fixed inputs. The play
 * mode is shared by the whole program, so the test that changes it puts CAMPAIGN back.
 */
#include <gtest/gtest.h>

#include "core/Utils.h"
#include "stage/session/GameState.h"

TEST(Helpers, BitsAreSetAndTested) {
    EXPECT_TRUE(Utils::IsBitOn(0b0110, 0b0100));
    // Both bits of the mask must be on, and one is missing.
    EXPECT_FALSE(Utils::IsBitOn(0b0110, 0b1100));
    EXPECT_EQ(Utils::TurnBitOnOff(0xFF, 0x01, false), 0xFE);
    EXPECT_EQ(Utils::TurnBitOnOff(0x10, 0x01, true), 0x11);
}

TEST(Helpers, NumbersWrapAround) {
    EXPECT_EQ(MathUtil::Repeat(-1, 5), 4);
    EXPECT_EQ(MathUtil::Repeat(-11, 5), 4);
    EXPECT_EQ(MathUtil::Repeat(10, 5), 0);
    // Both bounds belong to the range, so 2 to 4 has a span of 3: 12 - 2 = 10, which leaves 1, and
    // 2 + 1 = 3.
    EXPECT_EQ(MathUtil::Repeat(12, 2, 4), 3);
    EXPECT_EQ(MathUtil::Repeat(1, 2, 4), 4);
    // Fractions use the same span of 3, so a result may lie above 4.
    EXPECT_FLOAT_EQ(MathUtil::Repeat(1.5f, 2.f, 4.f), 4.5f);
}

TEST(Helpers, LongNamesAreCutBetweenLetters) {
    EXPECT_EQ(Utils::LimitUserNameLength("", 16), "NO NAME");
    EXPECT_EQ(Utils::LimitUserNameLength("sixteen letters!", 16), "sixteen letters!");
    EXPECT_EQ(Utils::LimitUserNameLength("twenty letters there", 16), "twenty letter...");
    // The limit counts letters and not bytes; one é and three dots make four.
    EXPECT_EQ(Utils::LimitUserNameLength("ééééé", 4), "é...");
    EXPECT_EQ(Utils::LimitUserNameLength(std::string("ab\0cd", 5), 16), "ab");
}

TEST(Helpers, Base64IsReadOrRefused) {
    EXPECT_EQ(Utils::FromBase64String(""), "");
    EXPECT_EQ(Utils::FromBase64String("eyJvayI6MX0="), "{\"ok\":1}");
    EXPECT_EQ(Utils::FromBase64String("YQ=="), "a");
    for (const char* wrong : {"YQ", "Y===", "Y!==", "====", "Y=Q="})
        EXPECT_THROW(Utils::FromBase64String(wrong), std::invalid_argument) << wrong;
}

TEST(Helpers, AStageHasOtherScenesOnSomePlatformsAndInVersus) {
    LevelScenes level{
        "Level01", {{Android, "Level01_Small", false, false}, {Linux | Windows, "Level01_Big", true, true}}};
    EXPECT_EQ(Utils::GetLevelName(level, Android), "Level01_Small");
    EXPECT_EQ(Utils::GetLevelName(level), "Level01_Big");
    // A platform without an entry gets the common name.
    EXPECT_EQ(Utils::GetLevelName(level, iOS), "Level01");
    GameState::currentPlayMode = Game_Mode::VERSUS;
    EXPECT_EQ(Utils::GetLevelName(level), "Versus_Level01");
    EXPECT_EQ(Utils::GetLevelName(level.sceneToLoad, level.sceneToLoadByPlatform, Linux),
              "Versus_Level01_Big");
    GameState::currentPlayMode = Game_Mode::CAMPAIGN;
}
