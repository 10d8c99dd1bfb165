#include "platform/KeyboardInput.h"

#include "engine/input/Input.h"

using namespace Keys;

KeyboardInput::KeyboardInput(int aControllerID) : m_controllerID(aControllerID) {
    if (aControllerID == 1)
        m_keyBindings = {Up,          Down,        Left,       Right,       Keypad0 + 7,
                         Keypad0 + 8, Keypad0 + 9, KeypadPlus, Keypad0 + 6, KeypadEnter};
    else
        m_keyBindings = {'w', 's', 'a', 'd', 'u', 'i', 'o', 'p', 'l', Return};
}

std::string KeyboardInput::DisplayName() const { return "KEYBOARD #" + std::to_string(m_controllerID + 1); }

bool KeyboardInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    if (size_t(button) >= m_keyBindings.size()) return false;
    int key = m_keyBindings[size_t(button)];
    return edge == ButtonEdge::Pressed ? Input::WentDown(key)
           : edge == ButtonEdge::Down  ? Input::IsHeld(key)
                                       : Input::WentUp(key);
}
