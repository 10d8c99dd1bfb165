/*
 * Turns a button and an edge into a question about one key. GetKeyBinding takes the player's own
 * binding if there is one, else the usual key for this half of the keyboard. Profiles carry the
 * resulting key codes as decimal text.
 */
#include "platform/devices/KeyboardInput.h"

#include "engine/input/Keys.h"
#include "platform/devices/ProfileText.h"
#include "save/JoystickProfile.h"

using namespace Keys;

int KeyboardInput::UsualKey(INPUT_TYPE aKey) const {
    static constexpr int RIGHT_HALF[] = {Up,          Down,        Left,       Right,       Keypad0 + 7,
                                         Keypad0 + 8, Keypad0 + 9, KeypadPlus, Keypad0 + 6, KeypadEnter};
    if (m_controllerID == 1) return RIGHT_HALF[size_t(aKey)];
    // START is handled before the lookup because the string has nine letters, for indexes 0 to 8
    // only.
    return aKey == INPUT_TYPE::START ? int(Return) : InPlaceOf("wsaduiopl"[size_t(aKey)]);
}

std::string KeyboardInput::DisplayName() const { return "KEYBOARD #" + std::to_string(m_controllerID + 1); }

bool KeyboardInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    return IsKey(GetKeyBinding(ButtonBehind(button)), edge);
}

int KeyboardInput::GetKeyBinding(INPUT_TYPE aKey) const {
    if (size_t(aKey) >= m_keyBindings.size()) return None;
    const std::optional<int> bound = m_keyBindings[size_t(aKey)];
    return bound ? *bound : UsualKey(aKey);
}
void KeyboardInput::SetKeyBinding(INPUT_TYPE aKey, int aKeyCode) {
    if (size_t(aKey) < m_keyBindings.size()) m_keyBindings[size_t(aKey)] = aKeyCode;
}

void KeyboardInput::GenerateProfile(JoystickProfile& aProfile) const {
    aProfile.SetProfileName(ProfileName());
    // Keys without a binding are written as their usual ones, so restoring this text binds them
    // explicitly.
    for (size_t i = 0; i < m_keyBindings.size(); ++i)
        aProfile.SetKeyBinding(INPUT_TYPE(i), std::to_string(GetKeyBinding(INPUT_TYPE(i))));
}

void KeyboardInput::RestoreFromProfile(const JoystickProfile& aProfile) {
    for (size_t i = 0; i < m_keyBindings.size(); ++i) {
        // Split gives at least one part even for an empty text, so front() is valid. A first part
        // that is no whole number leaves the binding as it was.
        auto parts = ProfileText::Split(aProfile.GetKeyBinding(INPUT_TYPE(i)));
        auto key = ProfileText::Read<int>(parts.front());
        if (key && parts.size() != 2) m_keyBindings[i] = *key;  // two parts are a place on the screen
    }
}
