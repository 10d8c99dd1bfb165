// Rectangles of the floor plane that stand in the scene.
#pragma once

#include "core/AABBObject.h"
#include "engine/contact/TriggerBox.h"

class AABBObjectBehaviour : public Component {
public:
    AABBObject aabb_myObject;
    Ref<TriggerBox> collider_area;

    DESCRIBED
};

// Follows its box. No wall: enemies and bosses take it for the reach of an attack.
class GenericAABB : public AABBObjectBehaviour {
public:
    void Started() override { Frame(); }
    void Frame() override;
    DESCRIBED
};

// Where nobody can walk. Draw it past the limits of the lane, never flush with them.
class Wall : public AABBObjectBehaviour {
public:
    bool staticWall = false;  // never moves

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    bool b_register = false;
};
