/*
 * Drives a car to its final place while a second routine scrolls the camera, then lets it explode
 * twice with a pause between and leaves it standing. Run holds the order; Drive slows both the car
 * and its animation by the share of the way that is left. The camera routine isn't awaited: it is
 * stopped when Run ends.
 */
#include "events/setpieces/escort/Escort.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "events/setpieces/escort/EscortAudio.h"
#include "events/setpieces/escort/EscortRider.h"
#include "events/staging/AtEnd.h"
#include "events/staging/CameraTakeover.h"
#include "stage/StageController.h"
#include "stage/camera/CameraTargetController.h"

DESCRIBE(Escort, ComplexEvent,
         FIELDS(m_escort, m_porta, m_escortFinalPosition, m_escortStartSpeed, m_escortEndSpeed, ease,
                m_escortAnimation, m_stoppedAnimation, m_initialAnimFPS, m_endAnimFPS,
                m_sombraEscortAnimation, m_particlesEngine, m_particlesPneu, m_waitTime, m_cameraTarget,
                m_cameraFinalPosition, m_cameraStartSpeed, m_cameraEndSpeed, easeCam, m_escortAudio),
         METHODS(ReducePerticles))

void RegisterEscort() { RegisterTypes<Escort, EscortAudio, EscortRider>(); }

void Escort::CheckContent(Reading& reading) const {
    if (std::min({m_escortStartSpeed, m_escortEndSpeed, m_cameraStartSpeed, m_cameraEndSpeed}) <= 0)
        reading.Mistake("car and camera need speeds above 0, or they never arrive");
    if (!m_escort || !m_escortAnimation || !m_escortFinalPosition || !m_cameraFinalPosition)
        return reading.Mistake("it needs the car, its animation and both final positions");
    m_escortAnimation->CheckClip(reading, m_stoppedAnimation);
}

Routine Escort::Run() {
    if (!m_cameraTarget) m_cameraTarget = CameraTakeover::StageTarget();
    // Lasts as long as Run, whereas the takeover inside LeadCamera goes with that routine, which
    // may finish before the car does.
    const CameraTakeover untilItStands(nullptr, m_cameraTarget.Get());
    const long lead = StartRoutine(LeadCamera());
    // Declared after the takeover and so destroyed before it: the scrolling stops first, also when
    // Run is cut short.
    const AtEnd endLead(*this, [this, lead] { StopRoutine(lead); });

    co_await Drive();
    if (m_particlesEngine) m_particlesEngine->Host().SetActive(true);
    Bang();
    co_await StageController::WaitInPlay(m_waitTime);
    Bang();
    Stand();
}

Routine Escort::LeadCamera() {
    CameraTakeover camera(nullptr, m_cameraTarget.Get());
    co_await camera.ScrollTo(m_cameraFinalPosition->Position().x,
                             {m_cameraStartSpeed, m_cameraEndSpeed, easeCam});
}

Routine Escort::Drive() {
    constexpr float THERE = 0.1f;
    // If the car is already there, the loop isn't entered and nothing is divided by a way of 0.
    const float whole = WayLeft();
    while (WayLeft() > THERE) {
        co_await NextFrameInPlay();
        // Runs from 1 at the start towards 0. With linear ease, 5 left of 20 gives 0.25, and so
        // 7.5 frames a second from the default 30 and 0.
        const float weight = Eased(ease, WayLeft() / whole);
        // The animator's speed is a factor on the clip's own rate, hence the division: 7.5 wanted
        // from a clip of 15 gives 0.5.
        if (const SheetClip* clip = m_escortAnimation->CurrentClip())
            m_escortAnimation->speed = Lerp(m_endAnimFPS, m_initialAnimFPS, weight) / clip->framesPerSecond;
        const float step = Lerp(m_escortEndSpeed, m_escortStartSpeed, weight) * Clock::Delta();
        m_escort->SetPosition(MoveTowards(m_escort->Position(), m_escortFinalPosition->Position(), step));
    }
}

void Escort::Bang() const {
    if (m_escortAudio) m_escortAudio->PlayCarExplosion();
}

void Escort::Stand() {
    // Drive leaves the speed near m_endAnimFPS, by default almost 0, at which the stopped clip
    // would hardly play.
    m_escortAnimation->speed = 1;
    m_escortAnimation->Play(m_stoppedAnimation);
    if (m_porta) m_porta->SetActive(true);
    if (m_particlesPneu) m_particlesPneu->Host().SetActive(false);
    if (m_sombraEscortAnimation) m_sombraEscortAnimation->Stop();
}

void Escort::ReducePerticles() {
    constexpr float LESS = 0.8f;
    if (!m_particlesPneu) return;
    // The cuts add up with repeated calls: two leave 0.64 of the speed and of the rate.
    m_particlesPneu->speed = m_particlesPneu->speed * LESS;
    m_particlesPneu->rate *= LESS;
}
