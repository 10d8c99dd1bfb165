/*
 * Registers the widget component types in one call; a new widget type joins the list here.
 */
#include "engine/widget/Widgets.h"

#include "engine/widget/Button.h"
#include "engine/widget/CameraAnchor.h"
#include "engine/widget/ScrollArea.h"
#include "engine/widget/TextInput.h"
#include "engine/widget/TouchStick.h"

void RegisterWidgets() { RegisterTypes<Button, CameraAnchor, ScrollArea, TextInput, TouchStick>(); }
