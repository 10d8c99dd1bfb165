#include "gui/Gui.h"

#include "gui/BossHUD.h"
#include "gui/FullScreenSpecials.h"
#include "gui/GUIMenuItem.h"
#include "gui/InGameGUI.h"
#include "gui/SpecialActor.h"

void RegisterGui() {
    RegisterTypes<BossHUD, EnemyHUD, FullScreenSpecials, GUIButtonDispatcher, GUIInputHelper, GUIMenuItem,
                  InGameCharSelectSlot, InGameGUI, PlayerHUD, SpecialActor>();
}
