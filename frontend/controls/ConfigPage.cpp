/*
 * Shows a device's bindings and asks for new ones, action by action. InitConfig keeps the old
 * bindings and asks for the first key; Taken moves on to the next and, after the last, writes the
 * profile to the save. Cancelling goes back to the kept bindings.
 */
#include "frontend/controls/ConfigPage.h"

#include "audio/AudioPlayerMenus.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(ConfigPage, Component, FIELDS(), METHODS())
DESCRIBE(CapturePage, ConfigPage, FIELDS(key, alreadyInUseWarn, prompt, marker, cancelHint),
         METHODS(OnCancelBtn))
DESCRIBE(XInputConfigPage, ConfigPage, FIELDS(), METHODS())
DESCRIBE(DualShockConfigPage, ConfigPage, FIELDS(), METHODS())

void CapturePage::RefreshPage(const PlatformInput& aInput) {
    m_input = aInput;
    End();
    for (size_t action = 0; action < key.size(); ++action) ShowBinding(action, true);
}

void CapturePage::ShowBinding(size_t action, bool show) {
    // An empty label blanks the place of an action not yet asked for.
    key[action]->Show(show ? KeyLabel::Of(*m_input, INPUT_TYPE(action)) : KeyLabel{});
}

void CapturePage::InitConfig() {
    Log::Info("[" + std::string(GetType().name) + "] InitConfig");
    before_ = {};
    m_input->GenerateProfile(before_);
    // m_isFirst keeps the key that is still held from opening the capture from being taken as an
    // answer.
    m_isConfiguring = m_isFirst = true;
    m_curKeyIdx = 0;
    for (size_t action = 0; action < key.size(); ++action) ShowBinding(action, false);
    AskForNext();
}

void CapturePage::AfterFrame() { cancelHint->SetActive(IsConfiguring()); }

void CapturePage::OnCancelBtn() {
    MenuSound::Back();
    // Clears what was captured so far before the old profile is laid over it.
    m_input->ResetKeyBindings();
    m_input->RestoreFromProfile(before_);
    RefreshPage(m_input);
}

std::string CapturePage::NameOfWantedAction() const {
    // Must keep the order of INPUT_TYPE, since the same index is cast to it in ShowBinding, and
    // needs an entry for each key label.
    static constexpr LocalizedTextID ACTIONS[] = {
        IDS_CONTROLS_BTN_UP,      IDS_CONTROLS_BTN_DOWN,  IDS_CONTROLS_BTN_LEFT, IDS_CONTROLS_BTN_RIGHT,
        IDS_CONTROLS_BTN_PUNCH,   IDS_CONTROLS_BTN_KICK,  IDS_CONTROLS_BTN_JUMP, IDS_CONTROLS_BTN_SUPER,
        IDS_CONTROLS_BTN_SPECIAL, IDS_CONTROLS_BTN_START,
    };
    return LocalizationTool::GetText(ACTIONS[m_curKeyIdx]);
}

void CapturePage::AskForNext() {
    prompt->text = LocalizationTool::Format(IDS_CONTROLS_PRESS_FOR, {NameOfWantedAction()});
    marker->SetActive(true);
    marker->SetPosition(key[m_curKeyIdx]->Host().Parent()->Position());
}

bool CapturePage::IsNewKey(int held) {
    // With 5 held last, 5 again is not new but 7 is. The held key is remembered even when it
    // doesn't count.
    const bool isNew = held != m_lastPressedKey && !m_isFirst;
    m_lastPressedKey = held;
    return isNew;
}

void CapturePage::Refuse(const std::string& warning) {
    alreadyInUseWarn->text = warning;
    alreadyInUseWarn->Host().SetActive(true);
    MenuSound::Refuse();
}

void CapturePage::Taken() {
    alreadyInUseWarn->Host().SetActive(false);
    ShowBinding(m_curKeyIdx, true);
    // With ten labels the index runs from 0 to 9; at 10 the capture ends.
    if (++m_curKeyIdx < key.size()) {
        MenuSound::Move();
        return AskForNext();
    }
    MenuSound::Select();
    End();
    // Saved only once all keys are taken, so a cancelled capture leaves the stored profile alone.
    PlatformEnvironment::GetAppOwnerSaveData()->SetToJoystickProfile(*m_input);
}

void CapturePage::End() {
    m_isConfiguring = false;
    m_lastPressedKey = 0;
    alreadyInUseWarn->Host().SetActive(false);
    marker->SetActive(false);
    prompt->text.clear();
}
