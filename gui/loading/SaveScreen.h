// The scene "SaveGameScene": writes the save of everybody who plays here, then leads on to NextLevel.
#pragma once

#include "gui/loading/SaveWarningDialog.h"

class SaveScreenController : public Component {
public:
    static inline std::string NextLevel;  // keeps its value: the shop leads on by it

    using ResultCallback = std::function<void(const PlatformInput& device, SaveData::Result result)>;
    void SetResultCallback(ResultCallback callback) {
        m_resultCallback = std::move(callback);
    }  // of failures
    void ContinueOperation() { m_waitDialogDismiss = false; }

    void Created() override;
    void Started() override { StartRoutine(SaveAllData()); }
    DESCRIBED

private:
    Routine SaveAllData();
    void OnSaveTaskResult(const PlatformInput& device, SaveData::Result result);

    PlatformInput m_currentUser;  // whose save is being written
    bool m_waitDialogDismiss = false;
    ResultCallback m_resultCallback;
};

class SaveScreenGUI : public Component {
public:
    // Content.
    Ref<SaveScreenController> controller;
    Ref<SceneObject> mainPanel;
    Ref<SaveWarningDialog> warningDialogPanel;

    void OnResultCallback(const PlatformInput& device, SaveData::Result result);
    void OnDismissWarningDialog();

    void Created() override;
    void Frame() override;
    DESCRIBED
};
