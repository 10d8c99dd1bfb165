/*
 * Fills one sheet from four adders, then writes it once.
 */
#include "bake/items/Items.h"

void BakeItems(const std::filesystem::path& output) {
    ItemSheet sheet;
    for (auto add : {AddWeapons, AddPickups, AddContainers, AddShards}) add(sheet);
    sheet.Write(output);
}
