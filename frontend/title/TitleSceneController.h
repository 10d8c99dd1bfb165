// What the title does out of sight: clears away what earlier play has left, and checks the save of a user who
// signs in only here.
#pragma once

#include "frontend/boot/SaveCheck.h"

class TitleSceneCheckSaveDataGUI;
class TitleSceneGUI;

class TitleSceneController : public SaveCheck {
public:
    Ref<SceneObject> m_screenTouchEvent;  // content: covers the screen

    Routine LoadData(Ref<TitleSceneCheckSaveDataGUI> manager);
    void DeactivateTitleScreenTouchEvent();

    void Created() override;
    DESCRIBED
};

class TitleSceneCheckSaveDataGUI : public Component {
public:
    // Content.
    Ref<TitleSceneGUI> mainGUI;
    Ref<TitleSceneController> controller;
    Ref<SaveWarningDialog> warningDialogPanel;

    void UpdateState(const PlatformInput& input) { warningDialogPanel->UpdateState(input); }
    void OnResultCallback(SaveCheck::Mode mode, SaveData::Result result) {
        warningDialogPanel->Open(mode, result);
    }
    void OnDismissWarningDialog();
    void OperationDone();

    void Started() override;
    DESCRIBED
};
