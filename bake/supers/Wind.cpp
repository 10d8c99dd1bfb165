// A whirlwind with all that it has picked up on the way, a cow among it.
#include <cmath>

#include "bake/supers/Pictures.h"

// Draws the pictures of the wind super: a turn of the whirl, the cow flying and flattened, the
// umbrella, and the small leaf, gust and word. AddWind registers them all around their middle.
// DrawHead serves both cows: DrawCow puts a small one on the body, and the splat uses a large,
// squashed one alone. The cow's three colours are shared here so that both stay the same animal.
static const Color AIR = "#8ae8d0", BREEZE = "#e0fff4", HIDE = "#fff8ec", SPOT = "#4a3a58", SNOUT = "#ffb0b8";

// One turn of the whirl: the game piles them up, each wider than the one below.
static void DrawTurn(cairo_t* c) {
    const Path ring = Oval(0, 0, 330, 66);
    Strokes(c, {ring}, {{14, INK}});
    Ramp(c, ring, {Mix(AIR, "#2a6a88", 0.55), AIR, BREEZE});
    Clipped(c, ring, [&] {
        // The dark inside sits 22 higher than the ring. It leaves 2 of the far wall and 66 - 20 =
        // 46 of the near one, which is what makes the ring look hollow and seen from above.
        Flat(c, Oval(0, -22, 286, 42), Mix(AIR, "#1f4a78", 0.75));
        // The lower a streak, the shorter it is, as the oval narrows there: the one at 4 starts at
        // -288, the one at 40 at -180.
        for (double y : {4.0, 22.0, 40.0})
            Strokes(c, {Curve({-300 + y * 3, y - 10}, {20, y + 26}, {310 - y * 3, y - 16})},
                    {{7, Color(1, 1, 1, 0.75)}});
    });
    // Wisps of air reach out to 392, beyond the ring's 330, so they are drawn after the clip has
    // ended.
    Strokes(c, {Curve({-360, 8}, {-390, -30}, {-330, -50}), Curve({350, -14}, {392, 14}, {340, 44})},
            {{16, INK}, {8, BREEZE}});
}

// Draws the head around x, y in units of size, with the face about 0.9 to either side and 1 up and
// down. The flat one is 1.35 times as wide and 0.9 times as high. At a size of 170 half its face
// is 170 * 0.9 * 1.35 = 207 wide.
static void DrawHead(cairo_t* c, double x, double y, double size, bool isFlat) {
    const double wide = isFlat ? 1.35 : 1, tall = isFlat ? 0.9 : 1;
    auto at = [&](double px, double py) { return Point{x + px * size * wide, y + py * size * tall}; };
    // Stretches the radii along with the middle; otherwise the ovals would drift apart from the
    // face when it is flat.
    auto oval = [&](double px, double py, double rx, double ry) {
        return Oval(at(px, py).x, at(px, py).y, rx * size * wide, ry * size * tall);
    };
    // Ears and horns come before the face, which covers their roots: an ear starts at 1.15 - 0.42
    // = 0.73, inside the face. The snout comes last, over the chin.
    DrawBig(c, {{.paths = {oval(-1.15, -0.55, 0.42, 0.24)}, .color = SPOT, .line = 3},
                {.paths = {oval(1.15, -0.55, 0.42, 0.24)}, .color = HIDE, .line = 3},
                {.paths = {Blob({at(-0.62, -0.9), at(-0.8, -1.4), at(-0.5, -1.2), at(-0.36, -0.9)}),
                           Blob({at(0.36, -0.9), at(0.5, -1.2), at(0.8, -1.4), at(0.62, -0.9)})},
                 .color = "#e8c88a",
                 .line = 3},
                {.paths = {Blob({at(-0.9, -0.5), at(-0.5, -1), at(0.5, -1), at(0.9, -0.5), at(0.78, 0.5),
                                 at(0.4, 1), at(-0.4, 1), at(-0.78, 0.5)})},
                 .color = HIDE,
                 .details = {{oval(-0.75, -0.55, 0.62, 0.7), SPOT, 0}},
                 .line = 4,
                 .depth = 1.6},
                {.paths = {oval(0, 0.72, 0.8, 0.46)}, .color = SNOUT, .line = 4, .depth = 1.2}});
    for (double side : {-1.0, 1.0}) {
        // Line widths follow the size too: 5.6 for the cow and 15.3 for the splat.
        Flat(c, oval(side * 0.38, -0.26, 0.27, 0.33), "#ffffff", size * 0.09);
        // The white is centred on 0.38. Flat, the pupils move in to 0.26 and up, so the cow
        // squints; otherwise they move out to 0.42 and down.
        Flat(c, oval(side * (isFlat ? 0.26 : 0.42), isFlat ? -0.3 : -0.2, 0.1, 0.13), INK);
        Flat(c, oval(side * 0.3, 0.62, 0.11, 0.08), "#a84a68");
    }
    if (isFlat) {
        Flat(c, oval(0.1, 0.98, 0.36, 0.18), "#5a1f38", size * 0.05);
        // The tongue hangs down to 1.66, far below the chin at 1, and has to follow the mouth it
        // comes out of.
        Flat(c, Blob({at(0.0, 1.0), at(0.36, 0.96), at(0.44, 1.5), at(0.24, 1.66), at(0.02, 1.5)}), "#ff6a7a",
             size * 0.05);
    } else {
        Strokes(c, {Curve(at(-0.3, 0.92), at(0, 1.02), at(0.3, 0.92))}, {{size * 0.08, INK}});
    }
}

