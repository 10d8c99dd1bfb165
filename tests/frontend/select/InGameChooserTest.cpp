#include "gui/hud/InGameCharSelectSlot.h"
#include "tests/frontend/BetweenStages.h"
#include "tests/support/SeatPlayer.h"

class InGameChooser : public BetweenStages {};

TEST_F(InGameChooser, BeginsWithTheFirstWhoIsFree) {
    const struct {
        std::vector<std::string> presses;
        int shown;
        bool joins;
    } cases[] = {{{"JUMP"}, 2, true},
                 {{"LEFT", "JUMP"}, 1, false},
                 {{"RIGHT", "RIGHT", "RIGHT"}, 6, false},
                 {{"LEFT", "LEFT", "START"}, 7, true},
                 {{"LEFT", "LEFT", "RIGHT"}, 1, false}};
    for (const auto& [presses, shown, joins] : cases) {
        StartOn(Kind::Desktop);
        StartRun({1});
        GUIState::ResetState();
        Seat(1).SetWaitForJoin(PlatformEnvironment::GetConnectedControllerList()[1]);
        auto& chooser = *World::Spawn("Gui/CharacterChooser").Get<InGameCharSelectSlot>();
        chooser.Init(*GameSession::Instance.Get(), 1);
        chooser.UpdateState();
        for (const std::string& button : presses) {
            const int key = KeyOfSeat(1, button);
            for (auto change : {Input::Press, Input::Release}) {
                change(key);
                Step();
                chooser.UpdateState();
            }
        }
        EXPECT_EQ(chooser.CharacterID(), shown) << presses.front();
        for (const Color& color : {chooser.face->color, chooser.characterNameTxt->color})
            EXPECT_EQ(color.r < 1, shown == 1) << "only who is taken is shaded";
        EXPECT_EQ(Seat(1).IsInGame(), joins) << presses.front();
    }
}

TEST_F(InGameChooser, StaysOpenLongerOnceNobodyFights) {
    StartRun({1});
    GUIState::ResetState();
    Seat(1).SetWaitForJoin(PlatformEnvironment::GetConnectedControllerList()[1]);
    auto& chooser = *World::Spawn("Gui/CharacterChooser").Get<InGameCharSelectSlot>();
    Seat(1).m_selectedCharacter = PlayableCharacterList::GetCharacter(3);
    chooser.Init(*GameSession::Instance.Get(), 1);
    EXPECT_EQ(chooser.CharacterID(), 3) << "whom he has played before";
    auto isClosedAfter = [&](float seconds) {
        for (int frame = 0; float(frame) < seconds * 60; ++frame) {
            Step();
            chooser.UpdateState();
        }
        return chooser.IsCalledOff();
    };
    EXPECT_FALSE(isClosedAfter(29));
    Seat(0).SetSlotState(PlayerSlot::PlayableState::Continue);
    EXPECT_FALSE(isClosedAfter(59));
    EXPECT_TRUE(isClosedAfter(2));
    Seat(0).SetSlotState(PlayerSlot::PlayableState::InGame);
    EXPECT_FALSE(isClosedAfter(29));
    EXPECT_TRUE(isClosedAfter(2));
}
