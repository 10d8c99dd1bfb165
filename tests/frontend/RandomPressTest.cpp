// Keys, pads, mouse and fingers at random, on every screen outside the stages: nothing breaks, no screen
// stays deaf, each is left sooner or later, and the save loses nothing. RANDOM_PRESS_SECONDS in the
// environment makes the run of each screen and pair of hands longer; --gtest_shuffle changes the seed.
#include <cstdlib>
#include <random>

#include "engine/service/Http.h"
#include "engine/service/hall/RoomHall.h"
#include "events/tutorial/TutorialController.h"
#include "gui/loading/TempLoadAsync.h"
#include "network/OnlineSettings.h"
#include "tests/frontend/BetweenStages.h"

struct RandomScreen {
    const char* scene;
    const char* variant = "";
    std::vector<int> fighters = {};  // of the run that it needs
    Game_Mode mode = Game_Mode::CAMPAIGN;
    bool isOnlyWatched = false;  // listens to nobody, and ends by itself
    bool goesOn = false;         // from screen to screen, until a stage would begin or time is up

    friend void PrintTo(const RandomScreen& screen, std::ostream* out) {
        *out << screen.scene << screen.variant;
    }
};
static const RandomScreen RANDOM_SCREENS[] = {
    {"Launch"},
    {"Splashes"},
    {"Opening"},
    {"TitleScreen"},
    {.scene = "TitleScreen", .variant = "AndOn", .goesOn = true},
    {"Tutorial"},
    {"CharacterSelect"},
    {"CharacterSelect", "Versus", {}, Game_Mode::VERSUS},
    {"SaveGameScene", "", {1}},
    {"LevelSelectScreen", "", {1}},
    {.scene = "LevelSelectScreen", .variant = "AndOn", .fighters = {1}, .goesOn = true},
    {"LevelTransitionScreen", "", {1}},
    {"ComboShopScene", "", {1}},
    {"ComboShopScene", "ForTwo", {2, 3}},
    {.scene = "Ending", .fighters = {1, 6}, .isOnlyWatched = true},
    {"Credits"},
    {.scene = "EndGameOver", .isOnlyWatched = true},
    {.scene = "Quarto_Final_Jogo", .isOnlyWatched = true},
    {"Gallery"},
    {"OnlineLobby"},
};

struct Hands {
    const char* name;
    PlatformEnvironment::Kind platform;
    int keys, pad, mouse, finger;  // how often each is used
    bool IsPadAlone() const { return keys + mouse + finger == 0; }
};
static const Hands RANDOM_HANDS[] = {
    {"everything on a desktop", PlatformEnvironment::Kind::Desktop, 4, 2, 1, 1},
    {"everything on a phone", PlatformEnvironment::Kind::Phone, 2, 2, 1, 3},
    {"keys alone", PlatformEnvironment::Kind::Desktop, 1, 0, 0, 0},
    {"a pad alone", PlatformEnvironment::Kind::Desktop, 0, 1, 0, 0},
    {"a finger alone", PlatformEnvironment::Kind::Phone, 0, 0, 0, 1},
};

class RandomPressTest : public BetweenStages, public testing::WithParamInterface<RandomScreen> {
protected:
    ~RandomPressTest() override {
        World::Clear(true);
        Rooms::Reset();
    }

    void Arrive(const Hands& hands) {
        const RandomScreen& screen = GetParam();
        World::Clear(true);
        Input::Reset();
        OpenService();
        StartOn(hands.platform);
        if (hands.pad > 0) Input::PlugJoystick(PAD, "Thunder Pad");
        if (hands.IsPadAlone()) Input::PlugJoystick(PAD + 1, "Thunder Pad");
        Step();
        GiveProgress();
        GameState::currentPlayMode = screen.mode;
        TutorialController::NextScene = "TitleScreen";
        std::vector<int> fighters = screen.fighters;
        if (fighters.size() > 1 && hands.platform == Kind::Phone) fighters.pop_back();
        if (!fighters.empty()) StartRun(fighters, hands.IsPadAlone() ? FIRST_PAD : 0);
        Input::PullJoystick(PAD + 1);  // a second player's is out for good
        Load(screen.scene);
    }

    static bool HasLeft() {
        if (!GetParam().goesOn) return Scenes::Current() != GetParam().scene;
        return Scenes::Current() == "LoadingAsync" &&
               TempLoadAsync::LevelName().find("Level0") != std::string::npos;
    }

    void Fidget(const Hands& hands) {
        if (Below(3) == 0) LetGo();
        if (Below(3) != 0) return;
        LetGo();
        int roll = Below(hands.keys + hands.pad + hands.mouse + hands.finger);
        if ((roll -= hands.keys) < 0) {
            UseKeys();
        } else if ((roll -= hands.pad) < 0) {
            UsePad();
        } else if ((roll -= hands.mouse) < 0) {
            Input::MoveMouse(SomePlace());
            Input::PressMouse(true);
        } else {
            Input::TouchAt(1, SomePlace());
        }
    }

