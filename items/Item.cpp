#include "items/Item.h"

#include "core/animation/Shadow.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "engine/sprite/SpriteAnimator.h"
#include "items/ItemColliderInfo.h"
#include "stage/StageController.h"
#include "stage/scenery/AuthorizeAnimation.h"
#include "stage/session/GameState.h"

DESCRIBE(Item, FallingObject,
         FIELDS(enum_type, sprAnim_animator, shadow_shadow, b_startInScene, b_authorizeThrow,
                str_inGroundAnimation, str_dropAnimation, f_blinkTime),
         METHODS(RPCGenericItemDrop, RPCGenericItemDrop2, RPCReachedBy, RPCDestroyItem))

// ---- Coming and going

void Item::CheckContent(Reading& reading) const {
    if (!sprAnim_animator) return;
    sprAnim_animator->CheckClip(reading, str_inGroundAnimation);
    sprAnim_animator->CheckClip(reading, str_dropAnimation);
}

void Item::Created() {
    pv_netView = Get<NetView>();
    for (ItemColliderInfo* box : Host().GetAllBelow<ItemColliderInfo>()) {
        box->item_myItem = this;
        list_colliders.push_back(box);
    }
    if (shadow_shadow) shadow_shadow->dy_object = this;
    v2_groundReference = GetTransformPosition();
    SetItemInScene(b_startInScene);
}

void Item::Started() {
    if (StageController::Instance) StageController::Instance->AddRemoveItem(*this, /*remove=*/false);
}

void Item::Destroyed() {
    if (StageController::Instance) StageController::Instance->AddRemoveItem(*this, /*remove=*/true);
}

void Item::SetItemInScene(bool inScene) {
    b_itemInScene = inScene;
    if (!inScene) SwitchBoxesOff();
    Sprite* sprite = GetSprite();
    if (!sprite) return;
    sprite->color.a = inScene ? 1 : 0;
    if (shadow_shadow && shadow_shadow->spr_shadow) shadow_shadow->spr_shadow->color = sprite->color;
}

void Item::StartHidden() {
    b_startInScene = false;
    SetItemInScene(false);
}

void Item::StartBlink(float time) {
    f_currentTimeToFinishBlink = time;
    if (!IsBlinking()) blink_ = StartRoutine(Blink());
}

void Item::StopBlink() { StopRoutine(std::exchange(blink_, 0)); }

Routine Item::Blink() {
    for (bool shown = true; f_currentTimeToFinishBlink > 0; shown = !shown) {
        while (StageController::IsWorldStill()) co_await NextFrame{};
        if (b_inAir) co_await NextFrame{};
        if (Sprite* sprite = GetSprite()) sprite->color.a = shown ? 1 : 0;
        f_currentTimeToFinishBlink -= GetFrameTime() + f_blinkTime;
        co_await WaitSeconds{f_blinkTime};
    }
    RemoveItemFromGame();
}

void Item::RemoveItemFromGame() {
    if (!GetItemIsOwner()) return;
    b_blockUse = true;
    Rooms::Destroy(Host());
}

void Item::RPCSendDestroy() {
    if (GameState::isOnline && pv_netView && Rooms::InRoom())
        pv_netView->Send(To::All, "RPCDestroyItem");
    else
        RemoveItemFromGame();
}

// ---- Whose it is

bool Item::GetItemIsOwner() const { return !pv_netView || pv_netView->IsMine(); }

void Item::SetPlayerOwner(NormalPlayerController* owner) {
    controller_myOwner = owner;
    const NetView* its = owner ? owner->pv_netView.Get() : nullptr;
    if (!GameState::isOnline || !pv_netView || !its || !owner->GetPlayerIsOwner() ||
        pv_netView->Owner() == its->Owner())
        return;
    Log::Info(std::to_string(pv_netView->Owner()) + " + " + std::to_string(its->Owner()));
    pv_netView->HandTo(its->Owner());  // at once, as it may be knocked out of the hand in the next frame
}

void Item::GiveTo(NormalPlayerController& fighter) {
    if (GetItemIsOwner())
        fighter.items.CatchItem(this, /*blockRpc=*/false);
    else if (fighter.pv_netView)
        pv_netView->SendTo(pv_netView->Owner(), "RPCReachedBy", fighter.pv_netView->Id());
}

