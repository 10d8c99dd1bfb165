/*
 * Holds what devices share: which buttons menus may hear of, which fight button stands behind a
 * menu button, and how a key code is read for an edge.
 */
#include "platform/devices/IPlatformInput.h"

#include "engine/input/Input.h"

bool IPlatformInput::IsForMenus(INPUT_TYPE button, ButtonEdge edge) const {
    // The comparison with RIGHT relies on the directions being the first values of INPUT_TYPE.
    bool known = button <= INPUT_TYPE::RIGHT || button == INPUT_TYPE::GUIACTION ||
                 button == INPUT_TYPE::GUIBACK ||
                 (button == INPUT_TYPE::START && edge == ButtonEdge::Pressed);
    return known && Is(button, edge);
}

INPUT_TYPE IPlatformInput::ButtonBehind(INPUT_TYPE button) {
    return button == INPUT_TYPE::GUIACTION ? INPUT_TYPE::JUMP
           : button == INPUT_TYPE::GUIBACK ? INPUT_TYPE::PUNCH
                                           : button;
}

bool IPlatformInput::IsKey(int code, ButtonEdge edge) {
    return edge == ButtonEdge::Pressed ? Input::WentDown(code)
           : edge == ButtonEdge::Down  ? Input::IsHeld(code)
                                       : Input::WentUp(code);
}
