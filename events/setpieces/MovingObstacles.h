// A vehicle that crosses the fight. It hits every fighter and box that it meets; a spawner or a loop of
// scenery carries it along.
#pragma once

#include "audio/AudioSFX.h"
#include "core/attack/AttackInfo.h"
#include "core/attack/PlayerColliderInfo.h"
#include "events/setpieces/StrikingLevelObject.h"

class ItemColliderInfo;
class MovingObstaclesInfo;
class NormalPlayerColliderInfo;
class StageReferences;

class MovingObstacles : public StrikingLevelObject {
public:
    // Content.
    Ref<MovingObstaclesInfo> Collider;
    std::shared_ptr<AttackInfo> hit;
    float damage_easy = 0, damage_normal = 0, damage_hard = 0, damage_elite = 0;
    float length = 0;              // half of it
    bool checkIfIsInside = false;  // it counts as seen when it is wholly in the picture, not partly
    float DisableDistance = 300;   // with blink damage, farther from the picture it hits nobody
    float _breakVibrationTime = 0, leftMotor = 0, rightMotor = 0;
    Ref<AudioSFX> sfx;
    std::shared_ptr<SoundClip> Passing, Horn;
    bool IsRunning = true;  // when not, it switches itself off out of sight

    void BeginPass();  // the carrier's: it is on its way anew
    void DisableAllDamage();
    void UpdateGround();
    void FallSilent() {
        if (sfx) sfx->StopSFX(0);
    }
    void ResetAttack() { hit->ResetLevel(); }
    void InitializeHitColliders();
    void Hited(NormalPlayerColliderInfo& other);

    bool CheckInsideCamera() const { return CheckInsideCamera(length); }
    bool CheckInsideCamera(float size) const { return IsNearPicture(checkIfIsInside ? -size : size); }
    Sprite* GetSprite() const { return m_sprite.Get(); }
    Vector2 WhereItComesFrom() const;  // whoever it runs over flies away from there
    Rect HitArea() const;              // also while it is switched off

    void MovimentationProcessor() override;
    void Started() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    bool IsNearPicture(float margin) const;
    void Sound();
    Routine Rumble(Ref<PlayerController> fighter);

    Ref<StageReferences> cam;
    Ref<Sprite> m_sprite;
    Vector2 step_;                            // of the last frame
    bool hornOnce = false, passOnce = false;  // in this pass
    bool isHarmless_ = false;
};

class MovingObstaclesInfo : public PlayerColliderInfo {
public:
    Ref<MovingObstacles> Root;
    std::shared_ptr<AttackInfo> hit;

    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    DESCRIBED

private:
    void StrikeFighter(NormalPlayerColliderInfo& its);
    void StrikeContainer(ItemColliderInfo& its);
};
