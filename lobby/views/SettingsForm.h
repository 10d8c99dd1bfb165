// Rows of settings from top to bottom, then one or two buttons, and a cursor on one of them all. A key acts
// on the button that has the cursor; a tap on another only brings the cursor there. Letters are written where
// the cursor is on a text, and Enter leads from each row to the next one.
#pragma once

#include "gui/menu/GUIButtonDispatcher.h"
#include "lobby/views/LobbyView.h"
#include "lobby/views/SettingContainers.h"

namespace OnlineScreen {

class SettingsForm : public LobbyView {
public:
    // Content.
    Ref<GUIButtonDispatcher> m_confirmBtn, m_backBtn;
    Ref<SceneObject> hints, keyboardTypingHints, padTypingHints;

    bool IsOnTextInput() const;
    void OnConfirmBtn();
    void OnBackBtn();
    void GoBack();

    void UpdateState() override;
    void Enabled() override;
    void Disabled() override;
    DESCRIBED

protected:
    void OnActivate() override;
    virtual void FillIn() {}
    virtual void Confirm(Settings settings) = 0;
    virtual void Leave() = 0;
    virtual void ChangeIdx(int aGain);

    void Take(const Settings& settings);
    void SetSelection(size_t option);
    bool IsOnButton() const { return m_idx >= m_containerList.size(); }

    std::vector<ISettingContainer*> m_containerList;

private:
    void CollectRows();
    void ShowHints();
    void FollowPointer();
    void ReadInput();
    void LeadOn();
    void OnSideways(int by);
    bool WasSelected(GUIButtonDispatcher& button);

    std::vector<SceneObject*> m_optionsList;  // the rows, then the buttons
    size_t m_idx = 0;
};

}  // namespace OnlineScreen
