/*
 * Turns the truck's events into sound and pad rumble. The handlers start a clip, aim the engine's
 * pitch or set a timer; AfterFrame then does the gradual work of volume by distance, countdowns,
 * pitch and rumble. One source loops the engine, the other carries the single sounds. StartEngine
 * sets _isRunning and OnEnd alone clears it, so a breakdown lowers the pitch without ending the
 * loop.
 */
#include "events/setpieces/truck/TruckSoundFXVibration.h"

#include "engine/math/Random.h"
#include "engine/object/Read.h"
#include "events/staging/Motion.h"
#include "events/staging/Rumble.h"
#include "stage/camera/StageReferences.h"

DESCRIBE_RECORD(AudioClipInfo, name, id, clip, category, volume)
DESCRIBE(TruckSoundFXVibration, TruckView,
         FIELDS(Sounds, _audioSource, _engineSource, MaxPitch, HornProbability, cowTime, _stageReferences,
                _maximumDifference, _minimumRatio, leftMotor, rightMotor, EngineIntensity,
                _breakVibrationTime),
         METHODS(StartEngine, StopEngine, PauseEngine, ResumeEngine, PlayHorn, PlayCow, PlayBackFire,
                 OnClipEnded))

void TruckSoundFXVibration::CheckContent(Reading& reading) const {
    TruckView::CheckContent(reading);
    // Both are used below without a null test.
    if (!_audioSource || !_engineSource) reading.Mistake("the truck's sound needs both players");
}

// ---- What the truck does

void TruckSoundFXVibration::GamePaused() {
    _isGamePaused = true;
    PauseEngine();
}

void TruckSoundFXVibration::GameResumed() {
    _isGamePaused = false;
    ResumeEngine();
}

void TruckSoundFXVibration::Broke() {
    StopEngine();
    Play(First(Category::Break));
    // AfterFrame drops this to 0 once the source falls silent, so the shake ends with the sound if
    // that is shorter.
    breakRumble_ = _breakVibrationTime;
}

void TruckSoundFXVibration::Stoped() {
    constexpr float RESTART = 0.8f;  // of the stop: one hears the next push coming
    AimPitch(1);
    // With a BreakTime of 1.6 the timer runs for 1.28 seconds.
    _startTimeout = Caminhao->BreakTime * RESTART;
}

void TruckSoundFXVibration::FullSpeed() {
    Play(First(Category::Start));
    StartEngine();
    AimPitch(TopPitch());
}

void TruckSoundFXVibration::FullBreak() {
    StopEngine();
    PlayBackFire();
}

void TruckSoundFXVibration::OnEnd() {
    // A horn still waiting in CallLater finds this false and stays silent.
    _isRunning = false;
    breakRumble_ = 0;
    _engineSource->StopSFX(0);
    PlayBackFire();
}

// rumble_ keeps its value, so this view sends nothing more to the pads until its share changes.
void TruckSoundFXVibration::OnScreenEdge() { SetPadsRumbling(0, 0); }

// ---- The engine

void TruckSoundFXVibration::StartEngine() {
    if (_isRunning) {
        // Play clears _clipPlayed, which a later horn needs set. Putting the old value back keeps
        // the start sound from silencing the horn that follows it.
        const bool hadEnded = _clipPlayed;
        CallLater(Play(First(Category::Start)), [this] { PlayHorn(); });
        _clipPlayed = hadEnded;
        return;
    }
    _isRunning = true;
    _animatedEnginePitch = 0;
    _cowTimeout = cowTime;
    const AudioClipInfo* engine = First(Category::Engine);
    // Without an engine clip it still counts as running, so horns and cows go on.
    if (!engine) return;
    _engineVolume = engine->volume * _distanceVolumeRatio;
    _engineSource->Loop() = true;
    _engineSource->PlaySFX(engine->clip);
    _engineSource->ChangeVolumeSFX(_engineVolume);
}

void TruckSoundFXVibration::StopEngine() {
    _firstHorn = false;
    AimPitch(0);
    // Times of 2.4 and 1.6 give 0.8 seconds. Equal times leave the timer idle, and a negative
    // result lets CountDown act on its next turn.
    _startTimeout = Caminhao->OnBreakTime - Caminhao->BreakTime;
}

void TruckSoundFXVibration::PauseEngine() {
    if (_isRunning) _engineSource->PauseSFX(true, 0);
}
void TruckSoundFXVibration::ResumeEngine() {
    if (_isRunning) _engineSource->PauseSFX(false, 0);
}

void TruckSoundFXVibration::AimPitch(float pitch) {
    // Easing sets out from the old aim, even if the pitch hadn't reached it yet.
    _animatedEnginePitch = _enginePitch;
    _enginePitch = pitch;
}

// ---- Single sounds

