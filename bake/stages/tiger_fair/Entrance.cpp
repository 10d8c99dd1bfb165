// The road to the fair, Twine's booth, and the tiger's mouth that swallows the visitors.
#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/tiger_fair/TigerFair.h"

namespace tiger_fair {

// Bushes in a row without gaps: they are at least 88 wide and at most 70 apart.
static void Hedge(cairo_t* c, double left, double right, Dice& dice) {
    for (double x = left; x < right; x += dice.Between(44, 70))
        DrawPart(c, {.paths = {Oval(x, -14, dice.Between(44, 60), dice.Between(38, 66))},
                     .color = "#2c4a50",
                     .depth = 2.4});
}

static void CrashBarrier(cairo_t* c, double left, double right) {
    for (double x = left + 30; x < right; x += 130) Flat(c, Box(x, -52, 12, 52), "#544c6c", 2.2);
    Flat(c, RoundBox(left, -58, right - left, 26, 8), "#8880a0", 2.6);
    Flat(c, Box(left + 6, -48, right - left - 12, 6), "#5c5478");
    // Starts 6 further in than the posts, which are 12 wide, so each lamp sits over the middle of
    // its post.
    for (double x = left + 36; x < right; x += 130) Bulb(c, x, -45, RED);
}

static void Billboard(cairo_t* c, double x) {
    for (double leg : {-150.0, 150.0}) Lattice(c, {x + leg, 0}, {x + leg, -110}, 11, 4, "#544c6c");
    const Path board = Box(x - 230, -290, 460, 186);
    Flat(c, Box(x - 240, -300, 480, 206), TIMBER, 3);
    Rayed(c, board, {x - 130, -196}, SCARLET, "#e0583c");
    Strokes(c, {board}, {{2.4, INK}});
    TigerFace(c, x - 130, -194, 74);
    // The shadow goes first, 3 to the right and down in INK; the second pass has an offset of 0,
    // which also picks GOLD.
    for (double shadow : {3.0, 0.0}) {
        Painted(c, "TIGER", x + 96 + shadow, -270 + shadow, 50, shadow ? INK : GOLD, 0.12);
        Painted(c, "FAIR", x + 90 + shadow, -206 + shadow, 50, shadow ? INK : GOLD, 0.12);
    }
    Painted(c, "YOU WILL SCREAM", x + 96, -136, 16, CREAM);
    for (double lamp : {-150.0, 0.0, 150.0}) WallLamp(c, x + lamp, -304, BULB);
}

// A fence of pointed planks with posters on it. The planks are 30 wide and go on until `right` is
// reached, so the last may stand out past it by less than 30.
static void Hoarding(cairo_t* c, double left, double right, Dice& dice) {
    for (double x = left; x < right; x += 30) {
        const double top = -dice.Between(150, 160);
        Flat(c, Polygon({{x, 0}, {x, top}, {x + 15, top - 14}, {x + 30, top}, {x + 30, 0}}),
             Mix(int((x - left) / 30) % 2 ? Color("#b89488") : SCARLET, PLUM, dice.Between(0.35, 0.45)), 2);
    }
    const std::vector<std::string> acts = {"TIGRO", "AND PIP", "LIVE", "ROAR"};
    size_t act = 0;
    // Ends 60 short of the fence's end, as a poster reaches 40 to either side and is tilted a
    // little.
    for (double x = left + 90; x < right - 60; x += dice.Between(150, 250), ++act) {
        // Undoes the move and the tilt at the end of each round; without it they would add up from
        // poster to poster.
        Saved saved(c);
        cairo_translate(c, x, -92);
        cairo_rotate(c, dice.Between(-0.08, 0.08));
        Rayed(c, Box(-40, -50, 80, 104), {0, -12}, act % 2 ? PETROL : NAVY, IVORY.Alpha(0.16));
        Strokes(c, {Box(-40, -50, 80, 104)}, {{2.2, INK}});
        // The second of the four acts gets the smaller face, so the 4 and the 1 go with the order
        // of `acts`.
        TigerFace(c, 0, -10, act % 4 == 1 ? 18 : 29);
        Painted(c, acts[act % acts.size()], 0, 31, 12, CREAM);
    }
}

static void Signpost(cairo_t* c, double x) {
    Flat(c, Box(x - 5, -220, 10, 220), "#8880a0", 2.2);
    Flat(c, Polygon({{x - 66, -226}, {x + 66, -226}, {x + 92, -206}, {x + 66, -186}, {x - 66, -186}}), GOLD,
         2.6);
    Painted(c, "FUN", x + 6, -217, 22, WINE);
    Notice(c, {"NO PARKING"}, x, -174, 13, IVORY, WINE);
}

static void BoothHouse(cairo_t* c) {
    const double x = BOOTH;
    StripedCloth(c, Box(x - 118, -262, 236, 262), 24, SCARLET, IVORY);
    const Path window = RoundBox(x - 88, -246, 176, 200, 26);
    Ramp(c, window, {"#ffe2a0", "#d88848"});
    Clipped(c, window, [&] {
        for (double y : {-206.0, -160.0})
            for (double side : {-1.0, 1.0}) {  // rolls of tickets
                Flat(c, Box(x + side * 64 + 6, y, 9, 34), PINK, 1.4);
                // The colours lie crosswise: at y = -206 the left roll is pink and the right one
                // teal, at -160 the other way round.
                Flat(c, Oval(x + side * 64, y, 15), side * (y + 180) > 0 ? PINK : TEAL, 1.8);
                Flat(c, Oval(x + side * 64, y, 4), WINE);
            }
    });
    Strokes(c, {window}, {{10, INK}, {6, GOLD}});
    Canopy(c, x, -272, 142, 120, SCARLET, GOLD);
    Marquee(c, "TICKETS", x, -298, 24, NAVY);
}

static void Gate(cairo_t* c) {
    for (double side : {-1.0, 1.0}) {
        const double x = GATE + side * 250;
        StripedCloth(c, Box(x - 40, -250, 80, 250), 16, WINE, GOLD);
        Canopy(c, x, -254, 56, 100, SCARLET, IVORY);
        for (double edge : {-32.0, 32.0}) BulbRow(c, {x + edge, -220}, {x + edge, -20}, 28);
    }
    // The halo hides the inner part of the towers, so they come first. The lamps below repeat its
    // middle and its radii of 244 and 262 to sit on its rim.
    const Path halo = Oval(GATE, -170, 244, 262);
    Rayed(c, halo, {GATE, -200}, WINE, SCARLET);
    Strokes(c, {halo}, {{20, INK}, {15, Mix(GOLD, WINE, 0.4)}});
    for (int i = 0; i < 52; ++i)
        Bulb(c, GATE + 244 * std::cos(i * TURN / 52), -170 + 262 * std::sin(i * TURN / 52));
    // At radius 172 the face is drawn 1.72 times as large, so with a gape of 1 the open throat
    // goes from about -191 to 33. It thus runs past the ground line, and visitors can walk in. It
    // is 93 wide to either side, and the paws start at 114, clear of it.
    TigerFace(c, GATE, -232, 172, 1.0);
    for (double side : {-1.0, 1.0}) {
        const double paw = GATE + side * 172;
        DrawPart(c, {.paths = {RoundBox(paw - 58, -74, 116, 100, 40)}, .color = FUR, .line = 3, .depth = 2});
        for (double toe : {-32.0, 0.0, 32.0})
            Flat(c, Polygon({{paw + toe - 9, -26}, {paw + toe + 9, -26}, {paw + toe, 2}}), CREAM, 2);
    }
}

// Draws the road from back to front: the hedge covers the feet of trees and billboard, and the
// barrier stands before the hedge. The hoarding ends at GATE - 260, behind the gate's left tower.
// Trees, hedge and hoarding take from the same dice in turn, so a change to one, or to their
// order, alters those after it.
void DrawEntrance(cairo_t* c, Dice& dice) {
    Tree(c, 90, 0, 340, "#2c4a50", dice);
    Billboard(c, 620);
    Tree(c, 1110, 0, 290, "#345452", dice);
    Hedge(c, -MARGIN, 1340, dice);
    CrashBarrier(c, -MARGIN - 10, 1260);
    Hoarding(c, 1330, GATE - 260, dice);
    Signpost(c, 1990);
    Gate(c);
    BoothHouse(c);
}

// Twine stands between the house and these.
void AddBooth(PictureSheet& sheet) {
    sheet.Add("booth_counter", {140, 110, 8}, [](Canvas& c) {
        Rayed(c, Box(-120, -76, 240, 78), {0, 0}, WINE, Mix(WINE, SCARLET, 0.5));
        Strokes(c, {Box(-120, -76, 240, 78)}, {{3, INK}});
        Notice(c, {"NO REFUNDS"}, 0, -52, 14, IVORY, WINE);
        DrawPart(c, {.paths = {RoundBox(-132, -88, 264, 15, 6)}, .color = GOLD, .depth = 0.7});
    });
    sheet.AddOnce("shutter", 24, 7, {100, 250, 0}, [](Canvas& c, double time) {
        // The opening is the window of BoothHouse, 2 narrower at either side, around x = 0 instead
        // of BOOTH.
        Clipped(c, RoundBox(-86, -244, 172, 200, 24), [&] {
            // Falls faster and faster: it hangs 170 too high at time 0, 127.5 at 0.5, and is down
            // at 1. The lowest slat ends at -82, so at first it is at -252, above the opening and
            // out of sight; at the end it is below the counter's upper edge at -88.
            cairo_translate(c, 0, -170 * (1 - time * time));
            for (double y = -250; y < -84; y += 14) Flat(c, Box(-90, y, 180, 14), "#8c7890", 1.6);
            Notice(c, {"GONE", "FIGHTING"}, 0, -188, 17, IVORY, WINE);
        });
    });
}

}  // namespace tiger_fair
