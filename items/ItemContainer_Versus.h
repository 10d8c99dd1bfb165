// Things to fight with and to eat that fall from the sky while a versus match goes on. The stage has them all
// ready, hidden; when none is left, it is over.
#pragma once

#include "engine/object/Component.h"

class GenericAABB;
class Item;

enum class VERSUS_ITEM { NONE, APPLE, BANANA, CHICKEN, PIPE, BAT, KNIFE, BOTTLE, TOTAL };

class ItemContainer_Versus : public Component {
public:
    using Pool = std::vector<Ref<Item>>;

    // Content.
    Ref<GenericAABB> aabb_dropArea;
    float f_minTime = 0, f_maxTime = 0;  // seconds between two draws
    bool b_validNoneCreations = true;    // some draws give nothing
    bool b_apple = true, b_banana = true, b_chicken = true, b_pipe = true, b_bat = true, b_knife = true,
         b_bottle = true;
    Pool list_apples, list_banana, list_chicken, list_pipe, list_bat, list_knife, list_bottle;

    // The match begins and ends. Nobody can be hurt before it begins.
    void EnableCreation();
    void DisableCreation();

    void Started() override;
    void AfterFrame() override;
    DESCRIBED

private:
    Pool& PoolOf(VERSUS_ITEM kind);
    void CreateItem();
    void CleanLists();
    bool CheckValidItem(VERSUS_ITEM kind);
    void DropItem(VERSUS_ITEM kind);

    float f_currentTime = 0;
    bool b_enabled = false;
    bool b_dontCreateItens = false;  // nothing is left
};
