// Food, and what is worth points alone: gives life, special and, to the healthy, points.
#pragma once

#include "items/Item.h"

class ItemResources : public Item {
public:
    float f_life = 0, f_special = 0;
    int i_points = 0;

    ItemResources() { enum_type = ITEM_TYPE::FOOD; }
    DESCRIBED
};
