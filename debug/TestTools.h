// Small helpers for scenes in which developers try things.
#pragma once

#include "core/attack/ActionStruct.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/sprite/TextMesh.h"

// The life of a fighter as a text.
class Life : public Component {
public:
    Ref<PlayerController> controller_target;
    Ref<TextMesh> txt_life;
    std::string str_pre;

    void Frame() override;
    DESCRIBED
};

// Hands the connected devices to the fighters of a scene; START goes to another scene.
class InitTest : public Component {
public:
    std::vector<Ref<NormalPlayerController>> controllers;
    std::vector<Ref<Life>> lifes;              // one for each fighter
    std::vector<int> i_playerIds{0, 1, 1, 3};  // the device of each
    std::string str_scene;

    void Started() override;
    void Frame() override;
    DESCRIBED
};

// Hits a fighter whenever b_attack is set.
class ForceDamage : public Component {
public:
    std::shared_ptr<AttackInfo> attackInfo_attack;
    Ref<PlayerController> controller_attacker, controller_receiver;
    bool b_attack = false;

    void Frame() override;
    DESCRIBED
};

// Lets a fighter carry out a list of actions; the shop shows its moves this way.
class ExecuteActions : public Component {
public:
    Ref<NormalPlayerController> playerController;
    std::vector<ActionStruct> actions;
    bool makeActions = false;
    int combo1Level = 0, combo2Level = 0, blitz1Level = 0, blitz2Level = 0;

    bool GetActionCompleted() const { return b_actionComplete; }

    void Frame() override;
    DESCRIBED

private:
    bool b_actionComplete = false, b_checkAction = false;
};

// The stage's clock, and the sign that the way is free.
class UITest : public Component {
public:
    Ref<TextMesh> timeLeft;
    Ref<SceneObject> bora;

    void Started() override;
    void Frame() override;
    DESCRIBED
};

class GenericConsoleSceneRestart : public Component {
public:
    std::string str_scene;

    void Frame() override;
    DESCRIBED
};

// Buttons and axes of a pad, as they come.
class ControllerViewer : public Component {
public:
    Ref<TextMesh> buttons, axes;

    void NextController() { Choose(m_curCtrlIdx + 1); }
    void PreviousController() { Choose(m_curCtrlIdx - 1); }

    void Frame() override;
    DESCRIBED

private:
    void Choose(int index);
    int m_curCtrlIdx = 0;
};

// Takes things away when the scene starts.
class DestroyObjects : public Component {
public:
    std::vector<Ref<SceneObject>> list_destroy;

    void Started() override;
    DESCRIBED
};

class FollowPosition : public Component {
public:
    Ref<SceneObject> target;
    bool followX = false, followY = false;

    void AfterFrame() override;
    DESCRIBED
};
