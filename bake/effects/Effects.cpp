/*
 * Draws the short effects of a fight into one picture sheet and writes it out. BakeEffects runs
 * the steps in turn on the same sheet: sparks and dust are animations drawn from a time t, the
 * shadows are single pictures, and shots and marks are added by functions of their own. The
 * drawings are laid out around the point (0, 0).
 */
#include "bake/effects/Effects.h"

#include <cmath>

#include "bake/draw/Paint.h"
#include "bake/effects/Marks.h"
#include "bake/sheet/PictureSheet.h"

// A small flash, then needles that fly apart. It is gone in four frames: the victim must stay in sight.
static void AddSparks(PictureSheet& sheet) {
    // The name completes that of the animation, as in Spark_White; outer colours the edge of a
    // needle and middle its body.
    struct Heat {
        const char *name, *outer, *middle;
    };
    for (const Heat& heat : {Heat{"White", "#ff6a2e", "#ffd23e"},
                             {"Black", "#241845", "#6a5a90"},
                             {"Blue", "#2f7ae0", "#8ad8ff"},
                             {"Dark_Blue", "#24389a", "#5a8af0"},
                             {"Dark_Purple", "#4a2088", "#9a5ad8"},
                             {"Dark_Yellow", "#b06a1e", "#e8b03a"},
                             {"Gray", "#6a6a88", "#c0c0d8"},
                             {"Green", "#2f9a4a", "#a8f06a"},
                             {"Pink", "#f04a98", "#ffb0d8"},
                             {"Purple", "#8a3ad8", "#d0a0ff"},
                             {"Red", "#d8283a", "#ff8a5a"},
                             {"Yellow", "#f0a01e", "#fff06a"}})
        sheet.AddOnce(std::string("Spark_") + heat.name, 60, 4, {64}, [&](Canvas& c, double t) {
            for (int i = 0; i < 8; ++i) {
                // Inner and outer ends both move out, the inner one faster, so a needle shrinks as
                // it flies: from 8 to 34 at the start, from 38 to 54 at t = 1. Odd needles reach
                // only 0.7 as far. Half the width falls from 5.5 to 2, and the thickest place lies
                // 30 percent of the way along.
                const double far = i % 2 ? 0.7 : 1, from = (8 + 30 * t) * far, to = (34 + 20 * t) * far,
                             wide = 5.5 - 3.5 * t, thickest = from + (to - from) * 0.3;
                const Bone ray({0, 0}, 20 + i * 45);
                const Path needle = Polygon(
                    {ray.At(from, 0), ray.At(thickest, -wide), ray.At(to, 0), ray.At(thickest, wide)});
                // Stroked before the fill, which covers the inner half, so 1.5 of the 3 pixels
                // remain as an edge.
                Strokes(c, {needle}, {{3, heat.outer}});
                Flat(c, needle, t < 0.5 && i % 2 == 0 ? "#ffffff" : heat.middle);
            }
            if (t == 0) Flat(c, Oval(0, 0, 12), "#ffffff");
        });
}

// Two translucent ovals stand in for a soft edge: the rim has an opacity of 0.34, and where both
// overlap it comes to about 0.54.
void DrawShadow(cairo_t* c, double x) {
    Flat(c, Oval(x, 0, 70, 13), Color(0.05, 0.02, 0.12, 0.34));
    Flat(c, Oval(x, 0, 62, 10.5), Color(0.05, 0.02, 0.12, 0.3));
}

static void AddDust(PictureSheet& sheet) {
    auto puffs = [](cairo_t* c, double spread, double size, double t, int count, double rise) {
        // Solid for the first half, then fading evenly to nothing at t = 1.
        const double alpha = t < 0.5 ? 1 : 2 - 2 * t;
        // The outlines of all puffs come before any fill, so the fills hide the lines between
        // neighbours and the puffs read as one cloud.
        for (double line : {1.0, 0.0})
            for (int i = 0; i < count; ++i) {
                // Four puffs sit at -0.75, -0.25, 0.25 and 0.75. The outer ones are smaller, 0.725
                // of the size against 0.975, and all shrink with time.
                double side = (i + 0.5) / count * 2 - 1,
                       r = size * (1.1 - std::abs(side) * 0.5) * (1 - t * 0.45);
                double x = side * spread * (0.5 + t), y = -r * 0.75 - t * rise * (1 - std::abs(side) * 0.5);
                if (line > 0)
                    Strokes(c, {Oval(x, y, r, r * 0.85)}, {{5, INK.Alpha(alpha * 0.8)}});
                else {
                    Flat(c, Oval(x, y, r, r * 0.85), Color("#c4b0d4").Alpha(alpha));
                    Flat(c, Oval(x + r * 0.15, y - r * 0.2, r * 0.78, r * 0.62),
                         Color("#f0e6f6").Alpha(alpha));
                }
            }
    };
    // It rolls out to both sides, and leaves feet and body between in sight.
    struct Roll {
        const char* name;
        double from, to, foot, size;
    };
    for (const Roll& roll : {Roll{"dust_land", 48, 108, -4, 8}, Roll{"dust_fall", 62.4, 117, 6, 19}})
        sheet.AddOnce(roll.name, 24, 9, {190}, [&](Canvas& c, double t) {
            for (double side : {-1.0, 1.0}) {
                // Saved once per side, so the shift to the left isn't still in force when the
                // right cloud is placed.
                Saved saved(c);
                // The root makes the cloud start fast and slow down: dust_land runs from 48 to 108
                // and is already at 78 when t is 0.25.
                cairo_translate(c, side * (roll.from + (roll.to - roll.from) * std::sqrt(t)), roll.foot);
                puffs(c, roll.size * 1.9, roll.size, t, 4, roll.size * 1.3);
            }
        });
    sheet.Add("shadow", {85, 25}, [](Canvas& c) { DrawShadow(c, 0); });
    for (auto [name, color] : {std::pair{"shadow_p1", "#1fa3a0"}, {"shadow_p2", "#ff5d73"}})
        sheet.Add(name, {105, 35}, [color = color](Canvas& c) {
            DrawShadow(c, 0);
            // The ring lies outside the shadow, 84 by 18 against 70 by 13, so the player's colour
            // isn't darkened by it.
            Strokes(c, {Oval(0, 0, 84, 18)},
                    {{9, INK.Alpha(0.5)}, {6, color}, {2.5, Mix(color, "#ffffff", 0.75)}});
        });
}

void BakeEffects(const std::filesystem::path& output) {
    PictureSheet sheet;
    AddSparks(sheet);
    AddDust(sheet);
    AddShots(sheet);
    AddMarks(sheet);
    sheet.Write(output);
}
