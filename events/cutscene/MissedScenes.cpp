#include "events/cutscene/MissedScenes.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "events/cutscene/ActionList.h"
#include "events/cutscene/ActionListManager.h"
#include "events/staging/CameraTakeover.h"
#include "events/staging/Players.h"
#include "events/staging/Walk.h"
#include "events/triggers/PlaceTrigger.h"
#include "gui/StageGUI.h"
#include "network/NetworkEventManager.h"
#include "stage/StageController.h"
#include "stage/camera/CameraController.h"
#include "stage/waves/Wave.h"

DESCRIBE(MissedScenes, Component, FIELDS(), METHODS())

static constexpr float SOON = 1;  // seconds

static bool IsOpening(const ActionList& list) {
    const SceneObject* opening = StageGUI::Current ? StageGUI::Current->firstLevelEvent.Get() : nullptr;
    for (const SceneObject* each = &list.Host(); each; each = each->Parent())
        if (each == opening) return true;
    return false;
}

void MissedScenes::Started() {
    for (ActionList* list : World::FindAll<ActionList>(/*alsoInactive=*/true))
        if (list->IsShared() && !IsOpening(*list)) shared_.push_back(list);
}

static bool HasBegun(const Ref<ActionList>& list) { return list && list->TimesBegun() > 0; }

// Nobody is taken out of another scene or a lift, or away from a boss.
static bool IsFree(const StageController& stage) {
    const ActionListManager* scenes = ActionListManager::Existing();
    const bool isInScene = scenes && scenes->IsGameplayBlocked() && scenes->IsActionRunning();
    const bool fightsBoss = stage.wave_currentWave && stage.wave_currentWave->enum_type == WAVE_TYPE::BOSS;
    return StageGUI::IsStagePlayed() && !StageGUI::Current->IsGameOver() &&
           !StageController::IsWorldStill() && !isInScene && !fightsBoss &&
           !CameraController::Main()->b_ignoreAnyProcessing;
}

static PlaceTrigger* FindTrigger(const ActionList& scene) {
    for (PlaceTrigger* trigger : World::FindAll<PlaceTrigger>())
        if (trigger->Receiver() == &scene.Host()) return trigger;
    return nullptr;
}

void MissedScenes::Frame() {
    const NetworkEventManager* machines = NetworkEventManager::IfOnline();
    const auto* awaited = machines ? machines->AwaitedScene() : nullptr;
    StageController* stage = StageController::Instance.Get();
    if (!awaited || !stage || !CameraController::Main()) {
        awaitedFor_ = freeFor_ = 0;
        isBrought_ = false;
        return;
    }
    awaitedFor_ += Clock::RealDelta();
    freeFor_ = IsFree(*stage) ? freeFor_ + Clock::RealDelta() : 0;
    if (freeFor_ >= SOON) ComeTo(*awaited, *stage);
}

void MissedScenes::ComeTo(const NetworkEventManager::SceneInWait& awaited, StageController& stage) {
    constexpr float PATIENCE = 10;                      // seconds
    constexpr float THERE = 1, NEAR = 100, FAR = 1300;  // units
    const auto found = std::ranges::find_if(
        shared_, [&](const Ref<ActionList>& list) { return list && list->Path() == awaited.path; });
    if (found == shared_.end()) return;
    ActionList& scene = **found;
    if (scene.TimesBegun() >= awaited.turn) return LetPass();

    // What begins it may lie at the very edge.
    const float x = CameraController::Main()->KeepInLimits(awaited.pictureX + THERE);
    const float way = std::abs(x - CameraController::Main()->Position().x);
    const bool mayCome = way < FAR || !Rooms::IsMaster();
    if (!mayCome || !std::all_of(shared_.begin(), found, HasBegun)) return;

    // Fighters and camera stand a little differently on each machine: it may be just out of reach.
    const bool isNear = way < NEAR && !stage.wave_currentWave && !GameState::IsInEvent;
    const bool mayMove = way > THERE && !isBrought_;
    PlaceTrigger* trigger = FindTrigger(scene);
    if (awaitedFor_ < PATIENCE && !(isNear && (mayMove || trigger))) return;

    Log::Info("The other machine waits in " + awaited.path);
    freeFor_ = 0;  // each of these may lead to the scene by itself
    if (stage.wave_currentWave) {
        stage.EndFight();
    } else if (mayMove) {
        isBrought_ = true;
        StartRoutine(way < NEAR ? ScrollPicture(x) : BringPicture(x));
    } else if (trigger) {
        trigger->ComeToMeet();
    } else {
        scene.Interact();
    }
}

// It is over here.
void MissedScenes::LetPass() {
    NetworkEventManager& machines = *NetworkEventManager::GetInstance();
    machines.StartRoutine(machines.Sync(/*hasOwnSign=*/true));
}

Routine MissedScenes::ScrollPicture(float x) {
    CameraTakeover camera;
    co_await camera.ScrollTo(x);
}

// With all that is in it. The waves on the way count as beaten.
Routine MissedScenes::BringPicture(float x) {
    for (Wave* wave : World::FindAll<Wave>())
        if (wave->b_authorizeTest && wave->go_rangeLeft && wave->go_rangeLeft->Position().x <= x)
            wave->FinishWave();
    const float before = CameraController::Main()->Position().x;
    {
        CameraTakeover camera;
        camera.MoveTo({x, camera.Place().y, camera.Place().z});
        co_await NextFrame{};
    }
    const StageController* stage = StageController::Instance.Get();
    for (NormalPlayerController* fighter : PlayersInGame()) {
        const Vector2 place = fighter->v2_groundReference;
        if (stage && !stage->CameraBasedWalkableRegion.CheckPointInsideObject(place))
            PlaceFighter(*fighter, stage->Respawn(place + Vector2{x - before, 0}));
    }
}
