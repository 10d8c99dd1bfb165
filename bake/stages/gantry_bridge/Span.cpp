// One span of the bridge and its road. Each ends as it begins, so that any number of them make a bridge.
#include <cmath>

#include "bake/draw/Signs.h"
#include "bake/stages/gantry_bridge/GantryBridge.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/House.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"

namespace gantry_bridge {

// OVERLAP adds two columns to the pictures beyond SPAN, the length after which the drawing
// repeats.
static const int SPAN = 1920, OVERLAP = 2, HEIGHT = 450;
// The lamps and the pylon stand 480 apart, also over the seam: 200, 680, 1160, 1640, and 1640 +
// 480 = 2120 is the next span's pylon at 1920 + 200.
static const double PYLON = 200, RAILING = 74, WALKWAY = 44, LAMPS[] = {680, 1160, 1640};
static const Color STEEL = "#b8443a", IRON = "#35505c", SODIUM = "#ffc45a", LINE = "#e8c860";

// A parabola from pylon to pylon. along runs from -1 at one to 1 at the next, so the cable is at
// -526 at x = 200, above the picture's top, and lowest at x = 1160, at -196. Adding 2 * SPAN keeps
// fmod's argument positive for the x of -20 that Cables asks for.
static double CableAt(double x) {
    const double along = std::fmod(x - PYLON + 2 * SPAN, SPAN) / SPAN * 2 - 1;
    return -196 - 330 * along * along;
}

static void Cables(cairo_t* c) {
    // Hangers start half a step in: the last is at 1880 and the next span's first at 1960, again
    // 80 on.
    for (double x = 40; x < SPAN; x += 80) {
        Strokes(c, {Polyline({{x, CableAt(x)}, {x, -RAILING}})}, {{5, "#2a1c26"}, {2.2, "#a8665a"}});
        Flat(c,
             Polygon({{x - 4, -RAILING - 20}, {x + 4, -RAILING - 20}, {x + 8, -RAILING}, {x - 8, -RAILING}}),
             Shade(STEEL), 1.8);
    }
    std::vector<Point> line;
    // The line runs 20 past both edges so that its ends stay out of the picture.
    for (double x = -20; x <= SPAN + 20; x += 20) line.push_back({x, CableAt(x)});
    Strokes(c, {Polyline(line)}, {{21, INK}, {16, Shade(STEEL)}});
    Strokes(c, {Moved(Polyline(line), 0, -3)}, {{9, STEEL}});
    Strokes(c, {Moved(Polyline(line), 0, -5)}, {{2, "#f0a080"}});
    for (double x = 40; x < SPAN; x += 80) Flat(c, RoundBox(x - 5, CableAt(x) - 12, 10, 25, 3), "#d8664a", 2);
}

static void Railing(cairo_t* c) {
    std::vector<Path> bars;
    // One panel starts before the left edge, so the strokes crossing x = 0 match those at x =
    // 1920; that needs SPAN to be a multiple of 80.
    for (double x = -80; x <= SPAN; x += 80) {
        bars.push_back(Polyline({{x, -RAILING + 8}, {x + 80, -20}}));
        bars.push_back(Polyline({{x, -20}, {x + 80, -RAILING + 8}}));
        bars.push_back(Oval(x + 40, -RAILING / 2 - 6, 11));
    }
    Strokes(c, bars, {{7, INK}, {3.4, IRON}});
    for (double x = 0; x <= SPAN; x += 80) Flat(c, Box(x - 5, -RAILING, 10, RAILING), IRON, 2.2);
    Flat(c, Box(-10, -RAILING - 2, SPAN + 20, 11), "#52727c", 2.4);
    Flat(c, Box(-10, -RAILING, SPAN + 20, 2), "#b8dcdc");
    Flat(c, Box(-10, -22, SPAN + 20, 24), Shade(STEEL, 0.85), 2.4);
    Rivets(c, {0, -11}, {SPAN, -11}, 20, Shade(STEEL));
}

static void Pylon(cairo_t* c, Dice& dice) {
    const double left = PYLON - 84;
    Ramp(c, Box(left, -HEIGHT, 168, HEIGHT), {"#3a1a24", "#54242a"});
    // Four storeys, at -90, -194, -298 and -402; each cross rises 104 to the next beam, and the
    // star sits on its crossing, 52 up.
    for (double y = -90; y > -HEIGHT; y -= 104) {
        Strokes(c,
                {Polyline({{left + 30, y}, {left + 138, y - 104}}),
                 Polyline({{left + 138, y}, {left + 30, y - 104}})},
                {{17, INK}, {12, Shade(STEEL)}});
        Flat(c, Star(PYLON, y - 52, 19, 4, 0, 0.8), STEEL, 2);
        Flat(c, Box(left, y - 9, 168, 18), STEEL, 2.4);
        Rivets(c, {left + 46, y}, {left + 122, y}, 15, STEEL);
    }
    for (double x : {left, left + 132}) {
        Flat(c, Box(x, -HEIGHT - 9, 36, HEIGHT), STEEL, 3);
        Flat(c, Box(x + 1.5, -HEIGHT, 10, HEIGHT), Shade(STEEL));
        Flat(c, Box(x + 29, -HEIGHT, 3, HEIGHT), "#f0a080");
        Rivets(c, {x + 20, -HEIGHT}, {x + 20, -100}, 19, STEEL);
    }
    // The stone foot comes after the legs, which end at -9, and hides their lower ends.
    Flat(c, Box(left - 22, -96, 212, 98), "#4a6068", 3);
    Texture(c, left - 22, -96, 212, 96, "#4a6068", Wall::Blocks, dice);
    Flat(c, Box(left - 30, -108, 228, 16), "#6a868a", 3);
    Flat(c, RoundBox(PYLON - 72, -78, 144, 54, 5), "#1a2a30", 2.4);
    Painted(c, "GANTRY", PYLON, -71, 19, LINE);
    Painted(c, "BRIDGE", PYLON, -44, 12, LINE);
}

static void Lamp(cairo_t* c, double x) {
    // x is the post's foot; the light hangs 52 to the right, and the streaks in Road are centred
    // near x + 52 to lie below it.
    Beam(c, {x + 52, -262}, 16, 0, 140, SODIUM.Alpha(0.24));
    Strokes(c, {Polyline({{x, -10}, {x, -250}}), Curve({x, -250}, {x + 14, -284}, {x + 52, -280})},
            {{12, INK}, {7, IRON}});
    Flat(c, Polygon({{x - 7, -60}, {x + 7, -60}, {x + 13, 2}, {x - 13, 2}}), IRON, 2.4);
    Glow(c, x + 52, -258, 96, 74, SODIUM.Alpha(0.6));
    Flat(c, Oval(x + 52, -262, 17, 11), "#fff4c8", 2);
    Flat(c, Blob({{x + 26, -262, true}, {x + 38, -282}, {x + 66, -282}, {x + 78, -262, true}}), IRON, 2.4);
}

static void Road(Canvas& c, const Canvas& above) {
    const double right = SPAN + OVERLAP, depth = c.Height();
    const Reflection lights(above, /*blurred=*/true), shapes(above, /*blurred=*/false);
    Dice dice(14);
    Ramp(c, Box(0, 0, right, depth), {"#2a4048", "#22363f", "#1a2a36", "#131f2c"});
    Grain(c, 0, SPAN - 10, WALKWAY, depth, Color("#7ab0b4").Alpha(0.2), INK.Alpha(0.3), dice);
    // The steps of the road's patterns, 240, 60, 16 and the 120 of the kerb's colours, divide
    // 1920, so they go on unbroken in the next span.
    for (double x = 70; x < SPAN; x += 240) Flat(c, Across(x + 50, 130, 232, 242), LINE.Alpha(0.42));
    for (double y : {96.0, 150.0}) {  // the tram's
        Flat(c, Box(0, y, right, 7), INK.Alpha(0.6));
        Flat(c, Box(0, y, right, 2.6), Color("#9ac4c8").Alpha(0.6));
    }
    for (double x = 60; x < SPAN; x += 60) Flat(c, Across(x, 16, 105, 148), INK.Alpha(0.13));
    Flat(c, Across(PYLON, 44, WALKWAY, depth), "#3a525a");  // where two spans meet
    for (double y = WALKWAY; y < depth; y += 14) Flat(c, Across(PYLON + 8, 28, y, y + 5), "#101a24");
    shapes.Draw(c, WALKWAY + 10, depth, 330, 0.13, 5, dice);
    for (double x : LAMPS) {
        Glow(c, x + 40, 110, 210, 80, SODIUM.Alpha(0.17));
        for (double y = 170; y < depth; y += 7) {
            const double half = dice.Between(8, 40);
            Flat(c, RoundBox(x + 52 - half + dice.Between(-8, 8), y, half * 2, 3, 1.5), SODIUM.Alpha(0.13));
        }
    }
    for (double x : {470.0, 930.0, 1450.0, 1760.0}) {
        const Path pool = PuddleShape(x, dice.Between(185, 275), dice.Between(80, 130));
        Ramp(c, pool, {"#3a6a70", "#22444e"});
        Strokes(c, {pool}, {{2, Color("#b8e0e8").Alpha(0.25)}});
    }

    // The walkway is painted over the finished road, so that slabs and kerb cover what reaches
    // above y = 44.
    Ramp(c, Box(0, 0, right, WALKWAY), {"#2f444c", "#4f6a70"});
    for (double x = 0; x < right + 40; x += 16) Flat(c, Across(x, 5, 6, WALKWAY - 10), INK.Alpha(0.3));
    Ramp(c, Box(0, 0, right, 12), {INK.Alpha(0.6), INK.Alpha(0)});
    // int(x) % 120 is 0 at 0, 120 and 240 and 60 at the blocks between, so dark and yellow take
    // turns, dark first.
    for (double x = 0; x < right; x += 60)
        Flat(c, Box(x, WALKWAY - 4, 60, 13), int(x) % 120 ? Color("#b8a050") : Color("#26303a"));
    Flat(c, Box(0, WALKWAY - 5, right, 2), Color("#b8dcdc").Alpha(0.7));
    Flat(c, Box(0, WALKWAY + 8, right, 4), INK.Alpha(0.8));
}

void AddSpan(PictureSheet& sheet) {
    Dice dice(2);
    Canvas above(SPAN + OVERLAP, HEIGHT, 0, HEIGHT), road(SPAN + OVERLAP, int(FLOOR_DEPTH) + 30);
    // Cables first, for the pylon stands before them. The road reads above before the haze goes
    // on, so the haze isn't mirrored.
    Cables(above);
    Railing(above);
    Pylon(above, dice);
    for (double x : LAMPS) Lamp(above, x);
    Road(road, above);
    Haze(above, Box(0, -200, SPAN + OVERLAP, 200), {Color("#10283a").Alpha(0), Color("#10283a").Alpha(0.36)});
    sheet.AddWide("span", above);
    sheet.AddWide("road", road);
}

}  // namespace gantry_bridge
