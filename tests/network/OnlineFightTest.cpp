// Whole fights between two processes: at their end both have seen the same.
#include <gmock/gmock.h>

#include "engine/object/Scenes.h"
#include "gui/StageGUI.h"
#include "stage/StageController_Trovalis.h"
#include "tests/network/Chronicle.h"
#include "tests/support/StreetPlayer.h"

namespace {
struct Line {
    int ping;
    double loss;
};
void PrintTo(Line line, std::ostream* out) { *out << line.ping << "ms"; }

class OnlineFight : public testing::TestWithParam<Line> {
protected:
    OnlinePair pair;

    OnlineFight() {
        pair.ping = GetParam().ping;
        pair.loss = GetParam().loss;
    }

    // Both stop when both have come to the end, and let the line run empty.
    static void Fight(Side& side, const std::function<bool()>& isOver, float seconds) {
        Chronicle chronicle;
        std::optional<StreetPlayer> player(std::in_place, side.seat, StreetPlayer::Manner::Mixes);
        side.eachFrame = [&] {
            if (player) player->Play();
            chronicle.Watch();
        };
        side.WaitUntil(isOver, seconds);
        player.reset();
        side.Meet();
        side.Wait(3);
        side.report = chronicle.Summary();
        // A blow may come late, of an enemy who is already gone.
        EXPECT_THAT(side.complaints,
                    testing::MatchesRegex("(Rooms: ignored RPCPlayer(ReceiveHit|Stun) [^\n]*\n)*"));
    }

    static void KeepAlive(const Side& side) {
        GameSession::Instance->GetPlayer(side.seat)->SetRemainingLives(30);
        GameSession::Instance->GetPlayer(side.seat)->SyncOnlineVars(true);
    }
};
}  // namespace

INSTANTIATE_TEST_SUITE_P(Lines, OnlineFight, testing::Values(Line{100, 0.02}, Line{300, 0.1}));

TEST_P(OnlineFight, TheFirstStage) {
    auto [host, guest] = pair.Play([](Side& side) {
        GameState::currentDifficulty = Game_Difficulty::OKKO;
        side.EnterStage("Level01");
        KeepAlive(side);
        Fight(
            side, [] { return Scenes::Current() != "Level01"; }, 900);
    });
    EXPECT_GT(host["dead"].size(), 20u);
    EXPECT_EQ(host, guest);
}

TEST_P(OnlineFight, FiveRoundsOfTheLivesMode) {
    auto [host, guest] = pair.Play([](Side& side) {
        side.EnterStage("ModeTrovalis_Level06", Game_Mode::MODETROVALIS);
        KeepAlive(side);
        Fight(
            side, [] { return StageController_Trovalis::GetWaveLevel() > 5; }, 400);
        // While the next round is announced, nobody follows the other's score.
        side.eachFrame = nullptr;
        side.WaitUntil(
            [&] { return !GameSession::Instance->GetPlayer(side.seat)->m_playerController->b_inEvent; });
        side.Wait(1);
        side.report["seats"] = Chronicle().Summary()["seats"];
        side.report["round"] = StageController_Trovalis::GetWaveLevel();
    });
    EXPECT_EQ(host, guest);
}

TEST_P(OnlineFight, AMatch) {
    auto [host, guest] = pair.Play([](Side& side) {
        side.EnterStage("Versus_Level01", Game_Mode::VERSUS);
        Fight(
            side, [] { return StageGUI::Current->IsGameOver(); }, 150);
        for (const auto& seat : GameSession::Instance->m_players)
            side.report["life"].push_back(seat->m_playerController ? seat->m_playerController->f_currentLife
                                                                   : 0);
    });
    EXPECT_EQ(host, guest);
    EXPECT_TRUE(host["life"][0] == 0 || host["life"][1] == 0) << host["life"];  // last blows may cross
}
