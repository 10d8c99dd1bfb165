/*
 * The common part of projectiles: collects the hit boxes below the object, puts them where the
 * clip's present step has them, and passes hits on through CONFIRM_HIT. A life runs from
 * EnableEnergyBall, which forgets the step last placed, to DestroyPower, which hands the ball back
 * to its owner or destroys it.
 */
#include "core/projectile/EnergyBall.h"

#include "core/projectile/EnergyBallColliderInfo.h"
#include "engine/object/Read.h"
#include "engine/object/World.h"
#include "engine/sprite/SpriteAnimator.h"

DESCRIBE(EnergyBall, DynamicObject, FIELDS(attackInfo_myAttackInfo, sprAnim_animator, shadow_shadow),
         METHODS())

void EnergyBall::Created() {
    // Gathered once: a box added below the object later isn't moved or switched by AdjustCollider.
    for (EnergyBallColliderInfo* box : Host().GetAllBelow<EnergyBallColliderInfo>()) {
        box->energyBall_ball = this;
        list_colliders.push_back(box);
    }
}

Sprite* EnergyBall::GetSprite() const { return sprAnim_animator ? sprAnim_animator->Get<Sprite>() : nullptr; }

void EnergyBall::ConfirmHit(bool callAction) {
    if (callAction) CONFIRM_HIT(*this);
}

void EnergyBall::AdjustCollider() {
    const Sprite* sprite = GetSprite();
    const SheetClip* clip = sprAnim_animator ? sprAnim_animator->CurrentClip() : nullptr;
    if (!sprite || !clip || !sprite->CurrentFrame()) return;
    const void* step = &clip->steps[size_t(sprAnim_animator->CurrentStep())];
    // Compared by address, so a step that stays on show for many frames is placed once.
    if (step == sprAnimFrame_lastFrame) return;
    sprAnimFrame_lastFrame = step;

    for (auto& box : list_colliders)
        if (box) box->DisableCollider();
    // Switched off for a moment, a box hits anew whom it still touches.
    const bool hitsAnew =
        attackInfo_myAttackInfo && attackInfo_myAttackInfo->GetAttackConfigurations()->b_blinkDamage;
    if (hitsAnew && !list_colliders.empty() && list_colliders[0]) list_colliders[0]->Host().SetActive(false);

    auto free = list_colliders.begin();
    // Boxes are handed out in list order: with three boxes and two C_HIT definitions, the first
    // two are configured and the third is switched off below. A box that is gone still uses up its
    // definition.
    for (const SheetBox& definition : sprite->CurrentFrame()->boxes) {
        if (definition.name != "C_HIT" || free == list_colliders.end()) continue;
        if (*free) ConfigureCollider(**free, definition);
        ++free;
    }
    for (; free != list_colliders.end(); ++free)
        if (*free) (*free)->Host().SetActive(false);
}

void EnergyBall::ConfigureCollider(EnergyBallColliderInfo& box, const SheetBox& definition) {
    // Needs a sprite; AdjustCollider has checked for one before it calls this.
    const Sprite& sprite = *GetSprite();
    const Vector2 size = sprite.Host().LocalScale();
    box.ConfigureCollider(definition, {size.x * sprite.scale.x, size.y * sprite.scale.y}, b_right,
                          /*firstOrientationIsRight=*/true);
}

void EnergyBall::EnableEnergyBall(bool recycle) {
    b_enabled = true;
    b_recycle = recycle;
    // Without this a reused ball that starts on the step it ended with would keep its old boxes.
    sprAnimFrame_lastFrame = nullptr;
    Host().SetActive(true);
    Host().SetParent(nullptr);
}

void EnergyBall::DisableEnergyBall() {
    b_enabled = false;
    Host().SetActive(false);
}

void EnergyBall::ForceSortingOrder(int order) {
    if (Sprite* sprite = GetSprite()) sprite->order = order;
}

void EnergyBall::ForceOrientation(bool isRight) {
    b_right = isRight;
    if (Sprite* sprite = GetSprite()) sprite->Host().SetTurned(!isRight);
}

void EnergyBall::DestroyPower() {
    // Both are needed: a ball of the pool whose owner is gone is destroyed.
    if (playerController_controller && b_recycle)
        playerController_controller->TakeEnergyBall(this);
    else
        World::Destroy(Host());
}
