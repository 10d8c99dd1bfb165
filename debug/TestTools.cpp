#include "debug/TestTools.h"

#include "core/input/PlayerInput.h"
#include "engine/input/Input.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"

DESCRIBE(Life, Component, FIELDS(controller_target, txt_life, str_pre), METHODS())
DESCRIBE(InitTest, Component, FIELDS(controllers, lifes, i_playerIds, str_scene), METHODS())
DESCRIBE(ForceDamage, Component,
         FIELDS(attackInfo_attack, controller_attacker, controller_receiver, b_attack), METHODS())
DESCRIBE(ExecuteActions, Component,
         FIELDS(playerController, actions, makeActions, combo1Level, combo2Level, blitz1Level, blitz2Level),
         METHODS())
DESCRIBE_RECORD(ExecuteActionStruct, action)
DESCRIBE(InputTest, Component, FIELDS(), METHODS())
DESCRIBE(FrameEater, Component, FIELDS(steps, fps), METHODS())
DESCRIBE(MemoryAnalyser, DontDestroyObject, FIELDS(), METHODS())
DESCRIBE(MonkeyTester, DontDestroyObject, FIELDS(), METHODS())
DESCRIBE(DrawCollider, Component, FIELDS(collider_collider, color_color), METHODS())
DESCRIBE(UITest, Component, FIELDS(timeLeft, bora), METHODS())
DESCRIBE(GenericConsoleSceneRestart, Component, FIELDS(str_scene), METHODS())
DESCRIBE(ControllerViewer, Component, FIELDS(buttons, axes), METHODS(NextController, PreviousController))
DESCRIBE(DestroyObjects, Component, FIELDS(list_destroy), METHODS())
DESCRIBE(FollowPosition, Component, FIELDS(target, followX, followY), METHODS())

void Life::Frame() {
    if (controller_target && txt_life)
        txt_life->text = str_pre + Log::Number(controller_target->f_currentLife);
}

void InitTest::Started() {
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    for (size_t i = 0; i < controllers.size() && i < i_playerIds.size(); ++i) {
        if (!controllers[i]) continue;
        if (i < lifes.size() && lifes[i]) lifes[i]->controller_target = controllers[i];
        const size_t device = size_t(i_playerIds[i]);
        if (device >= devices.size()) continue;
        controllers[i]->input_playerInput->SetOriginalUserInput(devices[device]);
        if (i == 0) devices[device]->AssociateWithPlayer(0);
    }
}

void InitTest::Frame() {
    PlatformInput device = PlatformEnvironment::GetPlayerInput(0);
    if (str_scene.empty() || !device || !device->StartPress()) return;
    for (const PlatformInput& connected : PlatformEnvironment::GetConnectedControllerList())
        connected->AssociateWithPlayer(-1);
    Scenes::Load(str_scene);
}

void ForceDamage::Frame() {
    if (!b_attack) return;
    b_attack = false;
    if (!controller_receiver) return;
    controller_receiver->ReceiveHit(nullptr, nullptr, controller_attacker.Get(), attackInfo_attack, {},
                                    /*forceHitSuccess=*/true,
                                    /*blockRPC=*/false);
}

void ExecuteActions::Frame() {
    const bool begins = makeActions && playerController;
    makeActions = false;
    if (begins) {
        FighterAttacks& attacks = playerController->attacks;
        attacks.ComboLevelUp(/*punchFinisher=*/0, combo1Level);
        attacks.ComboLevelUp(/*punchFinisher=*/1, combo2Level);
        attacks.BlitzPunchLevelUp(blitz1Level);
        attacks.BlitzKickLevelUp(blitz2Level);
        for (const ActionStruct& action : actions) playerController->AddActionForExecution(action);
        playerController->b_executeActions = b_checkAction = true;
        b_actionComplete = false;
    }
    if (b_checkAction && playerController && playerController->list_actionsForExecution.empty())
        b_actionComplete = true;
}

Ref<UITest> UITest::instance;

void UITest::Started() {
    StageController::OnTimeUp.Add(*this, [] { Log::Info("time is up"); });
}

void UITest::Frame() {
    const StageController* stage = StageController::Instance.Get();
    if (!stage) return;
    const bool isLit = std::abs(std::fmod(Clock::Time() * 4, 2.0) - 1) <= 0.5;  // a quarter of a second each
    if (timeLeft) timeLeft->text = std::to_string(stage->GetTimeLeft());
    if (bora) bora->SetActive(stage->IsBoraOn() && isLit);
}

void InputTest::Started() {
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    if (devices.empty()) return;
    devices.front()->AssociateWithPlayer(0);
    devices.front()->SetKeyBinding(INPUT_TYPE::START, '1');
}

void DrawCollider::AfterFrame() {
    if (!collider_collider) return;
    const TriggerBox& box = *collider_collider;
    if (!paint_) paint_ = &World::Create("Paint", &box.Host()).Add<ColorBox>();
    paint_->Host().SetLocalPosition(box.centre);
    paint_->Host().SetRotation(box.angle);
    paint_->size = box.size;
    paint_->color = color_color;
}

void GenericConsoleSceneRestart::Frame() {
    const auto& devices = PlatformEnvironment::GetConnectedControllerList();
    if (!str_scene.empty() && !devices.empty() && devices.front()->StartPress()) Scenes::Load(str_scene);
}

void ControllerViewer::Choose(int index) {
    m_curCtrlIdx = std::clamp(index, 0, std::max(0, int(Input::JoystickNames().size()) - 1));
}

void ControllerViewer::Frame() {
    const auto& names = Input::JoystickNames();
    if (!buttons || !axes) return;
    axes->text.clear();
    buttons->text = names.empty() ? "No controllers are connected." : names[size_t(m_curCtrlIdx)];
    if (names.empty()) return;
    int joystick = m_curCtrlIdx + 1;
    for (int i = 0; i < Keys::BUTTONS; ++i) {
        int key = Keys::OfJoystick(joystick, i);
        auto flag = [](bool on) { return on ? " True" : " False"; };
        buttons->text += "\nButton " + std::to_string(i + 1) + flag(Input::WentDown(key)) +
                         flag(Input::IsHeld(key)) + flag(Input::WentUp(key));
        axes->text +=
            "\nAxis " + std::to_string(i + 1) + " " + Log::Number(Input::Axis(Input::AxisName(joystick, i)));
    }
}

void DestroyObjects::Started() {
    for (const Ref<SceneObject>& object : list_destroy)
        if (object) World::Destroy(*object);
}

void FollowPosition::AfterFrame() {
    constexpr float BEHIND = 200;
    if (!target) return;
    Vector3 here = Position(), there = target->Position();
    SetPosition({followX ? there.x - BEHIND : here.x, followY ? there.y : here.y, here.z});
}
