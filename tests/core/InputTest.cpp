/*
 * Drives a fighter's input through a simulated stage and checks what the input remembers and
 * reports. Buttons are held or pressed on the street, frames advance with Step or Wait, and the
 * checks then read the input's cache, held and pressed states, and idle time. Later tests put
 * scripted, networked and dummy sources in the device's place. Much of the state changes only as
 * frames pass, so the order of holding, stepping and checking matters.
 */
#include "core/input/AnimateUserInput.h"
#include "stage/session/GameState.h"
#include "tests/support/Playground.h"

using enum INPUT_TYPE;

namespace {
struct Presses : testing::Test {
    Playground street;
    // Both references reach into street, so street has to stay declared above them: members are
    // initialized in declaration order.
    NormalPlayerController& fighter = street.AddFighter({100, 50});
    PlayerInput& input = *fighter.input_playerInput;

    void Press(const std::vector<INPUT_TYPE>& buttons) {
        for (INPUT_TYPE button : buttons) street.Press(fighter, button);
    }
};
}  // namespace

TEST_F(Presses, OfOneFrameAreRememberedInAFixedOrder) {
    street.Hold(fighter, JUMP);
    // RIGHT is held after JUMP yet expected first, so the order within a frame doesn't depend on
    // which button was held first.
    street.Hold(fighter, RIGHT);
    street.Step();
    EXPECT_EQ(input.list_inputCache, (std::vector{RIGHT, JUMP}));
}

TEST_F(Presses, TwiceTheSameWayAskForARun) {
    // Only the last two presses decide: RIGHT, LEFT, LEFT still runs, an UP in between breaks the
    // pair, and a vertical pair never counts.
    for (auto& [buttons, runs] :
         std::vector<std::pair<std::vector<INPUT_TYPE>, bool>>{{{RIGHT, RIGHT}, true},
                                                               {{RIGHT, LEFT, LEFT}, true},
                                                               {{RIGHT, UP, RIGHT}, false},
                                                               {{UP, UP}, false}}) {
        // All cases share one input, so presses left from the previous case could otherwise pair
        // with the next one's.
        input.ClearAllInputCash();
        Press(buttons);
        EXPECT_EQ(input.b_makeRunAction, runs) << buttons.size();
    }
}

TEST_F(Presses, AreForgottenAfterAPause) {
    street.Wait(2);
    EXPECT_NEAR(input.f_timeElapsedLastInputCommand, 2, 0.1f);
    Press({UP, RIGHT});
    EXPECT_LT(input.f_timeElapsedLastInputCommand, 0.1f) << "nobody takes him for idle";
    street.Wait(0.5f);
    EXPECT_EQ(input.list_inputCache.size(), 2u);
    // The cache survives the first 0.5 but not the 0.7 reached here, which brackets its lifetime.
    street.Wait(0.2f);
    EXPECT_TRUE(input.list_inputCache.empty());
}

TEST_F(Presses, AreRememberedUpToTen) {
    // Ten UPs and a final DOWN make eleven presses. The oldest UP must give way, since UP, DOWN
    // can match only if the newest press was kept.
    for (int i = 0; i < 11; ++i) Press({i == 10 ? DOWN : UP});
    EXPECT_EQ(input.list_inputCache.size(), 10u);
    EXPECT_TRUE(input.CheckValidSequence({UP, DOWN}));
    EXPECT_FALSE(input.CheckValidSequence({DOWN, UP}));
    EXPECT_FALSE(input.CheckValidSequence({}));
    input.SetInputList(std::vector(10, LEFT));
    EXPECT_EQ(input.list_inputCache.size(), 9u);
}

TEST_F(Presses, MirroredTurnOnlyDirections) {
    input.b_invertControls = true;
    Press({UP, JUMP});
    EXPECT_EQ(input.list_inputCache, (std::vector{DOWN, JUMP}));
    street.Hold(fighter, RIGHT);
    EXPECT_TRUE(input.LeftDown());
    EXPECT_FALSE(input.RightDown());
}

