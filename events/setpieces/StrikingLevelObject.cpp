/*
 * Keeps a small stock of sparks and shows one where two boxes meet. Started() switches them off
 * and listens for the end of their clips; ShowHitSpark() detaches a free one and plays it, and
 * HitSparkAnimationCompleted() takes it back under the piece for the next hit.
 */
#include "events/setpieces/StrikingLevelObject.h"

#include <algorithm>

#include "engine/object/Read.h"

DESCRIBE(StrikingLevelObject, DynamicLevelObject, FIELDS(list_hitSparks), METHODS())

void StrikingLevelObject::Started() {
    // The code below and ShowHitSpark() use each entry without asking whether it is empty.
    std::erase_if(list_hitSparks, [](const Ref<SpriteAnimator>& spark) { return !spark; });
    for (const Ref<SpriteAnimator>& spark : list_hitSparks) {
        spark->Host().SetActive(false);
        spark->CLIP_COMPLETED.Add<&StrikingLevelObject::HitSparkAnimationCompleted>(*this);
    }
}

bool StrikingLevelObject::PointInside(Vector2 point, const Rect& area) {
    return point.x > area.left && point.x < area.right && point.y > area.bottom && point.y < area.top;
}

// The middle of the corners that are inside: one of them, the middle of an edge, or the centre.
Vector2 StrikingLevelObject::GetPointOfContact(const Rect& a, const Rect& b) {
    Vector2 sum;
    float inside = 0;
    for (Vector2 corner :
         {Vector2{a.left, a.top}, {a.right, a.top}, {a.left, a.bottom}, {a.right, a.bottom}}) {
        // If a spans (0, 0) to (100, 50) and b (80, -10) to (200, 60), the two right corners count
        // and give (100, 25). Corners exactly on an edge do not.
        if (!PointInside(corner, b)) continue;
        sum = sum + corner;
        ++inside;
    }
    return inside == 0 ? Vector2{} : sum / inside;
}

void StrikingLevelObject::ShowHitSpark(const TriggerBox* colliderA, const TriggerBox* colliderB,
                                       const Sprite* sprite) {
    constexpr int ABOVE = 5;
    if (list_hitSparks.empty()) return;
    Vector2 place;
    if (colliderA && colliderB)
        place = GetPointOfContact(colliderA->InWorld().bounds, colliderB->InWorld().bounds);
    // (0, 0) stands for no corner inside, so the middle of a box takes over.
    if (const TriggerBox* box = colliderB ? colliderB : colliderA; box && place == Vector2{})
        place = box->InWorld().bounds.Centre();

    auto free =
        std::ranges::find_if(list_hitSparks, [](const auto& each) { return !each->Host().IsActiveSelf(); });
    // When all are busy, the first is cut short and used again.
    SpriteAnimator& spark = free != list_hitSparks.end() ? **free : *list_hitSparks.front();
    spark.Host().SetParent(nullptr);
    spark.Host().SetActive(true);
    spark.SetPosition(place);
    if (spark.GetSprite()) spark.GetSprite()->order = sprite ? sprite->order + ABOVE : 0;
    spark.Play(spark.clip);
}

void StrikingLevelObject::HitSparkAnimationCompleted(SpriteAnimator& spark, const SheetClip&) {
    spark.Host().SetActive(false);
    spark.Host().SetParent(&Host());
}
