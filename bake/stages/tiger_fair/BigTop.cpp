// The big top, cut open: the way leads in at one side, across the ring, and out at the other. It fills more
// than a picture, and so hides where the land ends and the sea begins.
#include "bake/draw/Motion.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/tiger_fair/TigerFair.h"

namespace tiger_fair {

// All of it is drawn around the middle of the ring.
static const double TENT_HALF = BIG_TOP_LENGTH * UNIT / 2, TENT_HEIGHT = 440;

// One side's rows of seats, filled with toys here and there. Both sides are as wide, from 210 to
// the tent's wall; the left one merely starts at the wall. The dice are shared, so the second side
// gets other toys than the first.
static void Stands(cairo_t* c, double side, Dice& dice) {
    const double near = 210, far = TENT_HALF, left = side < 0 ? -far : near;
    // From the back row to the front, so that each row covers the foot of the one behind. Row 3
    // stands at -188 and is mixed with PLUM by 0.69, row 0 at -62 by 0.3, which makes the back
    // sink into the dark. Odd rows are shifted by 22, about half of the 46 between seats.
    for (int row = 3; row >= 0; --row) {
        const double y = -62 - row * 42, dark = 0.3 + row * 0.13;
        Flat(c, Box(left, y, far - near, 44), Mix(TIMBER, PLUM, dark + 0.15), 2);
        for (double x = left + 26 + row % 2 * 22; x < left + far - near - 20; x += 46) {
            Flat(c, RoundBox(x - 18, y - 30, 36, 32, 11), Mix(SCARLET, PLUM, dark), 2);
            if (dice.Chance(0.13))  // the prizes that nobody won are all the audience there is
                Teddy(c, x, y + 2, 50,
                      Mix(dice.Pick<Color>({"#f090b0", "#70c8d0", "#c89060"}), PLUM, dark * 0.7));
        }
    }
}

// A curtain hung from x and tied back at about a third of its height. The sign of `reach` says
// which way it hangs: with x = 190 and reach = -190 it goes left to 0 at the top, is drawn in to
// 144 at the cord, and widens again to 122 at the floor.
static void Drape(cairo_t* c, double x, double top, double reach, const Color& cloth) {
    const Path drape = Blob({{x, top, true},
                             {x + reach, top, true},
                             {x + reach * 0.7, top * 0.6},
                             {x + reach * 0.24, top * 0.34, true},
                             {x + reach * 0.36, 2, true},
                             {x, 2, true}});
    Flat(c, drape, cloth, 2.6);
    // The folds run through the same heights as the free edge, at a share k of its distance, so
    // they gather at the cord with it. Change the blob's 0.7, 0.24 or 0.36 and these must follow.
    for (double k : {0.25, 0.5, 0.75})
        Strokes(c,
                {Curve({x + reach * k, top}, {x + reach * k * 0.7, top * 0.6},
                       {x + reach * k * 0.24, top * 0.34}),
                 Polyline({{x + reach * k * 0.24, top * 0.34}, {x + reach * k * 0.36, 0}})},
                {{4, Shade(cloth)}});
    Line(c, {x, top * 0.34 + 5}, {x + reach * 0.25, top * 0.34}, 7, GOLD);
}

static void ArtistsDoor(cairo_t* c) {
    Ramp(c, Box(-190, -250, 380, 250), {"#120818", PLUM});
    for (Point eyes : {Point{-44, -104}, {30, -138}, {56, -70}})
        for (double side : {-1.0, 1.0})
            Flat(c,
                 Blob({{eyes.x + side * 4, eyes.y + 2, true},
                       {eyes.x + side * 21, eyes.y - 7, true},
                       {eyes.x + side * 15, eyes.y + 4}}),
                 "#f8f060");
    for (double side : {-1.0, 1.0}) {
        Drape(c, side * 190, -250, -side * 190, SCARLET);
        // The posts end at 200 + 14 = 214, just where the ring's front begins in Tent.
        Flat(c, Box(side * 200 - 14, -256, 28, 258), Mix(GOLD, WINE, 0.4), 2.6);
        BulbRow(c, {side * 200, -236}, {side * 200, -16}, 26);
    }
    Marquee(c, "THE GREAT TIGRO", 0, -268, 32, NAVY);
}

static void FireHoop(cairo_t* c, double x) {
    Line(c, {x, 0}, {x, -110}, 6, "#c8b8c0");
    Flat(c, Polygon({{x - 26, 2}, {x, -24}, {x + 26, 2}}), GOLD, 2.2);
    // The flames are a clip of their own, "hoop_fire", on an oval of 42 by 54 around its own
    // origin. That fits this hoop of 40 by 52 around -162, so the two sizes belong together.
    Strokes(c, {Oval(x, -162, 40, 52)}, {{10, INK}, {6, GOLD}});
}

// Paints the tent from back to front: cloth, valance, stands, lamps, the ring's front, masts and
// hoops, the door, then a haze over all of these. The curtains and poles at the sides come after
// the haze and so keep their full colour, which sets them nearer.
static void Tent(Canvas& c) {
    Dice dice(14);
    const double h = TENT_HALF, top = -TENT_HEIGHT;
    const Path outline = Mirrored({{0, top, true},
                                   {h - 150, top, true},
                                   {h - 80, -340},
                                   {h + 14, -280, true},
                                   {h, 2, true},
                                   {0, 2, true}});
    Clipped(c, outline, [&] {
        StripedCloth(c, Box(-h - 20, top, 2 * h + 40, TENT_HEIGHT), 55, "#521630", "#6c4048");
        // Panels 110 wide at the hem but only 77 at the top, since the top corners are multiplied
        // by 0.7; that makes them run together towards the roof. The first starts a panel beyond
        // the wall, counts as 0 and is pale, the next is red, and so on.
        for (double x = -h - 110; x < h; x += 110)
            Flat(c,
                 Blob({{x * 0.7, top, true},
                       {(x + 110) * 0.7, top, true},
                       {x + 110, -316, true},
                       {x + 55, -292},
                       {x, -316, true}}),
                 int((x + h) / 110 + 1) % 2 ? "#8c2438" : "#a88478", 2);
        for (double side : {-1.0, 1.0}) Stands(c, side, dice);
        for (double x = -h; x < h; x += h / 3) Bulbs(c, {x, -310}, {x + h / 3, -310}, 44, 9, {BULB});
        for (double side : {-1.0, 1.0}) {
            const double left = side < 0 ? -h : 214;
            Flat(c, Box(left, -48, h - 214, 50), NAVY, 2.6);
            // The limit lies 16 short of the front's end, so a star of radius 14 does not stick
            // out over it.
            for (double x = left + 40; x < left + h - 230; x += 70)
                Flat(c, Star(x, -22, 14, 5, UPRIGHT), Mix(GOLD, NAVY, 0.3));
            Flat(c, RoundBox(left, -58, h - 214, 14, 6), SCARLET, 2.4);
            Lattice(c, {side * 560, 0}, {side * 560, top}, 14, 16, GOLD);
            FireHoop(c, side * 380);
        }
        ArtistsDoor(c);
        Haze(c, outline, {PLUM.Alpha(0.35), PLUM.Alpha(0.05), PLUM.Alpha(0.35)});
        for (double side : {-1.0, 1.0}) {
            Drape(c, side * (h - 60), top, -side * 190, SCARLET);
            // Goes from h - 66 to h + 18 and so covers both the curtain's hung edge at h - 60 and
            // the tent's wall at h.
            StripedCloth(c, Box(side * (h - 24) - 42, top, 84, TENT_HEIGHT + 2), 21, SCARLET, IVORY);
        }
    });
    // Outside the clip, which would cut away the outer half of the line.
    Strokes(c, {outline}, {{3.4, INK}});
}

static void Ring(Canvas& c) {
    Dice dice(15);
    const double depth = c.Height();
    const Path floor = Across(-TENT_HALF, 2 * TENT_HALF, 0, depth);
    Ramp(c, floor, {"#644434", "#4c3230", "#322028"});
    Clipped(c, floor, [&] {
        for (int pass = 0; pass < 6; ++pass)
            Grain(c, -c.OriginX(), TENT_HALF, 0, depth, GOLD.Alpha(0.2), INK.Alpha(0.2), dice);
        // From here to the end of the clip the ring is drawn as if seen from straight above, and
        // the scale lays it flat: the circle of 800 is still 800 to either side, but only 148 up
        // and down around y = 160, so from 12 to 308.
        cairo_translate(c, -40, 160);
        cairo_scale(c, 1, 0.185);
        Flat(c, Oval(0, 0, 800), "#8c2c3c");
        Flat(c, Oval(0, 0, 750), "#a87c44");
        Rayed(c, Oval(0, 0, 730), {0, 0}, "#262a5c", "#2c346c");
        Flat(c, Star(0, 0, 400, 5, UPRIGHT, 0.42), Color("#a87c44").Alpha(0.55));
        // Sixteen stars at 620 from the middle reach out to 672, inside the blue floor's 730.
        for (int i = 0; i < 16; ++i)
            Flat(c, Star(620 * std::cos(i * TURN / 16), 620 * std::sin(i * TURN / 16), 52, 5, UPRIGHT),
                 IVORY.Alpha(0.2));
    });
    for (double side : {-1.0, 1.0}) Flat(c, Across(side * TENT_HALF - 8, 16, 0, depth), "#8c2c3c", 2);
    Haze(c, Box(-c.OriginX(), 0, c.Width(), 18), {INK.Alpha(0.55), INK.Alpha(0)});
}

void AddBigTop(PictureSheet& sheet) {
    // The 100 to spare at each side holds the outline, which bulges to 14 beyond the wall. Tent
    // and ring share width and origin, so they line up when placed at the same x.
    const int half = int(TENT_HALF) + 100;
    Canvas tent(2 * half, int(TENT_HEIGHT) + 4, half, TENT_HEIGHT),
        ring(2 * half, int(FLOOR_DEPTH) + 30, half, 0);
    Tent(tent);
    Ring(ring);
    sheet.AddWide("big_top", tent);
    sheet.AddWide("ring", ring);
    sheet.AddLoop("hoop_fire", 12, 6, {100, 120, 100}, [](Canvas& c, double turn) {
        Glow(c, 0, 0, 96, 100, FUR.Alpha(0.3));
        for (int i = 0; i < 18; ++i) {
            // `lick` goes through one whole wave while `turn` goes from 0 to 1, so the loop closes
            // without a jump. The i * 2.4 puts neighbouring flames out of step.
            const double x = 42 * std::cos(i * TURN / 18), y = 54 * std::sin(i * TURN / 18),
                         lick = std::sin(turn * TURN + i * 2.4);
            // A red flame and a bright one of 0.6 its size inside it. The red tip rises between 16
            // and 32 above its place on the hoop.
            for (auto [size, color] : {std::pair{1.0, RED}, {0.6, BULB}})
                Flat(c,
                     Blob({{x + lick * 4, y - (24 + lick * 8) * size, true},
                           {x + 8 * size, y - 2},
                           {x, y + 6 * size},
                           {x - 8 * size, y - 2}}),
                     color);
        }
    });
    // At a third of its size. It hangs from its lamp, so that the scene can swing it.
    sheet.Add("spotlight", {70, 2, 250}, [](Canvas& c) {
        // Three cones over each other, each narrower, so that the beam is brightest in the middle
        // and soft at its edges.
        for (double half : {60.0, 54.0, 48.0})
            Ramp(c, Polygon({{-3, 0}, {3, 0}, {half, 215}, {-half, 215}}),
                 {BULB.Alpha(0.09), BULB.Alpha(0.035), BULB.Alpha(0)});
        Glow(c, 0, 208, 68, 22, BULB.Alpha(0.3));
        MakeLight(c);
    });
}

}  // namespace tiger_fair
