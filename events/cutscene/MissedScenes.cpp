/*
 * Brings this machine to a shared scene in which the other one already waits. Started gathers the
 * shared lists; Frame measures how long a scene has been awaited and how long the players have
 * been free, and then calls ComeTo. That takes one measure at a time: it ends the fight, moves the
 * picture, sets off the trigger or starts the scene itself. After each measure the players must be
 * free for another second before the next. A scene that has already had its turn here is let pass
 * instead.
 */
#include "events/cutscene/MissedScenes.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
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

static constexpr float SOON = 1;   // seconds
static constexpr float THERE = 1;  // unit

// Without a current opening nothing matches, since the loop ends before it compares a null.
static bool IsOpening(const ActionList& list) {
    const SceneObject* opening = StageGUI::Current ? StageGUI::Current->firstLevelEvent.Get() : nullptr;
    for (const SceneObject* each = &list.Host(); each; each = each->Parent())
        if (each == opening) return true;
    return false;
}

void MissedScenes::Started() {
    // Inactive lists count too, as they may be switched on later. The order found here is the one
    // ComeTo takes the scenes to follow.
    for (ActionList* list : World::FindAll<ActionList>(/*alsoInactive=*/true))
        if (list->IsShared() && !IsOpening(*list)) shared_.push_back(list);
}

static bool HasBegun(const Ref<ActionList>& list) { return list && list->TimesBegun() > 0; }

// Nobody is taken out of another scene or a lift, or away from a boss.
static bool IsFree(const StageController& stage) {
    const ActionListManager* scenes = ActionListManager::Existing();
    // Both are needed: a list that blocks the gameplay but is in a step that lets the players play
    // doesn't count as a scene.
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

// That would begin on the way to this place.
static std::vector<Wave*> WavesBefore(float x) {
    std::vector<Wave*> waves = World::FindAll<Wave>();
    std::erase_if(waves, [&](const Wave* wave) {
        // Only waves that may still begin are kept, and of these only such as have a left edge
        // before x.
        const bool isToCome = wave->b_authorizeTest && !wave->b_waveStarted && !wave->b_waveEnded;
        return !isToCome || !wave->go_rangeLeft || wave->go_rangeLeft->Position().x >= x;
    });
    return waves;
}

void MissedScenes::Frame() {
    const NetworkEventManager* machines = NetworkEventManager::IfOnline();
    const auto* awaited = machines ? machines->AwaitedScene() : nullptr;
    StageController* stage = StageController::Instance.Get();
    // The times and flags belong to a single wait, so they start afresh when it is over.
    if (!awaited || !stage || !CameraController::Main()) {
        awaitedFor_ = freeFor_ = 0;
        isBrought_ = hasEndedFight_ = false;
        return;
    }
    awaitedFor_ += Clock::RealDelta();
    // One frame that isn't free sets this back to 0, while awaitedFor_ runs on.
    freeFor_ = IsFree(*stage) ? freeFor_ + Clock::RealDelta() : 0;
    if (freeFor_ >= SOON) ComeTo(*awaited, *stage);
}

void MissedScenes::ComeTo(const NetworkEventManager::SceneInWait& awaited, StageController& stage) {
    constexpr float PATIENCE = 10;  // seconds
    constexpr float NEAR = 100;     // units
    const auto found = std::ranges::find_if(
        shared_, [&](const Ref<ActionList>& list) { return list && list->Path() == awaited.path; });
    if (found == shared_.end()) return;
    ActionList& scene = **found;
    // If the other waits in turn 2 and the scene has begun twice here, there is nothing to catch
    // up with; begun once, it is still to come.
    if (scene.TimesBegun() >= awaited.turn) return LetPass();

    // Each shared scene before this one must have begun and none after it, so that no scene is
    // jumped over.
    const bool isNext = std::all_of(shared_.begin(), found, HasBegun) &&
                        std::none_of(std::next(found), shared_.end(), HasBegun);
    PlaceTrigger* trigger = FindTrigger(scene);
    const float place = trigger ? dynamic_cast<Component&>(*trigger).Position().x : scene.Position().x;
    auto isBeaten = [&](const Wave* wave) { return wave->i_id <= stage.i_lastBeatenWave; };
    // Nor may a wave still to come on the way be one that isn't beaten yet.
    if (!isNext || !std::ranges::all_of(WavesBefore(place), isBeaten)) return;

    // What begins it may lie at the very edge.
    const CameraController& camera = *CameraController::Main();
    // PlaceInPicture is a share of the view's width. With a trigger at 1000, a share of 0.5 and a
    // view of 400, the edge is 800 and the camera aims at 801, if its limits allow. The maximum
    // below keeps it from going back, so way is never negative.
    const float edge = place - (trigger ? trigger->PlaceInPicture() * camera.ViewWidth() : 0);
    const float x = std::max(camera.KeepInLimits(edge + THERE), camera.Position().x);
    const float way = x - camera.Position().x;

    // Fighters and camera stand a little differently on each machine: it may be just out of reach.
    const bool isNear = way < NEAR && !stage.wave_currentWave && !GameState::IsInEvent;
    const bool mayMove = way > THERE && !isBrought_;
    // A near place is acted on at once if the picture can move or a trigger is there; otherwise
    // the wait must have lasted 10 seconds.
    if (awaitedFor_ < PATIENCE && !(isNear && (mayMove || trigger))) return;

    // What comes several times does so by itself, once the fight is over.
    if (stage.wave_currentWave ? hasEndedFight_ : scene.TimesBegun() > 0) return;

    Log::Info("The other machine waits in " + awaited.path);
    freeFor_ = 0;  // each of these may lead to the scene by itself
    if (stage.wave_currentWave) {
        hasEndedFight_ = true;
        stage.EndFight();
    } else if (mayMove) {
        // The picture is moved once in a wait. If that doesn't start the scene, the next call goes
        // on to the trigger or the list.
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
    // Runs on the network manager, so it doesn't end with this component.
    machines.StartRoutine(machines.Sync(/*hasOwnSign=*/true));
}

Routine MissedScenes::ScrollPicture(float x) {
    CameraTakeover camera;
    co_await camera.ScrollTo(x);
}

// With all that is in it. The waves on the way are beaten already, on the other machine.
Routine MissedScenes::BringPicture(float x) {
    // Finished before the picture jumps, or they could begin on arrival. Taking THERE off again
    // leads back to the edge.
    for (Wave* wave : WavesBefore(x - THERE)) wave->FinishWave();
    // Read before the move, because the fighters are shifted by the distance between the two
    // places.
    const float before = CameraController::Main()->Position().x;
    {
        CameraTakeover camera;
        camera.MoveTo({x, camera.Place().y, camera.Place().z});
        // One frame passes with the camera in its new place; then the scope ends the takeover,
        // before the fighters are looked at.
        co_await NextFrame{};
    }
    // Fetched after the wait, since the stage may have gone during that frame.
    const StageController* stage = StageController::Instance.Get();
    for (NormalPlayerController* fighter : PlayersInGame()) {
        const Vector2 place = fighter->v2_groundReference;
        // Only fighters left outside the walkable region are moved, by as much as the camera. If
        // it went from 200 to 900, one at 350 is meant for 1050, and Respawn is asked for the
        // place from there.
        if (stage && !stage->CameraBasedWalkableRegion.CheckPointInsideObject(place))
            PlaceFighter(*fighter, stage->Respawn(place + Vector2{x - before, 0}));
    }
}
