#include "frontend/controls/GenericJoystickConfigPage.h"

#include "engine/input/Input.h"
#include "engine/loop/Clock.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(GenericJoystickConfigPage, CapturePage, FIELDS(keyNames), METHODS())

static constexpr float MOVED = 0.5f;  // so far from its rest, an axis is meant

static std::string NameOfButton(int button) {
    return LocalizationTool::GetText(IDS_CONTROLS_JOYSTICK_BUTTON_TXT) + " " + std::to_string(button + 1);
}

static std::string NameOfAxis(int axis, float direction) {
    return LocalizationTool::GetText(IDS_CONTROLS_JOYSTICK_AXIS_TXT) + " " + std::to_string(axis) +
           (direction > 0 ? " +" : " -");
}

void GenericJoystickConfigPage::ShowBinding(size_t action, bool show) {
    CapturePage::ShowBinding(action, show);
    float direction = 0;
    const int button = m_input->GetKeyBinding(INPUT_TYPE(action));
    const std::string axis = m_input->GetAxisBinding(INPUT_TYPE(action), direction);
    std::string& name = keyNames[action]->text;
    if (!show)
        name.clear();
    else if (button != 0)
        name = NameOfButton(button - BaseButton());
    else
        name = axis.empty() ? "-" : NameOfAxis(Input::AxisNumber(axis), direction);
}

void GenericJoystickConfigPage::InitConfig() {
    CapturePage::InitConfig();
    m_usedKeys.clear();
    lastAxis_.clear();
    m_neutralStates = {};
    neutralTime_ = 0.5f;
    prompt->text = LocalizationTool::GetText(IDS_CONTROLS_IDENTIFYING_NEUTRAL_STATE);
}

void GenericJoystickConfigPage::UpdateState() {
    const bool isGone = m_input->DisplayName().empty();
    if (isGone || Input::WentDown(Keys::Escape)) return OnCancelBtn();
    if (neutralTime_ > 0) return IdentifyNeutralState();
    if (!ReadButtons()) ReadAxes();
    m_isFirst = false;
}

float GenericJoystickConfigPage::ReadAxis(int axis) const {
    return Input::Axis(Input::AxisName(m_input->ControllerID(), axis));
}

void GenericJoystickConfigPage::IdentifyNeutralState() {
    for (int axis = 0; axis < AXES; ++axis) {
        float& neutral = m_neutralStates[size_t(axis)];
        if (std::abs(ReadAxis(axis) - neutral) > MOVED) neutral = ReadAxis(axis);
    }
    neutralTime_ -= Clock::Delta();
    if (neutralTime_ <= 0) AskForNext();
}

bool GenericJoystickConfigPage::Claim(const std::string& name) {
    if (KeyUsed(name)) {
        Refuse(LocalizationTool::Format(IDS_CONTROLS_JOYSTICK_KEY_ALREADY_USED, {name}));
        return false;
    }
    m_usedKeys.push_back(name);
    return true;
}

bool GenericJoystickConfigPage::ReadButtons() {
    for (int button = 0; button < Keys::BUTTONS; ++button) {
        const int code = BaseButton() + button;
        if (!Input::IsHeld(code)) continue;
        if (!IsNewKey(code)) return true;
        lastAxis_.clear();
        if (!Claim(NameOfButton(button))) return true;
        m_input->SetKeyBinding(WantedAction(), code);
        Taken();
        return true;
    }
    return false;
}

void GenericJoystickConfigPage::ReadAxes() {
    for (int axis = 0; axis < AXES; ++axis) {
        const float lean = ReadAxis(axis) - m_neutralStates[size_t(axis)];
        if (std::abs(lean) <= MOVED) continue;
        const float direction = lean > 0 ? 1 : -1;
        const std::string name = NameOfAxis(axis, direction);
        if (name == lastAxis_) return;
        lastAxis_ = name;
        m_lastPressedKey = 0;
        if (!Claim(name)) return;
        m_input->SetAxisBinding(WantedAction(), Input::AxisName(m_input->ControllerID(), axis), direction);
        return Taken();
    }
}
