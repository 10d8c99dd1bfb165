#include "gui/widgets/KeyLabel.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "gui/menu/MenuKeys.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/GenericJoystickInput.h"

std::string KeyLabel::NameOfKey(int key) {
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

namespace {
struct PadNames {
    std::vector<const char*> buttons, triggers;
    std::vector<Color> colors;  // of the first buttons
};
}  // namespace

static const PadNames& NamesOn(const Pad::Model& pad) {
    static const std::vector<Color> OF_LETTERS{
        {0.5f, 0.92f, 0.36f}, {1, 0.42f, 0.38f}, {0.4f, 0.74f, 1}, {1, 0.84f, 0.3f}},
        OF_SHAPES{{0.6f, 0.76f, 1}, {1, 0.46f, 0.42f}, {1, 0.62f, 0.86f}, {0.36f, 0.9f, 0.72f}};
    static const PadNames NAMES[] = {
        // by Pad::Signs
        {{"A", "B", "X", "Y", "BACK", "HOME", "START", "LS", "RS", "LB", "RB", "↑", "↓", "←", "→"},
         {"LT", "RT"},
         OF_LETTERS},
        {{"B", "A", "Y", "X", "-", "HOME", "+", "LS", "RS", "L", "R", "↑", "↓", "←", "→"}, {"ZL", "ZR"}, {}},
        {{"✕", "○", "□", "△", "SHARE", "PS", "OPTIONS", "L3", "R3", "L1", "R1", "↑", "↓", "←", "→"},
         {"L2", "R2"},
         OF_SHAPES},
        {{"✕", "○", "□", "△", "SELECT", "PS", "START", "L3", "R3", "L1", "R1", "↑", "↓", "←", "→"},
         {"L2", "R2"},
         OF_SHAPES},
        {},
    };
    return NAMES[size_t(pad.signs)];
}

static KeyLabel OfPadButton(const Pad::Model& pad, int button) {
    const auto& [buttons, triggers, colors] = NamesOn(pad);
    const size_t at = size_t(button);
    return {at < buttons.size() ? buttons[at] : std::to_string(button + 1), true,
            at < colors.size() ? colors[at] : Color{}};
}

static std::string NameOfAxis(const Pad::Model& pad, int axis, bool isForward) {
    const std::string sideways = isForward ? "→" : "←", upright = isForward ? "↓" : "↑";
    if (axis == Pad::LeftX) return sideways;
    if (axis == Pad::LeftY) return upright;
    if (pad.IsKnown() && axis == Pad::RightX) return "R" + sideways;
    if (pad.IsKnown() && axis == Pad::RightY) return "R" + upright;
    const std::vector<const char*>& triggers = NamesOn(pad).triggers;
    const size_t trigger = size_t(axis - Pad::LeftTrigger);
    return trigger < triggers.size() ? triggers[trigger] : std::to_string(axis) + (isForward ? "+" : "-");
}

static KeyLabel OfPad(const IPlatformInput& pad, INPUT_TYPE input) {
    const Pad::Model& model = Input::JoystickModel(pad.ControllerID());
    if (const int key = pad.GetKeyBinding(input))
        return OfPadButton(model, key - Keys::OfJoystick(pad.ControllerID(), 0));
    float direction = 0;
    const std::string axis = pad.GetAxisBinding(input, direction);
    if (!axis.empty()) return {NameOfAxis(model, Input::AxisNumber(axis), direction > 0), true, {}};
    if (input != INPUT_TYPE::START) return {};
    const std::string one = OfPad(pad, GenericJoystickInput::IN_PLACE_OF_START[0]).text,
                      other = OfPad(pad, GenericJoystickInput::IN_PLACE_OF_START[1]).text;
    return one.empty() || other.empty() ? KeyLabel{} : KeyLabel{one + "+" + other, true, {}};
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
    static bool hasUsedKeys = false;  // since a pad was used
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    const int key = Input::KeyThatWentDown();
    if ((key != Keys::None && key <= Keys::LastOfKeyboard) || Input::PointerWentDown()) {
        hasUsedKeys = true;
        lastPad.reset();
    }
    for (const PlatformInput& device : devices) {
        if (!dynamic_cast<const GenericJoystickInput*>(device.get())) continue;
        if (!MenuKeys::IsAnythingPressed(*device)) continue;
        hasUsedKeys = false;
        lastPad = device;
    }
    const PlatformInput pad = lastPad.lock();
    if (std::ranges::count(devices, pad)) return pad;
    // Whoever used one that is gone, or nothing yet, takes the next one. They come last.
    if (!hasUsedKeys && std::dynamic_pointer_cast<GenericJoystickInput>(devices.back()))
        return devices.back();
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
