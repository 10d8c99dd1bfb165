// The hottest chili in town, ridden like a rocket.
#include <algorithm>
#include <cmath>

#include "bake/supers/Pictures.h"

static const Color EMBER = "#e8352e", BLAZE = "#ff8a1e", GLEAM = "#ffd83e";

// Tongues that lick to the left, behind something fast.
static void DrawTail(cairo_t* c, double length, double wide, const Color& color, double shift) {
    // The outline starts at the upper right, runs down along the tips of four tongues, and ends at
    // the lower right.
    std::vector<Point> points = {{40, -wide * 0.7}};
    for (int i = 0; i < 4; ++i) {
        // The tongues share the height evenly: a wide of 118 puts them at -88.5, -29.5, 29.5 and
        // 88.5. The two in the middle have the full length, the outer ones 0.72 of it. The shift
        // changes the waves, so that tails laid over one another do not have the same shape.
        const double y = -wide + wide * 2 * (i + 0.5) / 4,
                     reach = length * (i == 1 || i == 2 ? 1 : 0.72) * (1 + 0.14 * std::sin(i * 2 + shift));
        points.push_back({-reach * 0.5, y - wide * 0.28});
        points.push_back({-reach, y + std::sin(i + shift) * 12, true});
        points.push_back({-reach * 0.42, y + wide * 0.2, true});
    }
    points.push_back({40, wide * 0.7});
    // Clockwise on the screen, as all shapes.
    std::reverse(points.begin(), points.end());
    // Only the ember tail gets an outline, and it is known by its red value alone, so another
    // colour with the same red would get one as well. The second fill covers the inner half of the
    // line.
    Flat(c, Blob(points), color, color.r == EMBER.r ? 12 : 0);
    if (color.r == EMBER.r) Flat(c, Blob(points), color);
}

static void DrawChili(cairo_t* c) {
    Glow(c, 0, 0, 420, 190, BLAZE.Alpha(0.6));
    {
        Saved saved(c);
        cairo_translate(c, -190, 6);
        // From large to small, so that the paler, hotter flames lie inside the red one. All this
        // comes before the body, which hides the roots of the flames.
        DrawTail(c, 270, 118, EMBER, 0);
        DrawTail(c, 200, 84, BLAZE, 1);
        DrawTail(c, 130, 52, GLEAM, 2);
    }
    // Stem, body and leaves in this order: the leaves cover the joint between the other two.
    DrawBig(c,
            {{.paths = {Blob(
                  {{-236, -34}, {-290, -70}, {-330, -58, true}, {-318, -30, true}, {-276, -20}, {-234, 10}})},
              .color = "#4a9a3a",
              .line = 4,
              .depth = 1},
             {.paths = {Blob({{-230, -70},
                              {-120, -104},
                              {40, -96},
                              {190, -52},
                              {318, 34},
                              {372, 104, true},
                              {270, 92},
                              {120, 86},
                              {-60, 92},
                              {-190, 74},
                              {-244, 10}})},
              .color = EMBER,
              .line = 4,
              .depth = 3},
             {.paths = {Blob({{-256, -66},
                              {-208, -92},
                              {-150, -104, true},
                              {-176, -60},
                              {-140, -16, true},
                              {-180, 6},
                              {-146, 60, true},
                              {-206, 66},
                              {-260, 24}})},
              .color = "#5ab04a",
              .line = 4,
              .depth = 1}});
    Flat(c, Blob({{-90, -78}, {30, -74}, {120, -46}, {20, -58}}), Color(1, 1, 1, 0.65));
    // With 1 on the left and -1 on the right, both brows come down towards the middle, for an
    // angry look.
    DrawEye(c, 130, -2, 28);
    DrawEye(c, 200, 18, 26, -1);
    const Path mouth = Blob({{150, 52}, {200, 58}, {262, 62}, {246, 84}, {196, 84}, {156, 74}});
    Flat(c, mouth, "#ffffff", 6);
    // The lines between the teeth run from 40 to 100, past the mouth on both sides, and the clip
    // cuts them to its curve.
    Clipped(c, mouth, [&] {
        for (double x = 170; x < 260; x += 20) Strokes(c, {Polyline({{x, 40}, {x, 100}})}, {{4, INK}});
    });
}

