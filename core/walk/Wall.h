// Rectangles of the floor plane that stand in the scene.
#pragma once

#include "core/walk/AABBObject.h"
#include "engine/contact/TriggerBox.h"

class AABBObjectBehaviour : public Component {
public:
    AABBObject aabb_myObject;
    Ref<TriggerBox> collider_area;  // where it is; the one on its own object if none is given

    void Created() override;
    DESCRIBED

protected:
    void FollowBox();
};

// No wall: enemies and bosses take it for the reach of an attack.
class GenericAABB : public AABBObjectBehaviour {
public:
    Color color_area;  // for tools that draw it

    void Started() override { FollowBox(); }
    void Frame() override { FollowBox(); }
    DESCRIBED
};

// Where nobody can walk, while it is switched on. Draw it past the limits of the lane, never flush with them.
class Wall : public AABBObjectBehaviour {
public:
    bool staticWall = false;  // never moves
    bool b_register = false;  // the stage's map knows it

    void Register() { b_register = true; }
    void Disable() { SetEnabled(false); }

    void Started() override;
    void Frame() override;
    DESCRIBED
};