    static void ExpectProgress() {
        EXPECT_EQ(Save().GetStageProgressForDifficulty(Game_Difficulty::NORMAL), Level::Level3);
        EXPECT_TRUE(Save().IsLevelEX1Unlocked() && Save().IsTrovalisModeUnlocked());
    }

private:
    static constexpr int PAD = 1;

    static void GiveProgress() {
        Save().SetAmountXP(40000);
        Save().SetStageProgressForDifficulty(Game_Difficulty::NORMAL, Level::Level3);
        Save().UnlockEXLevel(Level::LevelEX1);
        Save().UnlockTrovalisMode();
    }

    // With one room, whose maker never answers.
    void OpenService() {
        stranger_.reset();
        Rooms::Reset();
        hall_.emplace();
        OnlineSettings::askedServer = "127.0.0.1";
        Http::AnswerWith([](const std::string&) { return Http::Answer{}; });
        Rooms::SetService([this](const Rooms::Settings&) { return hall_->Open(); });
        RoomInfo room;
        room.properties = {
            {"NumPlayers", 1}, {"OnlineService", 6}, {"Mode", 0}, {"Level", -3}, {"Slot_0", "1;4;;"}};
        stranger_.emplace().Do([] { Rooms::Connect({}); });
        Rooms::Deliver();
        stranger_->Do([&] {
            Rooms::Create("MUTE", room, {"NumPlayers", "OnlineService", "Mode", "Level", "Slot_0"});
        });
        Rooms::Deliver();
    }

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

    void UseKeys() {
        using namespace Keys;
        static const int KEYS[] = {Up,  Down, Left, Right, Return,      Return,      Escape,
                                   'w', 's',  'a',  'd',   'u',         'i',         'o',
                                   'p', 'l',  'x',  'y',   KeypadEnter, Keypad0 + 7, Keypad0 + 9};
        held_ = KEYS[Below(int(std::size(KEYS)))];
        Input::Press(held_);
        if (held_ >= 'a' && held_ <= 'z') Input::Type({char(held_)});
    }

    void UsePad() {
        const int roll = Below(25);
        if (roll < 15)
            Input::Press(held_ = Keys::OfJoystick(PAD, roll));
        else if (roll < 21)
            Input::MoveAxis(PAD, Below(2), Below(2) ? 1 : -1);
        else if (roll < 22)
            Input::PullJoystick(PAD);
        else
            Input::PlugJoystick(PAD, "Thunder Pad");
    }

    void LetGo() {
        Input::Release(std::exchange(held_, Keys::None));
        for (int axis : {0, 1}) Input::MoveAxis(PAD, axis, 0);
        Input::PressMouse(false);
        Input::LiftTouch(1);
    }

    std::mt19937 dice_{unsigned(testing::UnitTest::GetInstance()->random_seed() * GTEST_FLAG_GET(shuffle))};
    int held_ = Keys::None;
    std::optional<RoomHall> hall_;
    std::optional<Rooms::SecondMachine> stranger_;
};
INSTANTIATE_TEST_SUITE_P(Screens, RandomPressTest, testing::ValuesIn(RANDOM_SCREENS),
                         [](const auto& each) { return std::string(each.param.scene) + each.param.variant; });

TEST_P(RandomPressTest, NothingBreaksAndThereIsAWayOut) {
    constexpr int LONGEST_DEAF = 15 * 60, LONGEST_STAY = 60 * 60 * 60;  // chance is slow to find the door
    constexpr int ARRIVING = 5 * 60;  // reading a scene takes as long as many frames
    const char* asked = std::getenv("RANDOM_PRESS_SECONDS");
    const int frames = 60 * (asked ? std::atoi(asked) : GetParam().goesOn ? 30 : 5);
    for (const Hands& hands : RANDOM_HANDS) {
        for (int frame = 0; frame < frames; frame += ARRIVING) {
            Arrive(hands);
            for (int stay = 0, deaf = 0; !HasLeft() && (frame < frames || !GetParam().goesOn); ++frame) {
                const std::string scene = Scenes::Current();
                const int points = Save().AmountXP();
                Fidget(hands);
                Step();
                const bool isSameScene = scene == Scenes::Current();
                stay = isSameScene ? stay + 1 : 0;
                deaf =
                    isSameScene && GUIState::IsAllInputBlocked() && !GetParam().isOnlyWatched ? deaf + 1 : 0;
                ASSERT_LT(deaf, LONGEST_DEAF) << scene << " is deaf to " << hands.name;
                ASSERT_LT(stay, LONGEST_STAY) << scene << " has no way out for " << hands.name;
                ASSERT_TRUE(Save().AmountXP() >= points || scene == "ComboShopScene")
                    << scene << " loses points to " << hands.name;
            }
            ExpectProgress();
        }
    }
}
