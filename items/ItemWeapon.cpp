/*
 * Keeps a weapon's wear and its moves between hand, air and ground. It is spent once its life or
 * its drops reach 0; hits and throws are counted where GetItemIsOwner holds, and drops and throws
 * send both values along, so that the RPC handlers set them first and then repeat the move with
 * further messages blocked. AfterFrame watches for a spent weapon: its holder lets go of it after
 * the blow, and on the ground it starts to blink.
 */
#include "items/ItemWeapon.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"
#include "items/BottleBrokenGlass.h"
#include "stage/StageController.h"
#include "stage/camera/StageReferences.h"

DESCRIBE(ItemWeapon, Item,
         FIELDS(enum_weaponType, b_heavyWeapon, f_weaponLife, i_dropQtd, f_hitDamage, f_hitBlitzDamage,
                f_destroyBlink, str_destroyAnimation, str_inGroundBrokenAnimation, str_dropBrokenAnimation,
                str_destroyBrokenAnimation, brokenGlass_glass, attackInfo_throwItem, audioSource_source,
                enum_hit, enum_brokenHit, enum_drop),
         METHODS(RPCThrownWeapon, RPCWeaponDrop, RPCWeaponDrop2, RPCHideWeapon))

void ItemWeapon::CheckContent(Reading& reading) const {
    Item::CheckContent(reading);
    if (sprAnim_animator)
        for (const std::string* clip : {&str_destroyAnimation, &str_inGroundBrokenAnimation,
                                        &str_dropBrokenAnimation, &str_destroyBrokenAnimation})
            sprAnim_animator->CheckClip(reading, *clip);
    if (attackInfo_throwItem && attackInfo_throwItem->GetAttackConfigurations()->f_attackDisplacementInX <= 0)
        reading.Mistake("has no speed when it is thrown");
}

void ItemWeapon::Created() {
    Item::Created();
    // Wear is counted on copies, so the content's limits stay as they were set.
    f_currentLife = f_weaponLife;
    i_currrentDrops = i_dropQtd;
}

// ---- In the hand

void ItemWeapon::SetItemInUse(bool inUse) {
    Item::SetItemInUse(inUse);
    // A held weapon is out of the scene, which is why AfterFrame deals with wear before it asks
    // b_itemInScene.
    SetItemInScene(!inUse);
    if (!inUse) return;
    StopBlink();
    // b_thrown has to go as well, or ThrowWeapon would refuse the next throw.
    isUntouched_ = b_inAir = b_inDrop = b_thrown = false;  // it may have been caught in the air
}

void ItemWeapon::HideWeapon(bool blockRPC) {
    SetItemInScene(false);
    if (!blockRPC) Tell("RPCHideWeapon");
}

void ItemWeapon::DecrementDrop() {
    // Elsewhere the count comes with the RPC and is left as received.
    if (GetItemIsOwner()) --i_currrentDrops;
}

void ItemWeapon::ConfirmHit(float damage, bool drop, Vector2 itemPosition) {
    if (drop) {
        PlaySound(GetHitClip());  // in the hand, its holder's blow is heard
        // It bounces off: the drop takes the direction opposite to b_right.
        DropItem(GetTransformPosition(), v2_groundReference, !b_right, /*blockRPC=*/false);
    }
    if (GetItemIsOwner()) f_currentLife -= damage;
    if (!b_brokenState) Break(itemPosition);
}

void ItemWeapon::Break(Vector2 place) {
    b_brokenState = b_nextHitIsBroken = true;
    // Done before the glass is looked for, so a bottle without any changes its type too.
    if (enum_weaponType == WEAPON_TYPE::BOTTLE) enum_weaponType = WEAPON_TYPE::BROKEN_BOTTLE;
    if (!brokenGlass_glass) return;
    // A held weapon's own picture is hidden, so the shards take their ground and drawing order
    // from the holder.
    const NormalPlayerController* holder = controller_myOwner.Get();
    const Sprite* beside = holder ? holder->GetStrikingSprite() : GetSprite();
    brokenGlass_glass->Scatter(place, holder ? holder->v2_groundReference : v2_groundReference,
                               beside ? beside->order : 0);
}

// ---- Dropped and thrown

bool ItemWeapon::IsBottle() const {
    return IsOneOf(enum_weaponType, WEAPON_TYPE::BOTTLE, WEAPON_TYPE::BROKEN_BOTTLE);
}

bool ItemWeapon::Fall(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight, Vector2 speed) {
    if (!Item::Fall(startPosition, groundPosition, orientationIsRight, speed)) return false;
    // A fall uses a bottle up, except the first one of a bottle that began hidden, as when a
    // container brings it into play. Once it has been picked up or has fallen, its next fall sets
    // its life to 0.
    const bool comesIntoPlay = isUntouched_ && !b_startInScene;
    isUntouched_ = false;
    if (IsBottle() && !comesIntoPlay) f_currentLife = 0;
    return true;
}

void ItemWeapon::DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                          bool blockRPC) {
    // Fall comes first: a refused fall isn't told to anybody, and a bottle's life is sent after it
    // has been set to 0.
    if (Fall(startPosition, groundPosition, orientationIsRight, {f_xSpeed, f_ySpeed}) && !blockRPC)
        Tell("RPCWeaponDrop", startPosition, groundPosition, orientationIsRight, f_currentLife,
             i_currrentDrops);
}

