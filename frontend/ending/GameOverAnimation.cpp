/*
 * Plays the curtain show with its own tune and then loads either the last room or the splashes.
 * Music and picture run as two routines side by side, and they meet again where the picture waits
 * for the tune to end. GoTo3DScene, left behind by the credits, chooses the way on.
 */
#include "frontend/ending/GameOverAnimation.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/loop/Loop.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "frontend/ending/CreditsController.h"
#include "gui/CurtainShow.h"
#include "gui/menu/GUIState.h"
#include "stage/session/SceneNames.h"

DESCRIBE(GameOverAnimation, Component,
         FIELDS(curtainFull, curtainBG, leftSpotlight, rightSpotlight, gameW, overW, animTxt, clip, fadeObj,
                final3DScene),
         METHODS())

void GameOverAnimation::Play() {
    Loop::StaysAwake.Set(true, *this);
    StartRoutine(FadeMusic());
    StartRoutine(AnimateGameOver());
}

Routine GameOverAnimation::FadeMusic() {
    co_await AudioPlayerMenus::Instance->FadeBGM(0, 0.2f);
    // Played once: AnimateGameOver waits for the music to stop, and a looping clip would hold it
    // there for good.
    AudioPlayerMenus::Instance->PlayBGM(clip, /*aLoop=*/false);
}

Routine GameOverAnimation::AnimateGameOver() {
    GUIState::SetAllInputBlocked(true);
    GUIState::SetTransitioning(true);
    // The cover starts clear and is only needed for the fade at the end.
    fadeObj->color.a = 0;
    const CurtainShow show{*curtainFull, *curtainBG, *leftSpotlight, *rightSpotlight,
                           *gameW,       *overW,     *animTxt};
    co_await show.Play();
    co_await WaitUntil{[] { return !AudioPlayerMenus::Instance->IsBGMPlaying(); }};
    GUIState::SetTransitioning(false);
    // Players who skipped the credits go to the splashes and get 2 more seconds of the curtain
    // before that.
    if (!CreditsController::GoTo3DScene) co_await WaitSeconds{2};
    co_await GUIState::QuickFadeOutScreen(*fadeObj, 0.2f);
    Scenes::Load(
        CreditsController::GoTo3DScene
            ? Utils::GetLevelName(SceneName::Quarto_Final_Jogo, final3DScene, Utils::CurrentPlatformToFlag())
            : SceneName::Splashes);
}
