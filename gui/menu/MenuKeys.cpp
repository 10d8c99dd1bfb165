/*
 * Answers what a single device means in a menu by combining its own bindings with the menu keys of
 * the master input. The delicate part is Escape: IsOnFreeKey first makes sure that no connected
 * device uses the key for something else, then GoesBack and WhoPressedStart decide whose press it
 * was. Seats are read from PlayerID, where a negative one means no seat. Nothing is stored here,
 * so each call reflects the devices as they are now.
 */
#include "gui/menu/MenuKeys.h"

#include <algorithm>
#include <ranges>

#include "engine/input/Input.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/GenericJoystickInput.h"
#include "platform/devices/KeyboardInput.h"
#include "platform/touch/TouchJoystickInput.h"

bool MenuKeys::Confirms(const IPlatformInput& device) {
    return device.GUIActionPress() || device.StartPress();
}

static bool Binds(const IPlatformInput& device, int key) {
    return std::ranges::any_of(NamesOf(INPUT_TYPE{}), [&](const NamedValue& input) {
        return device.GetKeyBinding(INPUT_TYPE(input.value)) == key;
    });
}

// Who has no seat yet may join with it.
static bool HasOtherUse(const IPlatformInput& device, int key, INPUT_TYPE button) {
    // A seated device takes the key away with any binding to it. One without a seat does so only
    // if the key is not its own counterpart of the same button.
    const bool isSame = device.GetKeyBinding(IPlatformInput::ButtonBehind(button)) == key;
    return Binds(device, key) && (device.PlayerID() >= 0 || !isSame);
}

bool MenuKeys::IsOnFreeKey(INPUT_TYPE button, ButtonEdge edge) {
    const MasterInput& master = *PlatformEnvironment::GetMasterInput();
    // One connected device with another use is enough to make the key count as not free.
    return master.Is(button, edge) &&
           std::ranges::none_of(PlatformEnvironment::GetConnectedControllerList(), [&](const auto& device) {
               return HasOtherUse(*device, master.GetKeyBinding(button), button);
           });
}

// On a phone it is the button that leads back.
static bool HasEscape(const IPlatformInput& device) {
    return dynamic_cast<const KeyboardInput*>(&device) || dynamic_cast<const TouchJoystickInput*>(&device);
}

static PlatformInput WhoSitsAtEscape() {
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        if (device->PlayerID() >= 0 && HasEscape(*device)) return device;
    return nullptr;
}

bool MenuKeys::GoesBack(const IPlatformInput& device) {
    if (device.GUIBackPress()) return true;
    const PlatformInput seated = WhoSitsAtEscape();
    const bool isFirstHalf = dynamic_cast<const KeyboardInput*>(&device) && device.ControllerID() == 0;
    // A seated owner shuts out all others. With nobody seated there, the keyboard with
    // ControllerID 0 hears Escape and the one with ControllerID 1 doesn't.
    const bool ownsEscape = seated ? seated.get() == &device : isFirstHalf;
    return ownsEscape && IsOnFreeKey(INPUT_TYPE::GUIBACK, ButtonEdge::Pressed);
}

bool MenuKeys::AsksForMore(const IPlatformInput& device) {
    // Asking the master means asking each connected device in turn. This ends after one level
    // because the list is of single devices, not the master.
    if (&device == PlatformEnvironment::GetMasterInput().get())  // which has no key for it
        return std::ranges::any_of(PlatformEnvironment::GetConnectedControllerList(),
                                   [](const PlatformInput& each) { return AsksForMore(*each); });
    return device.GetRawButtonPressed(XInputButton::Y) || device.Is(INPUT_TYPE::KICK, ButtonEdge::Pressed);
}

bool MenuKeys::IsAnyPadButtonPressed(const IPlatformInput& device) {
    if (!dynamic_cast<const GenericJoystickInput*>(&device)) return false;
    // A pad's buttons are consecutive key codes from its button 0 on, so the scan also finds those
    // that no input is bound to.
    const int first = Keys::OfJoystick(device.ControllerID(), 0);
    return std::ranges::any_of(std::views::iota(first, first + Keys::BUTTONS), Input::WentDown);
}

static bool IsAny(const IPlatformInput& device, ButtonEdge edge) {
    return std::ranges::any_of(NamesOf(INPUT_TYPE{}), [&](const NamedValue& button) {
        return device.Is(INPUT_TYPE(button.value), edge);
    });
}

bool MenuKeys::IsAnythingPressed(const IPlatformInput& device) {
    return IsAnyPadButtonPressed(device) || IsAny(device, ButtonEdge::Pressed);
}
// Looks at named inputs only: a pad button without a binding counts as pressed above, but not as
// held here.
bool MenuKeys::IsAnythingHeld(const IPlatformInput& device) { return IsAny(device, ButtonEdge::Down); }

PlatformInput MenuKeys::WhoHasEscape() {
    // Without a seated keyboard or phone it falls to player 0, then to player 1, and may still be
    // null.
    if (const PlatformInput seated = WhoSitsAtEscape()) return seated;
    const PlatformInput first = PlatformEnvironment::GetPlayerInput(0);
    return first ? first : PlatformEnvironment::GetPlayerInput(1);
}

PlatformInput MenuKeys::WhoPressedStart() {
    const auto master = PlatformEnvironment::GetMasterInput();
    // A real start press wins over Escape, since it names its own device.
    if (PlatformInput device; master && master->StartPress(device)) return device;
    return IsOnFreeKey(INPUT_TYPE::GUIBACK, ButtonEdge::Pressed) ? WhoHasEscape() : nullptr;
}
