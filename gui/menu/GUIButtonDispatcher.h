// Turns the notifications of the button beside it into messages by method name, and shows it pressed or in
// focus.
#pragma once

#include "engine/widget/Button.h"

class GUIButtonDispatcher : public Component {
public:
    bool disableOnNonTouchPlatform = true;  // only fingers press it; keys and pads click it all the same
    bool disableHideSelectorOnInit = false;
    Ref<SceneObject> selectorElement;
    Ref<SceneObject> upStateElement, downStateElement;
    bool generateRepeatEvents = false;
    float firstRepeatTime = 1, nextRepeatTime = 0.2f;
    Ref<SceneObject> target;
    std::string onDownMethod, onUpMethod, onClickMethod, onReleaseMethod, onRepeatMethod;

    void OnBtnDown();
    void OnBtnUp();
    void OnBtnClick() { Send(onClickMethod); }
    void OnBtnRelease() { Send(onReleaseMethod); }
    void SimulateClick();
    void ShowSelector(bool show);

    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    bool Send(const std::string& method);
    void ShowPressed(bool pressed);

    Ref<Button> m_uiItem;
    bool wasSelectorSet_ = false;  // a menu may select a button before its pane is first shown
    float m_timeToRepeat = 0;
};
