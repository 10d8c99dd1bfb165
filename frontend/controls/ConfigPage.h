// A page of the controls screen: shows what a device's buttons do, and lets the player set them anew.
#pragma once

#include "gui/widgets/KeyCap.h"
#include "localization/LocalizedTextID.h"
#include "platform/devices/IPlatformInput.h"
#include "save/JoystickProfile.h"

class ConfigPage : public Component {
public:
    virtual void RefreshPage(const PlatformInput& /*aInput*/) {}
    virtual void InitConfig() {}
    virtual void UpdateState() {}  // once a frame while it is configuring
    bool IsConfiguring() const { return m_isConfiguring; }
    DESCRIBED

protected:
    bool m_isConfiguring = false;
};

// Asks for one press after the other, for all actions in the order of INPUT_TYPE.
class CapturePage : public ConfigPage {
public:
    // Content.
    std::vector<Ref<KeyCap>> key;  // one for each action
    Ref<TextMesh> alreadyInUseWarn, prompt;
    Ref<SceneObject> marker;  // lies behind the action that is asked for
    Ref<SceneObject> cancelHint;

    void RefreshPage(const PlatformInput& aInput) override;
    void InitConfig() override;
    void OnCancelBtn();  // leaves all as it was

    void AfterFrame() override;
    DESCRIBED

protected:
    virtual void ShowBinding(size_t action, bool show);
    INPUT_TYPE WantedAction() const { return INPUT_TYPE(m_curKeyIdx); }
    std::string NameOfWantedAction() const;
    bool IsNewKey(int held);  // neither the last one again, nor the one that began the capture
    void Refuse(const std::string& warning);
    void Taken();
    void AskForNext();

    PlatformInput m_input;
    int m_lastPressedKey = 0;
    bool m_isFirst = false;  // frame of the capture

private:
    void End();

    size_t m_curKeyIdx = 0;
    JoystickProfile before_;
};

// For pads that tell their make. No device does, so these pages have nothing to set.
template<class Button>
class KnownPadPage : public ConfigPage {
public:
    using BtnSprite = Button;
    bool KeyUsed(BtnSprite button) const { return std::ranges::count(m_usedKeys, button) > 0; }

private:
    std::vector<BtnSprite> m_usedKeys;
};

enum class XInputSprite { A, B, X, Y, RB, RT, LB, LT, RS, LS };
class XInputConfigPage : public KnownPadPage<XInputSprite> {
    DESCRIBED
};

enum class DualShockSprite { Cross, Circle, Square, Triangle, R1, R2, L1, L2, R3, L3, R_Vita, L_Vita };
class DualShockConfigPage : public KnownPadPage<DualShockSprite> {
    DESCRIBED
};