static void DrawCow(cairo_t* c) {  // legs in all directions
    auto leg = [](Point from, Point to) {
        return Part{.paths = {Capsule(from, to, 19, 16)}, .color = HIDE, .line = 4};
    };
    auto hoof = [](Point at) { return Part{.paths = {Oval(at.x, at.y, 22, 18)}, .color = SPOT, .line = 4}; };
    // The two legs before the body are on its far side, the two after it on the near side. Each
    // hoof follows its leg and sits a little beyond the end, so that it covers it.
    DrawBig(c, {leg({-90, 30}, {-170, 96}),
                hoof({-178, 104}),
                leg({60, 40}, {40, 130}),
                hoof({40, 140}),
                {.paths = {Blob({{-176, -20},
                                 {-150, -90},
                                 {-40, -108},
                                 {80, -96},
                                 {126, -30},
                                 {90, 56},
                                 {-40, 76},
                                 {-146, 50}})},
                 .color = HIDE,
                 .details = {{Oval(-90, -50, 54, 40), SPOT, 0},
                             {Oval(20, 10, 46, 40), SPOT, 0},
                             {Oval(-130, 40, 30, 30), SPOT, 0}},
                 .line = 4,
                 .depth = 2.6},
                {.paths = {Oval(-40, 78, 34, 24)}, .color = SNOUT, .line = 4},
                leg({-50, 40}, {-90, 134}),
                hoof({-94, 142}),
                leg({90, 20}, {160, 92}),
                hoof({166, 102})});
    // The dark stroke is 8 wider than the light one, which leaves an outline of 4 on either side.
    // The tuft then hides the open end.
    Strokes(c, {Curve({-170, -40}, {-236, -70}, {-220, -130})}, {{16, INK}, {8, HIDE}});
    Flat(c, Oval(-218, -138, 16, 22), SPOT, 4);
    // Comes last so that the head lies over the shoulder and the front of the body.
    DrawHead(c, 142, -72, 62, false);
}

static void DrawUmbrella(cairo_t* c) {
    // The stick starts at -60, under the cloth, which is drawn over it afterwards. The hook begins
    // exactly where the straight piece ends.
    Strokes(c, {Polyline({{0, -60}, {0, 70}}), Curve({0, 70}, {14, 96}, {30, 70})}, {{14, INK}, {7, AMBER}});
    // The lower edge swings between 0 and -16, which gives three scallops. The light panel in the
    // middle is as wide as the middle one, 34 to either side, and is longer than the cloth at both
    // ends.
    const Path cloth = Blob({{-100, 0, true},
                             {-74, -62},
                             {0, -96},
                             {74, -62},
                             {100, 0, true},
                             {66, -16},
                             {34, 0, true},
                             {0, -16},
                             {-34, 0, true},
                             {-66, -16}});
    DrawParts(c,
              {{.paths = {cloth},
                .color = PINK,
                .details = {{Blob({{-34, 10, true}, {-26, -70}, {0, -100, true}, {26, -70}, {34, 10, true}}),
                             CREAM, 0}},
                .line = 4,
                .depth = 1.6}});
}

void AddWind(PictureSheet& sheet) {
    sheet.AddCentred("turn", 830, 200, DrawTurn);
    sheet.AddCentred("cow", 520, 380, DrawCow);
    sheet.AddCentred("splat", 880, 640, [](Canvas& c) {  // on the inside of the player's screen
        // The smear goes behind the head and reaches 300 of the 320 there are above and below.
        Flat(c, Star(0, 0, 300, 17, 0.1, 0.82), Color(1, 1, 1, 0.35));
        DrawHead(c, 0, -30, 170, true);
    });
    sheet.AddCentred("umbrella", 230, 230, DrawUmbrella);
    sheet.AddCentred("leaf", 60, 60, [](Canvas& c) {
        DrawParts(c, {{.paths = {Blob({{-20, 8, true}, {-6, -14}, {20, -10, true}, {8, 12}})},
                       .color = LIME,
                       .line = 2.4,
                       .depth = 0.8}});
    });
    sheet.AddCentred("gust", 420, 70, [](Canvas& c) {
        Strokes(c, {Curve({-180, 14}, {0, -20}, {170, -4})}, {{20, INK.Alpha(0.5)}, {11, BREEZE}});
    });
    sheet.AddCentred("word", 700, 300, [](Canvas& c) { DrawWord(c, "WHOOSH!", 84, "#2a9a88", BREEZE); });
}
