// Hedges, what the gardener has cut them into, and the fountain among them.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/moss_park/Plants.h"

namespace moss_park {

// Stem, then leaves, then pot: the leaves hide the top of the stem and the pot hides its foot. The
// lambda refers to the shape and the eye instead of copying them, so it is valid only until
// Topiary returns.
static void Topiary(PictureSheet& sheet, const std::string& name, const std::vector<Path>& shape, Point eye) {
    sheet.Add(name, {130, 290, 10}, [&](Canvas& c) {
        Dice dice(4);
        FootShadow(c, 60);
        Flat(c, Box(-6, -80, 12, 50), BARK, 2);
        Shorn(c, shape, {"#2c6848", "#5c9c54", "#a8d878"}, dice);
        Flat(c, Oval(eye.x, eye.y, 5), CHALK, 1.8);
        DrawParts(c, {{.paths = {Polygon({{-40, -40}, {40, -40}, {30, 0}, {-30, 0}})}, .color = "#946860"},
                      {.paths = {RoundBox(-46, -50, 92, 14, 4)}, .color = "#a87c6c", .depth = 0.5}});
    });
}

// Coordinates are measured from the foot of the pot, with y upwards negative. The stem ends at
// -80, so a shape has to reach down that far at x = 0: the notch in the fish's tail, at -78, just
// does.
static void AddTopiaries(PictureSheet& sheet) {
    Topiary(sheet, "yew_hare",
            {Oval(-8, -112, 52, 50), Oval(30, -178, 34, 29), Oval(-62, -88, 17),
             Capsule({20, -74}, {52, -72}, 13, 11), Leaf({22, -192}, -1.85, 86, 28),
             Leaf({34, -192}, -1.35, 82, 26)},
            {42, -184});
    Topiary(sheet, "yew_duck",
            {Blob({{-92, -158, true}, {-30, -136}, {40, -140}, {64, -104}, {30, -66}, {-44, -70}}),
             Capsule({34, -130}, {38, -184}, 20, 18), Oval(40, -196, 31, 28),
             Capsule({62, -190}, {96, -186}, 11, 7)},
            {48, -204});
    Topiary(sheet, "yew_fish",
            {Blob({{0, -104, true},
                   {-42, -180},
                   {-30, -244},
                   {-16, -266, true},
                   {0, -244, true},
                   {16, -266, true},
                   {32, -240},
                   {42, -180}}),
             Polygon({{0, -124}, {48, -62}, {0, -78}, {-48, -62}}),
             Polygon({{-34, -214}, {-70, -160}, {-26, -150}}), Polygon({{36, -190}, {66, -150}, {28, -156}})},
            {-12, -222});
}

// A stone frog with a crown, who spits.
static void Fountain(Canvas& c) {
    // Rolled by the two moss caps at the end; the stone and the frog are the same for any seed.
    Dice dice(6);
    const Color frog = "#8cb0a0";
    FootShadow(c, 200);
    // The whole rim and the water come first, then the pedestal and the frog that stand in it. The
    // near wall of the basin follows them, so it lies in front.
    Flat(c, Oval(0, -56, 186, 17), STONE, 2.6);
    Ramp(c, Oval(0, -55, 172, 11), {"#1c4c58", "#5cac9c"});
    DrawParts(
        c, {{.paths = {Polygon({{-20, -120}, {20, -120}, {32, -54}, {-32, -54}})}, .color = STONE},
            {.paths = {Blob({{-84, -140, true}, {84, -140, true}, {50, -114}, {-50, -114}})}, .color = STONE},
            {.paths = {Oval(-44, -160, 24, 20), Oval(44, -160, 24, 20)}, .color = frog},
            {.paths = {Oval(0, -178, 42, 40)},
             .color = frog,
             .details = {{Oval(0, -166, 24, 26), CHALK}},
             .depth = 1.6},
            {.paths = {Oval(0, -220, 46, 27), Oval(-26, -244, 15), Oval(26, -244, 15)},
             .color = frog,
             .depth = 1.4},
            {.paths = {Polygon(
                 {{-14, -246}, {-19, -276}, {-8, -264}, {0, -280}, {8, -264}, {19, -276}, {14, -246}})},
             .color = "#d0bc70",
             .depth = 0.5}});
    // Eyes and forelegs are mirrored by side. They come after the body parts, which would cover
    // them otherwise.
    for (double side : {-1.0, 1.0}) {
        Flat(c, Oval(side * 26, -245, 8), CHALK, 1.6);
        Flat(c, Box(side * 26 - 5, -247, 10, 4), DARK);
        Flat(c, Capsule({side * 26, -186}, {side * 20, -146}, 7, 8), frog, 1.8);
    }
    Strokes(c, {Curve({-36, -220}, {0, -210}, {36, -220})}, {{3, DARK}});
    const Path basin =
        Blob({{-186, -56, true}, {0, -42}, {186, -56, true}, {178, -6, true}, {0, 6}, {-178, -6, true}});
    std::vector<Detail> flutes;
    // Nine flutes from -160 to 160. The square lifts the outer ones along the curved wall: the
    // middle one starts at -32, the last at about -41.8.
    for (double x = -160; x < 170; x += 40)
        flutes.push_back({RoundBox(x - 11, -32 - x * x / 2600, 22, 26, 9), STONE.Dim(0.75), 1.2});
    DrawParts(c, {{.paths = {basin}, .color = STONE, .details = flutes}});
    // Moss goes on last, over the rim of the basin and the edge of the bowl.
    MossCap(c, -110, -48, 46, dice);
    MossCap(c, 44, -139, 30, dice);
}

static void Jets(Canvas& c, double turn) {
    for (double side : {-1.0, 1.0}) {
        for (int i = 0; i < 16; ++i) {
            // Sixteen drops share one path. As the turn goes from 0 to 1, each moves to where the
            // next one began, so the loop closes without a jump.
            const double t = (i + turn) / 16;
            // The path starts at 34 aside and 160 up, peaks near 175 up at t = 0.23 and comes down
            // to 2 above the water at 142 aside, which is where the ring spreads.
            Flat(c, Oval(side * (34 + t * 108), -160 - t * 130 + t * t * 288, 4.4 - t * 1.4, 4 + t * 3),
                 Color("#c8fff0").Alpha(0.8));
        }
        // Grows from 8 to 24 wide while it fades to nothing, so its restart does not show as a
        // sudden end.
        Strokes(c, {Oval(side * 142, 0, 8 + turn * 16, 2 + turn * 3)}, {{2, CHALK.Alpha(1 - turn)}});
    }
}

static void RoseArch(Canvas& c) {
    Dice dice(8);
    // Eleven steps. The first five climb the posts, from -14 to about -152; from 1.57 on they
    // follow an arc that starts at the top of each post, at -176, and meets its twin in the middle
    // at -252.
    for (double a = 0; a < 3.2; a += 0.314)
        for (double side : {-1.0, 1.0}) {
            const Point at = a < 1.5
                                 ? Point{side * 84, -14 - a * 110}
                                 : Point{side * 84 * std::cos(a - PI / 2), -176 - 76 * std::sin(a - PI / 2)};
            // Leaves before blossoms at each place. A later clump may cover some blossoms of the
            // one before.
            Clump(c, at.x, at.y, 30, YEW, dice);
            Blossoms(c, at.x, at.y, 22, 16, "#f08cb4", dice);
        }
}

static void Bench(Canvas& c) {
    FootShadow(c, 100);
    // The feet stand 8 percent further out than the posts, at 90.7 instead of 84.
    for (double x : {-84.0, 84.0})
        Strokes(c, {Polyline({{x, -96}, {x, -40}, {x * 1.08, 0}}), Oval(x * 1.08, -56, 9)}, {{7, IRON}});
    for (double y : {-96.0, -78.0, -60.0})
        DrawPart(c, {.paths = {RoundBox(-90, y, 180, 12, 4)}, .color = "#a08468", .depth = 0.5});
    // The seat is painted last: it lies in front of the back and hides the bend of the legs at
    // -40.
    DrawPart(c, {.paths = {RoundBox(-98, -42, 196, 13, 4)}, .color = "#b49878", .depth = 0.6});
}

// A lamp without its bulb: the baron's men have been here.
static void DeadLamp(Canvas& c) {
    Dice dice(1);
    DrawPart(c, {.paths = {Box(-5, -230, 10, 230), Polygon({{-9, -60}, {9, -60}, {16, 0}, {-16, 0}})},
                 .color = "#34505c",
                 .depth = 0.6});
    // Only an outline, so the lamp is see-through. The roof comes next and covers its upper edge.
    Strokes(c, {Polygon({{-14, -230}, {-24, -280}, {24, -280}, {14, -230}})}, {{4, IRON}});
    Flat(c, Polygon({{-32, -280}, {0, -302}, {32, -280}}), "#34505c", 2.4);
    Flat(c, Blob({{-20, -244, true}, {20, -244, true}, {0, -228}}), "#a08050", 1.8);
    for (double x : {-6.0, 6.0}) Flat(c, Oval(x, -248, 5, 7), "#b8e8f0", 1.4);
    // Hangs from the post and is painted over it; it is the one part here that rolls the Dice.
    Strand(c, {2, -150}, 130, OAK, dice);
}

// Adds each picture under its own name. The random ones set up a Dice inside their own drawing, so
// a picture does not depend on those added before it.
void AddGarden(PictureSheet& sheet) {
    AddTopiaries(sheet);
    sheet.Add("hedge", {250, 150, 0}, [](Canvas& c) {
        Dice dice(2);
        // The box runs on to 22 below the ground line, which keeps its rounded lower corners, 20
        // in radius, out of the visible hedge.
        Shorn(c, {RoundBox(-240, -108, 480, 130, 20)}, YEW, dice);
    });
    sheet.Add("fountain", {206, 290, 34}, Fountain);
    sheet.AddLoop("jets", 14, 4, {174, 186, 10}, Jets);
    sheet.Add("rose_arch", {130, 296, 0}, RoseArch);
    sheet.Add("bench", {110, 104, 18}, Bench);
    sheet.Add("dead_lamp", {40, 308, 4}, DeadLamp);
    // The seed is the same for both, so roses and asters are one bush in two colours.
    for (auto [name, petal] : {std::pair("roses", Color("#f08cb4")), {"asters", "#a898f8"}})
        sheet.Add(name, {130, 100, 2}, [petal](Canvas& c) {
            Dice dice(7);
            Shrub(c, 0, 0, 104, 66, YEW, dice);
            Blossoms(c, 0, -34, 80, 24, petal, dice);
        });
    sheet.Add("keep_off", {80, 96, 4}, [](Canvas& c) {
        Flat(c, Box(-4, -40, 8, 40), TIMBER, 2);
        // Turned after the post is painted, so the post stays straight and only the board leans.
        // It turns around the foot of the post, which also moves the board about 5 to the left.
        cairo_rotate(c, -0.06);
        Notice(c, {"NO FIGHTING", "ON THE GRASS"}, 0, -84, 11, CHALK, NOTICE_GREEN);
    });
    // The same tree builder as for the far trees, but taller, with other seeds and without the
    // mist over it.
    sheet.Add("oak", {320, 440, 6}, [](Canvas& c) {
        Dice dice(14);
        OldTree(c, 0, 0, 500, OAK, dice);
    });
    sheet.Add("beech", {280, 440, 6}, [](Canvas& c) {
        Dice dice(19);
        OldTree(c, 0, 0, 430, BEECH, dice);
    });
}

}  // namespace moss_park
