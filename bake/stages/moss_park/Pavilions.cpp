// The palm house, where the night flowers shine, and the bandstand.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/moss_park/Plants.h"

namespace moss_park {

// The ground is y 0 and heights are negative. Each joint is outlined on its own, so the outlines
// show as rings on the trunk.
static void Palm(cairo_t* c, double x, double height, double lean, const Color& green) {
    const Point top{x + lean, -height};
    for (const Path& joint : Bough({x, 0}, {x + lean * 0.2, -height / 2}, top, 10, 6))
        Flat(c, joint, "#4c4458", 1.4);
    // Squaring the side makes the outer fronds droop: at 0.35 the tip is about 57 above the top of
    // the trunk, at 1 it hangs 40 below. The outermost come last and lie in front.
    for (double side : {-0.3, 0.35, -0.75, 0.8, -1.0, 1.0})
        Frond(c, top, {top.x + side * 52, top.y - 44 + 30 * side * side},
              {top.x + side * 104, top.y - 70 + 110 * side * side}, 28, green);
}

// The head is drawn facing right and mirrored when side is -1. The stem bows the other way, so
// that it seems to carry the weight.
static void Flytrap(cairo_t* c, double x, double height, double side) {
    DrawPart(c, {.paths = Bough({x, 0}, {x - side * 26, -height * 0.6}, {x, -height}, 7, 5),
                 .color = WILLOW.lit,
                 .depth = 0.5});
    Saved saved(c);
    cairo_translate(c, x, -height);
    cairo_scale(c, side, 1);
    Glow(c, 30, 0, 90, 80, PINK.Alpha(0.4));
    // One drawing serves for both jaws, turned and mirrored about the shared hinge. The teeth come
    // before the lobe, which covers their roots.
    for (double jaw : {-1.0, 1.0}) {
        const Bone hinge({0, 0}, jaw * 24, 1, jaw);
        for (double tooth = 20; tooth < 66; tooth += 12)
            Flat(c, Polygon({hinge.At(tooth - 5, 0), hinge.At(tooth, -11), hinge.At(tooth + 5, 0)}), CREAM,
                 1.2);
        Flat(c, Blob({{-4, 0, true}, {70, 0, true}, {52, 24}, {14, 24}}, hinge), "#e0609c", 2.2);
    }
}

// The shape must stand on y 0, since ribs and gleams run down to there. Back glass, contents,
// tint, gleams and ribs are painted in that order, so the plants appear behind the panes. The
// frame follows outside the clip, which would cut off its outer half.
static void Glasshouse(cairo_t* c, const Path& shape, double middle, const Painting& inside) {
    const Extent area = ExtentOf(shape);
    Ramp(c, shape, {Color("#3c8c88").Alpha(0.8), "#1c505c", "#2c7c74"});
    Clipped(c, shape, [&] {
        inside();
        Flat(c, shape, FOXFIRE.Alpha(0.08));
        // Gleams lean 180 to the left on the way down, so the loop runs on past the right edge to
        // fill the lower corner. The clip trims the rest.
        for (double x = area.left + 90; x < area.right + 200; x += 250)
            Flat(c, Polygon({{x, area.top}, {x + 50, area.top}, {x - 130, 0}, {x - 180, 0}}),
                 MOONLIGHT.Alpha(0.1));
        std::vector<Path> ribs;
        // The same 0.56 as in Vault, where the straight wall ends. Change both together, or the
        // ribs will bend at the wrong height.
        const double eaves = area.top * 0.56;
        // Above the eaves the ribs close in on the middle: one that starts 200 away is drawn to
        // 168 and then to 60, while the middle one stays straight.
        for (double x = area.left; x <= area.right; x += area.Width() / 8) {
            ribs.push_back(Polyline({{x, 0}, {x, eaves}}));
            ribs.push_back(Curve({x, eaves}, {std::lerp(x, middle, 0.16), area.top * 0.8},
                                 {std::lerp(x, middle, 0.7), area.top}));
        }
        for (double share : {0.56, 0.8})
            ribs.push_back(Polyline({{area.left, area.top * share}, {area.right, area.top * share}}));
        Strokes(c, ribs, {{5.6, DARK.Alpha(0.6)}, {3, CHALK.Dim(0.85)}});
    });
    Strokes(c, {shape}, {{11, DARK}, {6.4, CHALK}});
}

// Height is given as a positive number and built upwards. The feet and eaves are corners and the
// roof between is round: a height of 390 puts the eaves at 218.
static Path Vault(double x, double half, double height) {
    return Blob({{x - half, 0, true},
                 {x - half, -height * 0.56, true},
                 {x - half * 0.72, -height * 0.88},
                 {x, -height},
                 {x + half * 0.72, -height * 0.88},
                 {x + half, -height * 0.56, true},
                 {x + half, 0, true}});
}

static void PalmHouse(Canvas& c) {
    Dice dice(13);
    // The wings span 180 to 580 on either side and the hall reaches 216, so the hall must come
    // second to cover their inner ends. Multiplying by side mirrors the planting.
    for (double side : {-1.0, 1.0})
        Glasshouse(c, Vault(side * 380, 200, 270), side * 380, [&] {
            Palm(c, side * 290, 180, side * 20, OAK.lit);
            for (double x : {230.0, 370.0, 540.0}) Fern(c, side * x, -40, 84, WILLOW.body);
            // Turned by -side, both flytraps look towards the hall.
            Flytrap(c, side * 490, side < 0 ? 150 : 126, -side);
            for (double x : {330.0, 404.0})
                Toadstool(c, side * x, -44, x / 8, side < 0 ? FOXFIRE : AMBER, side * 0.1);
        });
    Glasshouse(c, Vault(0, 216, 390), 0, [&] {
        Glow(c, 0, -120, 260, 240, FOXFIRE.Alpha(0.3));
        Palm(c, -120, 270, 30, WILLOW.body);
        Palm(c, 130, 240, -16, OAK.lit);
        for (double x : {-150.0, 150.0}) {
            Fern(c, x, -40, 100, OAK.lit);
            Blossoms(c, x, -96, 50, 30, "#ffe89c", dice);
        }
    });
    // The wall comes after the glass and hides the feet of ferns and toadstools, which stand at
    // -40 and -44, below its top at -46. The door follows, since it has to cut through the wall.
    Brickwork(c, Box(-586, -46, 1172, 46), "#6c5c68");
    Flat(c, Box(-590, -52, 1180, 9), STONE, 2.2);
    const Path door = Vault(0, 58, 196);
    Ramp(c, door, {"#2c8c84", "#7cd8b0"});
    Clipped(c, door, [&] { Fern(c, 0, 0, 120, OAK.body); });
    Strokes(c, {door, Polyline({{0, 0}, {0, -196}}), Polyline({{-58, -110}, {58, -110}})},
            {{10, DARK}, {6, CHALK}});
    Notice(c, {"PALM HOUSE"}, 0, -250, 19, CHALK, NOTICE_GREEN);
    Notice(c, {"DO NOT FEED", "THE PLANTS"}, 292, -112, 10, CHALK, NOTICE_GREEN);
    // Moss lies on the ledge, whose top is at -52.
    for (double x : {-470.0, -150.0, 440.0}) MossCap(c, x, -51, 54, dice);
    // Strands by the hall start at 240 up. The one at 570 hangs on the lower wing and starts at
    // 170, so that even the longest, at 150, ends above the ground.
    for (double x : {-226.0, -208.0, 206.0, 224.0, 570.0})
        Strand(c, {x, x > 500 ? -170.0 : -240.0}, dice.Between(80, 150), {"#3c3070", "#7c68c8", "#c0a8ff"},
               dice);
}

// What the band has left behind.
static void Instruments(cairo_t* c) {
    const Color brass = "#d0b060";
    DrawParts(c,
              {{.paths = {Oval(-150, -108, 40)},
                .color = "#a84858",
                .details = {{Oval(-150, -108, 32), CHALK}, {Star(-150, -108, 18, 5, UPRIGHT), "#a84858"}}}});
    // Stroking one path twice, wide and dark and then narrower in brass, makes a tube with an
    // outline of 2.5 on each side. The bell drawn next stands on its right side.
    Strokes(c, {RoundBox(-74, -122, 40, 48, 18)}, {{15, INK}, {10, brass}});
    DrawParts(
        c,
        {{.paths = {Polygon({{-42, -104}, {-48, -146}, {-64, -166}, {-4, -166}, {-22, -146}, {-28, -104}})},
          .color = brass}});
    Flat(c, Oval(-34, -166, 31, 7), "#5c4430", 2.2);
    for (double x : {130.0, 186.0}) {
        Strokes(c, {Polyline({{x, -150}, {x, -84}, {x - 14, -68}}), Polyline({{x, -84}, {x + 14, -68}})},
                {{3.4, IRON}});
        Flat(c, Polygon({{x - 18, -172}, {x + 22, -172}, {x + 18, -144}, {x - 22, -144}}), CHALK, 2);
        for (double y : {-165.0, -158.0, -151.0}) Flat(c, Box(x - 14, y, 28, 1.4), IRON);
    }
}

// Painted from back to front: far posts and railing, instruments, near posts, bunting, roof and
// base. The far woodwork is mixed with DARK so that it falls back.
static void Bandstand(Canvas& c) {
    Dice dice(15);
    const Color copper = "#4c9c88";
    for (double x : {-170.0, -56.0, 56.0, 170.0}) Flat(c, Box(x - 5, -290, 10, 230), Mix(CHALK, DARK, 0.6));
    for (double x = -240; x < 240; x += 15) Flat(c, Box(x, -118, 3.4, 52), Mix(CHALK, DARK, 0.55));
    Flat(c, Box(-244, -122, 488, 6), Mix(CHALK, DARK, 0.5));
    Instruments(c);
    for (double x : {-250.0, -98.0, 98.0, 250.0}) {
        for (double side : {-1.0, 1.0})
            if (std::abs(x + side) < 250)
                Strokes(c,
                        {Curve({x, -236}, {x + side * 18, -272}, {x + side * 60, -288}),
                         Oval(x + side * 15, -277, 7)},
                        {{6.4, DARK}, {3.4, CHALK}});
        DrawPart(c, {.paths = {Box(x - 7, -292, 14, 226), Box(x - 12, -92, 24, 26), Box(x - 11, -240, 22, 8)},
                     .color = CHALK,
                     .depth = 0.7});
    }
    // Only the outer bays have bunting, hung between the same x as the posts. The middle stays
    // open.
    Bunting(c, {-250, -270}, {-98, -270}, 26, {"#c05868", CHALK, "#d0b060"});
    Bunting(c, {98, -270}, {250, -270}, 26, {"#c05868", CHALK, "#d0b060"});
    std::vector<Detail> seams;
    // Darker wedges, 50 wide in every 100 at the eaves, run together towards the peak because x
    // shrinks to a tenth there.
    for (double x = -250; x < 300; x += 100)
        seams.push_back({Polygon({{x * 0.1, -420}, {x, -300}, {x + 50, -300}}), copper.Dim(0.8), 1.2});
    DrawParts(c, {{.paths = {Blob({{-304, -310, true},
                                   {-150, -350},
                                   {-24, -412, true},
                                   {24, -412, true},
                                   {150, -350},
                                   {304, -310, true}})},
                   .color = copper,
                   .details = seams,
                   .depth = 1.6},
                  {.paths = {RoundBox(-296, -314, 592, 24, 5)}, .color = CHALK.Dim(0.9), .depth = 0.5}});
    for (double x = -276; x < 290; x += 24) Flat(c, Oval(x, -302, 4), copper.Dim(0.6));
    MossCap(c, -190, -316, 70, dice);
    // The base covers the lower ends of posts, railing and music stands, which stop between -68
    // and -60, below the slab's top at -70.
    Brickwork(c, Box(-272, -60, 544, 60), "#6c5c68");
    Flat(c, Box(-282, -70, 564, 12), STONE, 2.4);
    // Each step is 15 lower, 20 wider and a little darker than the last. The fourth ends at y 0.
    for (int step = 0; step < 4; ++step)
        Flat(c, Box(-80 - step * 10, -60 + step * 15, 160 + step * 20, 15), STONE.Dim(0.95 - step * 0.07), 2);
    Notice(c, {"NO CYCLING"}, -192, -50, 12, CHALK, NOTICE_GREEN);
}

// Brisk's.
static void Bicycle(Canvas& c) {
    FootShadow(c, 92);
    for (double x : {-54.0, 54.0}) {
        // With an inner radius of only 0.04 the star shrinks to nine thin points, which pass for
        // spokes.
        Strokes(c, {Star(x, -36, 32, 9, 0, 0.04)}, {{0.9, CHALK.Alpha(0.7)}});
        Strokes(c, {Oval(x, -36, 34)}, {{7, INK}, {2, CHALK}});
    }
    // The frame ends on the axles at -54 and 54, so a wheel cannot be moved without it.
    Strokes(
        c,
        {Polyline({{-54, -36}, {-36, -96}}),
         Polyline({{-39, -84}, {24, -84}, {54, -36}, {8, -34}, {-39, -80}}), Polyline({{8, -34}, {28, -98}})},
        {{9, INK}, {5, "#e0623a"}});
    Strokes(c,
            {Polyline({{-36, -96}, {-54, -100}}), Curve({-54, -100}, {-64, -90}, {-52, -82}),
             Polyline({{14, -101}, {40, -102}})},
            {{7, INK}, {3.4, CHALK}});
    Flat(c, Oval(8, -34, 9), STONE, 2);
}

// The first two figures must hold the whole drawing: the palm house reaches 590 to the side and
// 390 up, within 600 and 404.
void AddPavilions(PictureSheet& sheet) {
    sheet.Add("palm_house", {600, 404, 2}, PalmHouse);
    sheet.Add("bandstand", {314, 420, 2}, Bandstand);
    sheet.Add("bicycle", {100, 112, 16}, Bicycle);
}

}  // namespace moss_park