// Who was struck here in the meantime doesn't get it any more.
void Item::RPCReachedBy(int fighterView) {
    using enum PLAYER_STATE;
    const StageController* stage = StageController::Instance.Get();
    auto* fighter =
        dynamic_cast<NormalPlayerController*>(stage ? stage->GetControllerByViewID(fighterView) : nullptr);
    if (!fighter || !GetItemIsOwner() || fighter->b_inEvent ||
        fighter->IsIn(RECEIVE_DAMAGE, STUN, RECOVERY, CAPTURED, DEAD_TIME))
        return;
    fighter->items.b_authorizeCatchItem = false;  // the copy may still be rising with the last thing
    fighter->items.CatchItem(this, /*blockRpc=*/false);
}

bool Item::MayTell() const { return GameState::isOnline && pv_netView && pv_netView->IsMine(); }

// ---- Dropped and thrown

void Item::Appear(Vector2 position, Vector2 groundPosition, bool orientationIsRight) {
    Host().SetActive(true);
    SetItemInScene(true);
    SetItemInUse(false);
    v2_groundReference = groundPosition;
    Host().SetParent(nullptr);
    SetTransformPosition(position);
    b_right = orientationIsRight;
    b_inAir = true;
    if (sprAnim_animator) sprAnim_animator->Host().SetLocalPosition({});
    UpdateAnimation();  // whose boxes strike from the first frame on
}

bool Item::Fall(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, Vector2 speed) {
    if (b_inDrop) return false;
    Appear(startPosition, groundPosition, orientationIsRight);
    b_thrown = false;
    b_inDrop = true;
    controller_myOwner = nullptr;
    StartFall(speed);
    return true;
}

void Item::DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, bool blockRPC) {
    if (Fall(startPosition, groundPosition, orientationIsRight, {f_xSpeed, f_ySpeed}) && !blockRPC)
        Tell("RPCGenericItemDrop", startPosition, groundPosition, orientationIsRight);
}

void Item::DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, Vector2 speed,
                    bool blockRPC) {
    if (Fall(startPosition, groundPosition, orientationIsRight, speed) && !blockRPC)
        Tell("RPCGenericItemDrop2", startPosition, groundPosition, orientationIsRight, speed);
}

void Item::RPCGenericItemDrop(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight) {
    DropItem(startPosition, groundPosition, orientationIsRight, /*blockRPC=*/true);
}

void Item::RPCGenericItemDrop2(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                               Vector2 speed) {
    DropItem(startPosition, groundPosition, orientationIsRight, speed, /*blockRPC=*/true);
}

void Item::ThrowItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, float xSpeed,
                     float xSpeedMin, float xSpeedDrag) {
    if (!b_authorizeThrow) return;
    Appear(startPosition, groundPosition, orientationIsRight);
    b_thrown = true;
    b_inDrop = false;
    f_wayAlongArm = std::abs(startPosition.x - groundPosition.x);
    f_forcedXSpeed = xSpeed;
    f_forcedXSpeedMin = xSpeedMin;
    f_forcedXSpeedDrag = xSpeedDrag;
}

// ---- The frame

void Item::AfterFrame() {
    if (StageController::IsWorldStill()) return UpdateAnimation();
    AdjustCollider();
    if (b_itemInScene && !b_inUse) MoveAndShow();
}

void Item::MoveAndShow() {
    MovimentationProcessor();
    if (b_thrown) StrikeAlongArm();
    if (shadow_shadow) shadow_shadow->UpdateShadow();
    UpdateAnimation();
    FollowHand();
}

// Who stoops for it rarely stands right above it. If the hand doesn't get it, it is back where it lay.
void Item::FollowHand() {
    constexpr float HASTE = 20;
    if (!sprAnim_animator) return;
    SceneObject& picture = sprAnim_animator->Host();
    const Vector2 place = picture.LocalPosition(), goal = hand_ ? *hand_ - GetTransformPosition() : Vector2{};
    hand_.reset();
    if (place != goal)
        picture.SetLocalPosition(place + (goal - place) * std::min(HASTE * GetFrameTime(), 1.f));
}

void Item::MovimentationProcessor() {
    v2_currentSpeed = !b_inAir ? Vector2{} : b_thrown ? FlySpeed() : b_inDrop ? FallSpeed() : Vector2{};
    Vector2 place = GetTransformPosition() + v2_currentSpeed * GetFrameTime();
    if (b_inDrop)
        if (const Vector2 free = CalculateValidPoint(v2_groundReference); free != v2_groundReference)
            place.x = free.x;
    SetTransformPosition(place);
    v2_groundReference = {place.x, b_inAir ? v2_groundReference.y : place.y};
    if (HasReachedGround()) Land();
}

