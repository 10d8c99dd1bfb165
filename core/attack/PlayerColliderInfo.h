// A box of a fighter, of which there are several kinds. What comes of a contact is for the kinds of fighters
// to say.
#pragma once

#include "core/animation/FrameBox.h"
#include "engine/object/Describe.h"

class AttackInfo;
class NormalPlayerController;
class PlayerController;

enum class COLLIDER_TYPE { BODY, HIT, GRAB_HIT, GRAB_AREA, GRAB_HAND, ITEM_HAND, FOOT, GROUND_REFERENCE };
NAMED_VALUES(COLLIDER_TYPE, BODY, HIT, GRAB_HIT, GRAB_AREA, GRAB_HAND, ITEM_HAND, FOOT, GROUND_REFERENCE)

class PlayerColliderInfo : public FrameBox {
public:
    COLLIDER_TYPE enum_colliderType = COLLIDER_TYPE::BODY;
    Ref<PlayerController> playerController_player;  // whose it is

    virtual bool Takes(std::string_view boxName) const;  // of a frame
    // For a danger that belongs to no fighter and stands at `ground`: whose body this is, if that can be hit.
    NormalPlayerController* FighterInReach(Vector2 ground, const AttackInfo& attack,
                                           bool friendlyFire = true) const;

    DESCRIBED
};
