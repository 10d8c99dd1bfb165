// What all screens share: the lock of all GUI input, the button in focus, quick fades.
#pragma once

#include "engine/object/Ref.h"
#include "engine/routine/Routine.h"
#include "engine/sprite/Sprite.h"

class GUIButtonDispatcher;
class TextMesh;

namespace GUIState {
bool IsAllInputBlocked();  // also while the platform has laid the game aside
void SetAllInputBlocked(bool blocked);
void RestorePreviousAllInputBlockedState();  // as before the last change

bool IsAppConstrained();
void FollowPlatform();  // once, at the start of the game

// A screen fades: buttons and menus wait.
bool IsTransitioning();
void SetTransitioning(bool transitioning);

extern Ref<GUIButtonDispatcher> CurSelectedItem;
extern Ref<SceneObject> CurPanel;
extern bool IsInGameplayCutscene;
void ResetSelectedItem();
void ResetState();

// Confirms by a second touch: the first one only takes the focus. True when the button may act.
bool HandleButtonPress(GUIButtonDispatcher& button);

Routine QuickFadeInScreen(Sprite& aFadeSprite, float aDuration);   // from its colour to the screen
Routine QuickFadeOutScreen(Sprite& aFadeSprite, float aDuration);  // from the screen to its colour
Routine AnimateLoadingText(TextMesh& animatedLoadingTxt);          // until it is hidden
}  // namespace GUIState
