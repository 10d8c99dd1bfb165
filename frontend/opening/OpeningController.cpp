#include "frontend/opening/OpeningController.h"

#include "audio/AudioPlayerMenus.h"
#include "core/fighter/PlayableCharacter.h"
#include "engine/loop/Loop.h"
#include "events/cutscene/ActionListManager.h"
#include "gui/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/SceneNames.h"

DESCRIBE(OpeningController, Component, FIELDS(bgm, fadeObj, charNames), METHODS(OnTouchScreen, OnSkipBtn))
DESCRIBE(PlayAudioEvent_Intro, Component,
         FIELDS(sprAnim_animatorAudioTrigger, AudioEvent1, AudioEvent2, AudioEvent3), METHODS())

void OpeningController::Created() {
    GUIState::SetAllInputBlocked(false);
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(true);
}

void OpeningController::Started() {
    Loop::StaysAwake.Set(true, *this);
    AudioPlayerMenus::Instance->PlayBGM(bgm, /*aLoop=*/false);
    for (size_t i = 0; i < charNames.size(); ++i)
        charNames[i]->text = PlayableCharacterList::GetCharacter(int(i) + 1)->characterName();
}

void OpeningController::Frame() {
    MasterInput& master = *PlatformEnvironment::GetMasterInput();
    PlatformInput anybody;
    master.UpdatePressingInputs();
    if (master.GUIActionPress(anybody) || master.StartPress(anybody)) OnSkipBtn();
}

void OpeningController::OnTouchScreen() {
    if (PlatformEnvironment::SupportsTouchGUI()) OnSkipBtn();
}

void OpeningController::OnSkipBtn() {
    if (GUIState::IsAllInputBlocked()) return;
    GUIState::SetAllInputBlocked(true);
    StartRoutine(FadeNextScene());
}

Routine OpeningController::FadeNextScene() {
    constexpr float STEP = 0.2f;  // of each frame
    ActionListManager::Instance().KillAllLists();
    fadeObj->Host().SetActive(true);
    co_await GUIState::FadeOutWithMusic(*fadeObj, STEP);
    NextScene();
}

void OpeningController::NextScene() { TempLoadAsync::Load(SceneName::TitleScreen); }

void PlayAudioEvent_Intro::Started() {
    if (sprAnim_animatorAudioTrigger)
        sprAnim_animatorAudioTrigger->FRAME_EVENT.Add<&PlayAudioEvent_Intro::AnimationEventTriggered>(*this);
}

void PlayAudioEvent_Intro::AnimationEventTriggered(SpriteAnimator&, const SheetClip& clip, int frameIndex) {
    if (size_t(frameIndex) >= clip.steps.size()) return;
    const std::string& cue = clip.steps[size_t(frameIndex)].event;
    if (cue == "Assobia" || cue == "Thunder") AudioEvent1->PlaySFX();
    if (cue == "ChargeOrb") AudioEvent2->PlaySFX();
    if (cue == "Risada") AudioEvent3->PlaySFX();
}
