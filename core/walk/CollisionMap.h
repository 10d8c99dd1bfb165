// The walls of a stage. Finds the nearest point where one can stand.
#pragma once

#include <vector>

#include "core/walk/Wall.h"

struct CollisionStruct {
    Vector2 v2_point;
    Ref<Wall> wall_lastWall;  // that was in the way, or none
};

class CollisionMap : public Component {
public:
    std::vector<Ref<Wall>> list_walls;

    void RegisterArea(Wall& wall);
    void RemoveArea(Wall& wall);

    // Each wall once, in the order of their registration.
    CollisionStruct GetValidPoint(Vector2 point, const AABBObject& validArea) const;

    void Started() override;
    DESCRIBED
};
