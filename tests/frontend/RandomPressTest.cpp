// Keys, pads, mouse and fingers at random, on every screen outside the stages: nothing breaks, and no screen
// stays deaf. RANDOM_PRESS_SECONDS in the environment makes each run longer; --gtest_shuffle changes the
// seed.
#include <cstdlib>
#include <random>

#include "tests/frontend/BetweenStages.h"

struct RandomScreen {
    const char* scene;
    bool needsRun = false;
};
static const RandomScreen RANDOM_SCREENS[] = {
    {"TitleScreen"},
    {"SaveGameScene", true},
    {"CharacterSelect"},
    {"LevelSelectScreen", true},
    {"ComboShopScene", true},
    {"Gallery"},
    {"Credits"},
};

class RandomPressTest
    : public BetweenStages,
      public testing::WithParamInterface<std::tuple<RandomScreen, PlatformEnvironment::Kind>> {
protected:
    int Below(int count) { return int(dice_() % unsigned(count)); }

    // Mostly on a button, since most of the screen is none.
    Vector2 SomePlace() {
        const std::vector<Button*> buttons = World::FindAll<Button>();
        const Button* button =
            buttons.empty() || Below(4) == 0 ? nullptr : buttons[size_t(Below(int(buttons.size())))];
        if (const Camera* camera = button ? Camera::For(button->Host()) : nullptr)
            return camera->ToScreen(button->Position());
        return {float(Below(SCREEN_WIDTH)), float(Below(SCREEN_HEIGHT))};
    }

    void DoSomething() {
        using namespace Keys;
        static const int KEYS[] = {Up,  Down, Left, Right, Return,      Return,      Escape,
                                   'w', 's',  'a',  'd',   'u',         'i',         'o',
                                   'p', 'l',  'x',  'y',   KeypadEnter, Keypad0 + 7, Keypad0 + 9};
        const int roll = Below(100);
        if (roll < 50) {
            held_ = KEYS[Below(int(std::size(KEYS)))];
        } else if (roll < 65) {
            held_ = OfJoystick(1, Below(12));
        } else if (roll < 72) {
            Input::MoveAxis(1, Below(2), float(Below(3) - 1));
        } else if (roll < 73) {
            Input::PullJoystick(1);
        } else if (roll < 76) {
            Input::PlugJoystick(1, "Thunder Pad");
        } else if (roll < 88) {
            Input::MoveMouse(SomePlace());
            Input::PressMouse(true);
        } else {
            Input::TouchAt(1, SomePlace());
        }
        Input::Press(held_);
    }
    void LetGo() {
        Input::Release(std::exchange(held_, Keys::None));
        Input::PressMouse(false);
        Input::LiftTouch(1);
    }

private:
    std::mt19937 dice_{unsigned(testing::UnitTest::GetInstance()->random_seed() * GTEST_FLAG_GET(shuffle))};
    int held_ = Keys::None;
};
INSTANTIATE_TEST_SUITE_P(Screens, RandomPressTest,
                         testing::Combine(testing::ValuesIn(RANDOM_SCREENS),
                                          testing::Values(PlatformEnvironment::Kind::Desktop,
                                                          PlatformEnvironment::Kind::Phone)),
                         [](const auto& each) {
                             const bool isPhone = std::get<1>(each.param) == PlatformEnvironment::Kind::Phone;
                             return std::string(std::get<0>(each.param).scene) + (isPhone ? "OnAPhone" : "");
                         });

TEST_P(RandomPressTest, NothingBreaksAndNoScreenStaysDeaf) {
    constexpr int LONGEST_DEAF = 15 * 60;
    const auto [screen, platform] = GetParam();
    const char* asked = std::getenv("RANDOM_PRESS_SECONDS");
    const int frames = 60 * (asked ? std::atoi(asked) : 60);
    StartOn(platform);
    for (int frame = 0, deaf = 0; frame < frames; ++frame) {
        if (frame == 0 || Scenes::Current() != screen.scene) {
            if (GameSession::Instance) World::Destroy(GameSession::Instance->Host());
            if (screen.needsRun) StartRun({1});
            Scenes::Load(screen.scene);
            deaf = 0;
        }
        if (Below(3) == 0) LetGo();
        if (Below(3) == 0) {
            LetGo();
            DoSomething();
        }
        Step();
        deaf = GUIState::IsAllInputBlocked() ? deaf + 1 : 0;
        ASSERT_LT(deaf, LONGEST_DEAF) << "in frame " << frame;
    }
}
