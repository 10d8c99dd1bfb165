#include "frontend/controls/Controls.h"

#include "frontend/controls/ControlsGUI.h"

void RegisterControls() {
    RegisterTypes<ControlsGUI, DualShockConfigPage, GenericJoystickConfigPage, KeyboardConfigPage,
                  MobileDragElement, MobileInputConfigPage, XInputConfigPage>();
}
