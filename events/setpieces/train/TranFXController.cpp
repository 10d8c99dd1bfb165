/*
 * Shakes the camera for a rolling train: while switched on, each frame renews a short vertical
 * rumble, and a stronger jolt is tied to the position of the sound. Interact and Kill set the
 * switch and stop the shake at hand, and Frame does the rest.
 */
#include "events/setpieces/train/TranFXController.h"

#include "engine/object/Read.h"

DESCRIBE(TranFXController, Component,
         FIELDS(m_trainAudioLoop, m_audioTimeToSync, m_constantShakeMode, m_constantShakeStrength,
                m_constantShakeTime, m_shakeInX, m_shakeInY, m_shakeInXMode, m_shakeInYMode, m_easeInXMode,
                m_easeInYMode, m_shakeStrengthInX, m_shakeStrengthInY, m_shakeTime, m_useUnscaledTime),
         METHODS(Interact, Kill))

void TranFXController::Interact() {
    // Kill clears m_running, so the old value is read first; otherwise a second Interact could not
    // switch off.
    const bool wasRunning = m_running;
    Kill();
    m_running = !wasRunning;
    if (m_trainAudioLoop && !m_trainAudioLoop->IsPlayingSFX()) m_trainAudioLoop->PlaySFX();
}

void TranFXController::Kill() {
    m_running = false;
    if (CameraShake* camera = CameraShake::Instance()) camera->StopShake();
}

// The camera takes no rumble while it is jolted.
void TranFXController::Frame() {
    CameraShake* camera = m_running ? CameraShake::Instance() : nullptr;
    if (!camera) return;
    if (m_trainAudioLoop) JoltWithTheSound(*camera);
    camera->ShakeInY(m_constantShakeMode, CameraEaseMode::CONSTANT, m_constantShakeStrength,
                     m_constantShakeTime, /*useUnscaledTime=*/true);
}

void TranFXController::JoltWithTheSound(CameraShake& camera) {
    const bool isDue = m_trainAudioLoop->sfx->Time() >= m_audioTimeToSync;
    if (isDue && !m_shaked) {
        camera.StopShake();
        camera.Shake(m_shakeInX, m_shakeInXMode, m_easeInXMode, m_shakeStrengthInX, m_shakeInY,
                     m_shakeInYMode, m_easeInYMode, m_shakeStrengthInY, m_shakeTime, m_useUnscaledTime);
    }
    // With the sync at 1.5, the jolt comes at 1.5 seconds and not again at 1.6; once the sound is
    // back at 0.1 it is armed anew.
    m_shaked = isDue;
}
