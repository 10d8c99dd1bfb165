// What Volto-9 fires: a shot that bursts on whom it hits, a wave along the floor, and the laser.
#pragma once

#include "core/projectile/EnergyBall.h"
#include "core/projectile/EnergyBallColliderInfo.h"
#include "engine/sprite/SpriteAnimator.h"

// What the three do alike. Each use begins afresh, also that of one which is still on its way.
class CyberVelmoShot : public EnergyBall {
public:
    void Setup(PlayerController* player, Sprite* sprPlayer, bool sendToBack) override;
    void EnableEnergyBall(bool recycle) override;
    void AnimationEventTriggered(SpriteAnimator& animator, const SheetClip& clip, int step) override;

    void Created() override;
    void AfterFrame() override;

protected:
    static constexpr int BEFORE_HIM = 3;  // in drawing order

    virtual void Begin() = 0;
    virtual void RunCommand(std::string_view name, const SheetClip::Step& step);
    void Play(const std::string& clip);
};

// Flies straight on until it has passed the end of the hall.
class FlyingShot : public CyberVelmoShot {
public:
    std::string str_loopAnimation;  // content

    void SetDestroyReferences(const Ref<SceneObject>& left, const Ref<SceneObject>& right);
    void MovimentationProcessor() override;
    DESCRIBED

protected:
    void Begin() override;
    void RunCommand(std::string_view name, const SheetClip::Step& step) override;
    void ForceSpeed(float speed);

private:
    float f_horizontalSpeed = 0, f_forcedSpeed = 0;
    bool b_forcedMovimentation = false;
    Ref<SceneObject> go_leftReference, go_rightReference;
};

class SimpleShot : public FlyingShot {
public:
    std::string str_hitAnimation;  // content

    void ConfirmHit(bool callAction) override;
    void AnimationCompleted(SpriteAnimator&, const SheetClip&) override { DestroyPower(); }
    DESCRIBED

private:
    void Begin() override;
};

class WaveShot : public FlyingShot {
public:
    std::string str_initialAnimation;  // content

    void AnimationCompleted(SpriteAnimator&, const SheetClip&) override { Play(str_loopAnimation); }
    DESCRIBED

private:
    void Begin() override;
};

// Its frames say how high it hits; how far is up to the boxes of its template.
class LaserBeam : public CyberVelmoShot {
public:
    // Content.
    Ref<Sprite> sprTile_tiledLaser;  // drawn for one that points to the right
    Ref<SpriteAnimator> sprAnim_tiledLaser;
    std::string str_laserBaseAnimation, str_laserTileAnimation;

    void Setup(PlayerController* player, Sprite* sprPlayer, bool sendToBack) override;
    void ConfigureCollider(EnergyBallColliderInfo& box, const SheetBox& definition) override;
    void SpecialConfigureCollider(EnergyBallColliderInfo& box, const SheetBox& definition, float size,
                                  float origin);
    void AnimationCompleted(SpriteAnimator&, const SheetClip&) override { DestroyPower(); }

    void Created() override;
    void AfterFrame() override;
    DESCRIBED

private:
    void Begin() override;

    float length_ = 0, middle_ = 0;
};

// Every machine sees a shot burst; only the victim's own takes the harm.
class CyberVelmoSimpleShotCollider : public EnergyBallColliderInfo {
public:
    void ContactBegan(TriggerBox& mine, TriggerBox& other) override;
    DESCRIBED
};
