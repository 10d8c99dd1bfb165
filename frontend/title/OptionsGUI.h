// The player's preferences, a row each. A change holds at once, and reaches the file when the pane is left.
#pragma once

#include "engine/sprite/TextMesh.h"
#include "frontend/boot/SceneHelpers.h"
#include "gui/menu/GUIMenuItem.h"

class TitleSceneGUI;

class OptionsGUI : public Component {
public:
    // Content.
    Ref<TitleSceneGUI> mainGUI;
    Ref<RefreshLocalizedStrings> allLocalizedStrings;
    std::vector<Ref<GUIMenuItem>> optionsItems;
    Ref<GUIMenuItem> regionItem, rumbleItem, controlsItem;  // of these
    Ref<TextMesh> volumeBGMOption, volumeSFXOption, languageOption, cutsceneOption, friendlyFireOption,
        serverOnlineOption, rumbleOption;

    void Config();
    void UpdateState(MasterInput& aMasterInput, PlatformInput& aInput);
    bool HandleButtonControl();  // true when the controls may open: a first tap only selects their row
    void ForceRefreshLocalization();
    void ApplyLoadedSavePrefs();

    // Its buttons.
    void OnVolumeBGMDec() { ChangeMusic(-1); }
    void OnVolumeBGMInc() { ChangeMusic(1); }
    void OnVolumeSFXDec() { ChangeEffects(-1); }
    void OnVolumeSFXInc() { ChangeEffects(1); }
    void OnPrevLanguage() { ChangeLanguage(-1); }
    void OnNextLanguage() { ChangeLanguage(1); }
    void OnChangeCutsceneOption();
    void OnChangeFriendlyFireOption();
    void OnChangeRumbleOption();
    void OnOnlineServerSelectPrevBtn() { ChangeRegion(-1); }
    void OnOnlineServerSelectNextBtn() { ChangeRegion(1); }
    void OnOptionsBackBtn();
    DESCRIBED

private:
    int RowCount() const { return int(optionsItems.size()); }
    int RowOf(const GUIMenuItem& item) const;
    void RemoveRow(GUIMenuItem& item);
    void PlaceRows();
    void SelectRow(int row);
    void FollowPointer();
    void ChangeMusic(int steps);
    void ChangeEffects(int steps);
    void ChangeLanguage(int step);
    void ChangeRegion(int step);
    void Changed();
    void ShowValues();
    void SetOnlineRegionServerLabel();

    int m_curItem = 0;
};
