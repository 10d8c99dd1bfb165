#include "gui/widgets/MenuScreen.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "platform/touch/TouchJoystickInput.h"

DESCRIBE(MenuScreen, Component, FIELDS(screenFade, bgm, fadesIn), METHODS(FadeIn, FadeOut))

static constexpr float FADE_IN = 0.4f, FADE_OUT = 0.2f;

void MenuScreen::Created() {
    Instance = this;
    GUIState::SetAllInputBlocked(true);
    GUIState::SetTransitioning(false);
    GUIState::ResetSelectedItem();
    screenFade->color.a = 1;
    if (!AudioPlayerMenus::Instance) World::Spawn("Menus/MenuAudio");
}

void MenuScreen::Started() {
    Rooms::SetPaused(false);
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(true);
    TouchJoystickInput::ShowControls(false);
    if (bgm) AudioPlayerMenus::Instance->PlayBGM(bgm, /*aLoop=*/true);
    if (fadesIn) StartRoutine(FadeIn());
}

Routine MenuScreen::FadeIn() {
    co_await GUIState::QuickFadeInScreen(*screenFade, FADE_IN);
    GUIState::SetAllInputBlocked(false);
}

Routine MenuScreen::FadeOut(bool endsTune) {
    GUIState::SetAllInputBlocked(true);
    co_await WaitUntil{
        [] { return !AudioPlayerMenus::Instance || !AudioPlayerMenus::Instance->IsSFXPlaying(); }};
    if (endsTune) AudioPlayerMenus::FadeAway();
    co_await GUIState::QuickFadeOutScreen(*screenFade, FADE_OUT);
}
