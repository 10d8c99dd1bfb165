/*
 * Runs the tutorial scene from its fade-in to its exit. Started launches Teach, which awaits the
 * enabled lessons one after another, while TutorialSubSteps awaits the steps of a lesson in list
 * order. Beside this, a fake special of the fighter starts a super, which Frame ends once its clip
 * has completed. The end of the lessons or a press leads to FinishTutorial, where b_finish lets
 * the exit happen once and keeps new supers from starting.
 */
#include "events/tutorial/TutorialController.h"

#include "audio/AudioPlayerMenus.h"
#include "audio/Volumes.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "gui/SpecialActor.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "platform/PlatformEnvironment.h"
#include "platform/touch/TouchJoystickInput.h"
#include "stage/StageController.h"

DESCRIBE(TutorialController, Component,
         FIELDS(f_timeToStart, source_bgm, source_sfx, bgm_tutorial, spr_fadeObj, controller_player,
                controller_enemy, sprAnim_char, txt_text, f_textTime, sprAnim_special, anim_specialAnimator,
                attack_special1, attack_special2, str_special1, str_special2, sfx_special1, sfx_special2,
                b_showNormals, b_showCombos, b_showRun, b_showBlitz, b_showJump, b_showGrab, b_showSpecials,
                list_normals, list_combos, list_run, list_blitz, list_jump, list_grab, list_specials),
         METHODS(FinishTutorial))

void RegisterTutorial() {
    RegisterTypes<TutorialAction, TutorialChangeHud, TutorialController, TutorialDialog,
                  TutorialExecuteAction, TutorialMovePlayer>();
}

static constexpr float SCREEN_FADE = 3, MUSIC_FADE = 2.8f, MUSIC_FADE_FOR_SUPER = 1;

void TutorialController::Created() { Host().SetLayer(Host().Layer(), /*alsoBelow=*/true); }

void TutorialController::Started() {
    Loop::StaysAwake.Set(true, *this);
    txt_text->text.clear();
    // From here on a fake special of the fighter arrives in MakeSpecial, so the steps need not
    // know of this controller.
    controller_player->FAKE_SPECIAL.Add<&TutorialController::MakeSpecial>(*this);
    SpecialActor::ReadFace(*controller_player);
    AudioPlayerMenus::FadeAway();
    TouchJoystickInput::ShowControls(false);
    PlatformEnvironment::GetMasterInput()->GenerateCommonKeyInputEvents(false);
    GUIState::SetAllInputBlocked(false);  // the loading screen's
    StartRoutine(Teach());
}

void TutorialController::Frame() {
    // The level is 0 while no super is on the screen, which keeps a clip that has already run out
    // from being finished again.
    if (i_specialLevel && sprAnim_special->HasCompleted()) SpecialFinish();
    MasterInput& input = *PlatformEnvironment::GetMasterInput();
    input.UpdatePressingInputs();
    PlatformInput device;
    // A tap counts only where the touch controls exist; elsewhere it takes a button or key.
    const bool isTapped = TouchJoystickInput::instanceExists() && Input::IsTapped();
    if (isTapped || input.StartPress(device) || input.GUIBackPress()) FinishTutorial();
}

// The flag is static and outlives the scene, so it must be cleared when one leaves in the middle
// of a super.
void TutorialController::Destroyed() { StageController::SpecialInAction = false; }

// ---- Lessons

