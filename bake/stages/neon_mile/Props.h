// Things that stand along a street, before it, and what moves there.
#pragma once

#include <vector>

#include "bake/draw/AtlasPacker.h"

std::vector<SheetClip> AddProps(AtlasPacker& packer);
