// A common enemy who leads a wave: when it falls, the wave is over and its gang falls with it. These figures
// go along with the fighter, and stay where it has fallen.
#pragma once

#include "core/fighter/NormalPlayerController.h"
#include "events/cutscene/PlayerControllerContainer.h"
#include "events/props/BossObjects.h"
#include "stage/camera/CameraShake.h"

class PlayerController;

// Waits for the fighter of a container, and tells once of its death.
class FighterWatch {
public:
    using OnDead = std::function<void(const PlayerController* fighter)>;  // null when it is gone already

    void Update(const Object& owner, const Ref<PlayerControllerContainer>& container, const OnDead& onDead);
    bool HasFound() const { return hasFound_; }
    NormalPlayerController* Living() const { return hasDied_ ? nullptr : fighter_.Get(); }

private:
    Ref<NormalPlayerController> fighter_;
    bool hasFound_ = false, hasDied_ = false;
};

// Tallow. Without IsDeadObject it is she behind her counter, who bangs her pan on it.
class DonaFizziaObject : public DynamicLevelObject {
public:
    // Content.
    bool IsDeadObject = false;
    Ref<PlayerControllerContainer> DonaFizziaContainer;
    bool DeactivateSprite = true, ReactivateSpriteOnDead = true;  // its sprite is on an object below it

    Ref<AudioSFX> audioSFX;
    std::shared_ptr<SoundClip> PanHit;
    std::string AnimationName = "Balcony_Event";
    int HitFrame = 0;
    bool _shakeCamera = true;
    CameraShakeMode _shakeModeX = CameraShakeMode::CHAOTIC, _shakeModeY = CameraShakeMode::CHAOTIC;
    CameraEaseMode _shakeEaseX = CameraEaseMode::OUT, _shakeEaseY = CameraEaseMode::OUT;
    float _shakeStrengthX = 3, _shakeStrengthY = 3, _shakeTime = 0.25f;

    Routine HitBalcony();
    void Kill();

    void OnStart() override;
    void MovimentationProcessor() override;
    DESCRIBED

private:
    void CheckDonaFizzia();
    void OnDead();

    FighterWatch watch_;
};

// Brisk. Its "Dead_Dead" is drawn looking left.
class LorvatObject : public AirborneLevelObject {
public:
    // Content.
    Ref<PlayerControllerContainer> Character;
    bool FollowCharacter = false;

    void Kill();
    void Hide();

    void OnStart() override;
    void MovimentationProcessor() override;
    DESCRIBED

private:
    void CheckLorvat();
    void OnDead(const PlayerController* fighter);

    FighterWatch watch_;
    bool isOk = false;  // it has found its fighter, or needs none
};
