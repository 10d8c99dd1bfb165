/*
 * Adds nothing to the atlas: AddProps returns an empty list.
 */
#include "bake/scenery/Props.h"
std::vector<SheetClip> AddProps(AtlasPacker&) { return {}; }
