// A trigger box that lies where the frame on show has it. Fighters, projectiles and items touch each other
// with these.
#pragma once

#include "engine/contact/TriggerBox.h"

struct SheetBox;

class FrameBox : public Component {
public:
    Ref<TriggerBox> collider_boxCollider;
    bool b_colliderInUse = false;  // the frame on show has it

    void Created() override;
    // `orientation`: does its owner face right? `firstOrientationIsRight`: is it drawn so?
    virtual void ConfigureCollider(const SheetBox& definition, Vector2 scaleFactor, bool orientation,
                                   bool firstOrientationIsRight);
    virtual void SetColliderInUse();
    virtual void DisableCollider();

    DESCRIBED
};
