// The whole game without a save on the disk, worked by keys and fingers: for the screens between the stages.
#pragma once

#include <gtest/gtest.h>

#include <source_location>

#include "audio/AudioPlayerMenus.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/input/Input.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/service/Rooms.h"
#include "gui/loading/SaveScreen.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/KeyLabel.h"
#include "gui/widgets/MenuScreen.h"
#include "localization/LocalizationTool.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"
#include "tests/frontend/Reading.h"
#include "tests/support/SeatPlayer.h"
#include "tests/support/Whereabouts.h"

class BetweenStages : public testing::Test {
protected:
    using Kind = PlatformEnvironment::Kind;
    static constexpr size_t FIRST_PAD = 2;  // among a desktop's devices

    static void SetUpTestSuite() { Game::Start(); }
    BetweenStages() { StartOn(Kind::Desktop); }
    ~BetweenStages() override {
        World::Clear(true);
        Rooms::Reset();
        Input::Reset();
        Input::SetTouchScreen(false);  // after a phone
    }

    static void StartOn(Kind platform) {
        World::Clear(true);
        PlatformEnvironment::Choose(platform, "");
        PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(false);  // as a stage leaves it
        LocalizationTool::InitWithLanguage(Language::English);
        GameState::isOnline = false;
        GameState::currentPlayMode = Game_Mode::CAMPAIGN;
        GameState::currentDifficulty = Game_Difficulty::NORMAL;
        GameState::currentLocalGameMode = SaveScreenController::NextLevel = "LevelSelectScreen";
        Save().GetPreferences().SetVolumeSFX(0.4f);  // the music is louder
        Wait(0.5f);
    }
    static SaveData& Save() { return *PlatformEnvironment::GetAppOwnerSaveData(); }
    static PlayerSlot& Seat(int seat) { return *GameSession::Instance->GetPlayer(seat); }

    // As the character select leaves it: these fighters on the first devices.
    static void StartRun(const std::vector<int>& characters, size_t firstDevice = 0) {
        GameSession::Seats seats = GameSession::FreeSeats();
        for (size_t i = 0; i < characters.size(); ++i) {
            const PlatformInput device =
                i == 0 && PlatformEnvironment::SupportsTouchGUI()
                    ? PlatformEnvironment::GetAppOwnerInput()
                    : PlatformEnvironment::GetConnectedControllerList().at(firstDevice + i);
            device->AssociateWithPlayer(int(i));
            seats[i]->JoinGame(PlayableCharacterList::GetCharacter(characters[i]), device);
        }
        GameSession::Create(std::move(seats));
        Save().PreviousAmountXP = Save().AmountXP();
    }

    static void Step() { Loop::Frame(1 / 60.f); }
    static void Wait(float seconds) {
        for (int frame = 0; float(frame) < seconds * 60; ++frame) Step();
    }
    // How long it took; fails the line that asks after twenty seconds.
    static float WaitUntil(const std::function<bool()>& condition,
                           const std::source_location& line = std::source_location::current()) {
        int frames = 0;
        for (; frames < 20 * 60 && !condition(); ++frames) Step();
        if (!condition())
            ADD_FAILURE_AT(line.file_name(), int(line.line())) << "waited in vain, in " << Whereabouts();
        return float(frames) / 60;
    }
    // No screen is left in full light.
    static float WaitFor(const std::string& scene,
                         const std::source_location& line = std::source_location::current()) {
        SCOPED_TRACE("on the way to " + scene);
        std::string left = Scenes::Current();
        float dark = 1;
        const auto hasCome = [&] {
            if (Scenes::Current() != left) {
                EXPECT_GT(dark, 0.9f) << left << " is left in full light";
            }
            left = Scenes::Current();
            dark = World::Find("Screen/Fade") ? The<Sprite>("Screen/Fade").color.a : 1;
            return left == scene;
        };
        return WaitUntil(hasCome, line);
    }
    static void Load(const std::string& scene) {
        Scenes::Load(scene);
        Step();
        Step();
    }
    static void Open(const std::string& scene) {
        Load(scene);
        WaitUntil([] { return !GUIState::IsAllInputBlocked(); });
        EXPECT_EQ(MenuScreen::Instance->screenFade->color.a, 0) << scene << " is dark";
        EXPECT_TRUE(AudioPlayerMenus::Instance->IsBGMPlaying()) << scene << " is silent";
    }

    static void PressKey(int key) {
        Input::Press(key);
        Step();
        Input::Release(key);
        Step();
    }
    static void Press(int keyboard, const std::vector<std::string>& buttons) {
        for (const std::string& button : buttons) PressKey(KeyOfSeat(keyboard, button));
    }
    // All screens name the buttons of that pad from now on, whatever an earlier test has used.
    static void TakeInHand(int pad) {
        Input::Press(Keys::OfJoystick(pad, Pad::Y));
        Step();
        EXPECT_EQ(DeviceInUse()->ControllerID(), pad);
        Input::Release(Keys::OfJoystick(pad, Pad::Y));
        Step();
    }
    static void Tap(const std::string& path) {
        const SceneObject* object = World::Find(path);
        ASSERT_TRUE(object && object->IsActive()) << "there is no " << path << " to tap on";
        Input::TouchAt(1, Camera::Main()->ToScreen(object->Position()));
        Step();
        Input::LiftTouch(1);
        Step();
    }
    static void Click(const std::string& path) {
        ASSERT_TRUE(IsShown(path)) << "there is no " << path << " to click on";
        ClickAt(The(path).Position());
    }
    static void ClickAt(const Vector3& place) {
        Input::MoveMouse(Camera::Main()->ToScreen(place));
        Step();
        for (bool isDown : {true, false}) {
            Input::PressMouse(isDown);
            Step();
        }
    }
    static bool IsJustHeard(const std::shared_ptr<SoundClip>& sound) {
        return Clock::FrameCount() - sound->heardIn <= 2;
    }
    // Those of the menus: "move", "select", "back" and "refuse".
    static std::string SoundsJustHeard() {
        const AudioPlayerMenus& menus = *AudioPlayerMenus::Instance;
        std::string heard;
        for (const auto& [sound, name] : {std::pair{menus.buttonSfx, "move"},
                                          {menus.selectedSfx, "select"},
                                          {menus.backSfx, "back"},
                                          {menus.refusedSfx, "refuse"}})
            if (IsJustHeard(sound)) heard += heard.empty() ? name : std::string(" ") + name;
        return heard;
    }
    static bool IsShown(const std::string& path) { return The(path).IsActive(); }
    static std::string TextOf(const std::string& path) { return The<TextMesh>(path).text; }
};
