// One half of the keyboard.
#pragma once

#include <array>

#include "platform/devices/IPlatformInput.h"

class KeyboardInput : public IPlatformInput {
public:
    explicit KeyboardInput(int aControllerID) : m_controllerID(aControllerID) {
        KeyboardInput::ResetKeyBindings();
    }

    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;
    int ControllerID() const override { return m_controllerID; }
    std::string DisplayName() const override;

    void ResetKeyBindings() override;
    void SetKeyBinding(INPUT_TYPE aKey, int aKeyCode) override;
    int GetKeyBinding(INPUT_TYPE aKey) const override;
    void GenerateProfile(JoystickProfile& aProfile) const override;
    void RestoreFromProfile(const JoystickProfile& aProfile) override;

private:
    const int m_controllerID;
    std::array<int, 10> m_keyBindings;  // by INPUT_TYPE
};
