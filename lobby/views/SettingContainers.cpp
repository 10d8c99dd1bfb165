#include "lobby/views/SettingContainers.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "core/Utils.h"
#include "engine/object/Read.h"
#include "lobby/RoomNames.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"

namespace OnlineScreen {

DESCRIBE(ISettingContainer, Component, FIELDS(m_key, m_inCampaign, m_inVersus, m_inTrovalis, m_selector),
         METHODS())
DESCRIBE(SettingSwitchContainer, ISettingContainer, FIELDS(m_settingLabelArray),
         METHODS(OnLeftPressed, OnRightPressed))
DESCRIBE(SettingTextContainer, ISettingContainer,
         FIELDS(m_defaultText, anyTextTransform, noTextTransform, m_textInputController),
         METHODS(OnTextChange))

void ShowOnly(const std::vector<Ref<SceneObject>>& options, int shown) {
    for (int place = 0; const Ref<SceneObject>& option : options) {
        if (option) option->SetActive(place == shown);
        ++place;
    }
}

// ---- A switch

void SettingSwitchContainer::CheckContent(Reading& reading) const {
    if (std::ranges::none_of(m_settingLabelArray, [](const Ref<SceneObject>& label) { return bool(label); }))
        reading.Mistake("a switch needs a label");
}

int SettingSwitchContainer::NextOffered(int from, int by) const {
    const int count = int(m_settingLabelArray.size());
    for (int steps = 1; steps <= count; ++steps)
        if (const int value = MathUtil::Repeat(from + steps * by, count); m_settingLabelArray[size_t(value)])
            return value;
    return from;
}

void SettingSwitchContainer::Step(int by) {
    MenuSound::Move();
    SetValue(NextOffered(value_, by));
}

void SettingSwitchContainer::RemoveSettingIdx(int aIdx) {
    Ref<SceneObject>& label = m_settingLabelArray.at(size_t(aIdx));
    if (label) label->SetActive(false);
    label = nullptr;
}

bool SettingSwitchContainer::Offers(const int& value) const {
    return size_t(value) < m_settingLabelArray.size() && m_settingLabelArray[size_t(value)];
}

void SettingSwitchContainer::Refresh() { ShowOnly(m_settingLabelArray, value_); }

// ---- A text

void SettingTextContainer::Initialize() {
    TextInput& field = *m_textInputController->textInput;
    field.mostLetters = MOST_LETTERS;
    field.masks = m_defaultText == DefaultText::Password;
    if (m_defaultText != DefaultText::None)
        field.prompt->text =
            LocalizationTool::GetText(field.masks ? IDS_ONLINE_LOBBY_PASSWORD : IDS_ONLINE_LOBBY_TYPE_NAME);
    SetValue("");
}

// The field keeps what was typed, or the blank between two words would never stay.
void SettingTextContainer::OnTextChange() {
    value_ = InCapitals(m_textInputController->textInput->Text());
    ShowWhetherEmpty();
}

void SettingTextContainer::Refresh() {
    m_textInputController->textInput->SetText(value_);
    ShowWhetherEmpty();
}

void SettingTextContainer::ShowWhetherEmpty() {
    ShowOnly({anyTextTransform, noTextTransform}, value_.empty());
}

}  // namespace OnlineScreen
