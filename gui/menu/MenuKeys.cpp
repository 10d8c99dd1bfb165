#include "gui/menu/MenuKeys.h"

#include <algorithm>

#include "platform/PlatformEnvironment.h"
#include "platform/devices/KeyboardInput.h"

bool MenuKeys::Confirms(const IPlatformInput& device) {
    return device.GUIActionPress() || device.StartPress();
}

static bool Binds(const IPlatformInput& device, int key) {
    return std::ranges::any_of(NamesOf(INPUT_TYPE{}), [&](const NamedValue& input) {
        return device.GetKeyBinding(INPUT_TYPE(input.value)) == key;
    });
}

bool MenuKeys::IsOnFreeKey(INPUT_TYPE button, ButtonEdge edge) {
    const MasterInput& master = *PlatformEnvironment::GetMasterInput();
    if (!master.Is(button, edge)) return false;
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        if (device->PlayerID() >= 0 && Binds(*device, master.GetKeyBinding(button))) return false;
    return true;
}

bool MenuKeys::GoesBack(const IPlatformInput& device) {
    const bool ownsEscape = dynamic_cast<const KeyboardInput*>(&device) && device.ControllerID() == 0;
    return device.GUIBackPress() || (ownsEscape && IsOnFreeKey(INPUT_TYPE::GUIBACK, ButtonEdge::Pressed));
}

bool MenuKeys::AsksForMore(const IPlatformInput& device) {
    return device.GetRawButtonPressed(XInputButton::Y) || device.Is(INPUT_TYPE::KICK, ButtonEdge::Pressed);
}

PlatformInput MenuKeys::WhoPressedStart() {
    const auto master = PlatformEnvironment::GetMasterInput();
    if (PlatformInput device; master && master->StartPress(device)) return device;
    if (!IsOnFreeKey(INPUT_TYPE::GUIBACK, ButtonEdge::Pressed)) return nullptr;
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        if (device->PlayerID() >= 0 && dynamic_cast<const KeyboardInput*>(device.get())) return device;
    return nullptr;
}
