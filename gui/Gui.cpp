#include "gui/Gui.h"

#include "gui/AchievementPopup.h"
#include "gui/AnimateRoundStartTrovalis.h"
#include "gui/BossHUD.h"
#include "gui/FullScreenSpecials.h"
#include "gui/InGameGUI_Trovalis.h"
#include "gui/InGameGUI_Versus.h"
#include "gui/SelectableScrollController.h"
#include "gui/SpecialActor.h"

void RegisterGui() {
    RegisterTypes<AchievementPopup, BossHUD, EnemyHUD, FullScreenSpecials, GUIButtonDispatcher,
                  GUIInputHelper, GUIMenuItem, InGameCharSelectSlot, InGameGUI, PlayerHUD, ScrollController,
                  SelectableScrollController, SpecialActor>();
    RegisterTypes<AnimateRoundStartTrovalis, InGameGUI_Trovalis, InGameGUI_Versus>();
    static const Object listener;
    PlatformEnvironment::ACHIEVEMENT_EARNED.Remove(listener);
    PlatformEnvironment::ACHIEVEMENT_EARNED.Add(listener, [](GameAchievement achievement) {
        AchievementPopup::Instance().ShowUnlockAchievement(achievement);
    });
}
