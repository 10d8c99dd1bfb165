/*
 * Makes the GUI's component types known to the engine and ties the GUI to the platform's events.
 * One call does it all: the type lists go in first, along with those of the leaderboard, the
 * loading screens and the menu widgets, then the GUI's state follows the platform and earned
 * achievements are passed on to the popup.
 */
#include "gui/Gui.h"

#include "gui/FullScreenSpecials.h"
#include "gui/GameOverScreen.h"
#include "gui/InGameGUI_Trovalis.h"
#include "gui/InGameGUI_Versus.h"
#include "gui/ScreenShake.h"
#include "gui/SpecialActor.h"
#include "gui/StageDialogs.h"
#include "gui/hud/AchievementPopup.h"
#include "gui/hud/BossHUD.h"
#include "gui/hud/SeatHints.h"
#include "gui/hud/SeeThrough.h"
#include "gui/leaderboard/Leaderboard.h"
#include "gui/loading/Loading.h"
#include "gui/menu/AspectRatioHUDScaler.h"
#include "gui/menu/GUIState.h"
#include "gui/menu/JoystickButtonSprite.h"
#include "gui/menu/SelectableScrollController.h"
#include "gui/widgets/MenuWidgets.h"

void RegisterGui() {
    RegisterTypes<AchievementPopup, BossHUD, EnemyHUD, FullScreenSpecials, GUIButtonDispatcher,
                  GUIInputHelper, GUIMenuItem, GameOverScreen, HitCounter, InGameCharSelectSlot, InGameGUI,
                  InGameGUI_Trovalis, InGameGUI_Versus, PlayerHUD, ScreenShake, ScrollController, SeatHints,
                  SelectableScrollController, SpecialActor, StageDialogs, TakesTop>();
    RegisterLeaderboard();
    RegisterLoading();
    RegisterMenuWidgets();
    RegisterTypes<AspectRatioHUDScaler, JoystickButtonSprite>();
    GUIState::FollowPlatform();
    // Being static, it is the same key in each call: the handler of an earlier call is removed
    // before the new one is added, so no achievement pops up twice.
    static const Object listener;
    PlatformEnvironment::ACHIEVEMENT_EARNED.Remove(listener);
    PlatformEnvironment::ACHIEVEMENT_EARNED.Add(listener, [](GameAchievement achievement) {
        AchievementPopup::Instance().ShowUnlockAchievement(achievement);
    });
}