static void DrawBlast(cairo_t* c) {
    Glow(c, 0, -300, 420, 380, BLAZE.Alpha(0.5));
    // The first entry names its type, and the bare pairs after it take theirs from it.
    for (auto [size, color] : {std::pair(1.0, EMBER), {0.8, BLAZE}, {0.6, GLEAM}, {0.38, Color("#fffbe8")}}) {
        // Only the largest cloud has an outline, so the paler ones inside melt into it.
        Part cloud{.paths = {}, .color = color, .line = 4, .depth = 1.4, .outline = size == 1};
        for (auto [x, y, r] : {std::array{-190.0, -410.0, 130.0},
                               {-60.0, -480.0, 160.0},
                               {100.0, -470.0, 150.0},
                               {210.0, -390.0, 120.0},
                               {0.0, -370.0, 180.0},
                               {0.0, -440.0, 150.0},
                               {-20.0, -200.0, 110.0},
                               {30.0, -120.0, 120.0},
                               {-150.0, -50.0, 100.0},
                               {150.0, -50.0, 104.0},
                               {0.0, -40.0, 130.0},
                               {-270.0, -30.0, 70.0},
                               {280.0, -30.0, 74.0}})
            cloud.paths.push_back(Oval(x * (0.55 + size * 0.45), y * (0.8 + size * 0.2) + 20 - 20 * size,
                                       r * size, r * size * 0.92));
        DrawParts(c, {cloud});
    }
}

static void DrawFlame(cairo_t* c, double lean) {
    for (auto [size, color] : {std::pair(1.0, EMBER), {0.7, BLAZE}, {0.42, GLEAM}}) {
        // Lean moves only the three tips, by the same amount at each size, while the foot stays at
        // 20 for all of them. So the flame bends and does not slide.
        const Path flame = Blob({{-110 * size, 20},
                                 {-118 * size, -90 * size},
                                 {-74 * size, -190 * size},
                                 {-60 * size + lean, -290 * size, true},
                                 {-14 * size, -210 * size},
                                 {20 * size + lean, -350 * size, true},
                                 {64 * size, -200 * size},
                                 {86 * size + lean, -240 * size, true},
                                 {118 * size, -90 * size},
                                 {110 * size, 20}});
        if (size == 1) Strokes(c, {flame}, {{13, INK}});
        Flat(c, flame, color);
    }
}

void AddFire(PictureSheet& sheet) {
    sheet.AddCentred("chili", 1060, 420, DrawChili);
    // The same drawing at about a quarter of its size. Cairo scales it first and then turns it by
    // 1.05, about 60 degrees clockwise, so that the nose points down.
    sheet.AddCentred("chili_small", 220, 240, [](Canvas& c) {
        cairo_rotate(c, 1.05);
        cairo_scale(c, 0.24, 0.24);
        DrawChili(c);
    });
    sheet.AddAt("blast", 820, 720, 410, 680, DrawBlast);
    // The two flames lean to opposite sides, the first to the left and the second to the right.
    for (int i = 0; i < 2; ++i)
        sheet.AddAt("flame_" + std::to_string(i), 300, 390, 150, 370,
                    [i](Canvas& c) { DrawFlame(c, i ? 26 : -22); });
    sheet.AddCentred("ember", 60, 60, [](Canvas& c) {
        Glow(c, 0, 0, 28, 28, BLAZE.Alpha(0.8));
        Flat(c, Star(0, 0, 14, 5, 0.3, 0.6), GLEAM, 3);
    });
    sheet.AddCentred("word", 680, 300, [](Canvas& c) { DrawWord(c, "KABOOM!", 88, EMBER, GLEAM); });
}
