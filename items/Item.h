// Something on the floor of a stage that a fighter can pick up.
#pragma once

#include "core/DynamicObject.h"
#include "engine/object/Event.h"

class NetView;
class NormalPlayerController;

enum class ITEM_TYPE { NONE, WEAPON, FOOD, GAME, TRON, PAPER };
NAMED_VALUES(ITEM_TYPE, NONE, WEAPON, FOOD, GAME, TRON, PAPER)

class Item : public DynamicObject {
public:
    ITEM_TYPE enum_type = ITEM_TYPE::NONE;

    Ref<NetView> pv_netView;
    bool b_itemInScene = false;  // on the floor, to be seen and touched
    bool b_inUse = false;
    bool b_blockUse = false;  // can't be taken any more
    Ref<NormalPlayerController> controller_myOwner;

    virtual void SetItemInUse(bool inUse) { b_inUse = inUse; }
    void SetPlayerOwner(NormalPlayerController* owner);
    bool GetItemIsOwner() const;
    void RPCSendDestroy();

    DESCRIBED
};

class ItemResources : public Item {
public:
    float f_life = 0, f_special = 0;
    int i_points = 0;  // when it gives no life

    DESCRIBED
};

// A ticket to a bonus stage.
class ItemNewStage : public Item {
public:
    DESCRIBED
};
