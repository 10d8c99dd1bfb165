#include "platform/devices/MasterInput.h"

#include <algorithm>

#include "engine/input/Keys.h"
#include "platform/PlatformEnvironment.h"

PCMasterInput::PCMasterInput() : MasterInput({{Keys::Return}, {Keys::Escape}}, true) {}
ConsolesMasterInput::ConsolesMasterInput()
    : MasterInput({{Keys::Return, Keys::Space}, {Keys::Escape, Keys::Backspace}}, false) {}

bool MasterInput::Is(INPUT_TYPE button, ButtonEdge edge) const {
    auto either = [&](const std::array<int, 2>& keys) {
        return IsKey(keys[0], edge) || IsKey(keys[1], edge);
    };
    switch (button) {
        case INPUT_TYPE::UP:
            return IsKey(Keys::Up, edge);
        case INPUT_TYPE::DOWN:
            return IsKey(Keys::Down, edge);
        case INPUT_TYPE::LEFT:
            return IsKey(Keys::Left, edge);
        case INPUT_TYPE::RIGHT:
            return IsKey(Keys::Right, edge);
        case INPUT_TYPE::START:
            return IsKey(Keys::Return, edge);
        case INPUT_TYPE::GUIACTION:
            return either(m_ownKeys.action);
        case INPUT_TYPE::GUIBACK:
            return either(m_ownKeys.back);
        default:
            return false;
    }
}

PlatformInput MasterInput::WhoPressed(INPUT_TYPE button, ButtonEdge edge) {
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        if (device->IsForMenus(button, edge)) return device;
    return m_generateCommonKeyEvents && IsForMenus(button, edge) ? shared_from_this() : nullptr;
}

bool MasterInput::Check(INPUT_TYPE button, ButtonEdge edge, PlatformInput& aInput) {
    std::weak_ptr<IPlatformInput>& has = m_inputPressingDic[size_t(button)];
    PlatformInput device = has.lock();
    bool is = device && device->IsForMenus(button, edge);
    if (edge == ButtonEdge::Release) {
        aInput = is ? device : nullptr;
        return is;
    }
    if (!device) has = device = WhoPressed(button, edge), is = device != nullptr;
    if (is) aInput = device;
    return is;
}

void MasterInput::UpdatePressingInputs() {
    for (size_t button = 0; button < m_inputPressingDic.size(); ++button)
        if (PlatformInput device = m_inputPressingDic[button].lock();
            device && !device->GetButtonHeld(int(button)))
            m_inputPressingDic[button].reset();
}
