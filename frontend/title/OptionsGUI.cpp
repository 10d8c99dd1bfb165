/*
 * Shows the preferences as rows, moves a cursor over them and carries out their changes.
 * UpdateState turns input into a move or a call on the current row, whose buttons lead to the
 * Change methods. Those write to the owner's preferences in memory, bring the running game into
 * line and let ShowValues read everything back into the texts. Config must run before that, as it
 * removes rows and places the rest.
 */
#include "frontend/title/OptionsGUI.h"

#include <algorithm>

#include "audio/AudioPlayerMenus.h"
#include "core/Utils.h"
#include "frontend/SavedSettings.h"
#include "frontend/title/TitleSceneGUI.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"
#include "network/OnlineSettings.h"

DESCRIBE(OptionsGUI, Component,
         FIELDS(mainGUI, allLocalizedStrings, optionsItems, regionItem, rumbleItem, controlsItem,
                volumeBGMOption, volumeSFXOption, languageOption, cutsceneOption, friendlyFireOption,
                serverOnlineOption, rumbleOption),
         METHODS(OnVolumeBGMDec, OnVolumeBGMInc, OnVolumeSFXDec, OnVolumeSFXInc, OnPrevLanguage,
                 OnNextLanguage, OnChangeCutsceneOption, OnChangeFriendlyFireOption, OnChangeRumbleOption,
                 OnOnlineServerSelectPrevBtn, OnOnlineServerSelectNextBtn, OnOptionsBackBtn,
                 ApplyLoadedSavePrefs))

static constexpr float VOLUME_STEP = 0.1f;

static SaveData::Preferences& Preferences() {
    return PlatformEnvironment::GetAppOwnerSaveData()->GetPreferences();
}

static void ApplyVolumes() {
    AudioPlayerMenus::Instance->SetBGMVolume(Preferences().VolumeBGM());
    AudioPlayerMenus::Instance->SetSFXVolume(Preferences().VolumeSFX());
}

void OptionsGUI::Config() {
    // Rows go before PlaceRows, which works out the spacing from the number left.
    RemoveRow(*rumbleItem);  // no device has it
    if (!OnlineSettings::CanChooseRegion()) RemoveRow(*regionItem);
    PlaceRows();
    optionsItems.front()->Select();
    ApplyVolumes();
    GameState::forceVibrationDisabled = !Preferences().RumbleEnabled();
    ForceRefreshLocalization();
}

// What can be set stands at the top, the ways to other pages at the bottom.
void OptionsGUI::PlaceRows() {
    constexpr float TOP = 58, BOTTOM = -57, MOST = 16;
    const int last = RowCount() - 1, controls = RowOf(*controlsItem);
    // Rows are 16 apart, or closer if they wouldn't fit into the 115 units. Eight rows give 115 /
    // 7 = 16.4, so 16; nine give 115 / 8 = 14.4, and the gap between the two groups vanishes.
    const float height = std::min(MOST, (TOP - BOTTOM) / float(last));
    for (int row = 0; row <= last; ++row) {
        // Rows before the controls are counted down from the top, the others up from the bottom.
        // With eight rows and the controls at 6, row 5 lies at -22, row 6 at -41 and row 7 at -57.
        const float y = row < controls ? TOP - height * float(row) : BOTTOM + height * float(last - row);
        optionsItems[size_t(row)]->Host().SetLocalPosition({0, y});
    }
}

void OptionsGUI::ApplyLoadedSavePrefs() {
    ApplyVolumes();
    // The language is set before the refresh, which fetches the texts anew.
    LocalizationTool::InitWithLanguage(Preferences().LanguageID());
    ForceRefreshLocalization();
}

// ---- From row to row

int OptionsGUI::RowOf(const GUIMenuItem& item) const {
    // Compares addresses, not contents. An item that isn't in the list gives RowCount(), which is
    // no valid index.
    return int(std::ranges::find(optionsItems, &item, &Ref<GUIMenuItem>::Get) - optionsItems.begin());
}

void OptionsGUI::RemoveRow(GUIMenuItem& item) {
    item.Host().SetActive(false);
    // The item must still be in the list, since erasing at the end is undefined.
    optionsItems.erase(optionsItems.begin() + RowOf(item));
}

void OptionsGUI::SelectRow(int row) {
    // The old row is deselected while m_curItem still names it. Steps past the ends come round.
    optionsItems[size_t(m_curItem)]->Deselect();
    m_curItem = MathUtil::Repeat(row, RowCount());
    GUIMenuItem& item = *optionsItems[size_t(m_curItem)];
    item.Select();
    GUIState::CurSelectedItem = item.Get<GUIButtonDispatcher>();
}

void OptionsGUI::FollowPointer() {
    const Button* pointedAt = Button::PointedAt();
    for (int row = 0; row < RowCount(); ++row) {
        GUIMenuItem* item = optionsItems[size_t(row)].Get();
        // The button pointed at may be an arrow inside a row, so its nearest GUIMenuItem above
        // decides which row is meant.
        if (row == m_curItem || !pointedAt || pointedAt->Host().GetAbove<GUIMenuItem>() != item) continue;
        MenuSound::Move();
        SelectRow(row);
    }
}

