#include "gui/menu/MenuKeys.h"

#include "platform/PlatformEnvironment.h"
#include "platform/devices/KeyboardInput.h"

bool MenuKeys::Confirms(const IPlatformInput& device) {
    return device.GUIActionPress() || device.StartPress();
}

bool MenuKeys::GoesBack(const IPlatformInput& device) {
    const bool ownsEscape = dynamic_cast<const KeyboardInput*>(&device) && device.ControllerID() == 0;
    return device.GUIBackPress() || (ownsEscape && PlatformEnvironment::GetMasterInput()->GUIBackPress());
}

bool MenuKeys::AsksForMore(const IPlatformInput& device) {
    return device.GetRawButtonPressed(XInputButton::Y) || device.Is(INPUT_TYPE::KICK, ButtonEdge::Pressed);
}
