// A cat as old as the pyramids and about as big, woken up.
#include <algorithm>
#include <cmath>

#include "bake/supers/Pictures.h"

// Draws the pictures of the sand super: the cat's head in its striped hood, a paw, a dune, and the
// small puff, grain and word. AddSand registers them all, the three large ones with an anchor 20
// above the lower edge of their picture. Shapes are laid down from back to front, so the order of
// the calls and of the parts in a list decides what covers what.
static const Color SAND = "#e8b85a", DUNE = "#ffe0a0", DARK = "#b87a34", CLOTH = "#2a7ae0";

static void DrawCat(cairo_t* c) {
    const std::vector<Point> hood = {{-250, 20, true}, {-262, -190}, {-236, -360}, {-150, -470},   {0, -500},
                                     {150, -470},      {236, -360},  {262, -190},  {250, 20, true}};
    std::vector<Detail> stripes;
    // Seven stripes, from -440 to -32, each 32 high with a gap of 36 and a peak 40 higher in the
    // middle. At 290 they reach past the hood, which is 262 at its widest, so that no gap is left
    // at its edge.
    for (double y = -440; y < 20; y += 68)
        stripes.push_back(
            {Polygon({{-290, y}, {0, y - 40}, {290, y}, {290, y + 32}, {0, y - 8}, {-290, y + 32}}), CLOTH,
             0});
    // The factor side mirrors the ear. Mirroring also turns the order of the points round, so the
    // left ear is reversed to run the same way as the right one.
    auto ear = [](double side) {
        std::vector<Point> points = {{side * 96, -430}, {side * 150, -586, true}, {side * 214, -400}};
        if (side < 0) std::reverse(points.begin(), points.end());
        return Blob(points);
    };
    // Hood, ears, face and crest, from back to front: the face has to come after the hood and the
    // ears to cover their inner parts.
    DrawBig(c, {{.paths = {Blob(hood)}, .color = DUNE, .details = stripes, .line = 4, .depth = 3},
                {.paths = {ear(-1), ear(1)}, .color = SAND, .line = 4, .depth = 1.4},
                {.paths = {Blob({{-196, -230},
                                 {-176, -370},
                                 {-90, -440},
                                 {90, -440},
                                 {176, -370},
                                 {196, -230},
                                 {130, -110},
                                 {0, -74},
                                 {-130, -110}})},
                 .color = SAND,
                 .details = {{Blob({{-130, -110}, {-40, -220}, {40, -220}, {130, -110}, {0, -40}}), DUNE, 0}},
                 .line = 4,
                 .depth = 3},
                {.paths = {Blob({{-40, -500}, {0, -560}, {40, -500}, {30, -430}, {-30, -430}})},
                 .color = "#ffd02e",
                 .line = 4,
                 .depth = 1}});
    for (double side : {-1.0, 1.0}) {
        Flat(c, Blob({{side * 84 - 50, -300}, {side * 84, -342}, {side * 84 + 50, -300}, {side * 84, -264}}),
             "#d8ff6a", 9);
        // The slit goes from -335 to -271 and so stays within the eye, which spans -342 to -264.
        Flat(c, Oval(side * 84, -303, 10, 32), INK);
        // The brow drops from -376 outside to -344 near the nose, which makes the frown. Swapping
        // the two heights would make the cat look worried.
        Strokes(c, {Polyline({{side * 150, -376}, {side * 40, -344}})}, {{17, INK}});
        // Whiskers start on the cheek at 70 and end at 250, well outside the face, so they can't
        // be clipped to it.
        for (double y : {-190.0, -160.0})
            Strokes(c, {Curve({side * 70, y}, {side * 170, y - 14}, {side * 250, y + 8})}, {{6, INK}});
    }
    Flat(c, Blob({{-22, -226}, {22, -226}, {0, -198, true}}), "#c04a68", 5);
    // Both halves of the mouth meet at 0, -184, just below the tip of the nose.
    Strokes(c, {Curve({-52, -166}, {-20, -150}, {0, -184}), Curve({0, -184}, {20, -150}, {52, -166})},
            {{8, INK}});
    // The fangs come after the mouth so that their upper edge covers its line.
    for (double side : {-1.0, 1.0})
        Flat(c, Polygon({{side * 34 - 9, -160}, {side * 34 + 9, -160}, {side * 34, -128}}), "#ffffff", 4);
}

