#include "core/fighter/FighterItems.h"

#include "core/animation/ClipCues.h"
#include "core/animation/PlayerAnimation.h"
#include "core/fighter/NormalPlayerController.h"
#include "core/input/PlayerInput.h"
#include "items/ItemNewStage.h"
#include "items/ItemResources.h"
#include "items/ItemWeapon.h"

constexpr Vector2 IN_FRONT_OF_FEET{0, -2};  // where a weapon comes to lie

void FighterItems::CatchItemProcessor() {
    using enum PLAYER_STATE;
    if (fighter.IsIn(GET_ITEM, GET_ITEM_RETURN)) return Reach();
    b_authorizeCatchItem = false;
    reachedFor_ = nullptr;
    if (item_inBase && (!item_inBase->b_itemInScene || item_inBase->b_inUse)) item_inBase = nullptr;
    if (item_inBase && fighter.IsIn(IDLE, WALK) && fighter.input_playerInput &&
        fighter.input_playerInput->PunchPressed()) {
        fighter.Enter(GET_ITEM);
        Reach();
    }
}

static std::optional<Vector2> PlaceWhereHandCloses(const NormalPlayerController& fighter) {
    const PlayerAnimation* animation = fighter.animation_playerAnimation.Get();
    const SpriteAnimator* body = animation ? animation->animator_sprAnimatorBase.Get() : nullptr;
    if (!body || !body->CurrentClip() || !body->GetSprite()) return {};
    for (const SheetClip::Step& step : body->CurrentClip()->steps)
        for (const SheetBox& box : body->GetSprite()->collection->Frames()[size_t(step.frame)].boxes)
            if (box.name == "C_ITEM_HAND")
                return fighter.GetTransformPosition() + Vector2{fighter.b_right ? box.x : -box.x, 0};
    return {};
}

void FighterItems::Reach() {
    if (item_inBase) reachedFor_ = item_inBase;
    item_inBase = nullptr;
    if (const auto hand = PlaceWhereHandCloses(fighter); hand && reachedFor_) reachedFor_->ComeToHand(*hand);
}

// Food, points and tickets are the players'.
bool FighterItems::CanTake(const Item& item) const {
    return !item.b_inUse && !item.b_blockUse && (!fighter.b_isEnemy || item.enum_type == ITEM_TYPE::WEAPON);
}

bool FighterItems::ReachesFor(const Item& item) const { return !reachedFor_ || reachedFor_ == &item; }

void FighterItems::CatchItem(Item* item, bool blockRpc) {
    const bool hasJustTaken = b_authorizeCatchItem && !blockRpc;
    if (!item || item->controller_myOwner || !CanTake(*item) || hasJustTaken) return;
    item_inBase = nullptr;
    item->SetItemInUse(true);
    fighter.GET_ITEM(fighter, item->enum_type);
    auto* weapon = dynamic_cast<ItemWeapon*>(item);
    if (weapon && weapon->WeaponIsBroken()) return;
    const bool tells = !blockRpc && item->GetItemIsOwner();
    if (weapon)
        Take(*weapon);
    else if (auto* food = dynamic_cast<ItemResources*>(item))
        Eat(*food);
    else if (dynamic_cast<ItemNewStage*>(item))
        fighter.sounds.PlayAudio(PLAYERS_SFX::GET_POINTS, 1, /*playOnSpeaker=*/true);
    else
        return;
    b_authorizeCatchItem = true;
    if (tells) fighter.calls->RPCSendPlayerCatchItem(item);
    if (!weapon && fighter.GetPlayerIsOwner()) item->RPCSendDestroy();
}

void FighterItems::Take(ItemWeapon& weapon) {
    DropItem();
    weapon_curretWeapon = &weapon;
    weapon.HideWeapon(/*blockRPC=*/false);
    weapon.SetPlayerOwner(&fighter);
    ClipCues::Play(fighter, "Arm");
}

void FighterItems::Eat(const ItemResources& food) {
    auto fill = [](float& meter, float amount, float most) { meter = std::clamp(meter + amount, 0.f, most); };
    if (food.f_life > 0 && fighter.f_currentLife < fighter.f_maxLife)
        fill(fighter.f_currentLife, food.f_life, fighter.f_maxLife);
    else
        fighter.AddPoints(food.i_points);
    fill(fighter.f_currentSpecial, food.f_special, fighter.f_maxSpecial);
    fighter.sounds.PlayAudio(food.f_life > 0 ? PLAYERS_SFX::GET_FOOD : PLAYERS_SFX::GET_POINTS, 1,
                             /*playOnSpeaker=*/true);
}

void FighterItems::DropItem() {
    if (!weapon_curretWeapon || !fighter.GetPlayerIsOwner()) return;
    const Ref<SceneObject>& centre = fighter.info_anchors.go_centerAnchor;
    const Vector2 start = centre ? Vector2(centre->Position()) : fighter.GetTransformPosition();
    weapon_curretWeapon->SetPlayerOwner(&fighter);  // who may have come into other hands with it
    weapon_curretWeapon->DecrementDrop();
    weapon_curretWeapon->DropItem(start, fighter.v2_groundReference + IN_FRONT_OF_FEET, !fighter.b_right,
                                  /*blockRPC=*/false);
    Forget();
}

void FighterItems::ThrowItem() {
    if (!weapon_curretWeapon || !fighter.GetPlayerIsOwner()) return;
    const Vector2 ground = fighter.v2_groundReference + IN_FRONT_OF_FEET;
    Vector2 start = fighter.GetTransformPosition();
    fighter.boxes.FindPoint("P_BULLET", start);
    weapon_curretWeapon->SetPlayerOwner(&fighter);
    fighter.calls->RPCSendPlayerThrownItem(start, ground, fighter.b_right);
    weapon_curretWeapon->ThrowWeapon(start, ground, fighter.b_right, /*blockRpc=*/false);
    Forget();
}

void FighterItems::Forget() {
    item_inBase = nullptr;
    weapon_curretWeapon = nullptr;
}

void FighterItems::ForgetLostWeapon() {
    if (weapon_curretWeapon && weapon_curretWeapon->controller_myOwner != &fighter) Forget();
}

std::string FighterItems::GetCurrentItemBaseName() const {
    if (!weapon_curretWeapon) return "null";
    const PlayerAnimationsInfo& clips = fighter.info_animations;
    switch (weapon_curretWeapon->enum_weaponType) {
        case WEAPON_TYPE::PIPE:
            return clips.str_pipe;
        case WEAPON_TYPE::BAT:
            return clips.str_bat;
        case WEAPON_TYPE::BOTTLE:
            return clips.str_bottle;
        case WEAPON_TYPE::BROKEN_BOTTLE:
            return clips.str_brokenBottle;
        case WEAPON_TYPE::KNIFE:
            return clips.str_knife;
    }
    return "null";
}
