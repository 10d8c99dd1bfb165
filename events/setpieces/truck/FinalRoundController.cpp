/*
 * Plays a cutscene after each level of the endless wave and then sets the whole scene back by the
 * stretch it has covered. The stage's level-up leads to StartBetweenWaveEvent, directly or by the
 * master's message; that holds the round and starts WaitCutsceneFinish, which freezes the
 * fighters, rewinds stage and fighters between two waits for the other machines, and lets the
 * round go on. m_wave must be known first, and a request that comes too early is kept in isDue_
 * for Frame.
 */
#include "events/setpieces/truck/FinalRoundController.h"

#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "events/cutscene/ActionList.h"
#include "events/setpieces/loops/MovingObjectsController.h"
#include "events/setpieces/truck/TruckSoundFXVibration.h"
#include "events/staging/CameraTakeover.h"
#include "events/staging/OnlineBarrier.h"
#include "events/staging/Players.h"
#include "events/staging/Walk.h"
#include "gui/InGameGUI_Trovalis.h"
#include "stage/StageController_Trovalis.h"
#include "stage/camera/CameraController.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/waves/EndlessWave.h"

DESCRIBE(FinalRoundController, Component,
         FIELDS(m_stageController, m_inGameGUI, m_ponteLoop, m_cameraTarget, m_cameraController, m_truck,
                m_truckSound, m_truckParticles, m_waveLvlUpCutscene, m_bora, m_cameraStartingPos,
                m_playersStartingPos, m_playersEndPos, m_truckStartingLeftDistance),
         METHODS(Interact, RPCStartBetweenWaveEvent))

void FinalRoundController::CheckContent(Reading& reading) const {
    if (!m_stageController || !m_inGameGUI || !m_ponteLoop || !m_cameraTarget || !m_cameraController ||
        !m_truck || !m_truckSound || !m_waveLvlUpCutscene || !m_bora || !m_cameraStartingPos)
        reading.Mistake("the final round lacks one of its objects");
}

void FinalRoundController::Created() {
    if (GameState::isOnline && !Get<NetView>()) Host().Add<NetView>();
}

void FinalRoundController::Started() {
    m_truckStartingPos = m_truck->Position();
    // With the camera's start at x = 200 and a distance of 50, the truck starts at 150.
    // RewindStage puts it back to this same place.
    m_truckStartingPos.x = m_cameraStartingPos->Position().x - m_truckStartingLeftDistance;
    m_truck->SetPosition(m_truckStartingPos);
    m_stageController->OnWaveStarted.Add<&FinalRoundController::OnWaveStarted>(*this);
    m_stageController->OnWaveLeveledUp.Add<&FinalRoundController::OnWaveLeveledUp>(*this);
    m_ponteLoop->Initialize();
}

void FinalRoundController::Interact() {
    m_truckSound->StartEngine();
    m_truck->Break();
}

void FinalRoundController::OnWaveStarted(EndlessWave* obj) {
    // Only the first wave that starts is noted; the handler takes itself off, so m_wave stays the
    // same from then on.
    m_stageController->OnWaveStarted.Remove<&FinalRoundController::OnWaveStarted>(*this);
    m_wave = obj;
    m_inGameGUI->HideWaveLabel(false);
}

void FinalRoundController::OnWaveLeveledUp(EndlessWave* wave) {
    if (!GameState::isOnline)
        StartBetweenWaveEvent();
    else if (Rooms::IsMaster()) {
        wave->m_wavePaused = true;  // or the next enemies would be there before the news is
        Get<NetView>()->Send(To::AllInOrder, "RPCStartBetweenWaveEvent");
    }
}

// ---- Between two levels

void FinalRoundController::Frame() {
    if (isDue_) StartBetweenWaveEvent();
}

// After a silence of the line it is told together with what lets the round before it begin here.
void FinalRoundController::StartBetweenWaveEvent() {
    constexpr float FAR_AHEAD = 3000;
    // The request waits while no wave is known or the last event still runs, and Frame tries
    // again. It is one flag, so two requests during one event lead to one more event, not two.
    isDue_ = !m_wave || Routines::IsRunning(event_);
    // When the game is over, isDue_ is already false here, so the request is dropped and not tried
    // again.
    if (isDue_ || m_inGameGUI->IsGameOver()) return;
    GameState::IsInEvent = true;
    HoldRound(true);
    m_truck->Break();
    m_bora->SetActive(true);
    m_cameraTarget->SetLimitRight(FAR_AHEAD, /*p_inWave=*/true, /*p_force=*/true);
    event_ = StartRoutine(WaitCutsceneFinish());
}

