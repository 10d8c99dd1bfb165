// How far each kind of player gets, with the lives and the shop of a real run. That who mashes sees
// the ending on the lowest difficulty is in WholeGameTest.
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/object/Content.h"
#include "gui/StageGUI.h"
#include "stage/session/SavedRun.h"
#include "tests/frontend/BetweenStages.h"
#include "tests/support/CampaignPlayer.h"
#include "tests/support/StageRun.h"

using enum Game_Difficulty;
using enum StreetPlayer::Manner;

class Balance : public BetweenStages {
protected:
    // Until the ending or the first game that is over.
    bool SeesTheEnding(StageRun::Setup setup, size_t livesToBuy = 4) {
        constexpr int MOST_FRAMES = 90 * 3600;
        setup.hasTickets = true;
        StageRun start("Level01", setup);
        start.LetGoOfTheKeys();
        Seat(0).m_playerInput->AssociateWithPlayer(0);
        BeginSavedRun(Level::Level1);
        CampaignPlayer player(0, setup.manner);
        player.livesToBuy = livesToBuy;
        for (int frame = 0, score = 0; frame < MOST_FRAMES; ++frame) {
            player.Play();
            Step();
            scene = Scenes::Current();
            if (scene == "Ending") return true;
            if (StageGUI::Current && StageGUI::Current->IsGameOver()) return false;
            earned += std::max(0, Seat(0).m_totalScore - score);
            score = Seat(0).m_totalScore;
        }
        ADD_FAILURE() << "stuck in " << scene;
        return false;
    }
    // Now and then somebody is lucky, but not twice.
    bool SeesTheEndingTwice(StageRun::Setup setup) {
        if (!SeesTheEnding(setup)) return false;
        ++setup.seed;
        return SeesTheEnding(setup);
    }

    std::string scene;
    int earned = 0;
};

TEST_F(Balance, OnNormalWhoMashesRunsOutOfLives) {
    EXPECT_FALSE(SeesTheEndingTwice({.difficulty = NORMAL, .manner = WalksAndPunches}));
}

TEST_F(Balance, OnNormalWhoMixesSeesTheEndingAndCanAffordThreeOrFourMoves) {
    constexpr int LIVES_THAT_HE_NEEDS = 6, MOVES = 4;
    const std::vector<std::vector<int>> prices = Content::Data("data/upgrades")["prices"];
    int allMoves = 0;
    for (int move = 0; move < MOVES; ++move)
        for (int level : prices.at(size_t(move))) allMoves += level;
    EXPECT_TRUE(SeesTheEnding({.difficulty = NORMAL})) << scene;
    const int left = earned - LIVES_THAT_HE_NEEDS * prices.at(MOVES)[0];
    EXPECT_THAT(left * MOVES / allMoves, testing::AnyOf(3, 4))
        << "moves to their top, of " << earned << " points";
}

TEST_F(Balance, EliteIsTooMuchForWhoPlaysAndShopsAsOnNormal) {
    EXPECT_FALSE(SeesTheEndingTwice({.difficulty = ELITE}));
}

TEST_F(Balance, EliteIsBeatenWithAllMovesAndLivesForTheRest) {
    EXPECT_TRUE(SeesTheEnding({.difficulty = ELITE, .isUpgraded = true}, /*livesToBuy=*/8)) << scene;
}
