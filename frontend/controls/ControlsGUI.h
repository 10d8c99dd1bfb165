// The pane of the title that shows the connected devices one at a time, each on the page of its kind.
#pragma once

#include "frontend/controls/GenericJoystickConfigPage.h"
#include "frontend/controls/KeyboardConfigPage.h"
#include "frontend/controls/MobileInputConfigPage.h"
#include "platform/PlatformEnvironment.h"

class ControlsGUI : public Component {
public:
    // Content.
    Ref<TextMesh> inputTitle;
    Ref<KeyboardConfigPage> kbdPage;
    Ref<GenericJoystickConfigPage> joyPage;
    Ref<XInputConfigPage> xinputPage;
    Ref<DualShockConfigPage> dualShockPage;
    Ref<MobileInputConfigPage> mobilePage;
    Ref<GUIButtonDispatcher> backBtn, configureBtn;
    Ref<SceneObject> arrowSelector;
    Ref<SceneObject> browsingItems;  // buttons, arrows and hints: hidden while a page is configuring

    void Init(const PlatformInput& opener);  // whose page comes first, if it has one
    void UpdateState();
    bool SelectedBack();  // true when the screen may be left: a first press only selects the button

    // Its buttons.
    void OnNextInputProfileBtn() { StepDevice(1); }
    void OnPrevInputProfileBtn() { StepDevice(-1); }
    void OnConfigureBtn();
    DESCRIBED

private:
    enum class Row { Device, Configure, Back };

    ConfigPage& PageOf(const IPlatformInput& device) const;
    void Show(const PlatformInput& device);
    void StepDevice(int step);
    void Browse(MasterInput& master);
    void MoveTo(Row row);
    void Select(Row row);

    PlatformInput device_;
    Ref<ConfigPage> page_;
    Row m_curSelectedItem = Row::Device;
};