static void DrawPaw(cairo_t* c) {  // reaches down to its anchor
    // Toes are parts of their own, so each gets its own outline. Neighbours are 82 apart but 124
    // wide and overlap; the outer two are listed first and the inner two lie over them.
    auto toe = [](double x, double y) {
        return Part{.paths = {Oval(x, y, 62, 58)}, .color = SAND, .line = 4, .depth = 2};
    };
    DrawBig(c, {{.paths = {Blob({{-100, -700, true},
                                 {100, -700, true},
                                 {112, -300},
                                 {150, -150},
                                 {120, -50},
                                 {-120, -50},
                                 {-150, -150},
                                 {-112, -300}})},
                 .color = SAND,
                 .details = {{Box(-160, -560, 320, 40), DARK, 0},
                             {Box(-160, -460, 320, 36), DARK, 0},
                             {Box(-160, -360, 320, 32), DARK, 0}},
                 .line = 4,
                 .depth = 2.4},
                toe(-128, -70),
                toe(128, -70),
                toe(-46, -54),
                toe(46, -54)});
    // Claws end at 6, slightly below the anchor, while the lowest toes end at -54 + 58 = 4.
    for (double x : {-134.0, -48.0, 48.0, 134.0})
        Flat(c, Blob({{x - 12, -28}, {x, -44}, {x + 12, -28}, {x, 6, true}}), "#fff8ec", 5);
}

static void DrawDune(cairo_t* c) {
    // The sides lie at 690 but the picture ends at 680, and the bottom lies right on its lower
    // edge. Of the outline only the ridge can therefore be seen. Narrowing the dune would show a
    // vertical line at either end.
    const Path dune = Blob({{-690, 20, true},
                            {-690, -90, true},
                            {-540, -150},
                            {-360, -110},
                            {-180, -190},
                            {20, -130},
                            {220, -200},
                            {420, -120},
                            {560, -160},
                            {690, -100, true},
                            {690, 20, true}});
    Strokes(c, {dune}, {{14, INK}});
    Ramp(c, dune, {DUNE, SAND, DARK});
    Clipped(c, dune, [&] {
        // Each ripple is 280 wide and starts 230 after the one before, so they overlap by 50.
        // Together they go from -700 to 730, and the clip removes what is outside the dune.
        for (int i = 0; i < 6; ++i)
            Strokes(c, {Curve({-700.0 + i * 230, -20}, {-560.0 + i * 230, -90}, {-420.0 + i * 230, -30})},
                    {{9, DARK.Alpha(0.55)}});
    });
}

void AddSand(PictureSheet& sheet) {
    // The hood ends at 20, which is the lower edge of the picture, and the ears reach up to -586
    // of the 620 there are.
    sheet.AddAt("cat", 580, 640, 290, 620, DrawCat);
    sheet.AddAt("paw", 420, 740, 210, 720, DrawPaw);
    sheet.AddAt("dune", 1360, 240, 680, 220, DrawDune);
    sheet.AddCentred("puff", 160, 130, [](Canvas& c) {
        DrawParts(c, {{.paths = {Oval(-26, 10, 34, 30), Oval(8, -12, 38, 34), Oval(36, 12, 28, 26)},
                       .color = DUNE,
                       .line = 3,
                       .depth = 1.2}});
    });
    sheet.AddCentred("grain", 26, 26, [](Canvas& c) { Flat(c, Oval(0, 0, 7), DUNE, 4); });
    sheet.AddCentred("word", 600, 300, [](Canvas& c) { DrawWord(c, "SWAT!", 100, DARK, DUNE); });
}
