// Whatever a machine says of the things that both share, the other's game goes on. With a boss in his fight
// and afterwards the tests of EveryBoss try the same.
#include "engine/service/Rooms.h"
#include "gui/StageGUI.h"
#include "tests/support/EveryCall.h"
#include "tests/support/OnlinePair.h"
#include "tests/support/StageRun.h"

TEST(EveryCall, EndsNoGameWhoseBossIsStillToCome) {
    for (const std::string& stage : StageRun::Stages())
        OnlinePair().Play([&](Side& side) {
            SCOPED_TRACE(stage);
            side.EnterStage(stage);
            for (const int speaker : {0, 1}) {
                side.Meet();
                if (side.seat == speaker) MakeEveryCall(side);
            }
            side.Meet();
            EXPECT_TRUE(Rooms::InRoom() && StageGUI::IsStagePlayed());
        });
}
