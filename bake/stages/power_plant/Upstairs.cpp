// Volto-9's own floor: the control room, the workshop where he was made, and the hall of the dynamo.
#include <cmath>

#include "bake/draw/Signs.h"
#include "bake/stages/kit/Breakable.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/power_plant/PowerPlant.h"
#include "bake/stages/power_plant/Steel.h"

namespace power_plant {

// ---- Control room

// Every line of the city's net is dead but the one to the tower.
static void NetMap(cairo_t* c, double x, Dice& dice) {
    // The floor is y = 0 and up is negative, so the screen spans -356 to -140. The frame is 14
    // larger on each side: 216 + 28 = 244 high.
    const Path screen = RoundBox(x - 330, -356, 660, 216, 12);
    Flat(c, RoundBox(x - 344, -370, 688, 244, 18), STEEL, 2.8);
    Ramp(c, screen, {"#101c44", "#183060"});
    Clipped(c, screen, [&] {
        for (double at = x - 330; at < x + 330; at += 30) Flat(c, Box(at, -356, 1.2, 216), VOLT.Alpha(0.1));
        for (double y = -356; y < -140; y += 30) Flat(c, Box(x - 330, y, 660, 1.2), VOLT.Alpha(0.1));
        const Point plant{x + 60, -230};
        // The first entry's tuple fixes the type for the bare braces after it. MILE's line runs
        // level from the plant to x - 230, then climbs to x - 270, -290.
        for (auto [name, aside, y] : {std::tuple("MILE", -270.0, -290.0),
                                      {"DOCKS", -240.0, -190.0},
                                      {"FAIR", -130.0, -312.0},
                                      {"PARK", -90.0, -184.0}}) {
            Strokes(c, {Polyline({plant, {x + aside + 40, plant.y}, {x + aside, y}})}, {{3, "#4a5c94"}});
            for (int i = 0; i < 5; ++i) {
                const double high = dice.Between(10, 26);
                Flat(c, Box(x + aside - 28 + i * 11, y + 6 - high, 10, high), "#4a5c94");
            }
            Painted(c, std::string(name) + " 0%", x + aside, y + 13, 10, RED);
        }
        Neon(c, {Polyline({plant, {x + 150, plant.y}, {x + 190, -176}, {x + 240, -176}})}, YELLOW, 6);
        Flat(c, Oval(plant.x, plant.y, 24), VOLT);
        Flat(c, Bolt(plant.x, plant.y, 18), DEEP);
        Glow(c, x + 250, -240, 70, 110, YELLOW.Alpha(0.4));
        Saved saved(c);
        cairo_translate(c, x + 250, -170);
        cairo_scale(c, 0.42, 0.42);
        GantryTower(c, 0, 330, YELLOW);
    });
    Painted(c, "100%", x + 250, -164, 14, YELLOW);
    Strokes(c, {screen}, {{2.4, INK}});
}

// Lays a random instrument in each 46-pixel slot of the sloping top. Between 480 and 1200 the
// slots run from 524 to 1122, which makes 14.
static void Console(cairo_t* c, double left, double right, Dice& dice) {
    Ramp(c, Box(left + 14, -64, right - left - 28, 64), {Shade(STEEL), DEEP});
    for (double x = left + 14; x < right - 100; x += 112) Strokes(c, {Box(x, -64, 112, 64)}, {{2, INK}});
    Flat(c, Polygon({{left + 18, -116}, {right - 18, -116}, {right, -70}, {left, -70}}), PALE, 2.6);
    Flat(c, RoundBox(left - 2, -72, right - left + 4, 13, 4), YELLOW, 2.2);
    for (double x = left + 44; x < right - 40; x += 46) {
        // Kinds 2 and 3 both end in the button pad, so pads take two of the four.
        const int kind = dice.Below(4);
        if (kind == 0) {
            Gauge(c, x, -94, 16, dice.Between(0.5, 1), DEEP);
        } else if (kind == 1) {
            Strokes(c, {Polyline({{x, -84}, {x + 8, -126}})}, {{8, INK}, {4, STEEL}});
            Flat(c, Oval(x + 8, -128, 8), ALARM, 2);
        } else {
            for (int i = 0; i < 6; ++i)
                Flat(c, RoundBox(x - 18 + i % 3 * 13, -106 + i / 3 * 14, 10, 9, 2),
                     dice.Pick<Color>({LIME, AMBER, VOLT, ALARM, STEEL}), 1.2);
        }
    }
}

// Its reels and lamps are clips.
static void Computer(cairo_t* c, double x) {
    DrawPart(c, {.paths = {RoundBox(x - 72, -300, 144, 300, 8)}, .color = "#ece4cc", .depth = 1.4});
    Flat(c, RoundBox(x - 62, -288, 124, 84, 6), DEEP, 2);
    Flat(c, RoundBox(x - 54, -186, 108, 66, 4), BLACK, 2);
    Flat(c, Box(x - 72, -104, 144, 12), "#f0923c", 1.6);
    for (double y = -70; y < -14; y += 11) Flat(c, RoundBox(x - 48, y, 96, 4, 2), DEEP.Alpha(0.45));
}

// The backdrop goes first, or it would cover the rest. The map at 840 is centred over the console,
// and the tubes at 255 and 1425 stand midway between two computers.
static void ControlRoom(cairo_t* c, Dice& dice) {
    Panelling(c, 0, WORKSHOP, "#9cc4cc", "#2f6c7c", dice);
    for (double x : {180.0, 330.0, 1350.0, 1500.0}) Computer(c, x);
    NetMap(c, 840, dice);
    Console(c, 480, 1200, dice);
    Flat(c, RoundBox(1128, -140, 24, 26, 4), ALARM, 2);  // a mug of oil
    Painted(c, "9", 1140, -134, 13, PALE);
    for (double x : {255.0, 1425.0}) Tube(c, x, -356);
}

// ---- Workshop

static const double NICHES_APART = 177;
// Indexed by number - 1, so niche numbers must stay within 1 to 8. A ninth niche needs a ninth
// flaw.
static const char* const FLAWS[] = {"SMILED", "HUMMED",     "KEPT A CAT",  "ASKED WHY",
                                    "WAVED",  "SAID SORRY", "WROTE POEMS", "CRIED OIL"};

// One shape serves the wall, with its foot at -116, and the pane sprite, with its foot at 0, so
// the glass fits the hole.
static Path Hollow(double x, double foot) { return RoundBox(x - 70, foot - 214, 140, 214, 50); }

// AddNichePanes lists the same two numbers, so change both together.
static bool HasPane(int number) { return number == 5 || number == 6; }  // one that breaks

static void Label(cairo_t* c, double x, double foot, int number) {
    Notice(c, {"VOLTO-" + std::to_string(number), FLAWS[number - 1]}, x, foot - 8, 11, "#fffaea", BLACK);
}

// The body is gone; what was wrong with it is on the label.
static void Niche(cairo_t* c, double x, int number) {
    const Path hollow = Hollow(x, -116);
    // Stroked before the fill, which covers the inner half of the line and leaves a steel rim
    // outside.
    Strokes(c, {hollow}, {{19, INK}, {14, STEEL}});
    Ramp(c, hollow, {"#284878", "#4a9cc0"});
    Clipped(c, hollow, [&] {
        const Color outline = VOLT.Alpha(0.4);
        Strokes(c,
                {RoundBox(x - 19, -296, 38, 40, 10), RoundBox(x - 31, -250, 62, 66, 12),
                 RoundBox(x - 26, -178, 20, 52, 6), RoundBox(x + 6, -178, 20, 52, 6)},
                {{2.4, outline}});
        // number % 3 - 1 gives -1, 0 or 1, so cables end left, centre or right. Niche 5 gets +1:
        // its cable ends at x + 22, -237.
        Rope(c, {x - 44, -330}, {x + (number % 3 - 1) * 22.0, -262 + number * 5.0}, 18, 4,
             number % 2 ? ALARM : YELLOW);
        // A fixed glare stands for glass. Niches 5 and 6 go without, since their glass is a
        // separate sprite.
        if (!HasPane(number))
            Flat(c, Polygon({{x + 20, -330}, {x + 38, -330}, {x - 14, -116}, {x - 32, -116}}),
                 Color(1, 1, 1, 0.12));
    });
    Label(c, x, -116, number);
}

static void Workshop(cairo_t* c, Dice& dice) {
    Panelling(c, WORKSHOP, DYNAMO, "#eef0f4", "#8890a8", dice);
    PipeRun(c, {{WORKSHOP, -372}, {DYNAMO, -372}}, 16, "#4a9cc0");
    for (int i = 0; i < 8; ++i) {
        const double x = WORKSHOP + 150 + i * NICHES_APART;
        PipeRun(c, {{x, -372}, {x, -336}}, 12, "#4a9cc0");
        Niche(c, x, i + 1);
    }
    Flat(c, RoundBox(WORKSHOP + 20, -46, DYNAMO - WORKSHOP - 40, 26, 13), BLACK, 2.4);  // the belt
    for (double x = WORKSHOP + 60; x < DYNAMO - 40; x += 44) Flat(c, Oval(x, -33, 8), STEEL, 1.6);
    for (double x = WORKSHOP + 100; x < DYNAMO - 40; x += 264) Flat(c, Box(x, -20, 14, 20), STEEL, 2);
    for (int i = 0; i < 7; ++i) {
        // 88 past a niche is about half of 177, so the seven parts lie between the eight niches.
        // Parts 1 and 4 are faces; of the others, 0, 3 and 6 are steel, 2 and 5 copper.
        const double x = WORKSHOP + 238 + i * NICHES_APART;
        if (i % 3 == 1) {
            VoltoFace(c, x, -68, 23, STEEL, BLACK);
            continue;
        }
        Flat(c, Star(x, -66, 21, 12, i, 0.8), i % 3 ? COPPER : STEEL, 2);
        Flat(c, Oval(x, -66, 7), BLACK);
    }
}

// Both panes share one picture, whose origin lies midway between niches 5 and 6 at the foot of the
// glass. On the wall that point is WORKSHOP + 946.5, -116.
void AddNichePanes(PictureSheet& sheet) {
    AddBreakable(sheet, "niche_panes", 160, 214, [](cairo_t* c, int damage) {
        for (int number : {5, 6}) {
            // Number 5 falls at -88.5 and 6 at +88.5. Half a pane is 70, so the glass reaches
            // 158.5, within the 160 given above.
            const double x = (number - 5.5) * NICHES_APART;
            GlassPane(c, Hollow(x, 0), damage);
            // A damaged pane has no label, so the one painted on the wall serves instead.
            if (!damage) Label(c, x, 0, number);
        }
    });
}

// ---- The dynamo

static void Dynamo(cairo_t* c, Dice& dice) {
    const double middle = DYNAMO + 235 * UNIT, axle = -236;
    Panelling(c, DYNAMO, END + MARGIN, "#b8c8e4", "#44548c", dice);
    for (double side : {-1.0, 1.0})
        for (auto [y, thick, metal] :
             {std::tuple(-300.0, 22.0, COPPER), {-262.0, 12.0, YELLOW}, {-232.0, 12.0, STEEL}})
            PipeRun(c, {{middle, y}, {middle + side * 700, y}}, thick, metal);
    Flat(c, Polygon({{middle - 250, 0}, {middle - 170, -150}, {middle + 170, -150}, {middle + 250, 0}}),
         Shade(STEEL), 2.8);
    Flat(c, Oval(middle, axle, 216), STEEL, 3);
    Flat(c, Oval(middle, axle, 192), DEEP, 2.4);
    // Sixteen poles at 22.5 degrees close the circle. Each is plotted upright, with -y pointing
    // outwards, and pole.At turns it into place. Rivets at 204 lie midway across the rim of 192 to
    // 216.
    for (int i = 0; i < 16; ++i) {
        const Bone pole({middle, axle}, i * 22.5);
        const Point rivet = pole.At(0, -204);
        Flat(c, Oval(rivet.x, rivet.y, 4.4), PALE, 1.4);
        Flat(c, Polygon({pole.At(-27, -186), pole.At(27, -186), pole.At(20, -132), pole.At(-20, -132)}),
             COPPER.Dim(0.85), 2);
        // Five winding lines, from 142 to 178. Their half-width, out / 7, grows from 20 to 25 and
        // stays inside the tapering copper.
        for (double out = 142; out < 184; out += 9)
            Strokes(c, {Polyline({pole.At(-out / 7, -out), pole.At(out / 7, -out)})},
                    {{1.4, INK.Alpha(0.4)}});
    }
    Ramp(c, Oval(middle, axle, 120), {"#2a5c94", "#1c3468"});
    Strokes(c, {Oval(middle, axle, 120)}, {{12, INK}, {7, STEEL}});
    Stripes(c, Box(middle - 262, -26, 524, 26), 22, YELLOW, BLACK);
    for (double side : {-1.0, 1.0}) Loudspeaker(c, middle + side * 330, -352);
    Notice(c, {"RULE 215", "NO WINNING"}, middle - 330, -186, 11, "#fffaea", ALARM);
}

// One Dice passes through the three rooms in this order, so an added or dropped draw in one can
// change the random choices in the next. Girders come last, to cover the seams between rooms.
void PaintUpstairs(cairo_t* c) {
    Dice dice(12);
    ControlRoom(c, dice);
    Workshop(c, dice);
    Dynamo(c, dice);
    for (double x : {38.0, WORKSHOP, DYNAMO, END - 40}) Girder(c, x);
}

}  // namespace power_plant
