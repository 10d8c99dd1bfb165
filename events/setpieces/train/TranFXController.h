// A train that rolls: its sound, a light rumble of the picture, and a jolt at one moment of each pass of the
// sound. "Interact" switches it on and off; the sound is left to play.
#pragma once

#include "audio/AudioSFX.h"
#include "stage/camera/CameraShake.h"

class TranFXController : public Component {
public:
    // Content.
    Ref<AudioSFX> m_trainAudioLoop;
    float m_audioTimeToSync = 1.5f;  // seconds into the sound
    CameraShakeMode m_constantShakeMode = CameraShakeMode::SINE;
    float m_constantShakeStrength = 0.5f, m_constantShakeTime = 0.25f;

    // The jolt.
    bool m_shakeInX = true, m_shakeInY = true;
    CameraShakeMode m_shakeInXMode = CameraShakeMode::CHAOTIC, m_shakeInYMode = CameraShakeMode::CHAOTIC;
    CameraEaseMode m_easeInXMode = CameraEaseMode::CONSTANT, m_easeInYMode = CameraEaseMode::CONSTANT;
    float m_shakeStrengthInX = 1, m_shakeStrengthInY = 1, m_shakeTime = 0.5f;
    bool m_useUnscaledTime = false;

    void Interact();
    void Kill();

    void Frame() override;
    DESCRIBED

private:
    void JoltWithTheSound(CameraShake& camera);

    bool m_running = false;
    bool m_shaked = false;  // in this pass of the sound
};
