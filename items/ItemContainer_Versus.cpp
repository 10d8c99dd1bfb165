/*
 * Drops items into a versus match at random intervals, on the master's machine alone. Started
 * hides the pooled items and sets the first wait; once EnableCreation has been called, AfterFrame
 * counts it down, and CreateItem draws a kind, clears used items from the pools and hands a kind
 * that has one left to DropItem. An item leaves its pool when it drops and isn't put back, so the
 * pools shrink until b_dontCreateItens ends the draws.
 */
#include "items/ItemContainer_Versus.h"

#include "core/walk/Wall.h"
#include "engine/math/Random.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "items/Item.h"
#include "stage/StageController.h"
#include "stage/session/GameState.h"

DESCRIBE(ItemContainer_Versus, Component,
         FIELDS(aabb_dropArea, f_minTime, f_maxTime, b_validNoneCreations, b_apple, b_banana, b_chicken,
                b_pipe, b_bat, b_knife, b_bottle, list_apples, list_banana, list_chicken, list_pipe, list_bat,
                list_knife, list_bottle),
         METHODS(EnableCreation, DisableCreation))

static const VERSUS_ITEM KINDS[] = {VERSUS_ITEM::APPLE, VERSUS_ITEM::BANANA, VERSUS_ITEM::CHICKEN,
                                    VERSUS_ITEM::PIPE,  VERSUS_ITEM::BAT,    VERSUS_ITEM::KNIFE,
                                    VERSUS_ITEM::BOTTLE};

void ItemContainer_Versus::EnableCreation() {
    b_enabled = true;
    GameState::IsInEvent = false;
}

void ItemContainer_Versus::DisableCreation() {
    b_enabled = false;
    GameState::IsInEvent = true;
}

void ItemContainer_Versus::Started() {
    f_currentTime = Random::Range(f_minTime, f_maxTime);
    for (VERSUS_ITEM kind : KINDS)
        for (const Ref<Item>& item : PoolOf(kind))
            if (item) item->StartHidden();
}

void ItemContainer_Versus::AfterFrame() {
    if (!b_enabled || b_dontCreateItens || StageController::IsWorldStill() || !Rooms::IsMaster()) return;
    f_currentTime -= Clock::Delta();
    if (f_currentTime > 0) return;
    f_currentTime = Random::Range(f_minTime, f_maxTime);
    CreateItem();
}

ItemContainer_Versus::Pool& ItemContainer_Versus::PoolOf(VERSUS_ITEM kind) {
    // The order must follow VERSUS_ITEM without NONE: APPLE, 1, finds slot 0. NONE or TOTAL would
    // read outside the array.
    Pool* const pools[] = {&list_apples, &list_banana, &list_chicken, &list_pipe,
                           &list_bat,    &list_knife,  &list_bottle};
    return *pools[size_t(kind) - 1];
}

void ItemContainer_Versus::CleanLists() {
    for (VERSUS_ITEM kind : KINDS)
        std::erase_if(PoolOf(kind), [](const Ref<Item>& item) { return !item || item->b_itemInScene; });
}

bool ItemContainer_Versus::CheckValidItem(VERSUS_ITEM kind) {
    // NONE is false here, which also keeps PoolOf from being asked for a slot before the first.
    const bool enabled[] = {false, b_apple, b_banana, b_chicken, b_pipe, b_bat, b_knife, b_bottle};
    return enabled[size_t(kind)] && !PoolOf(kind).empty();
}

// Any kind; where there is none of it, the next one.
void ItemContainer_Versus::CreateItem() {
    constexpr int LAST = int(VERSUS_ITEM::BOTTLE), COUNT = int(VERSUS_ITEM::TOTAL);
    const int first = b_validNoneCreations ? 0 : 1;
    // With `first` at 1, a 7 from Range would become 8, TOTAL, so it is cut back to 7, BOTTLE.
    const int drawn = std::min(Random::Range(0, COUNT) + first, LAST);
    CleanLists();
    if (VERSUS_ITEM(drawn) == VERSUS_ITEM::NONE) return;
    int kind = drawn;
    do {
        if (CheckValidItem(VERSUS_ITEM(kind))) return DropItem(VERSUS_ITEM(kind));
        // Goes round once: from an empty KNIFE, 6, it tries 7, then `first` and on up to 5, and
        // stops back at 6.
        if (++kind > LAST) kind = first;
    } while (kind != drawn);
    b_dontCreateItens = true;
}

void ItemContainer_Versus::DropItem(VERSUS_ITEM kind) {
    constexpr float HEIGHT = 250;
    // Without an area the item stays in its pool for a later draw.
    if (!aabb_dropArea) return;
    const Vector2 low = aabb_dropArea->aabb_myObject.v2_lowerLeftPoint,
                  high = aabb_dropArea->aabb_myObject.v2_upperRightPoint;
    const float x = Random::Range(low.x, high.x), y = Random::Range(low.y, high.y);
    Pool& pool = PoolOf(kind);
    // Held by a Ref of its own, since the pool's is erased before the drop.
    const Ref<Item> item = pool.front();
    pool.erase(pool.begin());
    item->DropItem({x, y + HEIGHT}, {x, y}, x <= (high.x - low.x) / 2, {}, /*blockRPC=*/false);
}
