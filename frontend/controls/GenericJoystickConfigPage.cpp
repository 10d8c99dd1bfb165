#include "frontend/controls/GenericJoystickConfigPage.h"

#include "engine/input/Input.h"
#include "engine/loop/Clock.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(GenericJoystickConfigPage, CapturePage, FIELDS(keyNames, countdown), METHODS())

static constexpr float MOVED = 0.5f;  // so far from its rest, an axis is meant
static constexpr float TIME_FOR_PRESS = 10;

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
    refusedButton_.clear();
    m_neutralStates = {};
    neutralTime_ = 0.5f;
    timeLeft_ = TIME_FOR_PRESS;
    countdown->text.clear();
    prompt->text = LocalizationTool::GetText(IDS_CONTROLS_IDENTIFYING_NEUTRAL_STATE);
}

void GenericJoystickConfigPage::UpdateState() {
    const bool isGone = m_input->DisplayName().empty();
    if (isGone || Input::WentDown(Keys::Escape)) return OnCancelBtn();
    if (neutralTime_ > 0) return IdentifyNeutralState();
    if (!ReadButtons()) ReadAxes();
    if (IsConfiguring()) CountDown();
}

void GenericJoystickConfigPage::CountDown() {
    timeLeft_ -= Clock::Delta();
    if (timeLeft_ <= 0) return OnCancelBtn();
    countdown->text =
        LocalizationTool::Format(IDS_CONTROLS_GIVES_UP, {std::to_string(int(std::ceil(timeLeft_)))});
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

bool GenericJoystickConfigPage::ReadButtons() {
    bool isAnyHeld = false;
    for (int button = 0; button < Keys::BUTTONS && IsConfiguring(); ++button) {
        if (Input::WentDown(BaseButton() + button)) Offer(button);
        isAnyHeld |= Input::IsHeld(BaseButton() + button);
    }
    return isAnyHeld;
}

// Else a pad could lock itself out of this page.
static bool IsNeededInMenus(INPUT_TYPE action) {
    return action <= INPUT_TYPE::RIGHT || action == IPlatformInput::ButtonBehind(INPUT_TYPE::GUIACTION) ||
           action == IPlatformInput::ButtonBehind(INPUT_TYPE::GUIBACK);
}

void GenericJoystickConfigPage::Offer(int button) {
    const std::string name = NameOfButton(button);
    const bool isAgain = name == refusedButton_;
    timeLeft_ = TIME_FOR_PRESS;
    lastAxis_.clear();
    refusedButton_.clear();
    if (!KeyUsed(name)) {
        m_usedKeys.push_back(name);
        m_input->SetKeyBinding(WantedAction(), BaseButton() + button);
    } else if (isAgain) {
        m_input->SetKeyBinding(WantedAction(), Keys::None);
    } else {
        std::string warning = LocalizationTool::Format(IDS_CONTROLS_JOYSTICK_KEY_ALREADY_USED, {name});
        if (!IsNeededInMenus(WantedAction())) {
            refusedButton_ = name;
            warning += " " + LocalizationTool::Format(IDS_CONTROLS_GO_ON_WITHOUT, {NameOfWantedAction()});
        }
        return Refuse(warning);
    }
    Taken();
}

void GenericJoystickConfigPage::ReadAxes() {
    for (int axis = 0; axis < AXES; ++axis) {
        const float lean = ReadAxis(axis) - m_neutralStates[size_t(axis)];
        if (std::abs(lean) <= MOVED) continue;
        const float direction = lean > 0 ? 1 : -1;
        const std::string name = NameOfAxis(axis, direction);
        if (name == lastAxis_) return;
        lastAxis_ = name;
        refusedButton_.clear();
        timeLeft_ = TIME_FOR_PRESS;
        if (KeyUsed(name))
            return Refuse(LocalizationTool::Format(IDS_CONTROLS_JOYSTICK_KEY_ALREADY_USED, {name}));
        m_usedKeys.push_back(name);
        m_input->SetAxisBinding(WantedAction(), Input::AxisName(m_input->ControllerID(), axis), direction);
        return Taken();
    }
}
