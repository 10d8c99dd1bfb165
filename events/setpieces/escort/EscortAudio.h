// What one hears and feels of the dying car.
#pragma once

#include "audio/AudioSFX.h"

class EscortAudio : public Component {
public:
    // Content.
    std::shared_ptr<SoundClip> Engine, EngineBreak, Backfire, CarExplosion;
    Ref<AudioSFX> _engineSource, _backfireSource;
    float leftMotor = 0, rightMotor = 0;
    float _breakVibrationTime = 2.8f;

    void PlayBackfire();        // the engine slows down and breaks; the first one comes again by itself
    void PlaySkippedVersion();  // for who doesn't watch the drive
    void PlayCarExplosion() { PlayOnEngine(CarExplosion); }

    void Started() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    Routine BackfireAgain();
    Routine Brake();
    Routine FadeEngine();
    Routine RumbleForAFrame(float strength, float& time) const;
    void PlayOnEngine(const std::shared_ptr<SoundClip>& clip);

    bool once = false;
};
