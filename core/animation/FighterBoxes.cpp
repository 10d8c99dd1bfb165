#include "core/animation/FighterBoxes.h"

#include "core/animation/PlayerAnimation.h"
#include "core/attack/PlayerColliderInfo.h"
#include "core/fighter/PlayerController.h"
#include "stage/scenery/AuthorizeAnimation.h"

static Vector2 InWorld(const PlayerController& fighter, const SheetBox& point) {
    return fighter.GetTransformPosition() + Vector2{fighter.b_right ? point.x : -point.x, point.y};
}

void FighterBoxes::AdjustCollidersAndPivos() {
    const PlayerAnimation* animation = fighter.animation_playerAnimation.Get();
    if (!animation || !animation->animator_sprAnimatorBase) return;
    // An effect in place of the body can be hit in its stead.
    const SpriteAnimator* shown = animation->animator_sprAnimatorBase.Get();
    if (!shown->Host().IsActiveSelf()) shown = animation->animator_sprAnimatorElement.Get();
    if (!shown || !shown->CurrentClip() || !shown->GetSprite()) return;

    const void* step = &shown->CurrentClip()->steps[size_t(shown->CurrentStep())];
    if (step == fighter.sprAnimFrame_lastFrame) return;
    fighter.sprAnimFrame_lastFrame = step;

    ReleaseBoxes();
    for (const SheetBox& box : shown->GetSprite()->CurrentFrame()->boxes) Take(box, *animation);
    for (auto& collider : fighter.list_colliders)
        if (collider && !collider->b_colliderInUse) collider->Host().SetActive(false);
}

void FighterBoxes::SwitchOff() {
    fighter.sprAnimFrame_lastFrame = nullptr;
    for (auto& collider : fighter.list_colliders) {
        if (!collider) continue;
        collider->DisableCollider();
        collider->Host().SetActive(false);
    }
}

void FighterBoxes::ReleaseBoxes() {
    fighter.placeOfBlow.reset();
    // Switched off for a moment, a box hits anew whom it still touches.
    bool hitsAnew = fighter.b_attackInAction && fighter.attackInfo_currentAttack &&
                    fighter.attackInfo_currentAttack->GetAttackConfigurations()->b_blinkDamage;
    for (auto& collider : fighter.list_colliders) {
        if (!collider) continue;
        collider->DisableCollider();
        if (hitsAnew && collider->enum_colliderType == COLLIDER_TYPE::HIT) collider->Host().SetActive(false);
    }
}

void FighterBoxes::Take(const SheetBox& box, const PlayerAnimation& animation) {
    if (box.name == "P_GRAB") {
        if (fighter.go_grabPivo) fighter.go_grabPivo->SetPosition(InWorld(fighter, box));
    } else if (box.name == "P_CAPTURED") {
        if (fighter.go_capturedPivo) fighter.go_capturedPivo->SetPosition(InWorld(fighter, box));
    } else if (box.name == "P_HIT") {
        fighter.placeOfBlow = InWorld(fighter, box) - fighter.GetTransformPosition();
    } else if (box.name == "EX_LAST_POSITION") {
        Vector2 back = {fighter.b_right ? -box.x : box.x, box.y};
        fighter.SetTransformPosition(fighter.GetTransformPosition() + back);
    } else if (PlayerColliderInfo* free = FindFree(box.name)) {
        free->ConfigureCollider(box, animation.v3_scaleFactorFromPlayer, fighter.b_right,
                                animation.b_startLookingRight);
    }
}

PlayerColliderInfo* FighterBoxes::FindFree(const std::string& name) const {
    for (auto& collider : fighter.list_colliders)
        if (collider && !collider->b_colliderInUse && collider->Takes(name)) return collider.Get();
    return nullptr;
}

void FighterBoxes::ForceAdjustPivos() {
    auto place = [&](const Ref<SceneObject>& pivot, const std::string& frameName, const char* point) {
        const SheetFrame* frame =
            AuthorizeAnimation::GetSpriteDefinition(fighter.collectionData_playerSprites.get(), frameName);
        if (!frame || !pivot) return;
        for (const SheetBox& box : frame->boxes)
            if (box.name == point) pivot->SetPosition({InWorld(fighter, box), fighter.Position().z});
    };
    place(fighter.go_grabPivo, fighter.str_grabPositionSpriteNameInCollection, "P_GRAB");
    place(fighter.go_capturedPivo, fighter.str_capturedPositionSpriteNameInCollection, "P_CAPTURED");
}

void FighterBoxes::ForceAdjustCaptured() {
    Vector2 place;
    if (fighter.go_capturedPivo && FindPoint("P_CAPTURED", place))
        fighter.go_capturedPivo->SetPosition({place, fighter.Position().z});
}

void FighterBoxes::ForEachPoint(const char* name, const std::function<void(Vector2)>& visit) const {
    const PlayerAnimation* animation = fighter.animation_playerAnimation.Get();
    const SheetFrame* frame =
        animation && animation->spr_base ? animation->spr_base->CurrentFrame() : nullptr;
    if (!frame) return;
    for (const SheetBox& box : frame->boxes)
        if (box.name == name) visit(InWorld(fighter, box));
}

bool FighterBoxes::FindPoint(const char* name, Vector2& place) const {
    bool found = false;
    ForEachPoint(name, [&](Vector2 point) {
        place = point;
        found = true;
    });
    return found;
}
