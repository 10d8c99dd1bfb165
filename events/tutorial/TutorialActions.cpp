#include "events/tutorial/TutorialActions.h"

#include "core/input/PlayerInput.h"
#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "events/staging/Walk.h"
#include "gui/widgets/KeyLabel.h"
#include "gui/widgets/TypeOut.h"
#include "platform/touch/TouchJoystickInput.h"

DESCRIBE(TutorialAction, Component, FIELDS(b_startAction, b_ignoreAction, f_finishActionDelay, go_command),
         METHODS())
DESCRIBE(TutorialChangeHud, TutorialAction,
         FIELDS(go_top, go_lower, go_dialogBox, go_commandCheck, b_goToLower), METHODS())
DESCRIBE(TutorialDialog, TutorialAction, FIELDS(str_textId, str_touchTextId, str_charStill, str_charAnim),
         METHODS())
DESCRIBE(TutorialExecuteAction, TutorialAction,
         FIELDS(controller_player, list_actions, i_combo1Level, i_combo2Level, i_blitz1Level, i_blitz2Level),
         METHODS())
DESCRIBE_RECORD(MovePlayerStruct, go_target, b_run, b_finishSide, b_pickUp)
DESCRIBE(TutorialMovePlayer, TutorialAction,
         FIELDS(controller_player, list_targets, b_checkPlayerState, enum_stateStop), METHODS())

Routine TutorialAction::Action() {
    b_actionCompleted = false;
    b_inAction = true;
    co_await Perform();
    b_actionCompleted = true;
    b_inAction = false;
}

void TutorialAction::Frame() {
    if (!b_startAction || b_inAction || b_actionCompleted) return;
    b_startAction = false;
    StartRoutine(Action());
}

Routine TutorialChangeHud::Perform() {
    if (!go_dialogBox) co_return;
    go_dialogBox->SetParent(b_goToLower ? go_lower.Get() : go_top.Get());
    go_dialogBox->SetLocalPosition({});
    if (go_commandCheck) go_commandCheck->SetActive(!b_goToLower);
    co_await WaitSeconds{f_finishActionDelay};
}

// ---- Talking

LocalizedTextID TutorialDialog::GetStringID() const {
    const bool byFingers = TouchJoystickInput::instance() && DeviceInUse() == TouchJoystickInput::instance();
    const std::string& name = byFingers && !str_touchTextId.empty() ? str_touchTextId : str_textId;
    const std::optional<LocalizedTextID> id = FindTextID(name);
    if (!id) Log::Error(Host().Name() + ": there is no text \"" + name + "\"");
    return id.value_or(NO_TEXT);
}

void TutorialDialog::MakeSetup(SpriteAnimator* character, TextMesh* caption, float letterTime,
                               std::string text) {
    sprAnim_char = character;
    txt_text = caption;
    f_textTime = letterTime;
    str_text = std::move(text);
}

Routine TutorialDialog::Perform() {
    if (!txt_text || !sprAnim_char) co_return;
    sprAnim_char->Play(str_charAnim);
    co_await TypeOut(*txt_text, str_text, f_textTime);
    sprAnim_char->Play(str_charStill);
    co_await WaitSeconds{f_finishActionDelay};
}

// ---- Striking

bool TutorialExecuteAction::IsBusy() const {
    using enum PLAYER_STATE;
    const NormalPlayerController& fighter = *controller_player;
    return !fighter.list_actionsForExecution.empty() || fighter.b_attackInAction ||
           fighter.IsIn(FAKE_SPECIAL_START, FAKE_SPECIAL_ACTION, FAKE_SPECIAL_END);
}

Routine TutorialExecuteAction::Perform() {
    if (!controller_player) co_return;
    NormalPlayerController& fighter = *controller_player;
    fighter.attacks.ComboLevelUp(/*punchFinisher=*/1, i_combo1Level);
    fighter.attacks.ComboLevelUp(/*punchFinisher=*/0, i_combo2Level);
    fighter.attacks.BlitzPunchLevelUp(i_blitz1Level);
    fighter.attacks.BlitzKickLevelUp(i_blitz2Level);
    fighter.b_executeActions = true;
    for (const ActionStruct& action : list_actions) {
        // A full queue would drop its oldest.
        while (int(fighter.list_actionsForExecution.size()) >= fighter.i_maxActionsCache)
            co_await NextFrame{};
        fighter.AddActionForExecution(action);
    }
    while (IsBusy()) co_await NextFrame{};
    if (f_finishActionDelay > 0) co_await WaitSeconds{f_finishActionDelay};
}

// ---- Walking

Routine TutorialMovePlayer::Perform() {
    if (!controller_player) co_return;
    while (!list_targets.empty() && !HasToStop()) {
        const MovePlayerStruct point = list_targets.front();
        list_targets.erase(list_targets.begin());
        if (point.go_target) co_await WalkTo(point);
    }
    if (f_finishActionDelay > 0) co_await WaitSeconds{f_finishActionDelay};
}

Routine TutorialMovePlayer::WalkTo(MovePlayerStruct point) {
    const Vector2 v2_targetPosi = point.go_target->Position();
    {
        Routine walk = Walk(controller_player, v2_targetPosi, {.allowedOffset = 4, .run = point.b_run});
        while (!HasToStop() && !walk.Step(RoutinePhase::Frame)) co_await NextFrame{};
    }
    PlaceFighter(*controller_player, v2_targetPosi);
    controller_player->ForceOrientation(point.b_finishSide);
    if (point.b_pickUp) co_await PickUp();
}

Routine TutorialMovePlayer::PickUp() {
    using enum PLAYER_STATE;
    controller_player->input_playerInput->EnableAnimationInput(true);
    controller_player->input_playerInput->GetAnimateUserInput().PunchPressed(true);
    co_await NextFrame{};
    StopScriptedInput(*controller_player);
    while (controller_player->IsIn(GET_ITEM, GET_ITEM_RETURN)) co_await NextFrame{};
}
