// What stands along the bridge, and the foot of the tower at its end.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/gantry_bridge/GantryBridge.h"
#include "bake/stages/gantry_tower/Deco.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/House.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"

namespace gantry_bridge {

static const Color POST = "#35505c", WHITE = "#dce8e8", SIGNAL = "#d8483e";

// The booth stands on y = 0 with x at its middle; up is negative, so the wall runs from -196 to 0.
// isManned puts the person in the window and also picks the sign.
static void Booth(cairo_t* c, double x, bool isManned) {
    Flat(c, Box(x - 62, -196, 124, 196), "#c8b890", 3);
    ShopWindow(c, x - 48, -178, 96, 84, WARM, "#5a2a6e", 0, [&] {
        if (isManned) Person(c, x, -20, 150, "#5a2a6e", 2);
    });
    Flat(c, Box(x - 68, -92, 136, 10), "#5a2a6e", 2.4);
    Stripes(c, Box(x - 62, -34, 124, 34), 18, "#d8b040", "#26303a");
    Painted(c, isManned ? "PAY HERE" : "PAY MORE", x, -70, 15, "#5a2a6e");
}

static void TollHouse(Canvas& c) {
    for (double x : {-290.0, 0.0, 290.0}) Flat(c, Box(x - 9, -240, 18, 240), POST, 2.6);
    for (double x : {-146.0, 146.0}) {
        Beam(c, {x, -230}, 60, 0, 130, CREAM.Alpha(0.2));
        Booth(c, x, x < 0);
    }
    Saved saved(c);
    Flat(c, Box(-330, -276, 660, 50), "#5a2a6e", 3.4);
    Flat(c, Box(-330, -234, 660, 6), GOLD, 1.6);
    Painted(c, "TOLL: ALL YOU HAVE", 0, -266, 24, GOLD);
    for (double x : {-290.0, 290.0}) {
        Glow(c, x, -252, 40, 40, RED.Alpha(0.6));
        // The two strokes cross at (x, -252), the middle of the glow: -252 lies halfway between
        // -261 and -243.
        Strokes(c, {Polyline({{x - 9, -261}, {x + 9, -243}}), Polyline({{x + 9, -261}, {x - 9, -243}})},
                {{5, "#ff8a7a"}});
    }
    // Moving the axes comes last, as the beam and signs above are placed in the unmoved ones. The
    // bar hangs on (10, -64) with 10 units below that pin and 170 above, and 0.32 radians lean it
    // to the right: its tip lands near (63, -225).
    cairo_translate(c, 10, -64);  // the barrier is up
    cairo_rotate(c, 0.32);
    Stripes(c, RoundBox(-7, -170, 14, 180, 5), 20, WHITE, SIGNAL);
    Strokes(c, {RoundBox(-7, -170, 14, 180, 5)}, {{2.4, INK}});
}

// It has stood here since the power went.
static void Tram(Canvas& c) {
    FootShadow(c, 120);
    Strokes(c, {Polyline({{-40, -226}, {30, -262}, {-20, -292}})}, {{8, INK}, {4, "#8aa0a8"}});
    // The wheels reach from -42 to 2 and the body ends at -24, so painting the body later leaves
    // just their lower rims in sight.
    for (double x : {-190.0, -130.0, 130.0, 190.0}) Flat(c, Oval(x, -20, 22), "#26303a", 3);
    Flat(c, RoundBox(-250, -232, 500, 30, 14), "#4a5c64", 3);
    const Path body = RoundBox(-290, -214, 580, 190, 30);
    Ramp(c, body, {"#b8b898", "#a0a080"});
    // The clip makes the lower colour and the gold line follow the rounded corners. The outline
    // waits until after it, or its outer half would be cut away.
    Clipped(c, body, [&] {
        Flat(c, Box(-290, -104, 580, 90), "#2f7468", 2.4);
        Flat(c, Box(-290, -98, 580, 4), GOLD);
    });
    Strokes(c, {body}, {{3.4, INK}});
    // Seven panes of 66 stand 76 apart, from -262 to 260, which leaves a gap of 10 between them
    // and keeps them within the body's 290 on either side.
    for (int i = 0; i < 7; ++i) {
        const double x = -262 + i * 76;
        const Path pane = RoundBox(x, -188, 66, 72, 8);
        Ramp(c, pane, {"#16303c", "#2a5058"});
        Clipped(c, pane, [&] {
            if (i == 2) Glow(c, x + 40, -130, 70, 70, WARM.Alpha(0.9));  // a candle
            // The passengers are placed at -30, far below the pane's edge at -116, and the pane's
            // clip cuts off what hangs under it.
            if (i == 2 || i == 3 || i == 5)
                Person(c, x + 28, -30, 146, i == 2 ? "#8a5a4a" : "#2a3a50", i % 3);
            Flat(c, Polygon({{x + 44, -188}, {x + 58, -188}, {x + 24, -116}, {x + 10, -116}}),
                 Color(1, 1, 1, 0.1));
        });
        Strokes(c, {pane}, {{2.6, INK}});
    }
    Painted(c, "9  NOT IN SERVICE", 0, -78, 22, "#c8c8a0");
}

static void Billboard(Canvas& c) {
    for (double x : {-130.0, 130.0}) Lattice(c, {x, 0}, {x, -130}, 10, 6, POST);
    Flat(c, Box(-204, -290, 408, 170), "#2a1c34", 3.4);
    const Path face = Box(-194, -280, 388, 150);
    Ramp(c, face, {"#7a3a84", "#4a2260"});
    // The head's coat reaches 2.4 radii down, to -186 + 96 = -90, but the face ends at -130.
    // Without the clip the coat and the rays would spill over the board's frame.
    Clipped(c, face, [&] {
        Sunburst(c, {-116, -190}, 380, 20, GOLD.Alpha(0.16));
        BaronsHead(c, {-116, -186}, 40, BaronsColors::Alive());
    });
    Painted(c, "LIGHT", 62, -266, 38, GOLD);
    Painted(c, "IS A LUXURY", 62, -212, 20, CREAM);
    Painted(c, "ASK FOR OUR PRICES", 62, -166, 11, "#d8a8e0");
    for (double x : {-120.0, 0.0, 120.0}) {
        Glow(c, x, -136, 90, 60, CREAM.Alpha(0.22));
        Flat(c, RoundBox(x - 16, -124, 32, 12, 4), POST, 2);
    }
}

static void Signpost(Canvas& c, const std::string& upper, const std::string& lower) {
    for (double x : {-70.0, 70.0}) Flat(c, Box(x - 5, -150, 10, 150), POST, 2.4);
    Flat(c, RoundBox(-116, -226, 232, 88, 9), "#1f6a58", 3);
    Strokes(c, {RoundBox(-109, -219, 218, 74, 6)}, {{2.4, WHITE}});
    Painted(c, upper, 0, -208, 20, WHITE);
    Painted(c, lower, 0, -174, 15, WHITE);
}

static void Lifebuoy(Canvas& c) {
    Strokes(c, {Oval(0, 0, 20)}, {{17, INK}, {12, "#d8683a"}});
    for (double x : {-20.0, 20.0}) Flat(c, Box(x - 6, -4, 12, 8), WHITE);
    for (double y : {-20.0, 20.0}) Flat(c, Box(-4, y - 6, 8, 12), WHITE);
}

static void Roadworks(Canvas& c) {
    FootShadow(c, 80);
    for (double x : {-60.0, 60.0})
        Strokes(c, {Polyline({{x - 14, 0}, {x, -74}, {x + 14, 0}})}, {{9, INK}, {5, "#8aa0a8"}});
    for (double y : {-72.0, -42.0}) {
        Stripes(c, Box(-80, y, 160, 18), 18, WHITE, SIGNAL);
        Strokes(c, {Box(-80, y, 160, 18)}, {{2.4, INK}});
    }
    Flat(c, Oval(-60, -84, 9), "#b8782a", 2.4);
}

// Blown inside out, and caught in the railing.
static void Umbrella(Canvas& c, double turn) {
    // Turning about the origin, the foot of the shaft, holds the handle in place while the canopy
    // rocks around a lean of 0.9 radians to the left.
    cairo_rotate(c, -0.9 + Swing(turn) * 0.16);
    Strokes(c, {Polyline({{0, 0}, {0, -56}}), Curve({0, 0}, {7, 9}, {13, 0})}, {{6, INK}, {3, WHITE}});
    Flat(c,
         Blob({{0, -44, true},
               {-28, -60},
               {-38, -88, true},
               {-19, -80},
               {0, -92, true},
               {19, -80},
               {38, -88, true},
               {28, -60}}),
         "#d85a8a", 2.4);
}

void AddRoadside(PictureSheet& sheet) {
    sheet.Add("toll_house", {340, 300, 4}, TollHouse);
    sheet.Add("tram", {300, 300, 24}, Tram);
    sheet.Add("billboard", {215, 300, 4}, Billboard);
    sheet.Add("sign_tower", {120, 230, 4}, [](Canvas& c) { Signpost(c, "GANTRY TOWER", "BY INVITATION"); });
    sheet.Add("sign_cattle", {120, 230, 4}, [](Canvas& c) { Signpost(c, "CAUTION", "BEEF CROSSING"); });
    sheet.Add("lifebuoy", {32, 32, 32}, Lifebuoy);
    sheet.Add("roadworks", {90, 100, 16}, Roadworks);
    sheet.AddLoop("umbrella", 14, 6, {110, 110, 30}, Umbrella);
}

// ---- The tower's foot

static void Facade(Canvas& c) {
    // These sizes must match the canvas in AddTowerFoot, whose origin is the lower left corner; x
    // runs from 0 here and not from the middle as in the pictures above.
    const double WIDTH = 800, HEIGHT = 450;
    Dice dice(6);
    Marble(c, Box(0, -HEIGHT, WIDTH, HEIGHT), dice);
    for (double x : {130.0, 590.0}) {
        const Path window = Box(x, -400, 110, 310);
        Ramp(c, window, {"#ffe8a8", "#f0a848", "#a8602a"});
        Grille(c, window, 3);
    }
    Sunburst(c, {415, -150}, 130, 18, GOLD.Alpha(0.5));
    BaronsHead(c, {415, -130}, 44, BaronsColors::Golden());
    for (double x : {50.0, 280.0, 550.0, 760.0}) Column(c, x, HEIGHT);
    NeonSign(c, "GANTRY", 415, -290, 40, AMBER);
    // Last, because the columns' lowest tiers run from -18 to -2 and the plinth covers them from
    // -13 down.
    Plinth(c, 0, WIDTH);
}

// It stands across the road, so one sees it nearly from the edge: a far post, a near one, and bars between.
static void Gate(Canvas& c, bool isBroken) {
    const Point far{70, 0}, near{-70, 280};
    // Gives the point a share t of the way from far to near, raised by up. at(0.5, 110) is (0, 280
    // * 0.5 - 110) = (0, 30). The y part takes near.y as the whole drop, which holds because far.y
    // is 0.
    auto at = [&](double t, double up) {
        return Point{far.x + (near.x - far.x) * t, far.y + near.y * t - up};
    };
    auto post = [&](Point foot) {
        Flat(c, Box(foot.x - 20, foot.y - 250, 40, 250), "#1c1a26", 3);
        Flat(c, Box(foot.x + 6, foot.y - 240, 4, 220), GOLD);
        Flat(c, Box(foot.x - 27, foot.y - 262, 54, 14), GOLD, 2.6);
        Glow(c, foot.x, foot.y - 284, 70, 70, AMBER.Alpha(isBroken ? 0 : 0.6));
        Flat(c, Oval(foot.x, foot.y - 284, 21), isBroken ? Color("#6a6058") : Color("#fff0c0"), 2.6);
    };
    post(far);
    Dice dice(3);
    // Thirteen bars, from 0.08 to 0.92, painted from far to near so that a nearer one overlaps the
    // one behind. The seventh is at 0.5 and the tallest, 200 + 50 = 250; a broken gate has stumps
    // of 12 to 50, bent to the right.
    for (double t = 0.08; t < 0.98; t += 0.07) {
        const double height = isBroken ? dice.Between(12, 50) : 200 + 50 * std::sin(t * PI);
        Point tip = at(t, height);
        if (isBroken) tip.x += dice.Between(20, 60);
        Strokes(c, {Polyline({at(t, 0), tip})}, {{9, INK}, {5, GOLD}});
        if (!isBroken)
            Flat(c, Polygon({{tip.x - 7, tip.y}, {tip.x, tip.y - 22}, {tip.x + 7, tip.y}}), GOLD, 2);
    }
    if (isBroken) return;
    for (double up : {24.0, 170.0})
        Strokes(c, {Polyline({at(0, up), at(1, up)})}, {{12, INK}, {7, Shade(GOLD)}});
    const Point lock = at(0.5, 110);
    Flat(c, Oval(lock.x, lock.y, 30, 42), GOLD, 3);
    Painted(c, "G", lock.x, lock.y - 19, 38, "#5a2a6e");
}

void AddTowerFoot(PictureSheet& sheet) {
    Canvas facade(800, 450, 0, 450);
    Facade(facade);
    sheet.AddWide("tower_foot", facade);
    // Both states share one reach, and so one anchor: swapping the pictures moves nothing.
    sheet.Add("gate", {150, 360, 290}, [](Canvas& c) { Gate(c, /*isBroken=*/false); });
    sheet.Add("gate_broken", {150, 360, 290}, [](Canvas& c) { Gate(c, /*isBroken=*/true); });
    sheet.Add("gate_bar", {46, 12, 12}, [](Canvas& c) {
        Strokes(c, {Polyline({{-38, 0}, {22, 0}})}, {{9, INK}, {5, GOLD}});
        Flat(c, Polygon({{20, -7}, {42, 0}, {20, 7}}), GOLD, 2);
    });
}

}  // namespace gantry_bridge
