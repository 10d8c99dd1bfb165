#include "gui/widgets/KeyLabel.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "gui/menu/MenuKeys.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/GenericJoystickInput.h"

static std::string NameOfKey(int key) {
    static const std::pair<int, const char*> SHORT_NAMES[] = {
        {Keys::Up, "↑"},    {Keys::Down, "↓"},       {Keys::Left, "←"},
        {Keys::Right, "→"}, {Keys::Return, "ENTER"}, {Keys::Escape, "ESC"},
    };
    for (auto [code, name] : SHORT_NAMES)
        if (code == key) return name;
    std::string name = Keys::Name(key);
    if (constexpr std::string_view KEYPAD = "Keypad"; name.starts_with(KEYPAD))
        name.replace(0, KEYPAD.size(), "NUM");
    for (char& letter : name)
        if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
    return name;
}

static KeyLabel OfPadButton(int button) {
    static const char* const NAMES[] = {"A",  "B",  "X",  "Y", "BACK", "HOME", "START", "LS",
                                        "RS", "LB", "RB", "↑", "↓",    "←",    "→"};
    static const Color COLORS[] = {
        {0.5f, 0.92f, 0.36f}, {1, 0.42f, 0.38f}, {0.4f, 0.74f, 1}, {1, 0.84f, 0.3f}};
    const size_t at = size_t(button);
    return {at < std::size(NAMES) ? NAMES[at] : std::to_string(button + 1), true,
            at < std::size(COLORS) ? COLORS[at] : Color{}};
}

static KeyLabel OfPadAxis(int axis, bool isForward) {
    const std::string sideways = isForward ? "→" : "←", upright = isForward ? "↓" : "↑";
    const std::string names[] = {sideways, upright, "R" + sideways, "R" + upright, "LT", "RT"};
    const size_t at = size_t(axis);
    return {at < std::size(names) ? names[at] : std::to_string(axis) + (isForward ? "+" : "-"), true, {}};
}

static KeyLabel OfPad(const IPlatformInput& pad, INPUT_TYPE input) {
    if (const int key = pad.GetKeyBinding(input))
        return OfPadButton(key - Keys::OfJoystick(pad.ControllerID(), 0));
    float direction = 0;
    const std::string axis = pad.GetAxisBinding(input, direction);
    return axis.empty() ? KeyLabel{} : OfPadAxis(Input::AxisNumber(axis), direction > 0);
}

KeyLabel KeyLabel::Of(const IPlatformInput& device, INPUT_TYPE input) {
    if (dynamic_cast<const MasterInput*>(&device)) {
        if (const int key = device.GetKeyBinding(input)) return {NameOfKey(key), false, {}};
        const auto& devices = PlatformEnvironment::GetConnectedControllerList();
        return devices.empty() ? KeyLabel{} : Of(*devices.front(), input);
    }
    input = IPlatformInput::ButtonBehind(input);
    if (dynamic_cast<const GenericJoystickInput*>(&device)) return OfPad(device, input);
    return {NameOfKey(device.GetKeyBinding(input)), false, {}};
}

PlatformInput DeviceInUse() {
    static std::weak_ptr<IPlatformInput> lastPad;
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    const int key = Input::KeyThatWentDown();
    if ((key != Keys::None && key <= Keys::LastOfKeyboard) || Input::PointerWentDown()) lastPad.reset();
    for (const PlatformInput& device : devices)
        if (dynamic_cast<const GenericJoystickInput*>(device.get()) && MenuKeys::IsAnythingPressed(*device))
            lastPad = device;
    const PlatformInput pad = lastPad.lock();
    if (std::ranges::count(devices, pad)) return pad;
    // Whoever used one that is gone takes the next one. They come last.
    if (pad && std::dynamic_pointer_cast<GenericJoystickInput>(devices.back())) return devices.back();
    if (PlatformEnvironment::SupportsTouchGUI()) return PlatformEnvironment::GetAppOwnerInput();
    const auto master = PlatformEnvironment::GetMasterInput();
    return master->GeneratesCommonKeyInputEvents() ? master : devices.front();
}

PlatformInput FreeDevice(const std::function<bool(const IPlatformInput&)>& isFree) {
    const PlatformInput inUse = DeviceInUse();
    PlatformInput found;
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList()) {
        if (!isFree(*device)) continue;
        if (device == inUse) return device;
        if (!found || std::dynamic_pointer_cast<GenericJoystickInput>(device)) found = device;
    }
    return found;
}
