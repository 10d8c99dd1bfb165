#include "gui/menu/MenuKeys.h"

#include "engine/input/Input.h"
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

static bool BindsEscape(const PlatformInput& device) {
    return std::ranges::any_of(NamesOf(INPUT_TYPE{}), [&](const NamedValue& input) {
        return device->GetKeyBinding(INPUT_TYPE(input.value)) == Keys::Escape;
    });
}

PlatformInput MenuKeys::WhoPressedStart() {
    const auto master = PlatformEnvironment::GetMasterInput();
    if (PlatformInput device; master && master->StartPress(device)) return device;
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    if (!Input::WentDown(Keys::Escape) || std::ranges::any_of(devices, BindsEscape)) return nullptr;
    for (const PlatformInput& device : devices)
        if (device->PlayerID() >= 0 && dynamic_cast<const KeyboardInput*>(device.get())) return device;
    return nullptr;
}
