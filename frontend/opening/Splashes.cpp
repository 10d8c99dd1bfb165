#include "frontend/opening/Splashes.h"

#include "engine/loop/Clock.h"
#include "engine/object/Scenes.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"

DESCRIBE(SplashesSceneController, Component, FIELDS(nextScene), METHODS(ChangeScene))
DESCRIBE(SplashesSceneGUI, Component, FIELDS(controller, cameraFadeSquare, fadeTime, splashes), METHODS())
DESCRIBE_RECORD(SplashesSceneGUI::Splash, splash, timeVisible)

void SplashesSceneController::ChangeScene() { Scenes::Load(nextScene); }

void SplashesSceneGUI::Started() {
    for (const Splash& each : splashes)
        if (each.splash) each.splash->SetActive(false);
    GUIState::ResetState();
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(true);
    StartRoutine(RunSplashes());
}

Routine SplashesSceneGUI::RunSplashes() {
    constexpr WaitSeconds DARK{0.5f};
    const Splash &logo = splashes[1], &line = splashes[2], &partner = splashes[3];
    co_await WaitSeconds{1};
    co_await DARK;

    logo.splash->SetActive(true);
    co_await Fade(cameraFadeSquare->color, 1, 0);
    co_await WaitSplash(logo.timeVisible);
    co_await Fade(logo.splash->Get<Tinted>()->Tint(), 1, 0);
    logo.splash->SetActive(false);
    co_await DARK;

    for (const Splash* each : {&line, &partner}) {
        each->splash->SetActive(true);
        co_await Fade(each->splash->Get<Tinted>()->Tint(), 0, 1);
        co_await WaitSplash(each->timeVisible);
    }
    co_await Fade(cameraFadeSquare->color, 0, 1);
    for (const Splash* each : {&line, &partner}) each->splash->SetActive(false);
    co_await DARK;

    s_isFirstTime = false;
    controller->ChangeScene();
}

Routine SplashesSceneGUI::WaitSplash(float seconds) {
    const auto master = PlatformEnvironment::GetMasterInput();
    PlatformInput anybody;
    for (float time = 0; time < seconds; time += Clock::Delta()) {
        master->UpdatePressingInputs();
        const bool mayHurry = !s_isFirstTime && !GUIState::IsAllInputBlocked();
        if (mayHurry && (master->GUIActionPress(anybody) || master->StartPress(anybody))) co_return;
        co_await NextFrame{};
    }
}

Routine SplashesSceneGUI::Fade(Color& color, float from, float to) {
    for (float time = 0; time < fadeTime; time += Clock::Delta()) {
        color.a = Lerp(from, to, time / fadeTime);
        co_await NextFrame{};
    }
    color.a = to;
}
