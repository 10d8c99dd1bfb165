// The truck's engine, whose pitch follows its pace; its horn, its cows and its troubles; and the pads.
#pragma once

#include "audio/AudioSFX.h"
#include "events/setpieces/truck/TruckView.h"

class StageReferences;

struct AudioClipInfo {
    enum class Category { Hit, Cow, Horn, Engine, Die, Backfire, Start, Break };

    std::string name;
    int id = 0;
    std::shared_ptr<SoundClip> clip;
    Category category = Category::Hit;
    float volume = 1;
};
NAMED_VALUES(AudioClipInfo::Category, Hit, Cow, Horn, Engine, Die, Backfire, Start, Break)
DESCRIBED_RECORD(AudioClipInfo)

class TruckSoundFXVibration : public TruckView {
public:
    // Content.
    std::vector<AudioClipInfo> Sounds;  // a category without an entry is silent
    Ref<AudioSFX> _audioSource, _engineSource;
    float MaxPitch = 1;                                    // while it pushes; a fifth more at full speed
    float HornProbability = 0;                             // the first horn after a breakdown always sounds
    float cowTime = 0;                                     // between two
    Ref<StageReferences> _stageReferences;                 // none: the stage's
    float _maximumDifference = 200, _minimumRatio = 0.3f;  // it gets fainter left of the picture's middle
    float leftMotor = 0, rightMotor = 0, EngineIntensity = 0;
    float _breakVibrationTime = 0.6f;

    void StartEngine();
    void StopEngine();
    void PauseEngine();
    void ResumeEngine();
    void PlayHorn();
    void PlayCow();
    void PlayBackFire() { Play(First(Category::Backfire)); }
    void OnClipEnded() { _clipPlayed = true; }

    void AfterFrame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    using Category = AudioClipInfo::Category;

    void GamePaused() override;
    void GameResumed() override;
    void Breaking() override { PlayBackFire(); }
    void Broke() override;
    void Hited() override { Play(First(Category::Hit)); }
    void Working() override { AimPitch(1); }
    void SlowAdvance() override { AimPitch(MaxPitch); }
    void Stoped() override;
    void FullSpeed() override;
    void FullBreak() override;
    void OnEnd() override;
    void OnScreenEdge() override;

    const AudioClipInfo* First(Category category) const;
    const AudioClipInfo* Any(Category category) const;
    float Play(const AudioClipInfo* sound);  // its length
    void AimPitch(float pitch);
    float TopPitch() const { return MaxPitch * 1.2f; }

    void FollowDistance();
    void CountDown();
    void EasePitch();
    float EngineRumble() const;
    void Rumble(float share);

    bool _isRunning = false, _isGamePaused = false;
    bool _clipPlayed = false;  // the last sound is over
    bool _firstHorn = false;   // has sounded since the last breakdown
    float _enginePitch = 0, _animatedEnginePitch = 0;
    float _cowTimeout = 0, _startTimeout = 0;  // 0 is idle
    float _distanceVolumeRatio = 1, _engineVolume = 1;
    float breakRumble_ = 0;  // seconds that are left
    float rumble_ = 0;
};
