#include "events/triggers/PlayerProximityTrigger.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "stage/camera/CameraTargetController.h"
#include "stage/session/GameSession.h"

DESCRIBE(PlayerProximityTrigger, Component,
         FIELDS(m_eventReceiver, m_turnOnReceiver, m_waitTimeBeforeDispatch, m_checkLocalPlayersOnly,
                m_allPlayersMustTrigger),
         METHODS())

void PlayerProximityTrigger::Created() {
    m_triggerX = Position().x;
    m_cameraTargetController = World::FindFirst<CameraTargetController>(/*alsoInactive=*/true);
    if (!m_cameraTargetController) Fail("No CameraTargetController found!");
}

void PlayerProximityTrigger::Fail(const std::string& why) {
    Log::Error("[PlayerProximityTrigger] " + why);
    SetEnabled(false);
}

void PlayerProximityTrigger::Frame() {
    if (!m_eventReceiver) return Fail("EventReceiver not set!");
    if (!m_triggered) {
        m_triggered = hasCome_ || HaveThePlayersPassed();
    } else if (m_timer < m_waitTimeBeforeDispatch) {
        m_timer += Clock::Delta();
    } else {
        SetEnabled(false);
        if (m_turnOnReceiver)
            m_eventReceiver->SetActive(true);
        else
            m_eventReceiver->Send("Interact");
    }
}

bool PlayerProximityTrigger::HasPassed(float x, float early) const {
    return m_cameraTargetController->m_lockMovementToRight ? x <= m_triggerX + early
                                                           : x >= m_triggerX - early;
}

bool PlayerProximityTrigger::HaveThePlayersPassed() {
    const GameSession* session = GameSession::Instance.Get();
    if (!session || !m_cameraTargetController) return false;
    if (m_checkLocalPlayersOnly && !session->HasLocalPlayersAlive())
        return HasPassed(m_cameraTargetController->Position().x, m_cameraTargetController->m_halfCameraSize);

    bool any = false, all = true;  // of those who can pass at all
    for (size_t seat = 0; seat < m_triggeredPlayer.size(); ++seat) {
        const NormalPlayerController* fighter = session->m_players[seat]->m_playerController.Get();
        if (!fighter || !fighter->Host().IsActive() ||
            (m_checkLocalPlayersOnly && !fighter->GetPlayerIsOwner()))
            continue;
        m_triggeredPlayer[seat] |= HasPassed(fighter->v2_groundReference.x);
        any |= m_triggeredPlayer[seat];
        all &= m_triggeredPlayer[seat];
    }
    return any && (all || !m_allPlayersMustTrigger);
}
