// One runner of a stampede. It keeps to its lane, slides round walls, and runs over friend and foe.
#pragma once

#include "core/attack/AttackInfo.h"
#include "core/attack/PlayerColliderInfo.h"
#include "core/walk/AABBObject.h"
#include "events/setpieces/StrikingLevelObject.h"

class NormalPlayerColliderInfo;
class TigradaHitInfo;

class TigradaObject : public StrikingLevelObject {
public:
    // Content.
    float HorizontalSpeed = 150;
    float VerticalSpeed = 80;    // round a wall
    float OffScreenOffset = 50;  // so far beyond `Left` its run ends
    Ref<SpriteAnimator> m_animator;
    Ref<Sprite> m_spriteRenderer;
    Ref<TigradaHitInfo> HitCollider, BodyCollider;
    std::shared_ptr<AttackInfo> hit;

    Ref<SceneObject> Left;  // the picture's edge
    bool hasEnded = false;  // this run is its last

    // Lane and column are shares of the area: from its bottom to its top, from its left to its right.
    void SetSize(const Rect& area) { _size = area; }
    void SetLane(std::optional<float> share = {});
    void SetColumn(float share);

    void StartRush(float startPositionX);
    bool IsRunning() const { return _isRunning && Host().IsActiveSelf(); }
    void Evade(const AABBObject& wall);
    void Hited(NormalPlayerColliderInfo& other);
    void UpdateGround() { v2_groundReference = Position(); }

    void MovimentationProcessor() override;
    void Started() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void MoveTo(Vector3 place);

    Rect _size;
    Vector3 _ini;       // where its run starts
    float _column = 0;  // so far behind the first
    bool _isRunning = false;
};

class TigradaHitInfo : public PlayerColliderInfo {
public:
    Ref<TigradaObject> Root;
    std::shared_ptr<AttackInfo> hit;

    void PhysicsStep() override;
    void ContactBegan(TriggerBox& mine, TriggerBox& other) override { Collide(mine, other); }
    void ContactStays(TriggerBox& mine, TriggerBox& other) override { Collide(mine, other); }
    DESCRIBED

private:
    void Collide(TriggerBox& mine, TriggerBox& other);
};
