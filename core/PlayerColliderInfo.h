// A box of a fighter, of which there are several kinds. What comes of a contact is for the kinds of fighters
// to say.
#pragma once

#include "engine/contact/TriggerBox.h"

class PlayerController;
struct SheetBox;

enum class COLLIDER_TYPE { BODY, HIT, GRAB_HIT, GRAB_AREA, GRAB_HAND, ITEM_HAND, FOOT, GROUND_REFERENCE };
NAMED_VALUES(COLLIDER_TYPE, BODY, HIT, GRAB_HIT, GRAB_AREA, GRAB_HAND, ITEM_HAND, FOOT, GROUND_REFERENCE)

class PlayerColliderInfo : public Component {
public:
    COLLIDER_TYPE enum_colliderType = COLLIDER_TYPE::BODY;
    Ref<PlayerController> playerController_player;  // whose it is
    Ref<TriggerBox> collider_boxCollider;
    bool b_colliderInUse = false;  // the frame on show has it

    void Created() override;
    // Puts it where a frame has it. `orientation`: does the fighter face right? `firstOrientationIsRight`: is
    // it drawn so?
    virtual void ConfigureCollider(const SheetBox& definition, Vector2 scaleFactor, bool orientation,
                                   bool firstOrientationIsRight);
    virtual void SetColliderInUse();
    virtual void DisableCollider();

    DESCRIBED
};
