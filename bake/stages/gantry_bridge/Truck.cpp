// The baron's cattle truck, looking right. Its anchor is on the road below its nose. Cab and trailer are
// drawn apart, for only the cab moves in itself.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/gantry_bridge/GantryBridge.h"
#include "bake/stages/gantry_tower/Deco.h"
#include "bake/stages/kit/House.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"

namespace gantry_bridge {

static const Color PLUM = "#7a3494", CHROME = "#d4dce8", TYRE = "#2a2838", HORN = "#fff0d2";

// How one frame of the cab stands. The defaults are a lit cab at rest with its hood shut, so a
// caller names just what differs.
struct CabPose {
    // bounce is in units downward; wheel is in BigTyre's turns, of which one moves the bolts by a
    // quarter circle.
    double bounce = 0, wheel = 0;
    double hood = 0;  // how far it stands open
    bool isLit = true;
};

// Stands on y = 0 at x. One whole turn moves the four bolts by a quarter circle and the tread by
// an eighth, which is three of its 24 points. Both then look as they did at 0, so a loop over turn
// closes without a jump.
static void BigTyre(cairo_t* c, double x, double turn) {
    const double RADIUS = 62;
    Flat(c, Star(x, -RADIUS, RADIUS + 2, 24, turn * TURN / 8, 0.95), TYRE, OUTER);
    Flat(c, Oval(x, -RADIUS, 36), CHROME, 2.6);
    Flat(c, Oval(x, -RADIUS, 27), "#8a94b0", 1.6);
    for (int i = 0; i < 4; ++i) {
        const double angle = (turn + i) * TURN / 4;
        Flat(c, Oval(x + 20 * std::cos(angle), -RADIUS + 20 * std::sin(angle), 5), TYRE);
    }
    Flat(c, Oval(x, -RADIUS, 11), GOLD, 2);
}

// A plough as wide as the road, from the far kerb over its point to the near one.
static void Cowcatcher(cairo_t* c) {
    const Point far{-6, -150}, point{46, -28}, near{-78, 56}, farTop{-40, -190}, top{-34, -128},
        nearTop{-104, -70};
    // Fills one side of the plough with seven slats, from the outer edge to the ridge between top
    // and point that both sides share. Slat 0 goes from 0 to 1/7 of the way and is yellow; odd
    // ones are dark. The outline follows, to cover the slats' ends at the rim.
    auto wing = [&](Point upper, Point lower, double dim) {
        const int SLATS = 7;
        for (int i = 0; i < SLATS; ++i) {
            const double from = double(i) / SLATS, to = double(i + 1) / SLATS;
            Flat(c,
                 Polygon({Between(upper, top, from), Between(upper, top, to), Between(lower, point, to),
                          Between(lower, point, from)}),
                 (i % 2 ? Color("#2a2838") : Color("#ffc83a")).Dim(dim));
        }
        Strokes(c, {Polygon({upper, top, point, lower})}, {{OUTER * 1.4, INK}});
        Strokes(c, {Polyline({lower, point})}, {{15, INK}, {9, CHROME.Dim(dim)}});
    };
    // The far side is dimmed and painted first, so the near one may overlap it; the ridge bar then
    // hides the edge where they meet.
    wing(farTop, far, 0.72);
    wing(nearTop, near, 1);
    Strokes(c, {Polyline({nearTop, top, point})}, {{14, INK}, {8, CHROME}});
    for (double t : {0.05, 0.35, 0.65, 0.98}) {
        const Point at = Between(near, point, t);
        Flat(c, Polygon({{at.x, at.y - 9}, {at.x + 30, at.y + 3}, {at.x - 2, at.y + 8}}), CHROME, 2.6);
    }
}

// Placed in the cab's own measures; Cab calls it under the window's clip, which cuts off the body
// below the sill.
static void Driver(cairo_t* c, bool isAwake) {
    DrawParts(
        c, {{.paths = {Oval(-270, -222, 46, 34)}, .color = "#3a6a8a"},
            {.paths = {Oval(-262, -268, 27, 29), Oval(-236, -264, 10, 8)}, .color = "#e8a888"},
            {.paths = {Blob(
                 {{-292, -278, true}, {-282, -304}, {-248, -304}, {-238, -286, true}, {-214, -280, true}})},
             .color = "#d8384e"}});
    Flat(c, RoundBox(-262, -277, 28, 10, 4), INK);
    // The mouth's ends are at -250 and -252. A middle at -246 hangs below them and smiles, one at
    // -255 stands above and frowns.
    Strokes(c, {Curve({-262, -250}, {-252, isAwake ? -246.0 : -255.0}, {-242, -252})}, {{2.6, INK}});
    Strokes(c, {Polyline({{-222, -250}, {-208, -214}})}, {{7, INK}});
}

static void Hood(cairo_t* c, const CabPose& pose) {
    Flat(c, Box(-186, -214, 136, 60), "#3a3450", 2.6);  // the engine
    // Any opening of the hood turns the pipes from chrome to orange.
    for (double x : {-168.0, -136.0, -104.0})
        Flat(c, RoundBox(x, -232, 22, 40, 5), pose.hood > 0 ? Color("#ff7a3a") : CHROME, 2.4);
    Saved saved(c);
    // The hinge is at (-196, -226), by the windscreen, and what follows is measured from it, so
    // the horns and the ornament rise with the lid. The negative angle lifts the nose: at 0.5 a
    // point 150 out goes up by about 72.
    cairo_translate(c, -196, -226);
    cairo_rotate(c, -pose.hood);
    DrawParts(c, {{.paths = {Blob({{0, -12, true}, {110, -8}, {146, 6}, {150, 34, true}, {0, 34, true}})},
                   .color = PLUM,
                   .depth = 1.6}});
    for (double side : {-1.0, 1.0})
        DrawParts(c, {{.paths = {Blob({{112, -4, true},
                                       {112 + side * 44, -10},
                                       {112 + side * 74, -54, true},
                                       {112 + side * 38, -28},
                                       {112, -22, true}})},
                       .color = HORN}});
    Flat(c, RoundBox(100, -28, 24, 28, 6), GOLD, 2.6);
}

static void Cab(Canvas& c, const CabPose& pose) {
    // Light is painted first, so the truck's solid parts cover it.
    if (pose.isLit) {
        Headlight(c, {-40, -184}, 34, {250, -230}, 250, 0.28);
        Glow(c, -20, -170, 170, 100, CREAM.Alpha(0.7));
        MakeLight(c);
    }
    Flat(c, Polygon({{-420, -30}, {20, -60}, {40, -10}, {-70, 66}, {-130, 22}, {-420, 22}}), INK.Alpha(0.45));
    {
        // Within this scope the body, driver and hood move down by bounce. The wheel, mudguard and
        // plough come after it and keep to the road.
        Saved saved(c);
        cairo_translate(c, 0, pose.bounce);
        Flat(c, Box(-420, -96, 380, 44), "#26223a", OUTER);
        DrawParts(c, {{.paths = {Blob({{-366, -84, true},
                                       {-366, -320},
                                       {-340, -344, true},
                                       {-226, -344, true},
                                       {-192, -226, true},
                                       {-190, -196, true},
                                       {-46, -196, true},
                                       {-46, -84, true}})},
                       .color = PLUM,
                       .depth = 2.4}});
        const Path window = Polygon({{-322, -322}, {-238, -322}, {-208, -226}, {-322, -226}});
        Ramp(c, window, {"#ffd890", "#c8683a"});
        Clipped(c, window, [&] { Driver(c, pose.isLit); });
        Strokes(c, {window}, {{8, INK}, {4, CHROME}});
        Strokes(c, {Polyline({{-332, -214}, {-332, -104}, {-226, -104}})}, {{2.4, INK}});
        Flat(c, Box(-364, -204, 316, 9), GOLD, 1.8);
        Flat(c, Oval(-280, -152, 30), GOLD, 2.6);
        Painted(c, "G", -280, -169, 34, "#5a2a6e");
        Flat(c, Polygon({{-346, -352}, {-200, -352}, {-188, -330}, {-346, -338}}), CHROME, 2.8);
        for (double x : {-320.0, -284.0, -248.0})
            Flat(c, RoundBox(x, -366, 20, 14, 6), pose.isLit ? AMBER : Color("#7a5a3a"), 2.4);
        Hood(c, pose);
        Flat(c, RoundBox(-62, -222, 28, 140, 8), CHROME, OUTER);
        for (double y = -208; y < -96; y += 13) Flat(c, Box(-56, y, 20, 5), "#5a5c7c");
        Flat(c, Oval(-48, -172, 19, 22), pose.isLit ? Color("#fffbe0") : Color("#8a8478"), 3);
        PipeRun(c, {{-384, -110}, {-384, -390}, {-400, -410}}, 22, CHROME);
        Flat(c, RoundBox(-350, -92, 110, 46, 20), CHROME, OUTER);  // the tank
        for (double x : {-326.0, -272.0}) Flat(c, Box(x, -91, 8, 44), TYRE);
    }
    BigTyre(c, -150, pose.wheel);
    // Just the middle of the mudguard follows the bounce; its ends stay put.
    Strokes(c, {Curve({-226, -66}, {-170, -138 + pose.bounce}, {-84, -112})}, {{25, INK}, {18, "#5a2a6e"}});
    Cowcatcher(c);
}

static void Trailer(Canvas& c) {
    // The front end is x = 0, so -LEFT serves as the length.
    const double LEFT = -1000;
    Flat(c, Box(LEFT, -30, -LEFT, 52), INK.Alpha(0.45));
    for (double x : {-90.0, -226.0, -760.0, -896.0}) BigTyre(c, x, x);
    Ramp(c, Box(LEFT, -380, -LEFT, 270), {"#1a1220", "#4a2c2a"});
    for (double y : {-380.0, -346.0}) Flat(c, Box(LEFT, y, -LEFT, 22), "#9a6a44", 2.6);
    Flat(c, Box(LEFT, -226, -LEFT, 110), "#9a6a44", 2.6);
    Planks(c, LEFT, -226, -LEFT, 110, "#9a6a44", 28);
    for (double x = LEFT; x <= 0; x += 200) {
        Flat(c, Box(x - 12, -386, 22, 280), "#5a5c7c", 3);
        Rivets(c, {x - 1, -370}, {x - 1, -130}, 24, CHROME);
    }
    Flat(c, RoundBox(LEFT - 14, -402, -LEFT + 26, 26, 9), PLUM, OUTER);
    Flat(c, RoundBox(-480, -214, 440, 76, 10), PLUM, 3);
    Painted(c, "GANTRY BEEF", -260, -198, 42, GOLD, 0.12);
    // The skirt spans -122 to -26, so little more than the lowest 26 units of each tyre show.
    const Path skirt = Box(LEFT - 12, -122, -LEFT + 22, 96);  // it hides that these wheels don't turn
    Ramp(c, skirt, {"#6a6c8c", "#3a3a58"});
    Stripes(c, Box(LEFT - 12, -50, -LEFT + 22, 24), 24, "#ffc83a", TYRE);
    Strokes(c, {skirt}, {{OUTER, INK}});
    Rivets(c, {LEFT, -108}, {0, -108}, 26, CHROME);
}

// It looks out between the planks and chews.
static void Cow(Canvas& c, double turn, const Color& hide, const Color& patch) {
    // Two sideways chews of 4 units in one loop: turn 0.125 gives 4, and both 0 and 1 give 0, so
    // the loop closes.
    const double chew = std::sin(turn * TURN * 2) * 4;
    cairo_rotate(c, Swing(turn) * 0.07);
    // Back to front: horns and ears lie behind the head, and the muzzle covers the top of the jaw,
    // whose chewing shows below it.
    DrawParts(c, {{.paths = {Blob({{-16, -78}, {-40, -84}, {-44, -108, true}, {-30, -92}, {-10, -90}}),
                             Blob({{10, -90}, {30, -92}, {44, -108, true}, {40, -84}, {16, -78}})},
                   .color = HORN},
                  {.paths = {Oval(-46, -66, 21, 10), Oval(46, -66, 21, 10)}, .color = patch},
                  {.paths = {Blob({{-30, -78}, {0, -92}, {30, -78}, {33, -24}, {-33, -24}})},
                   .color = hide,
                   .details = {{Oval(22, -68, 22, 24), patch, 0}},
                   .depth = 1.4},
                  {.paths = {Oval(chew, 2, 23, 12)}, .color = "#e890a0"},
                  {.paths = {Oval(0, -17, 39, 23)}, .color = "#ffb0b8", .depth = 1.3}});
    for (double x : {-14.0, 14.0}) {
        Flat(c, Oval(x, -18, 5, 7), "#a8486a");
        Flat(c, Oval(x, -57, 10, 11), "#ffffff", 2);
        Flat(c, Oval(x + 3, -54, 4), INK);
        // The patch lies around the eye at the right, so that lid takes the patch's colour.
        Flat(c, Blob({{x - 11, -58, true}, {x, -69}, {x + 11, -58, true}}), x > 0 ? patch : hide, 2);
    }
}

void AddTruck(PictureSheet& sheet) {
    // One reach for the three cab loops keeps their anchors alike, so changing from one to another
    // doesn't shift the truck.
    const PictureSheet::Reach cab{430, 440, 76};
    sheet.AddLoop("truck_idle", 14, 2, cab, [](Canvas& c, double turn) { Cab(c, {.bounce = turn * 4}); });
    sheet.AddLoop("truck_moving", 16, 3, cab,
                  [](Canvas& c, double turn) { Cab(c, {.bounce = Swing(turn) * 3, .wheel = turn}); });
    // Broken down: the cab sinks by 8, the hood stands 0.5 open and a little more as turn grows,
    // and isLit = false puts out the lamps and the driver's smile.
    sheet.AddLoop("truck_broken", 7, 2, cab, [](Canvas& c, double turn) {
        Cab(c, {.bounce = 8, .hood = 0.5 + turn * 0.16, .isLit = false});
    });
    sheet.Add("trailer", {1024, 410, 26}, Trailer);
    sheet.AddLoop("cow_white", 6, 8, {80, 120, 26},
                  [](Canvas& c, double turn) { Cow(c, turn, "#f4f0e8", "#4a4460"); });
    sheet.AddLoop("cow_brown", 5, 8, {80, 120, 26},
                  [](Canvas& c, double turn) { Cow(c, turn, "#c8844a", "#f4e0c0"); });
    sheet.Add("puff", {34, 34, 34}, [](Canvas& c) {
        // Three discs of 20 make a cloud that reaches 30 to either side of the middle, within the
        // 34 given.
        for (Point at : {Point{-10, 5}, {10, 6}, {0, -9}}) Flat(c, Oval(at.x, at.y, 20), "#ffffff");
    });
    sheet.Add("ember", {10, 10, 10}, [](Canvas& c) { Flat(c, Star(0, 0, 9, 4, 0, 0.35), "#ffffff"); });
}

}  // namespace gantry_bridge
