#include "frontend/controls/KeyboardConfigPage.h"

#include "engine/input/Input.h"
#include "gui/widgets/KeyLabel.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/PlatformEnvironment.h"
#include "platform/devices/GenericJoystickInput.h"
#include "platform/devices/KeyboardInput.h"

DESCRIBE(KeyboardConfigPage, CapturePage, FIELDS(), METHODS())

void KeyboardConfigPage::InitConfig() {
    CapturePage::InitConfig();
    m_usedKeys = {};
    for (const PlatformInput& other : PlatformEnvironment::GetConnectedControllerList()) {
        if (other == m_input || !dynamic_cast<const KeyboardInput*>(other.get())) continue;
        for (size_t action = 0; action < key.size(); ++action)
            m_usedKeys[size_t(other->ControllerID())].push_back(other->GetKeyBinding(INPUT_TYPE(action)));
    }
}

int KeyboardConfigPage::KeyUsed(int keyCode) const {
    for (size_t id = 0; id < m_usedKeys.size(); ++id)
        if (std::ranges::count(m_usedKeys[id], keyCode)) return int(id);
    return -1;
}

static bool IsCancelled() {
    const auto pad = std::dynamic_pointer_cast<GenericJoystickInput>(DeviceInUse());
    return Input::WentDown(Keys::Escape) || (pad && pad->GUIBackPress());
}

// Alt may be on its way to Alt+Enter, so it counts when it is let go. Escape may still be held from before.
static bool IsChosen(int keyCode) {
    const bool isAlt = keyCode == Keys::LeftAlt || keyCode == Keys::RightAlt;
    return isAlt ? Input::WentUp(keyCode) : keyCode != Keys::Escape && Input::IsHeld(keyCode);
}

void KeyboardConfigPage::UpdateState() {
    if (IsCancelled()) return OnCancelBtn();
    int chosen = Keys::None + 1;
    while (chosen <= Keys::LastOfKeyboard && !IsChosen(chosen)) ++chosen;
    if (chosen <= Keys::LastOfKeyboard && IsNewKey(chosen)) Offer(chosen);
    m_isFirst = false;
}

void KeyboardConfigPage::Offer(int keyCode) {
    if (const int user = KeyUsed(keyCode); user >= 0)
        return Refuse(LocalizationTool::Format(IDS_CONTROLS_KBD_ALREADY_USED,
                                               {KeyLabel::NameOfKey(keyCode), std::to_string(user + 1)}));
    m_input->SetKeyBinding(WantedAction(), keyCode);
    m_usedKeys[size_t(m_input->ControllerID())].push_back(keyCode);
    Taken();
}
