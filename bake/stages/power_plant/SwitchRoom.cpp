// Where the current is sent on its way: transformers, coils, and the switches of a city, all but one down.
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/power_plant/PowerPlant.h"
#include "bake/stages/power_plant/Steel.h"

namespace power_plant {

static void DangerSign(cairo_t* c, double x, double y, double size) {
    const Path sign =
        Polygon({{x, y - size}, {x + size * 1.1, y + size * 0.8}, {x - size * 1.1, y + size * 0.8}});
    Strokes(c, {sign}, {{7, BLACK}});
    Flat(c, sign, YELLOW);
    Flat(c, Bolt(x, y + size * 0.15, size * 0.52), BLACK);
}

static void Transformer(cairo_t* c, double x) {
    for (double side : {-70.0, 0.0, 70.0}) {
        Rope(c, {x + side, -290}, {x + side * 1.5, -392}, 6, 3, COPPER);
        Insulator(c, x + side, -208, 6, "#a8523c");
    }
    for (double k = -150; k < 150; k += 15) Flat(c, RoundBox(x + k, -176, 11, 140, 5), Shade(ENAMEL), 1.8);
    DrawParts(c, {{.paths = {RoundBox(x - 100, -200, 200, 184, 8)}, .color = ENAMEL, .depth = 2},
                  {.paths = {RoundBox(x - 112, -212, 224, 20, 5)}, .color = STEEL},
                  {.paths = {Box(x - 128, -20, 256, 20)}, .color = BLACK}});
    Rivets(c, {x - 98, -202}, {x + 98, -202}, 24, STEEL);
    DangerSign(c, x, -128, 38);
    Painted(c, "9000 V", x, -72, 18, PALE);
}

// Its ball is 290 up: the sparks between two of them are a clip.
static void Coil(cairo_t* c, double x) {
    Ramp(c, Box(x - 26, -250, 52, 180), {COPPER, Shade(COPPER)});
    for (double y = -246; y < -72; y += 6) Flat(c, Box(x - 26, y, 52, 1.4), INK.Alpha(0.35));
    Flat(c, Box(x + 6, -250, 8, 180), Color(1, 1, 1, 0.3));
    Strokes(c, {Box(x - 26, -250, 52, 180)}, {{2.4, INK}});
    DrawParts(c,
              {{.paths = {Polygon({{x - 62, 0}, {x - 38, -74}, {x + 38, -74}, {x + 62, 0}})}, .color = DEEP},
               {.paths = {RoundBox(x - 58, -266, 116, 26, 13)}, .color = STEEL},
               {.paths = {Oval(x, -290, 32)}, .color = PALE, .depth = 2}});
    Flat(c, Bolt(x, -38, 24), YELLOW);
}

static void Switchboard(cairo_t* c, double x) {
    const char* districts[] = {"MILE", "DOCKS", "FAIR", "PARK", "SCHOOL", "BARON"};
    Flat(c, RoundBox(x - 330, -312, 660, 232, 8), DEEP, 2.8);
    Rivets(c, {x - 316, -300}, {x + 316, -300}, 52, STEEL);
    for (int i = 0; i < 6; ++i) {
        const double at = x + (i - 2.5) * 106, handle = i == 5 ? -252 : -110;
        const bool isOn = i == 5;
        Notice(c, {districts[i]}, at, -290, 11, isOn ? YELLOW : PALE, BLACK);
        Flat(c, RoundBox(at - 36, -246, 72, 132, 5), "#4a5a84", 2);
        for (double side : {-17.0, 17.0}) {
            Flat(c, Box(at + side - 7, -238, 14, 22), COPPER, 1.8);
            Strokes(c, {Polyline({{at + side, -180}, {at + side, handle + (isOn ? 8 : -8)}})},
                    {{11, INK}, {7, COPPER}});
            Flat(c, Oval(at + side, -180, 8), STEEL, 1.8);
        }
        Flat(c, RoundBox(at - 32, handle - 8, 64, 16, 8), isOn ? LIME : ALARM, 2.2);
        if (isOn) Glow(c, at, -240, 90, 90, YELLOW.Alpha(0.35));
    }
}

static void Cabinets(cairo_t* c, double x, int count, Dice& dice) {
    for (int i = 0; i < count; ++i) {
        const double left = x + i * 96;
        Ramp(c, Box(left, -252, 96, 252), {PALE, STEEL});
        Strokes(c, {Box(left, -252, 96, 252), RoundBox(left + 9, -160, 78, 144, 4)}, {{2.2, INK}});
        Gauge(c, left + 48, -218, 22, dice.Between(0.6, 1), DEEP);
        for (int k = 0; k < 4; ++k)
            Flat(c, Oval(left + 21 + k * 18, -177, 5), dice.Pick<Color>({LIME, ALARM, AMBER, DEEP}), 1.4);
        for (double y = -62; y < -26; y += 10) Flat(c, RoundBox(left + 22, y, 52, 4, 2), DEEP.Alpha(0.5));
        DangerSign(c, left + 48, -118, 16);
    }
}

void PaintSwitchRoom(cairo_t* c) {
    const double x = SWITCHES;
    Dice dice(8);
    Panelling(c, x, LIFT + MARGIN, "#a4b4d8", "#4a548c", dice);
    for (double y : {-392.0, -412.0}) Flat(c, Box(x, y, LIFT + MARGIN - x, 9), COPPER, 2);
    Loudspeaker(c, x + 170, -290);
    Notice(c, {"RULE 127", "THE FLOOR", "MAY BITE"}, x + 170, -226, 14, YELLOW, BLACK);
    Transformer(c, x + 480);
    for (double at : {780.0, 1140.0}) Coil(c, x + at);
    Glow(c, x + 960, -280, 260, 150, VOLT.Alpha(0.2));
    Cabinets(c, x + 1290, 3, dice);
    const Path baronsCable = Curve({x + 2245, -94}, {x + 2268, 16}, {x + 2420, -70});
    Strokes(c, {baronsCable}, {{20 + 2 * OUTER, INK}, {20, Shade(YELLOW)}});
    Strokes(c, {Moved(baronsCable, 0, -3)}, {{12, YELLOW}});
    Switchboard(c, x + 1980);
    for (int i = 0; i < 5; ++i)
        Rope(c, {x + 1715 + i * 106.0, -80}, {x + 1700 + i * 116.0, -4}, 20, 5, BLACK);
    Transformer(c, x + 2530);
    Notice(c, {"GOODS LIFT →"}, x + 2820, -250, 18, YELLOW, BLACK);
    for (double at : {2760.0, 2850.0}) Crate(c, x + at, 0, 84, 76, "#c89858");
    Crate(c, x + 2806, -76, 72, 62, "#d8ac68");
    for (double at : {1434.0, 1980.0, 2820.0}) Tube(c, x + at, -350);
    Girder(c, x);
    Girder(c, LIFT - 38);
}

}  // namespace power_plant
