// A cloud that one shouldn't stamp on.
#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/supers/Pictures.h"

// Draws the pictures of the lightning super: a cloud in two moods, two bolts, a spark and a word.
// AddLightning gives the sheet a name, a size and a callback for each of them, and the callbacks
// draw around their anchor at 0, 0 with y growing downwards. The moods share one drawing function
// and differ by a flag, the bolts share another and differ by a seed.
static const Color LEMON = "#fff06a", GOLD = "#ffb81e";

// Both moods use the same puffs and differ only in colour and face, so one can take the other's
// place without a shift of the outline.
static void DrawCloud(cairo_t* c, bool isAngry) {
    const Color body = isAngry ? "#4a3a88" : "#b8a8e8";
    Part cloud{.paths = {}, .color = body, .line = 4, .depth = 3};
    // The first entry names std::array so that the type of the list can be deduced; the others
    // convert to it. The puffs reach from -330 - 84 = -414 to 336 + 78 = 414, which leaves 36 on
    // either side of a picture 900 wide.
    for (auto [x, y, r] : {std::array{-330.0, 10.0, 84.0},
                           {-220.0, -56.0, 112.0},
                           {-70.0, -92.0, 132.0},
                           {100.0, -84.0, 126.0},
                           {236.0, -40.0, 106.0},
                           {336.0, 16.0, 78.0},
                           {-250.0, 52.0, 84.0},
                           {-120.0, 74.0, 96.0},
                           {20.0, 84.0, 100.0},
                           {150.0, 72.0, 94.0},
                           {260.0, 54.0, 76.0}})
        cloud.paths.push_back(Oval(x, y, r, r * 0.9));
    DrawBig(c, {cloud});
    for (auto [x, y, r] : {std::array{-210.0, -96.0, 44.0}, {-60.0, -144.0, 54.0}, {120.0, -132.0, 46.0}})
        Flat(c, Oval(x, y, r * 1.3, r * 0.5), Mix(body, "#ffffff", 0.3).Alpha(0.6));
    // The eyes get opposite signs: 1 and -1 when angry, -0.3 and 0.3 when calm.
    const double temper = isAngry ? 1 : -0.3;
    DrawEye(c, 20, -20, 40, temper);
    DrawEye(c, 140, -24, 40, -temper);
    if (isAngry) {
        const Path mouth =
            Blob({{-20, 92}, {10, 56}, {84, 48}, {164, 54}, {196, 88}, {170, 118}, {90, 126}, {10, 120}});
        Flat(c, mouth, "#ffffff", 8);
        // The lines between the teeth run from 40 to 130, past both lips, and the clip trims them
        // to the mouth.
        Clipped(c, mouth, [&] {
            for (double x = 4; x < 200; x += 30) Strokes(c, {Polyline({{x, 40}, {x - 4, 130}})}, {{5, INK}});
            Strokes(c, {Curve({-30, 92}, {90, 84}, {200, 92})}, {{5, INK}});
        });
    } else {
        Strokes(c, {Curve({40, 62}, {84, 90}, {130, 58})}, {{9, INK}});
        for (double x : {-28.0, 196.0}) Flat(c, Oval(x, 44, 24, 14), Color("#ff8ac0").Alpha(0.7));
    }
}

static void DrawBolt(cairo_t* c, unsigned seed) {
    Dice dice(seed);
    std::vector<Point> left, right;
    double x = 0;
    for (int i = 0; i < 6; ++i) {
        // Half the width shrinks from 46 at the top to 46 - 5 * 6 = 16 in the last of the six
        // steps.
        const double y = i * 118.0, wide = 46 - i * 6.0;
        left.push_back({x - wide, y, true});
        right.push_back({x + wide, y - 8, true});
        // Even steps go right and odd ones left. The points above use the old x and those below
        // the new one, which gives each step its slant.
        x += (i % 2 ? -1 : 1) * dice.Between(40, 84);
        left.push_back({x - wide * 0.8 - 26, y + 66, true});
        right.push_back({x + wide * 0.9 + 30, y + 46, true});
    }
    std::vector<Point> outline = right;
    outline.push_back({x - 20, 740, true});
    // Down the right side, round the tip and back up the left: unless the left side is reversed,
    // the outline crosses itself.
    outline.insert(outline.end(), left.rbegin(), left.rend());
    Glow(c, 0, 360, 190, 420, GOLD.Alpha(0.5));
    const Path bolt = Polygon(outline);
    // The strokes come before the fill, which then covers their inner halves.
    Strokes(c, {bolt}, {{24, INK}, {10, GOLD}});
    Flat(c, bolt, LEMON);
    Saved saved(c);
    // The white core is the same shape made smaller. The shift comes before the scaling and so
    // isn't scaled itself: the tip at 740 lands at 20 + 740 * 0.94 = 715.6.
    cairo_translate(c, 4, 20);
    cairo_scale(c, 0.55, 0.94);
    Flat(c, bolt, "#ffffff");
}

void AddLightning(PictureSheet& sheet) {
    sheet.AddCentred("cloud", 900, 480, [](Canvas& c) { DrawCloud(c, false); });
    sheet.AddCentred("cloud_angry", 900, 480, [](Canvas& c) { DrawCloud(c, true); });
    for (int i = 0; i < 2; ++i)
        sheet.AddAt("bolt_" + std::to_string(i), 420, 780, 210, 16,
                    [i](Canvas& c) { DrawBolt(c, unsigned(3 + i * 4)); });
    sheet.AddCentred("spark", 90, 90, [](Canvas& c) {
        Flat(c, Star(0, 0, 36, 4, 0.4, 0.3), GOLD, 5);
        Flat(c, Star(0, 0, 22, 4, 0.4, 0.34), "#ffffff");
    });
    sheet.AddCentred("word", 680, 300, [](Canvas& c) { DrawWord(c, "ZZZAP!", 92, GOLD, "#ffffff"); });
}