Vector2 Item::FlySpeed() {
    f_forcedXSpeed = std::max(f_forcedXSpeed - f_forcedXSpeedDrag * GetFrameTime(), f_forcedXSpeedMin);
    return {b_right ? f_forcedXSpeed : -f_forcedXSpeed, 0};
}

void Item::Land() {
    b_inAir = b_thrown = b_inDrop = false;
    SetTransformPosition(v2_groundReference);
}

// Out of walls, and on rather than back.
Vector2 Item::CalculateValidPoint(Vector2 point) const {
    constexpr float BACK = 5, ON = 1000, ACROSS = 1;
    const StageController* stage = StageController::Instance.Get();
    if (!stage || !stage->map_collision) return point;
    const float x = GetTransformPosition().x, y = v2_groundReference.y;
    const AABBObject way({x - (b_right ? BACK : ON), y - ACROSS}, {x + (b_right ? ON : BACK), y + ACROSS});
    return stage->map_collision->GetValidPoint(point, way).v2_point;
}

// ---- What is to be seen and touched

Sprite* Item::GetSprite() const { return sprAnim_animator ? sprAnim_animator->Get<Sprite>() : nullptr; }

const std::string& Item::CurrentAnimation() const {
    return b_inAir ? str_dropAnimation : str_inGroundAnimation;
}

void Item::UpdateAnimation() {
    if (!sprAnim_animator) return;
    sprAnim_animator->paused = StageController::IsWorldStill();
    sprAnim_animator->Host().SetTurned(!b_right);
    AuthorizeAnimation::TryPlay(sprAnim_animator.Get(), CurrentAnimation(), !b_inAir);
}

bool Item::CanBeTouched() const {
    const bool isOutOfReach = b_inAir && IsOneOf(enum_type, ITEM_TYPE::FOOD, ITEM_TYPE::GAME);
    return b_itemInScene && !b_blockUse && !isOutOfReach;
}

void Item::SwitchBoxesOff() {
    for (const Ref<ItemColliderInfo>& box : list_colliders) {
        if (!box) continue;
        box->DisableCollider();
        box->Host().SetActive(false);
    }
    sprAnimFrame_lastFrame = nullptr;
}

void Item::AdjustCollider() {
    const Sprite* sprite = GetSprite();
    if (!sprite) return;
    if (!CanBeTouched()) return SwitchBoxesOff();
    const SheetClip* clip = sprAnim_animator->CurrentClip();
    if (!clip || !sprite->CurrentFrame()) return;
    const void* step = &clip->steps[size_t(sprAnim_animator->CurrentStep())];
    if (step == sprAnimFrame_lastFrame && b_right == wasRight_) return;

    for (const Ref<ItemColliderInfo>& box : list_colliders)
        if (box) box->DisableCollider();
    if (HitsAnewInEachFrame() && !list_colliders.empty() && list_colliders[0])
        list_colliders[0]->Host().SetActive(false);
    sprAnimFrame_lastFrame = step;
    wasRight_ = b_right;

    const Vector2 size = sprite->Host().LocalScale();
    for (const SheetBox& definition : sprite->CurrentFrame()->boxes) {
        const auto kind = definition.name == "C_HIT" ? ItemColliderInfo::COLLIDER_TYPE::HIT
                                                     : ItemColliderInfo::COLLIDER_TYPE::BODY;
        auto free = std::find_if(list_colliders.begin(), list_colliders.end(), [&](const auto& box) {
            return box && !box->b_colliderInUse && box->enum_type == kind;
        });
        if (free != list_colliders.end())
            (*free)->ConfigureCollider(definition, {size.x * sprite->scale.x, size.y * sprite->scale.y},
                                       b_right, /*firstOrientationIsRight=*/true);
    }
    for (const Ref<ItemColliderInfo>& box : list_colliders)
        if (box && !box->b_colliderInUse) box->Host().SetActive(false);
}

// What is thrown appears in front of the hand, but strikes from the body on: whoever stands closer is hit as
// well.
void Item::StrikeAlongArm() {
    constexpr float SPEED = 700;
    for (const Ref<ItemColliderInfo>& each : list_colliders) {
        if (!each) continue;
        TriggerBox& box = *each->collider_boxCollider;
        const float back = std::max(f_wayAlongArm - box.size.x / 2, 0.f);
        box.centre.x = b_right ? -back : back;
    }
    f_wayAlongArm = MoveTowards(f_wayAlongArm, 0, SPEED * GetFrameTime());
}
