// No two blows sound quite alike. It has a chance of its own, as what is heard changes nothing in the game.
#pragma once

#include <cstddef>

namespace Variation {
float Pitch();  // up to 5 % lower or higher
size_t OneOf(size_t count);
}  // namespace Variation
