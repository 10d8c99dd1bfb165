// The steps that a lesson of the tutorial is made of.
#pragma once

#include "core/fighter/NormalPlayerController.h"
#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"
#include "localization/LocalizedTextID.h"

class TutorialAction : public Component {
public:
    // Content.
    bool b_startAction = false;   // starts by itself
    bool b_ignoreAction = false;  // its lesson passes over it
    float f_finishActionDelay = 0.3f;
    Ref<SceneObject> go_command;  // shown meanwhile

    Routine Action();
    bool GetActionCompleted() const { return b_actionCompleted; }
    bool GetIgnoreAction() const { return b_ignoreAction; }
    void ResetAction() { b_startAction = b_actionCompleted = b_inAction = false; }

    void Frame() override;
    DESCRIBED

private:
    virtual Routine Perform() { co_await NextFrame{}; }

    bool b_actionCompleted = false, b_inAction = false;
};

// Moves the caption's box.
class TutorialChangeHud : public TutorialAction {
public:
    Ref<SceneObject> go_top, go_lower, go_dialogBox;
    Ref<SceneObject> go_commandCheck;  // has the lower place while the box is at the top
    bool b_goToLower = false;
    DESCRIBED

private:
    Routine Perform() override;
};

// A caption, letter by letter, while the trainer talks.
class TutorialDialog : public TutorialAction {
public:
    std::string str_textId;
    std::string str_touchTextId;  // in its place, where one plays with fingers
    std::string str_charStill = "1_Still", str_charAnim = "1_Talk";

    LocalizedTextID GetStringID() const;
    void MakeSetup(SpriteAnimator* character, TextMesh* caption, float letterTime, std::string text);
    DESCRIBED

private:
    Routine Perform() override;

    Ref<SpriteAnimator> sprAnim_char;
    Ref<TextMesh> txt_text;
    float f_textTime = 0;
    std::string str_text;
};

class TutorialExecuteAction : public TutorialAction {
public:
    Ref<NormalPlayerController> controller_player;
    std::vector<ActionStruct> list_actions;
    int i_combo1Level = 0, i_combo2Level = 0;  // of the chains that end in a punch, and in a kick
    int i_blitz1Level = 0, i_blitz2Level = 0;
    DESCRIBED

private:
    Routine Perform() override;
    bool IsBusy() const;
};

struct MovePlayerStruct {
    Ref<SceneObject> go_target;
    bool b_run = false;
    bool b_finishSide = false;  // looks right on arrival
    bool b_pickUp = false;      // takes what lies there
};
DESCRIBED_RECORD(MovePlayerStruct)

class TutorialMovePlayer : public TutorialAction {
public:
    Ref<NormalPlayerController> controller_player;
    std::vector<MovePlayerStruct> list_targets;  // used up on the way
    bool b_checkPlayerState = false;             // the walk ends in this state:
    PLAYER_STATE enum_stateStop = PLAYER_STATE::IDLE;
    DESCRIBED

private:
    Routine Perform() override;
    Routine WalkTo(MovePlayerStruct point);
    Routine PickUp();
    bool HasToStop() const { return b_checkPlayerState && controller_player->IsIn(enum_stateStop); }
};
