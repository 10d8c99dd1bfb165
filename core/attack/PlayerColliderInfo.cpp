/*
 * Ties the box names of frames to kinds of boxes, and tells whose body a danger without a fighter
 * would hit.
 */
#include "core/attack/PlayerColliderInfo.h"

#include "core/fighter/NormalPlayerController.h"
#include "engine/object/Read.h"

DESCRIBE(PlayerColliderInfo, FrameBox, FIELDS(enum_colliderType), METHODS())

static const std::pair<std::string_view, COLLIDER_TYPE> KINDS[] = {
    {"C_BODY", COLLIDER_TYPE::BODY},
    {"C_HARD_BODY", COLLIDER_TYPE::BODY},
    {"C_HIT", COLLIDER_TYPE::HIT},
    {"C_GRAB_HIT", COLLIDER_TYPE::GRAB_HIT},
    {"C_GRAB_AREA", COLLIDER_TYPE::GRAB_AREA},
    {"C_GRAB_HAND", COLLIDER_TYPE::GRAB_HAND},
    {"C_ITEM_HAND", COLLIDER_TYPE::ITEM_HAND},
    {"C_FOOT", COLLIDER_TYPE::FOOT},
};

bool PlayerColliderInfo::Takes(std::string_view boxName) const {
    // Name and kind must match as a pair: a BODY box takes C_BODY and C_HARD_BODY alike, while a
    // GROUND_REFERENCE box takes nothing, having no row.
    return std::ranges::find(KINDS, std::pair{boxName, enum_colliderType}) != std::end(KINDS);
}

NormalPlayerController* PlayerColliderInfo::FighterInReach(Vector2 ground, const AttackInfo& attack,
                                                           bool friendlyFire) const {
    auto* fighter = dynamic_cast<NormalPlayerController*>(playerController_player.Get());
    // Null too for an owner that isn't a NormalPlayerController; other kinds of players aren't
    // found this way.
    if (!fighter || enum_colliderType != COLLIDER_TYPE::BODY) return nullptr;
    return fighter->GenericHitConfirmation(attack, friendlyFire, /*isEnemy=*/true, ground) ? fighter
                                                                                           : nullptr;
}
