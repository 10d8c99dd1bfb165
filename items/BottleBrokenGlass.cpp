#include "items/BottleBrokenGlass.h"

#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/sprite/SpriteAnimator.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"

DESCRIBE(BottleBrokenGlass, FallingObject, FIELDS(sprAnim_animation, str_brokenAnim), METHODS())

void BottleBrokenGlass::CheckContent(Reading& reading) const {
    if (sprAnim_animation) sprAnim_animation->CheckClip(reading, str_brokenAnim);
}

void BottleBrokenGlass::Scatter(Vector2 place, Vector2 groundPosition, int sortingOrder) {
    Host().SetParent(nullptr);
    SetTransformPosition(place);
    v2_groundReference = groundPosition;
    Host().SetActive(true);
    StartFall({f_xSpeed, f_ySpeed});
    if (!AuthorizeAnimation::TryPlay(sprAnim_animation.Get(), str_brokenAnim, /*lockedAnimation=*/true))
        return;
    sprAnim_animation->Get<Sprite>()->order = sortingOrder;
}

void BottleBrokenGlass::AfterFrame() {
    const bool rests = StageController::IsWorldStill();
    if (sprAnim_animation) sprAnim_animation->paused = rests;
    if (!rests) MovimentationProcessor();
}

void BottleBrokenGlass::MovimentationProcessor() {
    v2_currentSpeed = FallSpeed();
    SetTransformPosition(GetTransformPosition() + v2_currentSpeed * GetFrameTime());
    v2_groundReference.x = GetTransformPosition().x;
    if (HasReachedGround()) World::Destroy(Host());
}