void ItemWeapon::DropItem(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                          Vector2 speed, bool blockRPC) {
    if (Fall(startPosition, groundPosition, orientationIsRight, speed) && !blockRPC)
        Tell("RPCWeaponDrop2", startPosition, groundPosition, orientationIsRight, speed, f_currentLife,
             i_currrentDrops);
}

void ItemWeapon::ThrowWeapon(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                             bool blockRpc) {
    if (b_thrown) return;
    if (attackInfo_throwItem && b_authorizeThrow) {
        attackInfo_throwItem->ResetList();
        const auto attack = attackInfo_throwItem->GetAttackConfigurations();
        ThrowItem(startPosition, groundPosition, orientationIsRight, attack->f_attackDisplacementInX,
                  attack->f_attackMinDisplacementInX, attack->f_attackDisplacementDrag);
    } else {
        DropItem(startPosition, groundPosition, orientationIsRight, blockRpc);
    }
    // Before the message, so that the count sent includes this throw: 3 becomes 2 here, and 2 is
    // what the receivers store.
    DecrementDrop();
    PlaySound(ItemSounds::Find(SFX::THROWN));
    if (!blockRpc)
        Tell("RPCThrownWeapon", startPosition, groundPosition, orientationIsRight, f_currentLife,
             i_currrentDrops);
}

// Takes over the sender's wear before the throw, and blocks the RPC so that the message isn't sent
// on again.
void ItemWeapon::RPCThrownWeapon(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                                 float currentLife, int currentDrop) {
    f_currentLife = currentLife;
    i_currrentDrops = currentDrop;
    ThrowWeapon(startPosition, groundPosition, orientationIsRight, /*blockRpc=*/true);
}

void ItemWeapon::RPCWeaponDrop(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                               float currentLife, int currentDrop) {
    f_currentLife = currentLife;
    i_currrentDrops = currentDrop;
    DropItem(startPosition, groundPosition, orientationIsRight, /*blockRPC=*/true);
}

void ItemWeapon::RPCWeaponDrop2(Vector2 startPosition, Vector2 groundPosition, bool orientationIsRight,
                                Vector2 speed, float currentLife, int currentDrop) {
    f_currentLife = currentLife;
    i_currrentDrops = currentDrop;
    DropItem(startPosition, groundPosition, orientationIsRight, speed, /*blockRPC=*/true);
}

void ItemWeapon::Land() {
    Item::Land();
    PlaySound(ItemSounds::Find(enum_drop));
}

// ---- The frame

void ItemWeapon::AfterFrame() {
    if (StageController::IsWorldStill()) return UpdateAnimation();
    // The last throw spends it while it still flies, so its end waits until b_thrown is cleared.
    if (WeaponIsBroken() && !b_thrown) EndSpent();
    AdjustCollider();
    if (!b_itemInScene) return;
    // One that the stage has placed beyond the view stays, however far off it is.
    if (!isUntouched_ && IsOutOfStage()) return RemoveItemFromGame();
    MoveAndShow();
}

// It stays in the hand until the blow that has worn it out ends.
void ItemWeapon::EndSpent() {
    if (NormalPlayerController* holder = controller_myOwner.Get()) {
        if (!holder->b_attackInAction && holder->items.weapon_curretWeapon == this) holder->items.DropItem();
    } else if (!b_inAir && !IsBlinking()) {
        // EndSpent runs in each frame while it lies there, hence the IsBlinking test above, which
        // keeps the blink from starting over.
        StartBlink(f_destroyBlink);
    }
}

bool ItemWeapon::IsOutOfStage() const {
    constexpr float MARGIN = 200;
    const StageController* stage = StageController::Instance.Get();
    const StageReferences* view = stage ? stage->stageRef_stageReferences.Get() : nullptr;
    // Without a view, or without the anchor of one side, it counts as inside there.
    if (!view) return false;
    const SceneObject *left = view->anchor_lowerLeft.Get(), *right = view->anchor_upperRight.Get();
    // With the left anchor at 1000 it is out below 800; at 800 itself it still stays.
    return (left && v2_groundReference.x < left->Position().x - MARGIN) ||
           (right && v2_groundReference.x > right->Position().x + MARGIN);
}

// ---- What is to be seen, touched and heard

const std::string& ItemWeapon::CurrentAnimation() const {
    // The air comes first: even a spent weapon shows its drop clip in flight.
    if (b_inAir) return b_brokenState ? str_dropBrokenAnimation : str_dropAnimation;
    if (WeaponIsBroken()) return b_brokenState ? str_destroyBrokenAnimation : str_destroyAnimation;
    return b_brokenState ? str_inGroundBrokenAnimation : str_inGroundAnimation;
}

// A spent weapon can still touch somebody in its last flight, but not once it lies there.
bool ItemWeapon::CanBeTouched() const { return Item::CanBeTouched() && (b_thrown || !WeaponIsBroken()); }

bool ItemWeapon::HitsAnewInEachFrame() const {
    return attackInfo_throwItem && attackInfo_throwItem->GetAttackConfigurations()->b_blinkDamage;
}

AudioBank::Clip ItemWeapon::GetHitClip() {
    // Break sets the flag and the first clip asked for after that clears it, so the broken sound
    // comes once and later hits go back to enum_hit.
    const auto sound = b_nextHitIsBroken ? enum_brokenHit : enum_hit;
    b_nextHitIsBroken = false;
    return ItemSounds::Find(sound);
}

void ItemWeapon::PlaySound(const AudioBank::Clip& clip) const {
    ItemSounds::Play(audioSource_source.Get(), clip);
}
