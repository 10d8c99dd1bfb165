// The roof, above the storm. Behind its parapet there is only sky: room for a giant.
#include <cmath>

#include "bake/draw/Signs.h"
#include "bake/stages/gantry_tower/Deco.h"
#include "bake/stages/gantry_tower/GantryTower.h"
#include "bake/stages/gantry_tower/Storm.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Life.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Works.h"

namespace gantry_tower {

static const int SIDE = VIEW_SIDE;
// The same length twice: LayerCanvas takes ROOF_LENGTH, while the drawing code below places masts,
// birds and the pad's middle by ROOF_WIDTH.
static const double ROOF_LENGTH = 470, ROOF_WIDTH = ROOF_LENGTH * UNIT;

// The air colours fill the backdrop, and the last of them is also the haze that distant clouds are
// mixed towards. So air must hold at least one colour, because back() is called on it.
struct HighSky {
    std::vector<Color> air;
    Color cloud, crest;
    std::function<void(cairo_t*, Dice&)> lights;
};

// The same clouds in each, so that one sky can fade into the next.
static void AddHighSky(PictureSheet& sheet, const std::string& name, const HighSky& sky) {
    sheet.Add(name, {SIDE, 490, 0}, [&](Canvas& c) {
        // Two separate dice, each with a fixed seed. The lights may take as many throws from stars
        // as they like, or none as the sunrise does, and the clouds still come out alike in each
        // sky. With one shared pair the clouds would jump during a fade.
        Dice stars(7), clouds(8);
        Ramp(c, Box(-SIDE, -490, 2 * SIDE, 360), sky.air);
        sky.lights(c, stars);
        // Rows go from far to near, so each new bank covers the foot of the one before. Row 0 lies
        // at -176 with billows of 20 and is 62% haze; row 3 lies at -80 with billows of 53 and is
        // 2% haze. The crests take less haze than the bodies, so their edges still show far off.
        for (int row = 0; row < 4; ++row) {
            const double far = 0.62 - row * 0.2;
            CloudBank(c, -SIDE, SIDE, -176 + row * 32, 20 + row * 11, Mix(sky.cloud, sky.air.back(), far),
                      Mix(sky.crest, sky.air.back(), far * 0.6), clouds);
        }
    });
}

// The plinth is plain boxes about x, while the bird's own points pass through one bone standing
// near the plinth's top. That bone is the one place where side is used, with 1 for one bird and -1
// for the other.
static void Gargoyle(cairo_t* c, double x, double side) {
    const Bone bird({x, -74}, 0, side, 1);
    Flat(c, Box(x - 40, -76, 80, 78), "#2a2e3c", 3);
    Gilded(c, Box(x - 46, -84, 92, 12));
    // Four feathers, fanned from tip (-14, -128) down to tip (-56, -56). They come before the
    // body, which then covers their roots.
    for (int i = 0; i < 4; ++i)
        Gilded(c, Polygon({bird.At(6, -12), bird.At(-14 - i * 14, -128 + i * 24),
                           bird.At(-34 - i * 6, -30 + i * 4), bird.At(-24, -10)}));
    Gilded(c,
           Blob({{-18, -10, true},
                 {-8, -70},
                 {10, -98},
                 {34, -94},
                 {54, -74, true},
                 {28, -74, true},
                 {30, -40},
                 {22, -10, true}},
                bird),
           2.8);
    const Point eye = bird.At(24, -86);
    Flat(c, Oval(eye.x, eye.y, 3.4), "#e8384e", 1.2);
}

static void Parapet(Canvas& c) {
    Dice dice(18);
    // The mast and its pennant come first, so that the wall painted below hides the mast's foot.
    Lattice(c, {ROOF_WIDTH - 76, 0}, {ROOF_WIDTH - 76, -330}, 15, 11, "#c85a4a");
    Strokes(c, {Polyline({{ROOF_WIDTH - 76, -330}, {ROOF_WIDTH - 76, -400}})}, {{7, INK}, {3, "#d4dce8"}});
    DrawParts(
        c, {{.paths = {Blob(
                 {{ROOF_WIDTH - 132, -280, true}, {ROOF_WIDTH - 92, -252}, {ROOF_WIDTH - 112, -200, true}})},
             .color = "#b8c0d4"}});
    const Path wall = Box(-MARGIN - 5, -44, c.Width() + 10, 46);
    Marble(c, wall, dice);
    // Each chevron starts where the last one ended, 44 further on, so together they read as one
    // zigzag line of brass.
    for (double x = -MARGIN; x < c.Width(); x += 44)
        Strokes(c, {Polyline({{x, -10}, {x + 22, -32}, {x + 44, -10}})}, {{3, BRASS}});
    // The outline waits until marble and brass are done, or they would paint over its inner half.
    Strokes(c, {wall}, {{3, INK}});
    Gilded(c, Box(-MARGIN - 5, -52, c.Width() + 10, 11));
    Gargoyle(c, 290, -1);
    Gargoyle(c, ROOF_WIDTH - 200, 1);

    Flat(c, Box(-MARGIN - 5, -250, 250, 252), "#2a2e3c", 3);  // the head of the stairs
    // Three cornices, stacked upwards and each 40 shorter than the one below: 262, 222 and 182
    // wide.
    for (int i = 0; i < 3; ++i) Gilded(c, Box(-MARGIN - 5, -262 - i * 16, 262 - i * 40, 16));
    Ramp(c, Box(40, -200, 110, 200), {"#ffe8a8", "#c8783a", "#6a1a30"});
    Strokes(c, {Box(40, -200, 110, 202)}, {{10, INK}, {5, GOLD}});
    Flat(c, RoundBox(58, -238, 74, 26, 4), "#1f6a58", 2);
    Painted(c, "EXIT", 95, -232, 14, "#d8ffe8");
}

static void EachLamp(const std::function<void(double x, double y)>& draw) {
    // The step of 0.4488 is a full circle in radians divided by 14, so the last lamp stands as far
    // from the first as from its other neighbour. Change the count and the step must change with
    // it. The unlit and the lit lamps both come from here, which keeps them on the same spots.
    for (int i = 0; i < 14; ++i) draw(490 * std::cos(i * 0.4488), 490 * std::sin(i * 0.4488));
}

static void LandingPad(Canvas& c) {
    const double left = -MARGIN, right = c.Width(), depth = c.Height();
    Dice dice(19);
    Ramp(c, Box(left, 0, right - left, depth), {"#4a5070", "#383c5c", "#262844"});
    Pave(c, left, right, 0, depth,
         {.width = 176, .firstRow = 44, .growth = 1.3, .joint = INK.Alpha(0.4), .stagger = 0}, dice);
    Grain(c, left, right, 0, depth, Color("#b8c0e8").Alpha(0.15), INK.Alpha(0.2), dice);
    for (Point at : {Point{150, 250}, {1240, 80}, {1290, 262}})
        Ramp(c, PuddleShape(at.x, at.y, 110), {"#8a88b8", "#565884"});
    Ramp(c, Box(left, 0, right - left, 26), {INK.Alpha(0.55), INK.Alpha(0)});
    Glow(c, 84, 20, 130, 50, WARM.Alpha(0.3));
    // Everything after this is drawn in the pad's own squashed space, with its origin at the pad's
    // middle. The disc of radius 440 comes out about 119 high on either side of that middle.
    Saved saved(c);
    cairo_translate(c, ROOF_WIDTH / 2, 156);
    cairo_scale(c, 1, 0.27);
    Flat(c, Oval(0, 0, 440), Color("#5a2a6e").Alpha(0.4));
    Strokes(c, {Oval(0, 0, 430)}, {{26, GOLD.Alpha(0.5)}});
    Painted(c, "G", 0, -210, 420, GOLD.Alpha(0.36), 0.07);
    EachLamp([&](double x, double y) { Flat(c, Oval(x, y, 8, 16), "#8a98a0", 1.4); });
}

// Around the landing pad's middle. It fades with the night.
static void LampsOfThePad(Canvas& c) {
    // The factor must equal the one in LandingPad, or the lights slide off their lamps. There is
    // no shift here, because this picture has its origin at the pad's middle. The outermost glows
    // can reach 490 + 34 = 524 across and (490 + 70) * 0.27, about 151, up or down, which fits the
    // 540 by 160 given in AddRoof.
    cairo_scale(c, 1, 0.27);
    EachLamp([&](double x, double y) {
        Glow(c, x, y, 34, 70, LIME.Alpha(0.4));
        Flat(c, Oval(x, y, 8, 16), "#e8ffc0");
    });
}

// What the risen sun adds to parapet and floor, from the wall's foot on; at half size, for it is all soft.
static void Daylight(Canvas& c) {
    const double left = -c.OriginX(), width = c.Width();
    // Over the wall the light grows from nothing to half strength at its foot, so the picture's
    // top edge does not show as a line.
    Ramp(c, Box(left, -26, width, 26), {Color("#ffb890").Alpha(0), Color("#ffb890").Alpha(0.5)});
    // The picture keeps 26 above its origin for the wall, so the floor gets the height less 26.
    Ramp(c, Box(left, 0, width, c.Height() - 26),
         {Color("#ffb08c").Alpha(0.62), Color("#f0a098").Alpha(0.46), Color("#b888a8").Alpha(0.36)});
    Glow(c, 60, 40, 230, 60, Color("#ffd8a0").Alpha(0.4));
    MakeLight(c);
}

void AddRoof(PictureSheet& sheet) {
    AddHighSky(
        sheet, "high_night",
        {{"#070a24", "#141c50", "#2c4488", "#5a78b4"}, "#24345e", "#8aa4d4", [](cairo_t* c, Dice& dice) {
             Stars(c, -SIDE, SIDE, 490, 220, dice);
             Moon(c, -380, -290, 46, "#b0c8ff");
         }});
    AddHighSky(
        sheet, "first_light",
        {{"#141448", "#3a2c78", "#a04c8e", "#ff9a7a"}, "#3e2c6a", "#e88a9a", [](cairo_t* c, Dice& dice) {
             Stars(c, -SIDE, SIDE, 490, 70, dice);
             Glow(c, 250, -170, 520, 130, AMBER.Alpha(0.5));
         }});
    AddHighSky(sheet, "sunrise",
               {{"#5a9ae0", "#a8c0e8", "#ffc8a8", "#ffe8a8"}, "#d890a8", "#fff4d8", [](cairo_t* c, Dice&) {
                    // Rays, glow and disc share one centre, and its x of 250 is also that of the
                    // glow in first_light, so the sun rises where the dawn was brightest.
                    Sunburst(c, {250, -200}, 1100, 18, Color(1, 1, 0.9, 0.14));
                    Glow(c, 250, -200, 380, 260, AMBER.Alpha(0.5));
                    Flat(c, Oval(250, -200, 76), "#fffbe0");
                }});
    Canvas parapet = LayerCanvas(ROOF_LENGTH, 1, 410, 2),
           pad = LayerCanvas(ROOF_LENGTH, 1, 0, int(FLOOR_DEPTH) + 30);
    Parapet(parapet);
    LandingPad(pad);
    sheet.AddWide("parapet", parapet);
    sheet.AddWide("landing_pad", pad);
    sheet.Add("pad_lamps", {540, 160}, LampsOfThePad);
    // The depth is that of the landing pad's canvas, halved like the width. If the pad grows
    // deeper, this has to follow.
    sheet.Add("daylight", {SIDE / 2, 26, (int(FLOOR_DEPTH) + 30) / 2}, Daylight);
    AddBeacon(sheet, "beacon", RED);
    AddFlag(sheet, "flag", "#5a2a6e", GOLD);
}

}  // namespace gantry_tower
