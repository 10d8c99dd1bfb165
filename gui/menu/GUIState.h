// What all screens share: the lock of all GUI input, the button in focus, quick fades.
#pragma once

#include "engine/object/Ref.h"
#include "engine/routine/Routine.h"
#include "engine/sprite/Sprite.h"

class GUIButtonDispatcher;
class TextMesh;

namespace GUIState {
bool IsAllInputBlocked();  // also while a phone has laid the game aside
// The hold that screens and scripts share: it outlasts a scene, and the next screen lets go of it.
void SetAllInputBlocked(bool blocked);
void RestorePreviousAllInputBlockedState();  // that hold, as before its last change
void SetAllInputBlocked(bool blocked, const Object& holder);
void LiftInputBlock(bool lift, const Object& dialog);  // for one that must be answered whatever else goes on

bool IsAppConstrained();
void FollowPlatform();  // once, at the start of the game

// A screen fades: buttons and menus wait.
bool IsTransitioning();
void SetTransitioning(bool transitioning);

extern Ref<GUIButtonDispatcher> CurSelectedItem;
extern Ref<SceneObject> CurPanel;
extern bool IsInGameplayCutscene;
void Select(GUIButtonDispatcher* button);  // takes the focus and the selector there; null: away
void ResetSelectedItem();
void ResetState();

// Confirms by a second touch: the first one only takes the focus. True when the button may act.
bool HandleButtonPress(GUIButtonDispatcher& button);

Routine QuickFadeInScreen(Sprite& aFadeSprite, float aDuration);   // from its colour to the screen
Routine QuickFadeOutScreen(Sprite& aFadeSprite, float aDuration);  // from the screen to its colour
Routine FadeTo(Sprite& sprite, float alpha, float speed);          // from what it is now
Routine FadeOutWithMusic(Sprite& cover, float stepOfAFrame);       // and stops the menus' tune
Routine AnimateLoadingText(TextMesh& animatedLoadingTxt);          // until it is hidden
}  // namespace GUIState
