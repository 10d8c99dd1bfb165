// Bars are full pictures of which a part shows, from the left on.
#pragma once

#include "engine/sprite/Sprite.h"

inline float ShareOf(float value, float full) { return full > 0 ? std::clamp(value / full, 0.f, 1.f) : 0; }

// Whoever lives has some left to see.
inline float ShareOfLife(float life, float full) {
    constexpr float LEAST = 0.03f;
    return life > 0 ? std::max(ShareOf(life, full), LEAST) : 0;
}

inline void FillBar(const Ref<Sprite>& bar, float share) {
    if (bar) bar->clip.right = share;
}
