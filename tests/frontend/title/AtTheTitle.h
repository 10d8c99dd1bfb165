// The title scene, with a save in a file of its own.
#pragma once

#include <unistd.h>

#include <filesystem>

#include "frontend/title/MainMenuGUI.h"
#include "frontend/title/TitleSceneGUI.h"
#include "gui/widgets/ButtonHints.h"
#include "tests/frontend/BetweenStages.h"

class AtTheTitle : public BetweenStages {
protected:
    using View = TitleSceneGUI::ViewState;
    using Menu = MainMenuGUI::ViewState;

    AtTheTitle() { std::filesystem::create_directories(folder); }
    ~AtTheTitle() override { std::filesystem::remove_all(folder); }

    // As the program does: nothing is left but the file.
    void Launch(Kind platform = Kind::Desktop) {
        World::Clear(true);
        PlatformEnvironment::Choose(platform, "", saveFile);
        Load("Launch");
    }

    static TitleSceneGUI& Title() { return *World::FindFirst<TitleSceneGUI>(); }
    static Menu MenuState() { return Title().mainMenuManager->State(); }
    static std::string HintsOf(const std::string& path) { return The<ButtonHints>(path).Text(); }

    static void OpenMainMenu() {
        Open("TitleScreen");
        if (PlatformEnvironment::SupportsTouchGUI())
            Tap("Screen/Touch");
        else
            PressKey(Keys::Return);
        WaitUntil([] { return Title().State() == View::MainMenuView; });
    }
    static void Type(const std::vector<int>& keys) {
        for (int key : keys) PressKey(key);
    }
    // One after the other, each when it has come to rest.
    static void Choose(const std::vector<std::string>& buttons) {
        for (const std::string& button : buttons) {
            Wait(0.4f);
            if (PlatformEnvironment::SupportsTouchGUI())
                Tap("Screen/" + button);
            else
                Click("Screen/" + button);
        }
    }

    static constexpr int PAD = 1;
    static void PlugPad() {
        Input::PlugJoystick(PAD, "Thunder Pad");
        Step();
    }
    static int OnPad(int button) { return Keys::OfJoystick(PAD, button); }
    static void Lean(int axis, float direction, float rest = 0) {
        for (float value : {direction, rest}) {
            Input::MoveAxis(PAD, axis, value);
            Step();
        }
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("title-" + std::to_string(getpid()));
    std::filesystem::path saveFile = folder / "save";
};
