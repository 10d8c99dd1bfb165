// Where the touch controls lie and how they look. The player moves a copy of them; "done" makes it real.
#pragma once

#include "frontend/controls/ConfigPage.h"
#include "gui/menu/GUIButtonDispatcher.h"
#include "platform/touch/DummyJoysitck.h"
#include "platform/touch/TouchJoystickInput.h"

// A button of the copy.
class MobileDragElement : public Component {
public:
    // Content.
    Ref<SceneObject> go_elementArea;  // shown while it is dragged
    Ref<SceneObject> go_topLimit;     // at its upper edge

    void Follow(const SceneObject& limit);  // the finger that is on it
    void EnableArea(bool show) { go_elementArea->SetActive(show); }
    bool InValidArea(const SceneObject& limit) const {
        return go_topLimit->Position().y < limit.Position().y;
    }
    void Align(const SceneObject& limit);  // just below it
    DESCRIBED

private:
    std::optional<Vector2> grip_;  // where the finger has it, in its own units
};

class MobileInputConfigPage : public ConfigPage {
public:
    // Content.
    Ref<SceneObject> configPane;
    Ref<Sprite> btnPunch, btnKick, btnJump, btnAnalogic, btnAnalogicCircle, btnAnalogicArrows;
    Ref<TextMesh> opacityItemTxt, styleItemTxt, typeItemTxt;
    Ref<GUIButtonDispatcher> btnDone;
    Ref<MobileDragElement> mde_stick, mde_punch, mde_kick, mde_jump;
    Ref<SceneObject> go_special, go_super;  // change sides with the stick
    Ref<SceneObject> go_limitPoint;
    Ref<DummyJoysitck> dummyJoystickRectTransform;

    void InitConfig() override;
    void UpdateState() override;

    // Its buttons.
    void OnOpacityDec() { ChangeOpacity(-1); }
    void OnOpacityInc() { ChangeOpacity(1); }
    void OnStyleDec() { ChangeStyle(-1); }
    void OnStyleInc() { ChangeStyle(1); }
    void OnTypeDec();
    void OnTypeInc();
    void OnResetBtn();
    void OnDoneBtn();  // the first press stores, the second closes
    DESCRIBED

private:
    void CopyLiveControls();
    void Store(TouchJoystickInput& controls) const;
    void ChangeOpacity(int steps);
    void ChangeStyle(int step);
    void UpdateOpacity();
    void UpdateStyle();
    void UpdateJoystickType();

    int m_style = 1, m_opacity = 70;
    JoystickType m_type = JoystickType::Dynamic;
};
