// Whatever a machine says of the things that both share, the other's game goes on. With a boss in his fight
// and afterwards the tests of EveryBoss try the same.
#include "engine/service/Rooms.h"
#include "gui/StageGUI.h"
#include "tests/support/EveryCall.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StageRun.h"

class EveryCall : public testing::TestWithParam<std::string> {};

TEST_P(EveryCall, EndsNoGameWhoseBossIsStillToCome) {
    OnlinePair().Play([](Side& side) {
        side.EnterStage(GetParam());
        for (const int speaker : {0, 1}) {
            side.Meet();
            if (side.seat == speaker) MakeEveryCall(side);
        }
        side.Meet();
        EXPECT_TRUE(Rooms::InRoom() && StageGUI::IsStagePlayed());
    });
}

INSTANTIATE_TEST_SUITE_P(Each, EveryCall, testing::ValuesIn(StageRun::Stages()),
                         [](const auto& info) { return info.param; });
