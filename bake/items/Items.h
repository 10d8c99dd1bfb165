// Weapons, food, tickets and what breaks open to give them away.
#pragma once

#include "bake/items/ItemSheet.h"

void BakeItems(const std::filesystem::path& output);

void AddWeapons(ItemSheet& sheet);
void AddPickups(ItemSheet& sheet);
void AddContainers(ItemSheet& sheet);
void AddShards(ItemSheet& sheet);  // of a bottle
