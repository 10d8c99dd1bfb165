// Lets keys and pads into the text field beside it and out again. A pad spells: up and down change the last
// letter, right adds one, left takes one away.
#pragma once

#include "engine/widget/TextInput.h"

class IPlatformInput;

namespace OnlineScreen {

class TextInputController : public Component {
public:
    // Content.
    Ref<TextInput> textInput;
    Ref<SceneObject> target;
    std::string onEnterEscapeMethod, onClickMethod, onExitMethod;

    bool IsFocus() const { return isAboutToFocus_ || textInput->HasFocus(); }
    void SetFocus(bool aFocus);
    static bool UsedPasteKey();
    static bool IsArrowPressed();  // one that leads out of a field
    static bool IsReturnPressed();
    static bool IsEnterPressed();  // Return, or what confirms on a pad

    void Frame() override;
    void Disabled() override { SetFocus(false); }
    DESCRIBED

private:
    void ActivateFocus();
    void Tell(const std::string& method);
    void Spell(const IPlatformInput& pad);
    int TurnOfWheel(const IPlatformInput& pad);

    bool isAboutToFocus_ = false, isFocusedInternal = false;
    double pressedAt_ = 0, turnsAgainAt_ = 0;  // the wheel's
};

}  // namespace OnlineScreen
