// A set piece that runs fighters over, and shows a spark where it does.
#pragma once

#include "core/object/DynamicLevelObject.h"
#include "engine/contact/TriggerBox.h"
#include "engine/sprite/SpriteAnimator.h"

class StrikingLevelObject : public DynamicLevelObject {
public:
    std::vector<Ref<SpriteAnimator>> list_hitSparks;

    // Either box may be missing. The spark lies over `sprite`, and stays where it is while the piece goes on.
    void ShowHitSpark(const TriggerBox* colliderA, const TriggerBox* colliderB, const Sprite* sprite);
    // The corner or edge of `a` that is inside `b`; (0, 0) when no corner is.
    static Vector2 GetPointOfContact(const Rect& a, const Rect& b);

    void Started() override;
    DESCRIBED

private:
    static bool PointInside(Vector2 point, const Rect& area);
    void HitSparkAnimationCompleted(SpriteAnimator& spark, const SheetClip& clip);
};
