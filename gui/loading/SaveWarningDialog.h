// Tells why a save could not be read or written, until the player has seen it.
#pragma once

#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIButtonDispatcher.h"
#include "platform/PlatformEnvironment.h"

class SaveWarningDialog : public Component {
public:
    enum class Mode { SaveLoading, CreatingSave };

    // Content.
    Ref<TextMesh> warningDialogPanelTitleTxt, warningDialogPanelDescTxt;
    Ref<GUIButtonDispatcher> warningDialogDismissBtn;

    // It has the GUI's input for as long as it is open.
    void Open(Mode mode, SaveData::Result result, const std::string& beforeTitle = "");
    void Close();
    bool IsOpen() const { return Host().IsActiveSelf(); }
    // Once a frame: the user's confirming clicks the button. The master input stands for everybody.
    void UpdateState(const PlatformInput& user);
    DESCRIBED
};
