#include "bake/rig/BonusLooks.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "bake/draw/Color.h"

static Palette Redrawn(Palette palette, const Color& line, const std::function<Color(const Color&)>& fill) {
    constexpr double SURELY_INK = 0.05, SURELY_NOT = 0.13;
    for (auto& entry : palette) {
        const double alpha = entry[3];
        if (alpha == 0) continue;
        const Color was{entry[0] / alpha, entry[1] / alpha, entry[2] / alpha};
        const double fromInk = std::hypot(was.r - INK.r, was.g - INK.g, was.b - INK.b);
        const Color now =
            Mix(line, fill(was), std::clamp((fromInk - SURELY_INK) / (SURELY_NOT - SURELY_INK), 0.0, 1.0));
        entry = {uint8_t(now.r * alpha), uint8_t(now.g * alpha), uint8_t(now.b * alpha), entry[3]};
    }
    return palette;
}

void rig::AddBonusLooks(Sheet& sheet, bool isPlayer, bool keepsColor) {
    const Palette& own = sheet.palettes.at("default");
    sheet.palettes["neon"] =
        Redrawn(own, isPlayer ? "#70f8ff" : "#ff8af0", [](const Color& was) { return was.Dim(0.85); });
    sheet.palettes["paper"] = Redrawn(own, isPlayer ? "#1c2c94" : "#302c38", [&](const Color& was) {
        const double grey = Lightness(was);
        return Mix(Mix(Color(grey, grey, grey), was, keepsColor ? 0.9 : 0.15), "#fffaf0", 0.34);
    });
}
