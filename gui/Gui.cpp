#include "gui/Gui.h"

#include "gui/BossHUD.h"
#include "gui/GUIMenuItem.h"
#include "gui/InGameGUI.h"

void RegisterGui() {
    RegisterTypes<BossHUD, EnemyHUD, GUIButtonDispatcher, GUIInputHelper, GUIMenuItem, InGameCharSelectSlot,
                  InGameGUI, PlayerHUD>();
}
