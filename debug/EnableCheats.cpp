/*
 * Starts a stage at a chosen place, in steps spread over several frames. Created publishes the
 * switch and Started does the preparation: it removes the usual first event, sets the wave
 * threshold, places the camera and turns objects on or off. Frame then waits until the stage is
 * being played, puts the local fighters in place once and starts a routine. A second later that
 * routine frees the camera and sets off the replacement event. The switch and the wave threshold
 * are static, so Destroyed resets both.
 */
#include "debug/EnableCheats.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "events/cutscene/ActionList.h"
#include "events/triggers/VisibleInFrustum.h"
#include "gui/InGameGUI.h"
#include "gui/menu/GUIState.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/session/GameSession.h"
#include "stage/waves/Wave.h"

DESCRIBE(EnableCheats, Component,
         FIELDS(m_overrideFirstEvent, EventObject, StartCutsceneAtAction, CameraPosition,
                OverrideCameraLeftLimits, OverrideCameraRightLimits, PlayerOneSpawnPosition,
                PlayerTwoSpawnPosition, StartWithDisabledPlayers, DeactivateOnStart, ActivateOnStart,
                _IgnoreWavesUntilThisID),
         METHODS())

bool EnableCheats::OverrideFirstEvent = false;

void EnableCheats::Created() {
    // Copied to the static flag because Frame clears the member once its work is done, while the
    // flag has to hold until Destroyed.
    OverrideFirstEvent = m_overrideFirstEvent;
    Wave::IgnoreWavesWithIDLessThan = -1;
}

void EnableCheats::Destroyed() {  // the next stage starts as usual
    OverrideFirstEvent = false;
    Wave::IgnoreWavesWithIDLessThan = -1;
}

// The fighters that are played on this machine.
static std::vector<NormalPlayerController*> LocalFighters() {
    // Stays empty without a session, so callers can loop over the result unchecked. Seats played
    // elsewhere or still without a fighter are left out.
    std::vector<NormalPlayerController*> fighters;
    if (GameSession::Instance)
        for (auto& seat : GameSession::Instance->m_players)
            if (seat->PlaysHere() && seat->m_playerController)
                fighters.push_back(seat->m_playerController.Get());
    return fighters;
}

// What is woken by hand must not wake once more when it comes on the screen.
static VisibleInFrustum* DisarmTrigger(SceneObject& object) {
    auto* trigger = object.Get<VisibleInFrustum>();
    if (!trigger) return nullptr;
    trigger->StopRoutines();
    trigger->SetEnabled(false);
    // The disabled trigger is still returned, so that Activate can read its settings.
    return trigger;
}

static void Activate(SceneObject& object) {
    object.SetActive(true);
    const VisibleInFrustum* trigger = DisarmTrigger(object);
    // Interact is sent only to an object that has a trigger whose TurnOnReceiver is off; for the
    // rest, being made active is all that happens.
    if (trigger && !trigger->TurnOnReceiver) object.Send("Interact");
}

void EnableCheats::Started() {
    if (!OverrideFirstEvent) return;
    if (StageGUI::Current) StageGUI::Current->firstLevelEvent = nullptr;
    Wave::IgnoreWavesWithIDLessThan = _IgnoreWavesUntilThisID;
    GUIState::SetAllInputBlocked(false);
    if (EventObject) Log::Info("[StageController] Overriding start event with event: " + EventObject->Name());
    PlaceCamera();
    for (const Ref<SceneObject>& object : DeactivateOnStart)
        if (object) object->SetActive(false);
    for (const Ref<SceneObject>& object : ActivateOnStart)
        if (object) Activate(*object);
    if (!StartWithDisabledPlayers) return;
    for (NormalPlayerController* fighter : LocalFighters())
        fighter->movement.b_limitPlayerInScreenBounds = fighter->movement.b_limitPlayerInGamePlayLane = false;
}

// Stops both the camera and its target before moving them, or their own processing could move them
// again; FollowPlayersAgain lets them go. The target stands half a camera width further right:
// with x = 10 and a half size of 4 it goes to 14. Height becomes 0, and each keeps its own depth.
void EnableCheats::PlaceCamera() {
    auto* camera = CameraController::Main();
    auto* target = World::FindFirst<CameraTargetController>();
    if (!camera || !target) return;
    target->PauseProcessing(true);
    camera->b_ignoreAnyProcessing = true;
    camera->SetPosition({CameraPosition.x, 0, camera->Position().z});
    target->SetPosition({CameraPosition.x + target->HalfCameraSize(), 0, target->Position().z});
    // 0 means no override, so a limit of exactly 0 cannot be asked for here.
    if (OverrideCameraLeftLimits) camera->f_limitLeft = float(OverrideCameraLeftLimits);
    if (OverrideCameraRightLimits) camera->f_limitRight = float(OverrideCameraRightLimits);
}

void EnableCheats::Frame() {
    // Goes on once only: gameStarted is set at the end, and until the stage is played each frame
    // returns here.
    if (!m_overrideFirstEvent || gameStarted || !InGameGUI::IsStagePlayed()) return;
    if (auto* own = Get<Cutscene>(); own && own->IsEnabled()) own->Interact();
    StartRoutine(FollowPlayersAgain());
    PlacePlayers();
    gameStarted = true;
    m_overrideFirstEvent = false;
}

void EnableCheats::PlacePlayers() {
    for (NormalPlayerController* fighter : LocalFighters()) {
        fighter->input_playerInput->InputLocked(false);
        // Index 0 takes the first place and any other index the second. With no place set, the
        // fighter stays where it is, but its input is unlocked all the same.
        const Ref<SceneObject>& place =
            fighter->i_myPlayerIndex == 0 ? PlayerOneSpawnPosition : PlayerTwoSpawnPosition;
        if (place)
            fighter->ResetPlayer(place->Position(), /*invincibility=*/0, /*stopUpdateProcessor=*/false,
                                 /*distance=*/0, /*blockRpc=*/false);
    }
}

Routine EnableCheats::FollowPlayersAgain() {
    co_await WaitSeconds{1};
    // Camera and target are looked up again after the wait, since either may be gone by then.
    if (auto* target = World::FindFirst<CameraTargetController>()) target->PauseProcessing(false);
    if (auto* camera = CameraController::Main()) camera->b_ignoreAnyProcessing = false;
    if (!EventObject) co_return;
    EventObject->SetActive(true);
    DisarmTrigger(*EventObject);
    // A cutscene can begin at a chosen action; anything else just gets the message.
    if (auto* cutscene = EventObject->Get<Cutscene>())
        cutscene->InteractAt(StartCutsceneAtAction);
    else
        EventObject->Send("Interact");
}
