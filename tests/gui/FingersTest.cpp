// The first stage on a phone, played with two thumbs.
#include "core/fighter/PlayableCharacter.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "platform/devices/NetworkDummyInput.h"
#include "platform/touch/TouchControls.h"
#include "stage/session/SavedRun.h"
#include "tests/gui/OnTheFirstStage.h"

class FingersTest : public OnTheFirstStage {
protected:
    enum Thumb { LEFT = 1, RIGHT, PALM };

    FingersTest() { StartOn(PlatformEnvironment::Kind::Phone); }
    ~FingersTest() override {
        StartOn(PlatformEnvironment::Kind::Desktop);
        Input::SetTouchScreen(false);
    }
    static void StartOn(PlatformEnvironment::Kind platform) {
        End();
        PlatformEnvironment::Choose(platform, "");
        Begin();
    }

    static void Touch(Thumb thumb, Vector2 pixels) {
        Input::TouchAt(thumb, pixels);
        Pass(0.05f);
    }
    static void Lift(Thumb thumb) {
        Input::LiftTouch(thumb);
        Pass(0.05f);
    }
    static void TapOn(const SceneObject& button) {
        Touch(RIGHT, Camera::For(button)->ToScreen(button.Position()));
        Lift(RIGHT);
    }
    static bool Walks() {
        const float from = Fighter().Position().x;
        Pass(0.3f);
        return Fighter().Position().x > from + 5;
    }
    static bool AreControlsShown() {
        const SceneObject& pause = TouchControls::Current()->pause->Host();
        return Camera::For(pause)->ScreenRect().Contains(pause.Position());
    }
    static void SpendSuper() {
        Fighter().f_currentSpecial = 1;
        TapOn(*TouchControls::Current()->go_superP1);
        Pass(0.5f);
        EXPECT_TRUE(StageController::SpecialInAction);
        EXPECT_FALSE(AreControlsShown());
        EXPECT_TRUE(RunInPlay()->UsedSuper());
        for (int i = 0; i < 100 && StageController::SpecialInAction; ++i) Pass(0.1f);
        Pass(1);
    }
};

TEST_F(FingersTest, AThumbThatRestsWalksOnAfterAllThatHeldItsFighter) {
    const std::pair<const char*, std::function<void()>> holds[] = {
        {"a super", SpendSuper},
        {"a cutscene",
         [] {
             Screen().StopPlay();
             EXPECT_FALSE(AreControlsShown());
             Pass(0.5f);
             Screen().LetPlay();
         }},
        {"a pause",
         [] {
             TapOn(TouchControls::Current()->pause->Host());
             EXPECT_EQ(Screen().m_curViewState, View::PausePopup);
             EXPECT_EQ(TextOf("Dialogs/Pause/Title"), "PAUSE") << "there is only one player";
             EXPECT_FALSE(AreControlsShown());
             TapOn(Part("Dialogs/Pause/Resume"));
             Pass(0.1f);
         }},
    };
    for (const auto& [what, hold] : holds) {
        Touch(LEFT, {200, 500}), Touch(LEFT, {250, 500});
        EXPECT_TRUE(Walks()) << "before " << what;
        hold();
        EXPECT_TRUE(AreControlsShown()) << "after " << what;
        EXPECT_TRUE(Walks()) << "after " << what;
        Lift(LEFT);
        EXPECT_FALSE(Walks()) << "after " << what;
    }
}

TEST_F(FingersTest, AThumbMayLiftAndLandWhileTheControlsAreHidden) {
    Touch(LEFT, {200, 500}), Touch(LEFT, {250, 500});
    Screen().StopPlay();
    Lift(LEFT);
    Screen().LetPlay();
    EXPECT_FALSE(Walks());
    Screen().StopPlay();
    Touch(LEFT, {300, 400});
    Screen().LetPlay();
    EXPECT_FALSE(Walks());
    Touch(LEFT, {350, 400});
    EXPECT_TRUE(Walks());
}