TEST_F(Presses, CountForNothingWhileLocked) {
    input.InputLocked(true);
    Press({PUNCH, UP});
    EXPECT_FALSE(fighter.b_attackInAction);
    EXPECT_EQ(fighter.v2_groundReference, (Vector2{100, 50}));
    EXPECT_TRUE(input.list_inputCache.empty());
    EXPECT_GT(input.f_timeElapsedLastInputCommand, 0);
    GameState::IsInEvent = true;
    street.Step(2);
    EXPECT_EQ(input.f_timeElapsedLastInputCommand, 0) << "nobody who watches a scene is away";
    // The flag lives outside the fixture, so the test puts it back itself.
    GameState::IsInEvent = false;
}

TEST_F(Presses, OfAScriptGoBeforeThoseOfTheNetworkAndThePlayer) {
    // Script, network and player each ask for a different direction, so the one reported reveals
    // which source is in charge.
    input.GetAnimateUserInput().RightDown(true);
    input.GetOnlineInputs().LeftPressed(true);
    street.Hold(fighter, UP);
    input.EnableOnlineInputs(true);
    street.Step();
    EXPECT_TRUE(input.LeftDown());
    EXPECT_FALSE(input.LeftPressed()) << "seen for one frame";
    EXPECT_TRUE(input.list_inputCache.empty()) << "the cache comes over the network too";
    input.EnableAnimationInput(true);
    street.Step();
    EXPECT_TRUE(input.RightDown());
    EXPECT_FALSE(input.LeftDown());
    input.EnableAnimationInput(false);
    input.EnableOnlineInputs(false);
    street.Step();
    EXPECT_TRUE(input.UpDown());
}

TEST(DummyInput, PressingHoldsAndReleasingLetsGo) {
    DummyPlayerInput input;
    input.SuperSpecialPressed(true);
    EXPECT_TRUE(input.SuperSpecialDown());
    EXPECT_FALSE(input.SpecialDown());
    input.SuperSpecialPressed(false);
    // Passing false to the press call leaves the button held; it takes the release call to let go.
    EXPECT_TRUE(input.SuperSpecialDown());
    input.SuperSpecialRelease(true);
    EXPECT_FALSE(input.SuperSpecialDown());
}

TEST(DummyInput, WalksTowardsWhatIsFurtherThanItsMargin) {
    // Each axis is compared with its own margin: {9, 2} against {6, 3} holds only RIGHT, as 9
    // exceeds 6 but 2 stays within 3.
    for (float x : {-9.f, -4.f, 4.f, 9.f})
        for (float y : {-5.f, -2.f, 2.f, 5.f}) {
            DummyPlayerInput input;
            input.HoldTowards({x, y}, {6, 3});
            EXPECT_EQ(input.RightDown(), x == 9);
            EXPECT_EQ(input.LeftDown(), x == -9);
            EXPECT_EQ(input.UpDown(), y == 5);
            EXPECT_EQ(input.DownDown(), y == -5);
            // A zero offset must also drop directions held by the call before.
            input.HoldTowards({}, {6, 3});
            EXPECT_FALSE(input.RightDown() || input.LeftDown() || input.UpDown() || input.DownDown());
        }
}

TEST_F(Presses, OfAnAnimatedInputAreHeldFromTheNextFrameOn) {
    auto device = input.userInput_originalUserInput;
    auto script = AnimateUserInput::Create(device, &street.Stage());
    street.Step();
    script->GeneratePress(RIGHT);
    EXPECT_TRUE(script->RightPressed());
    EXPECT_FALSE(script->RightDown());
    street.Step();
    EXPECT_FALSE(script->RightPressed());
    EXPECT_TRUE(script->RightDown());
    script->GenerateRelease(RIGHT);
    EXPECT_TRUE(script->RightRelease());

    EXPECT_EQ(script->GetOriginalInput(false), device);
    street.Step();
    EXPECT_FALSE(script->RightRelease());
    // Passing true ends the script's turn, while false above merely looked up the device. From
    // here steps no longer advance the script, so UP stays freshly pressed after two frames, where
    // RIGHT turned into held after one.
    EXPECT_EQ(script->GetOriginalInput(true), device);
    script->GeneratePress(UP);
    street.Step(2);
    EXPECT_TRUE(script->UpPressed()) << "nothing holds it down once the device is given back";
}