void OptionsGUI::UpdateState(MasterInput& aMasterInput, PlatformInput& aInput) {
    if (GUIState::IsAllInputBlocked()) return;
    FollowPointer();
    // Taken after FollowPointer, so that a press acts on the row just pointed at. One action is
    // carried out per frame, and a vertical step goes before the rest.
    GUIMenuItem& row = *optionsItems[size_t(m_curItem)];
    const int step = aMasterInput.DownPressed(aInput) ? 1 : aMasterInput.UpPressed(aInput) ? -1 : 0;
    if (step != 0) {
        MenuSound::Move();
        SelectRow(m_curItem + step);
    } else if (aMasterInput.GUIBackPress(aInput)) {
        OnOptionsBackBtn();
    } else if (aMasterInput.LeftPressed(aInput)) {
        row.OnLeftPressed();
    } else if (aMasterInput.RightPressed(aInput)) {
        row.OnRightPressed();
    } else if (aMasterInput.GUIActionPress(aInput)) {
        row.OnActionPressed();
    }
}

bool OptionsGUI::HandleButtonControl() {
    GUIButtonDispatcher& button = *controlsItem->Get<GUIButtonDispatcher>();
    // Asked before SelectRow, which itself makes this button the current one in GUIState; the
    // answer has to reflect how things stood before the tap.
    const bool mayOpen = GUIState::HandleButtonPress(button);
    SelectRow(RowOf(*controlsItem));
    return mayOpen;
}

void OptionsGUI::OnOptionsBackBtn() {
    MenuSound::Back();
    // Returns the cursor to the top for the next visit.
    SelectRow(0);
    mainGUI->SwitchState(TitleSceneGUI::ViewState::MainMenuView);
    PlatformEnvironment::CommitSaveData(PlatformEnvironment::GetAppOwnerInput(), /*aQuick=*/true);
}

// ---- Changes

void OptionsGUI::Changed() {
    // Volumes are set first, so that the sound at the end comes after the change.
    ApplyVolumes();
    ShowValues();
    MenuSound::Move();
}

void OptionsGUI::ChangeMusic(int steps) {
    // One step is a tenth: 0.5 becomes 0.6 and reads 60%. No bounds are set here, and the text
    // shows what the preference holds afterwards.
    Preferences().SetVolumeBGM(Preferences().VolumeBGM() + VOLUME_STEP * float(steps));
    Changed();
}

void OptionsGUI::ChangeEffects(int steps) {
    Preferences().SetVolumeSFX(Preferences().VolumeSFX() + VOLUME_STEP * float(steps));
    Changed();
}

void OptionsGUI::ChangeLanguage(int step) {
    const std::vector<Language>& offered = SavedSettings::offeredLanguages;
    const auto current = std::ranges::find(offered, LocalizationTool::CurrentLanguage());
    // Wraps at both ends: with three languages, index 2 and a step of 1 give 0. A current language
    // that isn't offered counts as index 3, so forward gives 1 and back gives 2. The list must not
    // be empty.
    const int next = MathUtil::Repeat(int(current - offered.begin()) + step, int(offered.size()));
    Preferences().SetLanguageID(offered[size_t(next)]);
    SavedSettings::askedLanguage.reset();
    // Already sets the volumes and refreshes all texts, so only the sound of Changed is left to
    // add.
    ApplyLoadedSavePrefs();
    MenuSound::Move();
}

void OptionsGUI::OnChangeCutsceneOption() {
    Preferences().SetCutsceneDialogsEnabled(!Preferences().CutsceneDialogsEnabled());
    // The game reads this copy, so it has to follow the preference.
    GameState::currentCutsceneDialogsEnabled = Preferences().CutsceneDialogsEnabled();
    Changed();
}

void OptionsGUI::OnChangeFriendlyFireOption() {
    Preferences().SetFriendlyFireEnabled(!Preferences().FriendlyFireEnabled());
    Changed();
}

void OptionsGUI::OnChangeRumbleOption() {
    Preferences().SetRumbleEnabled(!Preferences().RumbleEnabled());
    // The flag has the opposite sense of the preference.
    GameState::forceVibrationDisabled = !Preferences().RumbleEnabled();
    Changed();
}

void OptionsGUI::ChangeRegion(int step) {
    OnlineSettings::StepRegion(step);
    Changed();
}

// ---- What the rows read

void OptionsGUI::ForceRefreshLocalization() {
    allLocalizedStrings->ForceRefresh();
    ShowValues();
}

void OptionsGUI::ShowValues() {
    // Rounds, because repeated steps of 0.1 aren't exact in a float: 0.6999999 must read 70%,
    // where cutting would give 69%.
    auto percent = [](float volume) { return std::to_string(std::lrint(volume * 100)) + "%"; };
    auto onOrOff = [](bool isOn) {
        return LocalizationTool::GetText(isOn ? IDS_OPTIONS_ENABLED : IDS_OPTIONS_DISABLED);
    };
    volumeBGMOption->text = percent(Preferences().VolumeBGM());
    volumeSFXOption->text = percent(Preferences().VolumeSFX());
    languageOption->text = LANGUAGE_NAMES[size_t(LocalizationTool::CurrentLanguage())].own;
    cutsceneOption->text = onOrOff(Preferences().CutsceneDialogsEnabled());
    friendlyFireOption->text = onOrOff(Preferences().FriendlyFireEnabled());
    rumbleOption->text = onOrOff(Preferences().RumbleEnabled());
    SetOnlineRegionServerLabel();
}

void OptionsGUI::SetOnlineRegionServerLabel() { serverOnlineOption->text = OnlineSettings::RegionText(); }