Routine TutorialController::Teach() {
    source_bgm->PlayBGM(bgm_tutorial);
    // Pausing at once without a fade, then resuming over 2.8 seconds, lets the music rise from
    // silence.
    source_bgm->PauseBGM(true, 0);
    source_bgm->PauseBGM(false, MUSIC_FADE);
    co_await GUIState::FadeTo(*spr_fadeObj, 0, 1 / SCREEN_FADE);  // one can skip meanwhile
    co_await WaitSeconds{f_timeToStart};
    txt_text->Host().Parent()->SetActive(true);
    // The table sets the order of the lessons. The specials stay out of it because the loop clears
    // the caption after each lesson.
    const std::pair<bool, const Lesson*> lessons[] = {
        {b_showNormals, &list_normals}, {b_showCombos, &list_combos}, {b_showRun, &list_run},
        {b_showBlitz, &list_blitz},     {b_showJump, &list_jump},     {b_showGrab, &list_grab}};
    for (auto [isShown, lesson] : lessons) {
        if (!isShown) continue;
        co_await TutorialSubSteps(*lesson);
        txt_text->text.clear();
    }
    if (b_showSpecials) co_await TutorialSubSteps(list_specials);  // its last words stay
    FinishTutorial();
}

Routine TutorialController::TutorialSubSteps(const Lesson& steps) {
    for (const Ref<TutorialAction>& step : steps) {
        if (!step || step->GetIgnoreAction()) continue;
        // A dialog gets its speaker, caption and translated text just before it runs; other steps
        // carry all they need.
        if (auto* dialog = dynamic_cast<TutorialDialog*>(step.Get()))
            dialog->MakeSetup(sprAnim_char.Get(), txt_text.Get(), f_textTime,
                              LocalizationTool::GetText(dialog->GetStringID()));
        if (step->go_command) step->go_command->SetActive(true);
        co_await step->Action();
        if (step->go_command) step->go_command->SetActive(false);
    }
    // Even a lesson whose steps are all empty or ignored takes one frame.
    co_await NextFrame{};
}

void TutorialController::FinishTutorial() {
    if (b_finish) return;
    b_finish = true;
    // Must come before Leave is started, or it would stop that routine too. It also ends a lesson
    // under way and a super still waiting for the music to fade.
    StopRoutines();
    StartRoutine(Leave());
}

// From as dark as it is: the viewer may leave while it still fades in.
Routine TutorialController::Leave() {
    source_bgm->StopBGM(MUSIC_FADE);
    co_await GUIState::FadeTo(*spr_fadeObj, 1, 1 / SCREEN_FADE);
    Scenes::Load(NextScene);
}

// ---- Supers

void TutorialController::MakeSpecial(NormalPlayerController&, int level) {
    if (!b_finish) StartRoutine(ShowSpecial(level));
}

Routine TutorialController::ShowSpecial(int level) {
    source_bgm->PauseBGM(true, MUSIC_FADE_FOR_SUPER, *this);
    co_await WaitSeconds{MUSIC_FADE_FOR_SUPER};
    // Set only after the wait: with a level set earlier, Frame could take the special's idle clip
    // for a finished super.
    i_specialLevel = level;
    // Level 1 takes the first clip, level 2 and above the second. If the clip can't be played, the
    // super ends here, so that the fighter is released and the hit still lands.
    if (!sprAnim_special->Play(level < 2 ? str_special1 : str_special2)) {
        SpecialFinish();
        co_return;
    }
    pictures_ = &ShowSuperPictures(anim_specialAnimator, Host(), *controller_player, float(level));
    source_sfx->PlayOnce(level < 2 ? sfx_special1 : sfx_special2, VolumeSFX());
    StageController::SpecialInAction = true;
}

void TutorialController::SpecialFinish() {
    StageController::SpecialInAction = false;
    sprAnim_special->Play("Void");
    if (pictures_) World::Destroy(*pictures_);
    controller_player->specials.FinishFakeSpecial();
    // While the scene is being left the music stays as it is, since Leave is already stopping it.
    if (!b_finish) source_bgm->PauseBGM(false, MUSIC_FADE_FOR_SUPER, *this);
    controller_enemy->ReceiveHit(
        nullptr, nullptr, controller_player.Get(), i_specialLevel < 2 ? attack_special1 : attack_special2,
        controller_player->v2_groundReference, /*forceHitSuccess=*/true, /*blockRPC=*/true);
    // Cleared last, because the choice of the attack above still reads it: level 1 gives
    // attack_special1, level 2 attack_special2.
    i_specialLevel = 0;
}
