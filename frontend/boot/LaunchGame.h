// The scene "Launch", with which the game begins: platform, language, save, controls, and on to the splashes.
#pragma once

#include "frontend/boot/SaveCheck.h"
#include "stage/session/SceneNames.h"

class LaunchGameController : public SaveCheck {
public:
    static constexpr const char* SCENE = SceneName::Launch;

    Routine LaunchPlatformEnvironment();
    Routine Init();
    DESCRIBED

private:
    Routine LoadData();
};

class LaunchGameGUI : public Component {
public:
    // Content.
    Ref<LaunchGameController> controller;
    Ref<SceneObject> mainPanel;
    Ref<SaveWarningDialog> warningDialogPanel;

    void OnResultCallback(SaveCheck::Mode mode, SaveData::Result result);
    void OnDismissWarningDialog();

    void Created() override;
    void Started() override { StartRoutine(Init()); }
    void Frame() override;
    DESCRIBED

private:
    Routine Init();
};