const AudioClipInfo* TruckSoundFXVibration::First(Category category) const {
    const auto found = std::ranges::find(Sounds, category, &AudioClipInfo::category);
    return found == Sounds.end() ? nullptr : &*found;
}

const AudioClipInfo* TruckSoundFXVibration::Any(Category category) const {
    // Counts down over the matching entries: with turn 1 the first match takes it to 0 and the
    // second is returned. Without a match the result is null, which Play accepts.
    int turn = Random::Range(0, int(std::ranges::count(Sounds, category, &AudioClipInfo::category)));
    for (const AudioClipInfo& sound : Sounds)
        if (sound.category == category && turn-- == 0) return &sound;
    return nullptr;
}

float TruckSoundFXVibration::Play(const AudioClipInfo* sound) {
    if (!sound || !sound->clip) return 0;
    _clipPlayed = false;
    // Hits keep their volume however far the truck has fallen behind.
    _audioSource->ChangeVolumeSFX(sound->volume *
                                  (sound->category == Category::Hit ? 1 : _distanceVolumeRatio));
    _audioSource->PlaySFX(sound->clip);
    return sound->clip->Length();
}

void TruckSoundFXVibration::PlayHorn() {
    if (!_isRunning || _isGamePaused) return;
    if (_firstHorn && (!_clipPlayed || Random::Value() > HornProbability)) return;
    _firstHorn = true;
    // The next cow waits until cowTime after the horn has ended.
    _cowTimeout = cowTime + Play(Any(Category::Horn));
}

void TruckSoundFXVibration::PlayCow() {
    constexpr float NEXT_TRY = 2.2f;
    _cowTimeout = cowTime + (_clipPlayed || _firstHorn ? Play(Any(Category::Cow)) : NEXT_TRY);
}

// ---- Each frame

void TruckSoundFXVibration::AfterFrame() {
    // Returns before the countdowns, so a pause uses up none of their time.
    if (_isGamePaused) return Rumble(0);
    breakRumble_ = _audioSource->IsPlayingSFX() ? breakRumble_ - Clock::Delta() : 0;
    if (_isRunning && Caminhao) {
        FollowDistance();
        if (!_audioSource->IsPlayingSFX()) OnClipEnded();
        CountDown();
        EasePitch();
    }
    Rumble(breakRumble_ > 0 ? 1 : EngineRumble());
}

void TruckSoundFXVibration::FollowDistance() {
    const StageReferences* view = _stageReferences ? _stageReferences.Get() : StageReferences::Main();
    const float behind = view ? view->anchor_middleCenter->Position().x - Caminhao->Position().x : 0;
    // At 100 units behind, with a maximum of 200, the ratio is 0.5; at 160 it would be 0.2 and is
    // held at 0.3.
    _distanceVolumeRatio = behind <= 0 ? 1 : std::max(_minimumRatio, 1 - behind / _maximumDifference);
    _engineSource->ChangeVolumeSFX(_distanceVolumeRatio * _engineVolume);
}

// A timer never comes to rest at 0 by counting.
static void Tick(float& timer) {
    if (timer <= 0) return;
    timer -= Clock::Delta();
    // At exactly 0 the timer would count as idle and its event would be lost, since CountDown acts
    // on negative values.
    if (timer == 0) timer = -Clock::Delta();
}

void TruckSoundFXVibration::CountDown() {
    if (_cowTimeout < 0)
        PlayCow();
    else
        Tick(_cowTimeout);
    if (_startTimeout >= 0) return Tick(_startTimeout);
    // AfterFrame gets here only while the engine runs, so this plays the start sound and then the
    // horn. The aim is set directly because AimPitch would make the pitch jump.
    StartEngine();
    _enginePitch = 1;
    _startTimeout = 0;
}

void TruckSoundFXVibration::EasePitch() {
    // A frame of 0.02 seconds gives a share of 0.1, which the curve turns into 0.028 of the
    // remaining gap.
    _animatedEnginePitch =
        Lerp(_animatedEnginePitch, _enginePitch, Eased(EaseType::InOutSmooth, 5 * Clock::Delta()));
    _engineSource->sfx->pitch = _animatedEnginePitch;
}

// A short pulse whenever the pitch passes through a narrow band.
float TruckSoundFXVibration::EngineRumble() const {
    // With MaxPitch and EngineIntensity both 1, the top pitch is 1.2 and the pulse lasts from
    // pitch 1.02 to 1.03.
    const float effort = 2 * EngineIntensity * (_animatedEnginePitch - 1) / (TopPitch() - 1);
    return _isRunning && effort > 0.2f && effort < 0.3f ? 0.4f : 0;
}

// Only changes are told, so that others can shake the pads in between.
void TruckSoundFXVibration::Rumble(float share) {
    if (share == rumble_) return;
    rumble_ = share;
    SetPadsRumbling(leftMotor * share, rightMotor * share);
}
