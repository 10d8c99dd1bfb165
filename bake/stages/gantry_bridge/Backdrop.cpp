// What lies behind the railing: storm, sea, the dark city, and the one tower that has all the light.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/gantry_bridge/GantryBridge.h"
#include "bake/stages/gantry_tower/Storm.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Water.h"

namespace gantry_bridge {

static const double HORIZON = -170;  // above the anchor of the sky
static const Color FOAM = "#bfe8e4", HULL = "#12242e";

static void StormSky(Canvas& c) {
    const double side = c.Width() / 2.0, up = c.Height();
    Dice dice(61);
    Ramp(c, Box(-side, -up, 2 * side, up + HORIZON), {"#0e1c2a", "#1c3a48", "#356a6c", "#7aa890"});
    Glow(c, 380, HORIZON - 40, 520, 170, Color("#e8c060").Alpha(0.3));
    CloudBank(c, -side, side, -300, 46, "#27505a", "#4a8480", dice, /*hangs=*/true);
    CloudBank(c, -side, side, -352, 58, "#1a3644", "#33626a", dice, /*hangs=*/true);
    CloudBank(c, -side, side, -420, 70, "#102230", "#234450", dice, /*hangs=*/true);
    for (double x = -side; x < side; x += dice.Between(120, 300)) {  // rain, far out
        const double width = dice.Between(50, 140);
        Ramp(c, Polygon({{x, -290}, {x + width, -290}, {x + width - 50, HORIZON}, {x - 50, HORIZON}}),
             {Color("#27505a").Alpha(0), Color("#27505a").Alpha(0.3), Color("#27505a").Alpha(0.1)});
    }
    Water(c, Box(-side, HORIZON, 2 * side, -HORIZON), {"#3f7470", "#1f4a54", "#12303e", "#0c2030"},
          FOAM.Alpha(0.35), dice);
}

// The power is out: hardly a window is lit.
static void DarkCity(cairo_t* c, double left, double right, Dice& dice) {
    for (auto [tone, high] : {std::pair<Color, double>{"#2f5c62", 92}, {"#1f444e", 56}})
        for (double x = left; x < right;) {
            const double width = dice.Between(20, 52), height = dice.Between(high * 0.35, high);
            Flat(c, Box(x, -height, width + 1, height), tone);
            if (dice.Chance(0.3)) Flat(c, Box(x + width / 2, -height - 18, 2, 18), tone);
            if (dice.Chance(0.3)) Flat(c, Box(x + 8, -height * 0.6, 3, 4), WARM.Alpha(0.8));
            x += width;
        }
}

static void LitTower(cairo_t* c, double x, Dice& dice) {
    const double HEIGHT = 300;
    Glow(c, x, -170, 190, 240, AMBER.Alpha(0.34));
    for (double lean : {-170.0, 120.0})
        Ramp(c, Polygon({{x + lean - 34, -HEIGHT}, {x + lean + 34, -HEIGHT}, {x, -10}}),
             {CREAM.Alpha(0), CREAM.Alpha(0.22)});
    GantryTower(c, x, HEIGHT, "#141a26");
    for (double y = -HEIGHT * 0.82; y < -6; y += 8)
        for (double k : {-12.0, -4.0, 4.0})
            Flat(c, Box(x + k * (y > -HEIGHT * 0.6 ? 1.5 : 1) + 1, y, 6, 4),
                 AMBER.Alpha(dice.Between(0.6, 1)));
    Shimmer(c, x, 2, 26, 100, AMBER.Alpha(0.6), dice);
}

static void Freighter(Canvas& c, double turn) {
    cairo_rotate(c, Swing(turn) * 0.025);
    Dice dice(4);
    for (double x = -70; x < 100; x += 28)
        for (int level = dice.Below(3); level >= 0; --level)
            Flat(c, Box(x, -40 - level * 13, 26, 12), dice.Pick<Color>({"#6a3a3e", "#2f6068", "#7a6a3e"}));
    Flat(c, Box(-126, -78, 44, 52), "#5a7a80");
    Flat(c, Box(-114, -98, 16, 22), "#7a3438");
    for (double x : {-121.0, -109.0, -97.0}) Flat(c, Box(x, -70, 8, 6), WARM);
    Flat(c, Polygon({{-140, -28}, {110, -28}, {118, -38}, {156, -38}, {128, 0}, {-128, 0}}), HULL);
    Flat(c, RoundBox(-140, -4, 286, 6, 3), FOAM.Alpha(0.6));
}

static void Lighthouse(Canvas& c, double turn) {
    const double reach = std::cos(turn * TURN) * 230;
    Flat(c, Polygon({{0, -128}, {reach, -150}, {reach, -106}}), CREAM.Alpha(0.16));
    Glow(c, 0, -128, 46, 36, CREAM.Alpha(0.9 - std::abs(reach) / 400));
    Flat(c, Blob({{-70, 0, true}, {-44, -22}, {-10, -32}, {36, -26}, {74, 0, true}}), HULL);
    const Path shaft = Polygon({{-15, -26}, {-9, -118}, {9, -118}, {15, -26}});
    Flat(c, shaft, "#8aa8a8");
    Clipped(c, shaft, [&] {
        for (double y : {-104.0, -66.0}) Flat(c, Box(-20, y, 40, 18), "#8a3a3e");
        Flat(c, Box(-20, -120, 16, 100), HULL.Alpha(0.4));
    });
    Flat(c, Box(-7, -136, 14, 16), "#fff4c8");
    Flat(c, Box(-14, -121, 28, 4), HULL);
    Flat(c, Polygon({{-12, -136}, {0, -150}, {12, -136}}), HULL);
    Flat(c, RoundBox(-80, -3, 160, 5, 2), FOAM.Alpha(0.55));
}

// A crest that rises, breaks and is gone.
static void Whitecap(Canvas& c, double time) {
    const double rise = std::sin(time * PI), x = (time - 0.5) * -36;
    Flat(c, Blob({{x - 60, 0, true}, {x - 18, -16 * rise}, {x + 16, -9 * rise}, {x + 66, 0, true}}),
         Color("#2f6a70").Alpha(rise));
    for (int i = 0; i < 6; ++i)
        Flat(c, Oval(x - 34 + i * 11, (-15 + std::abs(i - 1.5) * 3) * rise, 8 - std::abs(i - 2), 2.6),
             FOAM.Alpha(rise * 0.85));
}

static Canvas Shore() {
    Canvas c(1800, 420, 900, 310);
    Dice dice(8);
    DarkCity(c, -900, -60, dice);
    BigWheel(c, -520, -62, 44, "#1f444e");
    Haze(c, Box(-580, -130, 120, 130), {Color("#1f444e").Alpha(0.85), Color("#1f444e").Alpha(0.85)});
    DarkCity(c, 330, 900, dice);
    LitTower(c, 450, dice);
    return c;
}

void AddBackdrop(PictureSheet& sheet) {
    sheet.Add("storm", {VIEW_SIDE, 490, 0}, StormSky);
    sheet.AddWide("shore", Shore());
    sheet.AddLoop("freighter", 3, 8, {165, 110, 12}, Freighter);
    sheet.AddLoop("lighthouse", 6, 16, {235, 170, 6}, Lighthouse);
    sheet.AddLoop("whitecap", 7, 14, {90, 24, 4}, Whitecap);
    AddThunderbolts(sheet);
    sheet.Add("rain", {14, 36, 36}, [](Canvas& c) {
        Strokes(c, {Polyline({{10, -32}, {-10, 32}})}, {{2, Color("#d0f0f4").Alpha(0.5)}});
    });
}

}  // namespace gantry_bridge
