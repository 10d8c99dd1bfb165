/*
 * Sounds a failing car through two sources, one for the engine and one for backfires, and shakes
 * the pads along with it. The engine loops from Started on. PlayBackfire sets off Brake, which
 * lowers the pitch and then plays the breaking clip; PlaySkippedVersion just fades the engine
 * between two backfires.
 */
#include "events/setpieces/escort/EscortAudio.h"

#include "engine/loop/Clock.h"
#include "engine/object/Read.h"
#include "events/staging/AtEnd.h"
#include "events/staging/Rumble.h"
#include "stage/StageController.h"

DESCRIBE(EscortAudio, Component,
         FIELDS(Engine, EngineBreak, Backfire, CarExplosion, _engineSource, _backfireSource, leftMotor,
                rightMotor, _breakVibrationTime),
         METHODS(PlayBackfire, PlaySkippedVersion, PlayCarExplosion))

void EscortAudio::CheckContent(Reading& reading) const {
    if (!_engineSource || !_backfireSource || _breakVibrationTime <= 0)
        reading.Mistake("it needs both sources and a time for braking");
}

void EscortAudio::Started() {
    _engineSource->Loop() = true;
    _engineSource->PlaySFX(Engine);
}

void EscortAudio::PlayOnEngine(const std::shared_ptr<SoundClip>& clip) {
    // Looping has to be off, or Brake's last loop would wait for a clip that doesn't end. The
    // pitch is reset because Brake may have left it raised.
    _engineSource->Loop() = false;
    _engineSource->sfx->pitch = 1;
    _engineSource->PlaySFX(clip);
}

void EscortAudio::PlayBackfire() {
    _backfireSource->PlaySFX(Backfire);
    // The repeat calls PlayBackfire again and finds the flag set, so it doesn't schedule another.
    if (!once) StartRoutine(BackfireAgain());
    once = true;
    StartRoutine(Brake());
}

Routine EscortAudio::BackfireAgain() {
    constexpr float LATER = 1.2f;
    co_await StageController::WaitInPlay(LATER);
    PlayBackfire();
}

Routine EscortAudio::Brake() {
    constexpr float RACING = 1.2f, GENTLER = 0.8f;
    // Stills the pads however the routine ends, also when it is stopped halfway.
    const AtEnd rest(*this, [] { SetPadsRumbling(0, 0); });
    for (float time = 0; time < _breakVibrationTime;) {
        // With the default 2.8 seconds, time 1.4 gives a share of 0.5, a pitch of 1.1 and a
        // strength of 0.4.
        const float share = time / _breakVibrationTime;
        _engineSource->sfx->pitch = Lerp(RACING, 1.f, share);
        co_await RumbleForAFrame(GENTLER * (1 - share), time);
    }
    PlayOnEngine(EngineBreak);
    // The rumble jumps to full and is gone after half of _breakVibrationTime; max() keeps it from
    // going negative while the clip plays on.
    for (float time = 0; _engineSource->IsPlayingSFX();)
        co_await RumbleForAFrame(std::max(1 - 2 * time / _breakVibrationTime, 0.f), time);
}

// While the world stands still, so do the pads and `time`.
Routine EscortAudio::RumbleForAFrame(float strength, float& time) const {
    const float share = StageController::IsWorldStill() ? 0 : 1;
    SetPadsRumbling(leftMotor * strength * share, rightMotor * strength * share);
    co_await NextFrame{};
    time += Clock::RealDelta() * share;
}

void EscortAudio::PlaySkippedVersion() {
    _backfireSource->PlaySFX(Backfire);
    StartRoutine(FadeEngine());
}

Routine EscortAudio::FadeEngine() {
    constexpr float FADE = 1;
    _engineSource->Loop() = false;
    _engineSource->StopSFX(FADE);
    co_await WaitRealSeconds{FADE};
    _backfireSource->PlaySFX(Backfire);
}
