/*
 * Keeps the state that all screens share in file-level variables and offers the fades as routines.
 * Blocking has two sources: the holds in locked, and the platform's constrained signal, which
 * counts only where a touch GUI is supported. The fades run frame by frame on Clock::Delta or on a
 * fixed step, and the quick ones mark a transition for as long as they live. FollowPlatform has to
 * run before the constrained signal has any effect.
 */
#include "gui/menu/GUIState.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/loop/Clock.h"
#include "engine/object/Holds.h"
#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIButtonDispatcher.h"
#include "platform/PlatformEnvironment.h"

static Holds locked;
static bool previousLocked = false;
static bool transitioning = false;
static bool constrained = false;

Ref<GUIButtonDispatcher> GUIState::CurSelectedItem;
Ref<SceneObject> GUIState::CurPanel;
bool GUIState::IsInGameplayCutscene = false;

// On a desktop one still sees the game that is laid aside, with its menus as they were.
bool GUIState::IsAllInputBlocked() {
    return locked || (constrained && PlatformEnvironment::SupportsTouchGUI());
}
void GUIState::SetAllInputBlocked(bool blocked) {
    // Remembers the shared hold alone, not those of single holders, and only one step back.
    previousLocked = locked.IsShared();
    locked = blocked;
}
// This goes through the setter, which saves the current state in turn. After a change from free to
// blocked, one call frees the input and a second one blocks it again.
void GUIState::RestorePreviousAllInputBlockedState() { SetAllInputBlocked(previousLocked); }
void GUIState::SetAllInputBlocked(bool blocked, const Object& holder) { locked.Set(blocked, holder); }
void GUIState::LiftInputBlock(bool lift, const Object& dialog) { locked.Lift(lift, dialog); }

bool GUIState::IsAppConstrained() { return constrained; }
void GUIState::FollowPlatform() {
    static const Object listener;
    // Removing first keeps it at one subscription, even if this is called again.
    PlatformEnvironment::APP_CONSTRAINED.Remove(listener);
    PlatformEnvironment::APP_CONSTRAINED.Add(listener, [](bool now) { constrained = now; });
}

bool GUIState::IsTransitioning() { return transitioning; }
void GUIState::SetTransitioning(bool now) { transitioning = now; }

void GUIState::Select(GUIButtonDispatcher* button) {
    if (CurSelectedItem) CurSelectedItem->ShowSelector(false);
    CurSelectedItem = button;
    if (button) button->ShowSelector(true);
}

// Unlike Select(nullptr), this leaves the old button's selector as it is.
void GUIState::ResetSelectedItem() { CurSelectedItem = nullptr; }
void GUIState::ResetState() {
    SetAllInputBlocked(false);
    transitioning = false;
    CurPanel = nullptr;
}

bool GUIState::HandleButtonPress(GUIButtonDispatcher& button) {
    MenuSound::Select();
    if (CurSelectedItem != &button) {
        CurSelectedItem = &button;
        return false;
    }
    if (button.selectorElement) button.selectorElement->SetActive(false);
    return true;
}

// Holds for as long as the fade lives, also when it is stopped on its way.
struct Transition {
    Transition() { transitioning = true; }
    ~Transition() { transitioning = false; }
};

static Routine Fade(Sprite& sprite, float from, float to, float duration) {
    Transition transition;
    Ref<Sprite> ref = &sprite;
    for (float alpha = from; ref && alpha != to;) {
        ref->color.a = alpha;
        // The step is a share of the whole way: with a duration of 0.5 s and frames of 0.1 s,
        // alpha moves by 0.2 a frame. A duration of 0 or less shows the start value for one frame,
        // then the end.
        alpha = duration > 0 ? MoveTowards(alpha, to, Clock::Delta() / duration) : to;
        co_await NextFrame{};
    }
    if (ref) ref->color.a = to;
}

Routine GUIState::QuickFadeInScreen(Sprite& sprite, float duration) { return Fade(sprite, 1, 0, duration); }
Routine GUIState::QuickFadeOutScreen(Sprite& sprite, float duration) { return Fade(sprite, 0, 1, duration); }

// Speed is alpha per second. The sprite is held by plain reference, so it must outlive the
// routine.
Routine GUIState::FadeTo(Sprite& sprite, float alpha, float speed) {
    while (sprite.color.a != alpha) {
        sprite.color.a = MoveTowards(sprite.color.a, alpha, speed * Clock::Delta());
        co_await NextFrame{};
    }
}

// The step counts per frame, not per second: from 0, a step of 0.02 takes about 50 frames at any
// frame rate.
Routine GUIState::FadeOutWithMusic(Sprite& cover, float stepOfAFrame) {
    AudioPlayerMenus& audio = *AudioPlayerMenus::Instance;
    while (cover.color.a < 1) {
        audio.SetBGMVolume(audio.BGMVolume() - stepOfAFrame);
        cover.color.a = MoveTowards(cover.color.a, 1, stepOfAFrame);
        co_await NextFrame{};
    }
    audio.StopBGM();
}

Routine GUIState::AnimateLoadingText(TextMesh& text) {
    constexpr float STEP = 0.2f;
    constexpr size_t MOST_DOTS = 4;
    Ref<TextMesh> ref = &text;
    text.text.clear();
    // Dots run from 0 to 4 and start over, so a round takes five steps of 0.2 s, one second.
    for (size_t dots = 0; ref && ref->Host().IsActive(); dots = dots < MOST_DOTS ? dots + 1 : 0) {
        co_await WaitSeconds{STEP};
        // The text may have gone during the wait, after the loop's own check.
        if (ref) ref->text.assign(dots, '.');
    }
}
