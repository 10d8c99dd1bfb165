// Small helpers for scenes in which developers try things.
#pragma once

#include "core/attack/ActionStruct.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/object/SceneCalls.h"
#include "engine/contact/TriggerBox.h"
#include "engine/object/SceneLink.h"
#include "engine/sprite/ColorBox.h"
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
    SceneLink str_scene;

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

struct ExecuteActionStruct {
    ActionStruct action;
};
DESCRIBED_RECORD(ExecuteActionStruct)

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
    static Ref<UITest> instance;

    Ref<TextMesh> timeLeft;
    Ref<SceneObject> bora;

    void Created() override { instance = this; }
    void Started() override;
    void Frame() override;
    DESCRIBED
};

// Makes the first device player one's, with the key 1 for START.
class InputTest : public Component {
public:
    void Started() override;
    DESCRIBED
};

// Holds the figures of a trial with slow frames; it slows nothing itself.
class FrameEater : public Component {
public:
    enum class FPS { FPS_10, FPS_20, FPS_30, OTHER };
    int steps = 9'000'000;
    FPS fps = FPS::FPS_10;
    DESCRIBED
};
NAMED_VALUES(FrameEater::FPS, FPS_10, FPS_20, FPS_30, OTHER)

// Their objects are for trials only, and leave at once.
class MemoryAnalyser : public DontDestroyObject {
public:
    DESCRIBED
};

class MonkeyTester : public DontDestroyObject {
public:
    DESCRIBED
};

// Paints a trigger box.
class DrawCollider : public Component {
public:
    Ref<TriggerBox> collider_collider;
    Color color_color;

    void AfterFrame() override;
    DESCRIBED

private:
    Ref<ColorBox> paint_;
};

class GenericConsoleSceneRestart : public Component {
public:
    SceneLink str_scene;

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
