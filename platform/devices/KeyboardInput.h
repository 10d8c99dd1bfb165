// One half of the keyboard. Until a player binds them, its keys are those in the usual places, whatever the
// layout has there.
#pragma once

#include <array>
#include <optional>

#include "platform/devices/IPlatformInput.h"

class KeyboardInput : public IPlatformInput {
public:
    explicit KeyboardInput(int aControllerID) : m_controllerID(aControllerID) {}

    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;
    int ControllerID() const override { return m_controllerID; }
    std::string DisplayName() const override;

    void ResetKeyBindings() override { m_keyBindings = {}; }
    void SetKeyBinding(INPUT_TYPE aKey, int aKeyCode) override;
    int GetKeyBinding(INPUT_TYPE aKey) const override;
    void GenerateProfile(JoystickProfile& aProfile) const override;
    void RestoreFromProfile(const JoystickProfile& aProfile) override;

private:
    int UsualKey(INPUT_TYPE aKey) const;

    const int m_controllerID;
    std::array<std::optional<int>, 10> m_keyBindings;  // by INPUT_TYPE
};
