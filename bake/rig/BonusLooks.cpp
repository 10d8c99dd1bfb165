#include "bake/rig/BonusLooks.h"

#include <algorithm>
#include <cmath>
#include <functional>

static const Color SILHOUETTE = "#000000";  // which nothing else has

void rig::DrawFigure(cairo_t* cairo, const std::vector<Part>& parts) {
    constexpr double PLAIN_INK = 0.7;  // pixels between the glow and the colours
    for (const Part& part : parts) DrawPart(cairo, part);
    cairo_push_group(cairo);
    auto draw = [&](double line) {
        for (const Part& part : parts)
            if (part.outline && !part.paint) Strokes(cairo, part.paths, {{line * 2, SILHOUETTE}});
    };
    draw(OUTER);
    cairo_set_operator(cairo, CAIRO_OPERATOR_DEST_OUT);
    draw(PLAIN_INK);
    for (const Part& part : parts) {
        if (part.paint) continue;
        Trace(cairo, part.paths);
        cairo_fill(cairo);
    }
    cairo_pop_group_to_source(cairo);
    cairo_paint(cairo);
}

// A line takes along the colours next to it, with which it mixes at its edges.
struct Line {
    Color was, now;
    double surely, surelyNot;  // how far from it a colour may be
};

static Palette Redrawn(
    Palette palette, const Line& line,
    const std::function<Color(const Color&)>& fill = [](const Color& was) { return was; }) {
    for (auto& entry : palette) {
        const double alpha = entry[3];
        if (alpha == 0) continue;
        const Color was{entry[0] / alpha, entry[1] / alpha, entry[2] / alpha};
        const double away = std::hypot(was.r - line.was.r, was.g - line.was.g, was.b - line.was.b);
        const Color now = Mix(line.now, fill(was),
                              std::clamp((away - line.surely) / (line.surelyNot - line.surely), 0.0, 1.0));
        entry = {uint8_t(now.r * alpha), uint8_t(now.g * alpha), uint8_t(now.b * alpha), entry[3]};
    }
    return palette;
}

void rig::AddBonusLooks(Sheet& sheet, bool isPlayer, bool keepsColor) {
    const Palette neon =
        Redrawn(sheet.palettes.at("default"), {SILHOUETTE, isPlayer ? "#70f8ff" : "#ff8af0", 0.03, 0.12},
                [](const Color& was) { return was.Dim(0.85); });
    for (auto& [name, palette] : sheet.palettes) palette = Redrawn(palette, {SILHOUETTE, INK, 0, 0.19});
    sheet.palettes["paper"] =
        Redrawn(sheet.palettes.at("default"), {INK, isPlayer ? "#1c2c94" : "#302c38", 0.05, 0.13},
                [&](const Color& was) {
                    const double grey = Lightness(was);
                    return Mix(Mix(Color(grey, grey, grey), was, keepsColor ? 0.9 : 0.15), "#fffaf0", 0.34);
                });
    sheet.palettes["neon"] = neon;
}