TEST_F(FingersTest, BesideThePictureAHandMayRestAndAThumbFindsTheStick) {
    Touch(PALM, {-100, 500}), Touch(PALM, {-80, 490});
    EXPECT_FALSE(Walks());
    Touch(LEFT, {-150, 500}), Touch(LEFT, {-115, 500});
    EXPECT_TRUE(Walks() && !Fighter().movement.b_inRun);
    Touch(LEFT, {-80, 500});
    EXPECT_TRUE(Walks() && Fighter().movement.b_inRun);
    Touch(LEFT, {-150, 500});
    EXPECT_FALSE(Walks()) << "where it landed is the middle";
    EXPECT_TRUE(Fighter().b_right);
    Lift(LEFT);
    const SceneObject& jump = *TouchControls::Current()->go_jump;
    Touch(RIGHT, {1300, Camera::For(jump)->ToScreen(jump.Position()).y});
    EXPECT_FALSE(Seat(0).m_playerInput->JumpDown());
    Lift(RIGHT);
    Input::TouchAt(RIGHT, {1300, 100});
    Input::Sample();
    EXPECT_TRUE(Input::IsTapped()) << "it turns the page of a talk";
    Lift(RIGHT);
}

TEST_F(FingersTest, TheSuperButtonGlowsWhileTheGaugeHasEnoughForIt) {
    for (const float special : {0.9f, 1.f, 0.f}) {
        Fighter().f_currentSpecial = special;
        Pass(0.05f);
        EXPECT_EQ(TouchControls::Current()->superGlow->IsActive(), special == 1) << special;
    }
}

TEST_F(FingersTest, TheStickIsFoundOnTheSideWhereItsPlayerPutsIt) {
    struct {
        Vector2 stick;  // on a canvas of 1920 by 1080
        JoystickType type;
        Vector2 thumb, beside;
    } const layouts[] = {{{930, 600}, JoystickType::Fixed, {640, 320}, {300, 300}},
                         {{299, 233}, JoystickType::Dynamic, {450, 300}, {900, 300}},
                         {{299, 233}, JoystickType::Fixed, {200, 565}, {900, 300}},
                         {{1500, 600}, JoystickType::Dynamic, {850, 300}, {300, 300}},
                         {{1500, 600}, JoystickType::Fixed, {1000, 320}, {300, 300}},
                         {{2300, 600}, JoystickType::Fixed, {1170, 337}, {300, 300}}};  // off the picture
    TouchJoystickInput& device = *TouchJoystickInput::instance();
    for (const auto& [stick, type, thumb, beside] : layouts) {
        device.Layout() = {.v2_stickPosi = stick, .joystickType = type};
        device.UpdateJoystick();
        for (const Vector2 place : {thumb, beside}) {
            Touch(LEFT, place), Touch(LEFT, place + Vector2{60, 0});
            EXPECT_EQ(Walks(), place == thumb) << stick.x << " " << NameOf(type);
            Lift(LEFT);
        }
    }
    device.RestoreSetup();
}

TEST_F(FingersTest, ThePhonesBackButtonPausesAndPlaysOn) {
    for (const View view : {View::PausePopup, View::Main}) {
        TapKey(Keys::Escape);
        EXPECT_EQ(Screen().m_curViewState, view);
    }
}

TEST_F(FingersTest, NobodyHasLostWhereNobodyPlayedOrSomebodyHasLeft) {
    const SceneObject& text = Screen().playerHUDStateTxtArr[1]->Host();
    auto isSaid = [&] {
        bool said = false;
        for (int i = 0; i < 20; ++i) {
            Pass(0.1f);
            said = said || text.IsActive();
        }
        return said;
    };
    Seat(1).DropFromGame();  // as it is when one has chosen a fighter on a phone
    EXPECT_FALSE(isSaid());
    Seat(1).JoinGame(Seat(0).m_selectedCharacter.Get(), std::make_shared<NetworkDummyInput>());
    Seat(1).DropFromGame();  // a friend who has fought from elsewhere
    EXPECT_FALSE(isSaid());
    Seat(1).m_playerInput = nullptr;
    EXPECT_TRUE(isSaid());
    EXPECT_EQ(TextOf("Main/Seat 2/State"), InWords("IDS_HUD_GAME_OVER"));
}
