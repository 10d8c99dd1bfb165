/*
 * Opens the food item's three gains to the stage's content.
 */
#include "items/ItemResources.h"

#include "engine/object/Read.h"

DESCRIBE(ItemResources, Item, FIELDS(f_life, f_special, i_points), METHODS())
