/*
 * Finds which connected device answers a menu button and remembers it per button in
 * m_inputPressingDic. Check asks the remembered device, or lets WhoPressed search for one when the
 * slot is empty. The master's own keys come last, and only while m_generateCommonKeyEvents is on.
 * UpdatePressingInputs empties the slots of devices that have let go, which opens the button to
 * others again.
 */
#include "platform/devices/MasterInput.h"

#include <algorithm>

#include "engine/input/Keys.h"
#include "platform/PlatformEnvironment.h"

PCMasterInput::PCMasterInput() : MasterInput({{Keys::Return}, {Keys::Escape}}, /*generates=*/true) {}
ConsolesMasterInput::ConsolesMasterInput()
    : MasterInput({{Keys::Return, Keys::Space}, {Keys::Escape, Keys::Backspace}}, /*generates=*/false) {}

int MasterInput::GetKeyBinding(INPUT_TYPE button) const {
    switch (button) {
        case INPUT_TYPE::UP:
            return Keys::Up;
        case INPUT_TYPE::DOWN:
            return Keys::Down;
        case INPUT_TYPE::LEFT:
            return Keys::Left;
        case INPUT_TYPE::RIGHT:
            return Keys::Right;
        case INPUT_TYPE::START:
            return Keys::Return;
        case INPUT_TYPE::GUIACTION:
            return ownKeys_.action[0];
        case INPUT_TYPE::GUIBACK:
            return ownKeys_.back[0];
        default:
            return Keys::None;
    }
}

bool MasterInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    return IsKey(GetKeyBinding(button), edge) ||
           (button == INPUT_TYPE::GUIACTION && IsKey(ownKeys_.action[1], edge)) ||
           (button == INPUT_TYPE::GUIBACK && IsKey(ownKeys_.back[1], edge));
}

static bool IsOwnKey(const MasterInput& master, int key) {
    using enum INPUT_TYPE;
    for (INPUT_TYPE button : {UP, DOWN, LEFT, RIGHT, GUIACTION, GUIBACK})
        if (master.GetKeyBinding(button) == key) return true;
    return false;
}

// While its own keys count, they do nothing else, whatever somebody fights with: they are what the lower edge
// names, and the way back to the controls.
PlatformInput MasterInput::WhoPressed(INPUT_TYPE button, ButtonEdge edge) {
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList()) {
        if (!device->IsForMenus(button, edge)) continue;
        const int key = device->GetKeyBinding(ButtonBehind(button));
        const bool isOwn = m_generateCommonKeyEvents && IsOwnKey(*this, key);
        // With Up bound behind GUIACTION, the key is one of the master's own, but the master's key
        // for GUIACTION is Return, so the device is passed over.
        if (!isOwn || key == GetKeyBinding(button)) return device;
    }
    return m_generateCommonKeyEvents && IsForMenus(button, edge) ? shared_from_this() : nullptr;
}

bool MasterInput::Check(INPUT_TYPE button, ButtonEdge edge, PlatformInput& aInput) {
    // The weak pointer doesn't keep a device alive. Once the device is gone, lock() gives null and
    // the slot counts as empty.
    std::weak_ptr<IPlatformInput>& has = m_inputPressingDic[size_t(button)];
    PlatformInput device = has.lock();
    bool is = device && device->IsForMenus(button, edge);
    // Only the device that holds the slot can answer a release, so a press or hold must have been
    // asked about before. No search is made here.
    if (edge == ButtonEdge::Release) {
        aInput = is ? device : nullptr;
        return is;
    }
    if (!device) {
        // WhoPressed has already tested the edge, so finding a device is the answer. Asking about
        // Down takes the slot too, not just Pressed.
        has = device = WhoPressed(button, edge);
        is = device != nullptr;
    }
    if (is) aInput = device;
    return is;
}

void MasterInput::UpdatePressingInputs() {
    for (size_t button = 0; button < m_inputPressingDic.size(); ++button)
        if (PlatformInput device = m_inputPressingDic[button].lock();
            device && !device->GetButtonHeld(int(button)))
            m_inputPressingDic[button].reset();
}
