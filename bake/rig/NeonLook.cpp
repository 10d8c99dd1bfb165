#include "bake/rig/NeonLook.h"

#include <algorithm>
#include <cmath>

Palette rig::InNeon(Palette palette, const Color& line, double fill) {
    constexpr double SURELY_INK = 0.05, SURELY_NOT = 0.13;
    for (auto& entry : palette) {
        const double alpha = entry[3];
        if (alpha == 0) continue;
        const Color was{entry[0] / alpha, entry[1] / alpha, entry[2] / alpha};
        const double fromInk = std::hypot(was.r - INK.r, was.g - INK.g, was.b - INK.b);
        const Color now = Mix(line, was.Dim(fill),
                              std::clamp((fromInk - SURELY_INK) / (SURELY_NOT - SURELY_INK), 0.0, 1.0));
        entry = {uint8_t(now.r * alpha), uint8_t(now.g * alpha), uint8_t(now.b * alpha), entry[3]};
    }
    return palette;
}
