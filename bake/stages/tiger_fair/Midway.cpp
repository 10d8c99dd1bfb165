// The stalls, where nobody has ever won.
#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/House.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/tiger_fair/TigerFair.h"

namespace tiger_fair {

// Draws the row of stalls along the back of the grounds, each around its own middle x, with the
// ground at y 0 and height counted in negative y. DrawMidway paints them onto the picture it is
// given, over a railing that runs behind them all. Stall is the shell that the two shooting booths
// share, and each hands it a painting for the room behind the counter. The tin ducks move, so
// AddGames makes them a looping picture of their own, and DuckShoot paints just their backdrop and
// targets.
static const double DUCKS = 1262 * UNIT, FLOSS = 1376 * UNIT, CANS = 1484 * UNIT, STRIKER = 1580 * UNIT,
                    FORTUNES = 1668 * UNIT, MIRRORS = 1800 * UNIT, POPCORN = 2200 * UNIT;

// Works from the back forwards: the room and what is in it, the counter, the poles, the ledge,
// then the awning and the name. `inside` is clipped to the room, which ends at y -70, and the
// counter starts at -72 to hide that lower edge.
static void Stall(cairo_t* c, double x, double half, const std::string& name, const Color& paint,
                  const Painting& inside) {
    const Path room = Box(x - half, -230, 2 * half, 160);
    Ramp(c, room, {"#e8a860", "#a85444"});
    Clipped(c, room, inside);
    Flat(c, Box(x - half, -72, 2 * half, 72), Mix(paint, PLUM, 0.35), 2.6);
    // Five diamonds, from 40 inside one end to 40 inside the other: a half of 190 gives a step of
    // 75 and places at -150, -75, 0, 75 and 150. The bound lies 20 beyond the last place, so
    // rounding can't drop it. `half` must be above 40, where the step would come down to zero.
    for (double at = -half + 40; at < half - 20; at += (2 * half - 80) / 4) {
        Flat(c, Polygon({{x + at, -62}, {x + at + 28, -36}, {x + at, -10}, {x + at - 28, -36}}), paint, 1.6);
        Flat(c, Star(x + at, -36, 10, 5, UPRIGHT), GOLD);
    }
    for (double side : {-1.0, 1.0}) CandyPole(c, x + side * half, -230, 0);
    Flat(c, RoundBox(x - half - 12, -82, 2 * half + 24, 12, 4), GOLD, 2.4);
    Awning(c, x - half - 8, -246, 2 * half + 16, 42, paint, IVORY, Hem::Scallops);
    Marquee(c, name, x, -272, 24, Mix(paint, PLUM, 0.4));
}

// The ring is a stroke around 0.64 of the radius, so cream shows on both sides of it. At radius 16
// the disc reaches 16, the ring runs from about 8.2 to 12.3, and the bull's-eye ends at 3.8.
static void Target(cairo_t* c, double x, double y, double radius) {
    Flat(c, Oval(x, y, radius), CREAM, 1.6);
    Strokes(c, {Oval(x, y, radius * 0.64)}, {{radius * 0.26, SCARLET}});
    Flat(c, Oval(x, y, radius * 0.24), SCARLET);
}

static void DuckShoot(cairo_t* c) {
    Stall(c, DUCKS, 190, "SITTING DUCKS", PETROL, [&] {
        Ramp(c, Box(DUCKS - 190, -230, 380, 160), {NAVY, "#58a0b0"});
        for (double at = -150; at <= 150; at += 60) Target(c, DUCKS + at, -178, 16);
    });
}

static void FlossCart(cairo_t* c, double x) {
    Line(c, {x, -90}, {x, -220}, 5, IVORY);
    Canopy(c, x, -214, 98, 52, "#e06a98", IVORY);
    for (double at : {-58.0, -28.0, 30.0, 60.0}) {
        // The outer sticks of floss hang lower, at -128 for 60 against -137.6 for -28, and lean
        // outwards because their feet stand at 0.8 of the offset.
        const double top = -146 + std::abs(at) * 0.3;
        Line(c, {x + at * 0.8, -96}, {x + at, top}, 3, CREAM);
        DrawPart(c, {.paths = {Oval(x + at, top, 17, 15), Oval(x + at - 3, top - 14, 13),
                               Oval(x + at + 6, top - 9, 12)},
                     .color = at == 30 ? Color("#9adcf0") : Color("#ffa8cc"),
                     .line = 1});
    }
    // Painted after the sticks, whose feet at -96 vanish behind its top edge at -98.
    Flat(c, RoundBox(x - 80, -98, 160, 70, 8), "#c0507c", 2.6);
    Painted(c, "FLOSS", x, -84, 21, CREAM, 0.12);
    for (double side : {-52.0, 52.0}) {
        Strokes(c, {Oval(x + side, -24, 22)}, {{8, INK}, {4, GOLD}});
        Flat(c, Star(x + side, -24, 21, 8, 0, 0.16), GOLD);
    }
}

static void TinCans(cairo_t* c, Dice& dice) {
    Stall(c, CANS, 180, "KNOCK 'EM DOWN", SCARLET, [&] {
        for (double at = -150; at <= 150; at += 43)
            Teddy(c, CANS + at, -152, 44,
                  dice.Pick<Color>({"#f090b0", "#70c8d0", "#c89060", "#a8d060", "#b090e0"}));
        Flat(c, Box(CANS - 180, -152, 360, 6), TIMBER, 1.8);
        // Pyramids of three, two and one. Each level moves in by 9, half the spacing of 18, and up
        // by 19, the height of a can. The lowest cans end at -101 + 19 = -82, just where the ledge
        // of the counter begins.
        for (double stack : {-110.0, 0.0, 110.0})
            for (int level = 0; level < 3; ++level)
                for (int i = 0; i < 3 - level; ++i) {
                    const double x = CANS + stack - 27 + i * 18 + level * 9, y = -101 - level * 19;
                    Flat(c, Box(x, y, 16, 19), "#d0d0e0", 1.6);
                    // The middle pyramid has offset 0, which counts as false and gets the scarlet
                    // labels.
                    Flat(c, Box(x + 1, y + 6, 14, 7), stack ? PETROL : SCARLET);
                }
    });
}

static void HighStriker(cairo_t* c, double x) {
    const Path scale = Polygon({{x - 36, -20}, {x - 26, -300}, {x + 26, -300}, {x + 36, -20}});
    Ramp(c, scale, {SCARLET, GOLD, PETROL});
    Strokes(c, {scale}, {{3, INK}});
    Line(c, {x, -24}, {x, -300}, 2, IVORY);
    // The ranks climb the scale 60 apart, from -84 for the first to -264 for the last.
    double y = -84;
    for (const char* rank : {"BABY", "SO-SO", "TOUGH", "TIGER"}) {
        Notice(c, {rank}, x, y - 8, 10, IVORY, WINE);
        y -= 60;
    }
    for (double side : {-1.0, 1.0}) BulbRow(c, {x + side * 38, -40}, {x + side * 30, -290}, 30);
    DrawPart(c, {.paths = {Oval(x, -318, 27)}, .color = GOLD, .depth = 2});
    Flat(c, Oval(x, -318, 6), WINE, 1.6);
    Flat(c, RoundBox(x - 48, -24, 96, 26, 5), WINE, 2.6);
    Line(c, {x + 72, -20}, {x + 50, -112}, 6, IVORY);
    Flat(c, RoundBox(x + 48, -30, 52, 31, 7), TIMBER, 2.4);
}

static void FortuneTent(cairo_t* c, double x) {
    StripedCloth(c, Polygon({{x - 150, 0}, {x - 132, -190}, {x + 132, -190}, {x + 150, 0}}), 25, "#56308c",
                 NAVY);
    const Path door = Blob({{x, -180, true},
                            {x + 36, -100},
                            {x + 88, -50, true},
                            {x + 88, 0, true},
                            {x - 88, 0, true},
                            {x - 88, -50, true},
                            {x - 36, -100}});
    Flat(c, door, PLUM);
    Strokes(c, {door}, {{8, INK}, {4, GOLD}});
    Flat(c, Polygon({{x - 34, -50}, {x + 34, -50}, {x + 44, -4}, {x - 44, -4}}), WINE, 2);
    Glow(c, x, -72, 76, 76, TEAL.Alpha(0.6));
    // The ball ends at -72 + 21 = -51, which sets it on the table top at -50. Its glow goes down
    // first so that it stays behind the glass.
    DrawPart(c, {.paths = {Oval(x, -72, 21)}, .color = "#b0fff0"});
    // The roof comes after the cloth and covers the cloth's top edge at -190.
    Canopy(c, x, -194, 152, 120, "#56308c", GOLD);
    Flat(c, Blob({{x - 46, -236, true}, {x, -262}, {x + 46, -236, true}, {x, -212}}), CREAM, 2.6);
    Flat(c, Oval(x, -237, 17), PETROL, 2);
    Flat(c, Oval(x, -237, 7), INK);
    Notice(c, {"I SEE", "BRUISES"}, x + 112, -130, 12, IVORY, WINE);
}

static void MirrorHouse(cairo_t* c, double x) {
    const Path front =
        Moved(Mirrored({{0, -318}, {90, -300}, {130, -262}, {180, -262, true}, {180, 0, true}, {0, 0, true}}),
              x, 0);
    Rayed(c, front, {x, -110}, "#b87428", "#d09434");
    Strokes(c, {front}, {{3, INK}});
    for (int i = -1; i <= 1; ++i) {
        // `i` bends both the glass and the face in it. The left mirror is 24 wide at the waist on
        // each side and stretches the face to 0.55 by 2.3; the right one is 48 and squashes it to
        // 1.45 by 0.7.
        const double at = x + i * 112, belly = i * 12;
        const Path glass =
            Moved(Mirrored({{0, -210}, {34, -196}, {36 + belly, -120}, {38, -40}, {0, -26}}), at, 0);
        Ramp(c, glass, {"#b8d8e8", "#5c6ca8", "#9ab8d8"});
        Clipped(c, glass, [&] {
            // Moving before scaling keeps each face centred in its glass. The frame below is drawn
            // in plain coordinates again, so this transform must not outlast the clipped painting.
            cairo_translate(c, at, -120);
            cairo_scale(c, 1 + i * 0.45, 1.5 - i * 0.8);
            TigerFace(c, 0, 0, 28, 0, Mix(FUR, "#5c6ca8", 0.3));
        });
        Strokes(c, {glass}, {{11, INK}, {7, SCARLET}});
    }
    Marquee(c, "MIRRORS", x, -258, 24, WINE);
}

static void PopcornKiosk(cairo_t* c, double x, Dice& dice) {
    for (int i = 0; i < 70; ++i) {
        // The heap is a dome: up to 76 high in the middle, but 76 * (1 - 10816 / 12000), about
        // 7.5, at the rims. The divisor has to stay above 104 squared or the edges would sink
        // below the brim.
        const double at = dice.Between(-104, 104), y = -226 - dice.Between(0, 76) * (1 - at * at / 12000);
        DrawPart(c, {.paths = {Oval(x + at, y, 14), Oval(x + at + 9, y + 6, 10), Oval(x + at - 9, y + 5, 9)},
                     .color = dice.Chance(0.7) ? CREAM : BULB,
                     .line = 0.9});
    }
    // The box comes after the popcorn, to hide the lower halves of the bottom puffs.
    StripedCloth(c, Polygon({{x - 94, 0}, {x - 122, -226}, {x + 122, -226}, {x + 94, 0}}), 27, SCARLET,
                 IVORY);
    ShopWindow(c, x - 62, -146, 124, 66, BULB, GOLD, 0, [&] {
        for (double at : {-38.0, 0.0, 38.0}) {
            Flat(c, Oval(x + at, -110, 14, 10), CREAM, 1.4);
            Flat(c,
                 Polygon({{x + at - 14, -108}, {x + at + 14, -108}, {x + at + 10, -80}, {x + at - 10, -80}}),
                 SCARLET, 1.4);
        }
    });
    Marquee(c, "POPCORN", x, -192, 20, NAVY);
}

// TinCans and PopcornKiosk draw from the same dice, so swapping them, or adding a draw to the
// first, changes the teddies' colours or the heap.
void DrawMidway(cairo_t* c, Dice& dice) {
    Railing(c, MIDWAY - 40, COASTER, 76, WINE);
    DuckShoot(c);
    FlossCart(c, FLOSS);
    TinCans(c, dice);
    HighStriker(c, STRIKER);
    FortuneTent(c, FORTUNES);
    MirrorHouse(c, MIRRORS);
    PopcornKiosk(c, POPCORN, dice);
}

static void TinDuck(cairo_t* c, double x, double y) {
    // The beak comes before the body, which covers its root.
    Flat(c, Polygon({{x + 18, y - 26}, {x + 31, y - 21}, {x + 18, y - 17}}), FUR, 1.5);
    DrawPart(c, {.paths = {Blob({{x - 24, y - 16, true},
                                 {x - 6, y - 10},
                                 {x + 16, y - 12},
                                 {x + 16, y + 6},
                                 {x - 14, y + 6}}),
                           Oval(x + 10, y - 23, 10)},
                 .color = "#f8d848",
                 .line = 1,
                 .depth = 0.7});
    Flat(c, Oval(x + 13, y - 25, 1.9), INK);
    Target(c, x - 1, y - 2, 7);
}

void AddGames(PictureSheet& sheet) {
    sheet.AddLoop("ducks", 14, 16, {182, 70, 0}, [](Canvas& c, double turn) {
        const double APART = 76;
        // Over a full turn the row moves on by exactly one spacing, from a start of -228 to -152,
        // so each duck ends where its neighbour began and the loop has no jump. The bobbing hangs
        // on x and not on `turn` for the same reason: a duck that reaches a place has the height
        // the last one had there.
        for (double x = (turn - 3) * APART; x < 220; x += APART) TinDuck(c, x, -26 + 4 * std::sin(x / 19));
        // The waves rock to and fro in front of the ducks. They are 38 wide and 30 apart, so they
        // overlap without gaps.
        for (double x = -200 + 5 * Swing(turn); x < 200; x += 30) Flat(c, Oval(x, 0, 19, 17), "#3888b0", 1.6);
    });
}

}  // namespace tiger_fair
