#include "platform/devices/KeyboardInput.h"

#include "engine/input/Keys.h"
#include "platform/devices/ProfileText.h"
#include "save/JoystickProfile.h"

using namespace Keys;

void KeyboardInput::ResetKeyBindings() {
    if (m_controllerID == 1)
        m_keyBindings = {Up,          Down,        Left,       Right,       Keypad0 + 7,
                         Keypad0 + 8, Keypad0 + 9, KeypadPlus, Keypad0 + 6, KeypadEnter};
    else
        m_keyBindings = {'w', 's', 'a', 'd', 'u', 'i', 'o', 'p', 'l', Return};
}

std::string KeyboardInput::DisplayName() const { return "KEYBOARD #" + std::to_string(m_controllerID + 1); }

bool KeyboardInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    return IsKey(GetKeyBinding(ButtonBehind(button)), edge);
}

int KeyboardInput::GetKeyBinding(INPUT_TYPE aKey) const {
    return size_t(aKey) < m_keyBindings.size() ? m_keyBindings[size_t(aKey)] : None;
}
void KeyboardInput::SetKeyBinding(INPUT_TYPE aKey, int aKeyCode) {
    if (size_t(aKey) < m_keyBindings.size()) m_keyBindings[size_t(aKey)] = aKeyCode;
}

void KeyboardInput::GenerateProfile(JoystickProfile& aProfile) const {
    aProfile.SetProfileName(ProfileName());
    for (size_t i = 0; i < m_keyBindings.size(); ++i)
        aProfile.SetKeyBinding(INPUT_TYPE(i), std::to_string(m_keyBindings[i]));
}

void KeyboardInput::RestoreFromProfile(const JoystickProfile& aProfile) {
    for (size_t i = 0; i < m_keyBindings.size(); ++i) {
        auto parts = ProfileText::Split(aProfile.GetKeyBinding(INPUT_TYPE(i)));
        auto key = ProfileText::Read<int>(parts.front());
        if (key && parts.size() != 2) m_keyBindings[i] = *key;  // two parts are a place on the screen
    }
}
