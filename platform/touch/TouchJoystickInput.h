// The device of who plays on the screen of a phone. What the screen shows is TouchControls; this lasts
// longer, so that seats and fighters can hold it whatever happens to the picture.
#pragma once

#include <array>

#include "engine/object/Event.h"
#include "platform/devices/IPlatformInput.h"
#include "platform/devices/SampledButtons.h"
#include "save/SaveData.h"

class TouchControls;

// What the player chose. UpdateJoystick shows it.
struct TouchLayout {
    // Units from the lower right corner.
    Vector2 v2_punchPosi{-90, 25}, v2_kickPosi{-30, 25}, v2_jumpPosi{-30, 75};
    Vector2 v2_stickPosi{299, 233};  // from the lower left corner, on a canvas 1080 high
    int i_opacity = 70;              // percent
    int i_style = 1;                 // 1 to 4: of the stick's background and arrows, which are shown
    JoystickType joystickType = JoystickType::Dynamic;
};

class TouchJoystickInput : public IPlatformInput, public TouchLayout {
public:
    // With its controls on the screen. Null where there is no touch screen.
    static std::shared_ptr<TouchJoystickInput> instance();
    static bool instanceExists() { return instance() != nullptr; }
    static const std::shared_ptr<TouchJoystickInput>& Device();  // with or without them

    TouchLayout& Layout() { return *this; }
    void UpdateJoystick();
    void RestoreSetup();

    void HideItens(bool hide);
    static void ShowControls(bool show);  // where there are any
    void HideSuperButton(int index);      // 0: player one's, and shows player two's; 1: the other way round
    float GetTimeTouchingOnScreen() const;

    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;
    bool IsForMenus(INPUT_TYPE button, ButtonEdge edge) const override;
    int ControllerID() const override { return 0; }
    void AssociateWithPlayer(int aPlayerID) override;
    std::string DisplayName() const override { return "TOUCH JOYSTICK"; }
    bool NeedsNoSequences() const override { return true; }
    void GenerateProfile(JoystickProfile& aProfile) const override;
    void RestoreFromProfile(const JoystickProfile& aProfile) override;
    void UpdateKeyStates() override;  // the controls'

    // OnBtnPunchPressed, OnBtnPunchReleased and so on: what the screen's buttons call.
    void Set(INPUT_TYPE button, bool pressed);
#define TOUCH_BUTTON(name, type)                                 \
    void OnBtn##name##Pressed() { Set(INPUT_TYPE::type, true); } \
    void OnBtn##name##Released() { Set(INPUT_TYPE::type, false); }
    EACH_FIGHTER_BUTTON(TOUCH_BUTTON)
    TOUCH_BUTTON(Start, START)
#undef TOUCH_BUTTON
    static inline Event<> OnBtnPause;         // the stage's screen listens
    void GenerateInputEvents(Vector2 stick);  // any lean holds a direction

private:
    std::array<bool, SampledButtons::COUNT> m_buttons{};
    SampledButtons states_;
};
