#include "gui/Gui.h"

#include "gui/AchievementPopup.h"
#include "gui/AnimateRoundStartTrovalis.h"
#include "gui/BossHUD.h"
#include "gui/FullScreenSpecials.h"
#include "gui/GUIState.h"
#include "gui/GameOverScreen.h"
#include "gui/InGameGUI_Trovalis.h"
#include "gui/InGameGUI_Versus.h"
#include "gui/ScreenShake.h"
#include "gui/SelectableScrollController.h"
#include "gui/SpecialActor.h"
#include "gui/StageDialogs.h"

void RegisterGui() {
    RegisterTypes<AchievementPopup, AnimateRoundStartTrovalis, BossHUD, EnemyHUD, FullScreenSpecials,
                  GUIButtonDispatcher, GUIInputHelper, GUIMenuItem, GameOverScreen, InGameCharSelectSlot,
                  InGameGUI, InGameGUI_Trovalis, InGameGUI_Versus, PlayerHUD, ScreenShake, ScrollController,
                  SelectableScrollController, SpecialActor, StageDialogs>();
    GUIState::FollowPlatform();
    static const Object listener;
    PlatformEnvironment::ACHIEVEMENT_EARNED.Remove(listener);
    PlatformEnvironment::ACHIEVEMENT_EARNED.Add(listener, [](GameAchievement achievement) {
        AchievementPopup::Instance().ShowUnlockAchievement(achievement);
    });
}
