/*
 * Passes the start and the end of a wave on to receiver objects. Started subscribes to the events
 * that have a receiver; each handler unsubscribes itself, so it acts once, and leads to Act. There
 * the subclasses switch the receiver on or off, or send it "Interact".
 */
#include "stage/waves/TriggerOnWave.h"

#include "engine/object/Read.h"
#include "stage/StageController.h"
#include "stage/waves/Wave.h"

DESCRIBE(WaveFollower, Component,
         FIELDS(m_wave, m_onWaveStartEventReceiver, m_onWaveEndEventReceiver, m_triggerAfterWavePercentage),
         METHODS())
DESCRIBE(TriggerOnWave, WaveFollower, FIELDS(m_enableReceiver), METHODS())
DESCRIBE(TriggerOnWaveDisable, WaveFollower, FIELDS(m_disableReceiver), METHODS())

void WaveFollower::Started() {
    if (!m_wave) return;
    if (m_onWaveStartEventReceiver) m_wave->WaveStarted.Add<&WaveFollower::OnWaveStarted>(*this);
    if (m_onWaveEndEventReceiver) m_wave->WaveEnded.Add<&WaveFollower::OnWaveEnded>(*this);
}

void WaveFollower::OnWaveStarted(Wave& wave) {
    wave.WaveStarted.Remove<&WaveFollower::OnWaveStarted>(*this);
    // A share of 0.25 of a 40 second wave waits 10 seconds in play; 0 or less acts at once.
    if (m_triggerAfterWavePercentage > 0)
        StartRoutine(ActLater(wave.GetCurrentWaveConfig().f_waveTime * m_triggerAfterWavePercentage));
    else
        ActOnStart();
}

Routine WaveFollower::ActLater(float seconds) {
    co_await StageController::WaitInPlay(seconds);
    ActOnStart();
}

void WaveFollower::ActOnStart() {
    // Asked again because the receiver may have gone during the wait.
    if (m_onWaveStartEventReceiver) Act(*m_onWaveStartEventReceiver);
}

void WaveFollower::OnWaveEnded(Wave& wave) {
    wave.WaveEnded.Remove<&WaveFollower::OnWaveEnded>(*this);
    if (m_onWaveEndEventReceiver) Act(*m_onWaveEndEventReceiver);
}

void TriggerOnWave::Act(SceneObject& receiver) {
    if (m_enableReceiver)
        receiver.SetActive(true);
    else
        receiver.Send("Interact");
}

void TriggerOnWaveDisable::Act(SceneObject& receiver) {
    if (m_disableReceiver)
        receiver.SetActive(false);
    else
        receiver.Send("Interact");
}
