#include "lobby/views/SettingsForm.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "engine/input/TextEntry.h"
#include "engine/object/Read.h"
#include "gui/menu/GUIState.h"
#include "gui/widgets/KeyLabel.h"
#include "platform/PlatformEnvironment.h"

namespace OnlineScreen {

DESCRIBE(SettingsForm, LobbyView, FIELDS(m_confirmBtn, m_backBtn, hints, keyboardTypingHints, padTypingHints),
         METHODS(OnConfirmBtn, OnBackBtn, GoBack))

void SettingsForm::OnActivate() {
    CollectRows();
    m_optionsList.clear();
    for (ISettingContainer* row : m_containerList) m_optionsList.push_back(&row->Host());
    for (const auto& button : {m_confirmBtn, m_backBtn})
        if (button) m_optionsList.push_back(&button->Host());
    FillIn();
    SetSelection(0);
    ShowHints();
}

void SettingsForm::Enabled() { TextEntry::Listen(true); }
void SettingsForm::Disabled() { TextEntry::Listen(false); }

void SettingsForm::CollectRows() {
    m_containerList = Host().GetAllBelow<ISettingContainer>();
    for (ISettingContainer* row : m_containerList)
        row->Host().SetActive(row->IsOfferedIn(GameState::currentPlayMode));
    std::erase_if(m_containerList, [](ISettingContainer* row) { return !row->Host().IsActiveSelf(); });
    std::ranges::stable_sort(m_containerList, std::greater{},
                             [](ISettingContainer* row) { return row->Position().y; });
    for (ISettingContainer* row : m_containerList) row->Initialize();
}

void SettingsForm::Take(const Settings& settings) {
    for (ISettingContainer* row : m_containerList)
        for (const ISetting& setting : settings) row->Take(setting);
}

void SettingsForm::SetSelection(size_t option) {
    m_idx = option;
    for (size_t i = 0; i < m_optionsList.size(); ++i) {
        if (i < m_containerList.size())
            m_containerList[i]->m_selector->SetActive(i == m_idx);
        else
            m_optionsList[i]->Get<GUIButtonDispatcher>()->ShowSelector(i == m_idx);
    }
}

// ---- Input

bool SettingsForm::IsOnTextInput() const {
    return std::ranges::any_of(m_containerList, &ISettingContainer::IsFocus);
}

void SettingsForm::UpdateState() {
    ShowHints();
    if (GUIState::IsAllInputBlocked()) return;
    if (!IsOnButton()) m_containerList[m_idx]->TakeTyped();
    const auto typed = std::ranges::find_if(m_containerList, &ISettingContainer::IsFocus);
    const bool isTyping = typed != m_containerList.end();
    if (isTyping) SetSelection(size_t(typed - m_containerList.begin()));
    if (isTyping && TextInputController::IsEnterPressed()) return LeadOn();
    if (!isTyping || Input::PointerWentDown()) FollowPointer();
    if (!isTyping || TextInputController::IsArrowPressed()) ReadInput();
}

void SettingsForm::ShowHints() {
    const bool hasPad = KeyLabel::Of(*DeviceInUse(), INPUT_TYPE::GUIACTION).isRound;
    ShowOnly({hints, keyboardTypingHints, padTypingHints}, IsOnTextInput() ? 1 + hasPad : 0);
}

void SettingsForm::FollowPointer() {
    for (const SceneObject* object = Button::PointedAt() ? &Button::PointedAt()->Host() : nullptr; object;
         object = object->Parent())
        if (const auto found = std::ranges::find(m_optionsList, object); found != m_optionsList.end())
            return SetSelection(size_t(found - m_optionsList.begin()));
}

void SettingsForm::ReadInput() {
    MasterInput& input = *PlatformEnvironment::GetMasterInput();
    PlatformInput device;
    if (input.UpPressed(device)) return ChangeIdx(-1);
    if (input.DownPressed(device)) return ChangeIdx(1);
    if (input.LeftPressed(device)) return OnSideways(-1);
    if (input.RightPressed(device)) return OnSideways(1);
    if (input.GUIBackPress(device)) return GoBack();
    if (!input.GUIActionPress(device)) return;
    if (IsOnButton())
        m_optionsList[m_idx]->Get<GUIButtonDispatcher>()->SimulateClick();
    else if (!m_containerList[m_idx]->OnActionPressed())
        ChangeIdx(1);
}

// On a keyboard one goes on typing. With a pad that would take the keys that move.
void SettingsForm::LeadOn() {
    ChangeIdx(1);
    if (!IsOnButton() && TextInputController::IsReturnPressed()) m_containerList[m_idx]->OnActionPressed();
}

void SettingsForm::ChangeIdx(int aGain) {
    MenuSound::Move();
    SetSelection(size_t(MathUtil::Repeat(int(m_idx) + aGain, int(m_optionsList.size()))));
}

void SettingsForm::OnSideways(int by) {
    if (!IsOnButton())
        return by < 0 ? m_containerList[m_idx]->OnLeftPressed() : m_containerList[m_idx]->OnRightPressed();
    if (!m_backBtn) return;
    MenuSound::Move();
    SetSelection(m_idx == m_containerList.size() ? m_idx + 1 : m_idx - 1);
}

// ---- The buttons

bool SettingsForm::WasSelected(GUIButtonDispatcher& button) {
    if (GUIState::IsAllInputBlocked()) return false;
    if (m_optionsList[m_idx] == &button.Host()) return true;
    MenuSound::Move();
    SetSelection(size_t(std::ranges::find(m_optionsList, &button.Host()) - m_optionsList.begin()));
    return false;
}

void SettingsForm::OnConfirmBtn() {
    if (!WasSelected(*m_confirmBtn)) return;
    MenuSound::Select();
    Settings settings;
    for (const ISettingContainer* row : m_containerList) settings.push_back(row->GetSetting());
    Confirm(std::move(settings));
}

void SettingsForm::OnBackBtn() {
    if (WasSelected(*m_backBtn)) GoBack();
}

void SettingsForm::GoBack() {
    if (GUIState::IsAllInputBlocked()) return;
    MenuSound::Select();
    Leave();
}

}  // namespace OnlineScreen