// Wave, truck and label are held and released together. With IsCheckingTimeout off, the truck
// neither changes its state by time nor flashes its boxes.
void FinalRoundController::HoldRound(bool isHeld) {
    m_wave->m_wavePaused = isHeld;
    m_truck->IsCheckingTimeout = !isHeld;
    m_inGameGUI->HideWaveLabel(isHeld);
}

Routine FinalRoundController::WaitCutsceneFinish() {
    // The cutscene may not have begun right after Interact; without the check for one about to
    // run, the loop could end at once.
    m_waveLvlUpCutscene->Interact();
    while (m_waveLvlUpCutscene->IsAboutToRun() || m_waveLvlUpCutscene->IsRunning()) co_await NextFrame{};
    m_bora->SetActive(false);
    // Until the rewind is done, a death must not make the truck put a fighter ahead of it.
    m_truck->SetActonsForSpawn(false);
    // The places are noted before anything moves, as RewindFighters reckons from them.
    const std::vector<Held> fighters = HoldFighters();
    co_await NextFrame{};
    // No machine rewinds before the others have come this far, and the second wait keeps the round
    // from going on before they have rewound.
    co_await WaitForOtherMachines(/*showsWaiting=*/false);
    {
        // The takeover lasts for this block only, so the camera is given back before the second
        // wait.
        const CameraTakeover camera(m_cameraController.Get(), m_cameraTarget.Get());
        RewindStage();
        RewindFighters(fighters);
        co_await NextFrame{};  // the target notes where it stands now
    }
    co_await WaitForOtherMachines(/*showsWaiting=*/false);

    for (const Held& held : fighters) {
        if (!held.fighter) continue;
        held.fighter->input_playerInput->InputLocked(false, *this);
        held.fighter->ShowWaitingBox2(held.wasWaiting);
    }
    m_truck->SetActonsForSpawn(true);
    HoldRound(false);
    if (!m_inGameGUI->IsGameOver()) ReleasePlayers();
}

std::vector<FinalRoundController::Held> FinalRoundController::HoldFighters() {
    std::vector<Held> fighters;
    for (NormalPlayerController* fighter : PlayersInGame()) {
        // The waiting box is noted before it is switched on below, or a fighter who had none would
        // keep it afterwards.
        fighters.push_back({fighter, fighter->v2_groundReference, fighter->b_waitingBox});
        fighter->input_playerInput->InputLocked(true, *this);
        fighter->movement.b_limitPlayerInScreenBounds = false;
        SetInEvent(*fighter, true);
        if (GameState::isOnline) fighter->ShowWaitingBox2(true);
    }
    return fighters;
}

void FinalRoundController::RewindStage() {
    const Vector2 start = m_cameraStartingPos->Position();
    // This has to be read before the camera is moved below. With the camera at 1240 and its start
    // at 40, the bridge gets 1200 as its speed for one forced step, and then 0 so that it stays
    // put.
    const float moved = m_cameraController->Position().x - start.x;
    m_truck->SetPosition(m_truckStartingPos);
    for (const Ref<ParticleSystem>& particles : m_truckParticles)
        if (particles)
            for (ParticleSystem* each : particles->Host().GetAllBelow<ParticleSystem>()) each->Clear();

    m_ponteLoop->SetSpeed(moved, -1);
    m_ponteLoop->ForceMove();
    m_ponteLoop->SetSpeed(0, -1);

    const Vector3 place{start, m_cameraTarget->Position().z};
    // The target stands half a picture from the camera's own position: with the camera at (40, 0)
    // and a half size of (240, 135) it goes to (280, 135).
    m_cameraTarget->SetPosition(place + m_cameraTarget->HalfCameraSizeVector());
    m_cameraController->SetPosition(place);
    m_cameraTarget->SetLimits(0, m_wave->GetRightLimit(), /*p_inWave=*/false, /*p_forceSmooth=*/false);
}

void FinalRoundController::RewindFighters(const std::vector<Held>& fighters) {
    for (const Held& held : fighters) {
        if (!held.fighter) continue;
        const SceneObject *start = PlaceOfSeat(m_playersStartingPos, *held.fighter),
                          *end = PlaceOfSeat(m_playersEndPos, *held.fighter);
        // Each fighter keeps its offset from the mark of its seat: held at x = 1250, with the end
        // mark at 1200 and the start mark at 100, it lands at 150. Its height stays, and a seat
        // without both marks is not moved.
        if (start && end)
            PlaceFighter(*held.fighter, held.place + Vector2{start->Position().x - end->Position().x, 0});
    }
}
