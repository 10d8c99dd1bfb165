#include "gui/Gui.h"

#include "gui/GUIInputHelper.h"
#include "gui/GUIMenuItem.h"
#include "gui/InGameGUI.h"

void RegisterGui() { RegisterTypes<GUIButtonDispatcher, GUIInputHelper, GUIMenuItem, InGameGUI>(); }
