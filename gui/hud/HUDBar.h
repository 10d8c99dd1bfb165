// Bars are full pictures of which a part shows, from the left on.
#pragma once

#include "engine/sprite/Sprite.h"

inline float ShareOf(float value, float full) { return full > 0 ? std::clamp(value / full, 0.f, 1.f) : 0; }

inline void FillBar(const Ref<Sprite>& bar, float share) {
    if (bar) bar->clip.right = share;
}
