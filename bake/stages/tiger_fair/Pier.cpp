// The pier behind the big top, and the sea. Its head has no railing: that is where Tigro goes overboard.
#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/House.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Water.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/tiger_fair/TigerFair.h"

namespace tiger_fair {

// Makes the pictures for the pier: the sea with its far shore, two boats, the promenade and the
// deck. They are separate pictures, so each painter has its own canvas and, where it needs chance,
// its own seeded Dice; a change to one leaves the random marks of the others alone. PIER_HEAD ties
// the promenade to the deck, since the railing stops short of it and the warning stripes on the
// deck's edge begin near it. HORIZON is the height at which water and far shore meet.
static const double PIER_LENGTH = 1077, PIER_HEAD = 650 * UNIT, HORIZON = -128;

static void AddSea(PictureSheet& sheet) {
    Canvas c = LayerCanvas(PIER_LENGTH, 0, 330, 20);
    Dice dice(21);
    {
        // The far shore is drawn at 0.27 of full size, so x 2900 lands at 783 on the picture, and
        // the width is divided by 0.27 to reach the right edge. Its foot stands one unit below the
        // horizon, where the water painted next covers it. `saved` ends with this block, so the
        // water is back in plain coordinates.
        Saved saved(c);
        cairo_translate(c, 0, HORIZON + 1);
        cairo_scale(c, 0.27, 0.27);
        GantryTower(c, 3900, 700, "#4a1438");
        Skyline(c, 2900, c.Width() / 0.27, {"#4a1438", "#a0383c", 80, 240}, dice);
        Flat(c, Blob({{-300, 0, true}, {-300, -190, true}, {300, -150}, {800, -60}, {1300, 0, true}}),
             "#4a1438");
    }
    Water(c, Box(-MARGIN, HORIZON, c.Width(), 20 - HORIZON), {"#8a3a62", "#461c4c", "#201240"},
          BULB.Alpha(0.36), dice);
    // The gleams start at 800, just past the point where the lit skyline begins at 783.
    for (double x = 800; x < c.Width(); x += dice.Between(30, 70))
        Shimmer(c, x, HORIZON + 2, 6, 46, dice.Pick<Color>({BULB, BULB, PINK}).Alpha(0.5), dice);
    sheet.AddWide("sea", c);
    sheet.AddLoop("glints", 8, 10, {230, 4, 96},
                  [](Canvas& glints, double turn) { Glints(glints, 190, 90, BULB.Alpha(0.6), turn); });
}

static void AddBoats(PictureSheet& sheet) {
    sheet.Add("barge", {90, 34, 100}, [](Canvas& c) {  // the rockets' own
        Dice dice(5);
        Shimmer(c, 0, 0, 44, 96, BULB.Alpha(0.6), dice);
        Flat(c, Polygon({{-70, -14}, {76, -16}, {62, 0}, {-62, 0}}), PLUM);
        for (double at = -44; at < 50; at += 11)
            Strokes(c, {Polyline({{at, -12}, {at * 1.2, -28}})}, {{4, PLUM}});
        BulbRow(c, {-54, -8}, {56, -8}, 22);
    });
    sheet.AddLoop("swan", 5, 12, {70, 96, 14}, [](Canvas& c, double turn) {  // for two, with pedals
        const Color feathers = "#c8909c";
        Flat(c, Oval(0, 1, 62, 7), PLUM.Alpha(0.6));
        // The clip ends at y 2 and cuts off the hull, which reaches down to 8. It is set before
        // the turn, so the waterline stays level while the swan rocks.
        Clipped(c, Box(-70, -96, 140, 98), [&] {
            cairo_rotate(c, 0.05 * Swing(turn));
            // The neck goes in before the body, which hides where it starts. The 17 wide ink under
            // 13 of feathers leaves an outline of 2 on each side.
            Strokes(c, {Curve({36, -14}, {34, -46}, {32, -68}), Curve({32, -68}, {40, -77}, {48, -68})},
                    {{17, INK}, {13, feathers}});
            Flat(c, Polygon({{53, -73}, {66, -61}, {47, -62}}), FUR, 1.6);
            Flat(c, Oval(46, -72, 1.8), INK);
            Flat(c, RoundBox(-22, -42, 18, 30, 5), PETROL, 1.8);
            DrawPart(
                c, {.paths = {Blob({{-58, -44, true}, {-26, -26}, {20, -20}, {48, -22}, {44, 8}, {-34, 8}})},
                    .color = feathers,
                    .line = 1});
            Painted(c, "8", 0, -16, 10, WINE);  // reads the same on a boat that is turned
        });
    });
}

static void PierLamp(cairo_t* c, double x) {
    Line(c, {x, 0}, {x, -256}, 8, PETROL);
    Flat(c, RoundBox(x - 12, -50, 24, 52, 6), PETROL, 2.4);
    Strokes(c, {Curve({x - 36, -232}, {x, -206}, {x + 36, -232})}, {{8, INK}, {4, PETROL}});
    for (Point globe : {Point{x - 36, -244}, {x, -270}, {x + 36, -244}}) {
        // Each glow is wider than the gap between globes, so it also warms the ones painted before
        // it.
        Glow(c, globe.x, globe.y, 56, 56, BULB.Alpha(0.4));
        Flat(c, Oval(globe.x, globe.y, 14), CREAM, 2.2);
    }
}

// One puts one's face through it for a photograph.
static void PhotoBoard(cairo_t* c, double x) {
    const Path board = RoundBox(x - 92, -206, 184, 196, 14);
    for (double leg : {-60.0, 60.0}) Line(c, {x + leg, 0}, {x + leg, -20}, 8, TIMBER);
    Rayed(c, board, {x, -130}, PETROL, "#38909c");
    Strokes(c, {board}, {{3, INK}});
    for (auto [at, size] : {std::pair{-34.0, 1.0}, {48.0, 0.62}}) {
        // Both tigers stand on y -16 whatever their size. The big head is at -134 and the small
        // one at about -89, and the striped body takes up what is left, from head + 20 down to
        // -16.
        const double head = -16 - 118 * size;
        StripedCloth(c, RoundBox(x + at - 34 * size, head + 20, 68 * size, -head - 36, 20 * size), 9 * size,
                     FUR, WINE);
        TigerFace(c, x + at, head, 42 * size);
        // The hole for the visitor's face is painted over the tiger's own, which leaves his ears
        // and the rim of his head around it.
        Flat(c, Oval(x + at, head + 4, 24 * size, 26 * size), PLUM, 2);
    }
    Painted(c, "SMILE", x + 36, -194, 17, CREAM);
}

static void Pavilion(cairo_t* c, double x) {
    Planks(c, x - 150, -206, 300, 206, "#c0a098", 25);
    ShopWindow(c, x - 116, -160, 232, 82, BULB, PETROL, 0, [&] {
        for (int i = 0; i < 6; ++i) {
            const double at = x - 90 + i * 36;
            // The cone comes first, so that the scoop, which reaches down to -108, overlaps its
            // rim at -114.
            Flat(c, Polygon({{at - 11, -114}, {at + 11, -114}, {at, -80}}), "#c88848", 1.6);
            Flat(c, Oval(at, -121, 13), std::array{PINK, CREAM, TEAL}[size_t(i % 3)], 1.6);
        }
    });
    DrawPart(
        c,
        {.paths = {Moved(
             Mirrored(
                 {{0, -372, true}, {30, -330}, {104, -296}, {124, -250}, {104, -214, true}, {0, -214, true}}),
             x, 0)},
         .color = GOLD,
         .depth = 4});
    Awning(c, x - 158, -212, 316, 40, PETROL, IVORY, Hem::Round);
    Marquee(c, "ICES", x, -246, 24, WINE);
}

static void AddPromenade(PictureSheet& sheet) {
    Canvas c(int(PIER_HEAD), 384, 0, 380);
    // The railing, the last string of bunting, the last lamp and the notice all share this end,
    // 150 short of the head, and move together if it changes.
    const double end = PIER_HEAD - 150;
    Railing(c, 0, end, 84, "#b89c9c");
    const std::vector<double> lamps = {190, 640, 1300, end};
    // Starts at 1 because each string hangs from the lamp before to this one; four lamps make
    // three strings. The lamps are painted afterwards, over the ends.
    for (size_t i = 1; i < lamps.size(); ++i)
        Bunting(c, {lamps[i - 1], -216}, {lamps[i], -216}, 34, {SCARLET, GOLD, IVORY, PETROL});
    for (double x : lamps) PierLamp(c, x);
    PhotoBoard(c, 420);
    Pavilion(c, 960);
    Notice(c, {"QUIET PLEASE", "CUB ASLEEP"}, end, -168, 15, IVORY, WINE);
    // The haze has to come last to tint everything on the promenade alike.
    Haze(c, Box(0, -380, c.Width(), 384), {PLUM.Alpha(0.1), PLUM.Alpha(0.1), PLUM.Alpha(0.42)});
    sheet.AddWide("promenade", c);
}

static void AddDeck(PictureSheet& sheet) {
    Canvas c = LayerCanvas(PIER_LENGTH + 40, 1, 0, int(FLOOR_DEPTH) + 30);
    Dice dice(22);
    const double depth = c.Height(), right = c.Width();
    Ramp(c, Box(-MARGIN, 0, right, depth), {"#5c3440", "#442636", "#2c182a"});
    // Boards slant to the left as they come forward, so the loop runs on by `depth` past the right
    // edge; without those the near corner would have none.
    for (double x = -MARGIN; x < right + depth; x += 46) {
        Flat(c, Across(x, 46, 0, depth), (dice.Chance(0.5) ? FUR : INK).Alpha(dice.Between(0, 0.09)));
        Flat(c, Across(x, 3, 0, depth), PLUM.Alpha(0.8));
        for (int vein = 0; vein < 4; ++vein) {
            const double y = dice.Between(0, depth);
            Flat(c, Across(x + dice.Between(8, 40), 1.3, y, y + dice.Between(30, 90)), INK.Alpha(0.18));
        }
        // Two nails to a board, 13 and 34 across its 46, in three rows. Subtracting y * LEAN keeps
        // them on the slanting board.
        for (double y : {56.0, 160.0, 280.0})
            for (double nail : {13.0, 34.0})
                Flat(c, Oval(x + nail - y * LEAN, y, 2.2, 1.5), IVORY.Alpha(0.2));
    }
    for (double x = 320; x < right; x += 520) Glow(c, x, 70, 300, 90, FUR.Alpha(0.1));
    Flat(c, Box(-MARGIN, 0, right, 16), TIMBER.Dim(0.8), 2.4);
    Stripes(c, Box(PIER_HEAD - 60, 0, right, 16), 22, Mix(GOLD, PLUM, 0.3), PLUM);
    sheet.AddWide("deck", c);
}

void AddPier(PictureSheet& sheet) {
    AddSea(sheet);
    AddBoats(sheet);
    AddPromenade(sheet);
    AddDeck(sheet);
    sheet.Add("pier_lamp", {100, 330, 6}, [](Canvas& c) { PierLamp(c, 0); });
}

}  // namespace tiger_fair
