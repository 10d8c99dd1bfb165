// The old wood, where the moon hardly gets in, and what one can break in the park.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Breakable.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/moss_park/Plants.h"

namespace moss_park {

// Paints the forest backdrop, its great trees, the small growth and two things that break, and
// AddWood puts them on the sheet. Most are plain pictures, drawn from back to front. Stump and
// Cabinet differ: they take a damage number and redraw themselves whole for it, adding cracks and
// losing ornaments as it rises. Both start their Dice from a fixed number in a call, so the states
// of one object begin from the same draws.
static const Color LILAC = "#c888ff";

static void Depths(Canvas& c) {
    Dice dice(17);
    Ramp(c, Box(-700, -440, 1400, 440), {"#0c1a2c", "#16384c", "#2c6c70"});
    // Thin pale trunks go first, then thick dark ones over them. The step grows with the
    // thickness, 36 to 81 for a half of 9 and 64 to 144 for 16, so the nearer row is sparser.
    for (auto [tone, half] : {std::pair(Color("#1c4858"), 9.0), {"#143244", 16.0}})
        for (double x = -680; x < 690; x += half * dice.Between(4, 9)) {
            const double lean = dice.Between(-30, 30), fork = dice.Between(-300, -170),
                         aside = dice.Between(-90, 90);
            for (const auto& wood : {Bough({x, 10}, {x + lean, -200}, {x, -440}, half * 1.3, half * 0.7),
                                     Bough({x + lean, fork}, {x + lean + aside * 0.7, fork - 70},
                                           {x + lean + aside, -440}, half * 0.6, half * 0.3)})
                for (const Path& joint : wood) Flat(c, joint, tone);
        }
    // Shrubs 160 wide at steps of 110 overlap, so they form a closed hedge over the feet of the
    // trunks.
    for (double x = -650; x < 680; x += 110)
        Shrub(c, x, 0, 80, dice.Between(44, 84), {"#102c3c", "#184450", "#246064"}, dice);
    for (int i = 0; i < 30; ++i) {
        const double x = dice.Between(-660, 660), y = -dice.Between(10, 60);
        Glow(c, x, y, 12, 12, FOXFIRE.Alpha(0.5));
        Flat(c, Oval(x, y, 3.4, 2), FOXFIRE);
    }
}

static void Giant(Canvas& c) {
    Dice dice(23);
    DrawPart(c, {.paths = Bough({20, -210}, {130, -246}, {250, -236}, 22, 7), .color = BARK, .line = 2.6});
    MossCap(c, 110, -256, 30, dice);
    for (double x : {150.0, 214.0, 236.0}) Strand(c, {x, -236}, dice.Between(40, 100), WILLOW, dice);
    // Comes after the bough so that it covers the root at x = 20, which lies well within the
    // trunk's half width of 76.
    Trunk(c, 0, 0, 76, 450, dice);
    for (auto [x, y] : {std::pair(-62.0, -170.0), {-54.0, -196.0}, {-64.0, -218.0}}) {
        Glow(c, x, y, 44, 30, AMBER.Alpha(0.25));
        Flat(c, Blob({{x - 26, y, true}, {x - 8, y - 10}, {x + 20, y - 2, true}, {x, y + 4}}), "#f0b868",
             1.8);
    }
}

// The oldest of them has a face, and sleeps.
static void Sleeper(Canvas& c) {
    Dice dice(29);
    Trunk(c, 0, 0, 104, 450, dice);
    Glow(c, 0, -190, 96, 150, Color("#b0a890").Alpha(0.42));
    for (double side : {-1.0, 1.0}) {
        Flat(c, Oval(side * 40, -236, 25, 16), Mix(BARK, CHALK, 0.36), 1.6);
        Strokes(c, {Curve({side * 26, -190}, {side * 48, -170}, {side * 52, -130})}, {{3, DARK.Alpha(0.6)}});
        // As y grows downwards, the middle at -222 sags below the ends at -234, which makes a
        // closed lid.
        Strokes(c, {Curve({side * 18, -234}, {side * 40, -222}, {side * 62, -234})}, {{5, DARK}});
        MossCap(c, side * 42, -260, 24, dice);
    }
    DrawPart(c,
             {.paths = {Capsule({0, -232}, {4, -186}, 9, 19)}, .color = Mix(BARK, CHALK, 0.36), .line = 1.8});
    Strokes(c, {Oval(2, -140, 24, 17)}, {{9, Mix(BARK, CHALK, 0.36)}});
    Flat(c, Oval(2, -140, 22, 15), DARK, 2);
    // Strands shorten away from the middle, 81 long at x = 3 but 48 at -36, so the beard comes to
    // a point.
    for (double x = -36; x < 44; x += 13) Strand(c, {x, -104}, 84 - std::abs(x), WILLOW, dice);
}

static void Stump(cairo_t* c, int damage) {
    Dice dice(3);
    std::vector<Detail> furrows;
    // The furrows lean towards the middle by up to 0.09 radians, the outermost by most.
    for (double x = -28; x < 34; x += 14)
        furrows.push_back({Leaf({x, -6}, UPRIGHT - x / 300, 56, 4), "#6a4434", 0});
    // The crack deepens with damage: its lowest tip is at -12 for 1 and at -4 for 2. It starts at
    // -74, where the cut top, painted as the second part, covers its upper end.
    if (damage > 0)
        furrows.push_back(
            {Polygon({{-4, -74}, {14, -74}, {6, -52}, {12, -40}, {2, -20.0 + damage * 8}, {-2, -46}}),
             "#2c1824"});
    if (damage > 1)
        furrows.push_back({Polygon({{-32, -72}, {-16, -72}, {-22, -50}, {-16, -28}, {-30, -46}}), "#2c1824"});
    DrawParts(c, {{.paths = {Blob({{-35, -72, true},
                                   {35, -72, true},
                                   {38, -24},
                                   {52, 0, true},
                                   {20, -2},
                                   {0, 3},
                                   {-22, -2},
                                   {-52, 0, true},
                                   {-38, -24}})},
                   .color = "#a8744c",
                   .details = furrows,
                   .depth = 1.5},
                  {.paths = {Oval(0, -72, 35, 11)},
                   .color = "#f0cc90",
                   .details = {{Oval(0, -72, 24, 7), "#e0b478"}, {Oval(0, -72, 11, 3.4), "#2c1824"}},
                   .depth = 0}});
    // The moss goes at damage 2, the toadstool already at 1. Nothing draws from dice before this,
    // so the moss looks the same in both states that have it.
    if (damage < 2) MossCap(c, -22, -66, 12, dice);
    if (damage < 1) Toadstool(c, 36, -14, 28, RED, 0.3);
}

// Somebody has dumped an arcade machine here. Nothing feeds it, and still it runs.
static void Cabinet(cairo_t* c, int damage) {
    Dice dice(5);
    DrawParts(c, {{.paths = {Box(-46, -178, 92, 178)},
                   .color = "#5c48a8",
                   .details = {{Box(-20, -58, 40, 42), "#2c2450"}},
                   .depth = 1.3},
                  {.paths = {Polygon({{-46, -92}, {46, -92}, {53, -72}, {-53, -72}})},
                   .color = "#8870d8",
                   .depth = 0.5}});
    Flat(c, Box(-42, -174, 84, 24), "#180c30", 1.8);
    Painted(c, "GRID 0", 0, -169, 14, damage < 2 ? PINK : STONE);
    const Path screen = RoundBox(-36, -144, 72, 48, 6);
    Flat(c, screen, "#06101c", 2.2);
    Clipped(c, screen, [&] {
        std::vector<Path> grid;
        // Seven lines, 7 apart at the horizon and 24 apart at the bottom, make a floor seen in
        // perspective. The outer ones pass the screen's half width of 36, so they need the clip.
        for (double x = -3; x <= 3; ++x) grid.push_back(Polyline({{x * 7, -124}, {x * 24, -96}}));
        for (double y : {-124.0, -117.0, -106.0}) grid.push_back(Polyline({{-36, y}, {36, y}}));
        Neon(c, grid, FOXFIRE, 1.3);
        Flat(c, Star(0, -133, 7, 4), AMBER);
        // The burst reaches 16 at damage 1 and 32 at 2, when it outgrows the screen and relies on
        // the clip.
        if (damage > 0) Strokes(c, {Star(10, -122, 16.0 * damage, 6, 0.3, 0.12)}, {{1.6, "#ffffff"}});
    });
    Flat(c, Oval(-24, -90, 6), RED, 1.8);
    for (double x : {8.0, 26.0}) Flat(c, Oval(x, -82, 5, 3), AMBER, 1.4);
    for (double x : {-9.0, 5.0}) Flat(c, Box(x, -48, 4, 14), AMBER);
    // Moss and strand shrink but stay above zero up to damage 2, at 8 and 30. A damage of 3 would
    // give a length of -20, so a further state needs other factors.
    MossCap(c, -42, -182, 16 - damage * 4, dice);
    Strand(c, {-44, -176}, 130 - damage * 50, WILLOW, dice);
}

static void AddUndergrowth(PictureSheet& sheet) {
    // The lambda copies glow, so a picture keeps its own colour after the loop has moved on.
    for (auto [name, glow] : {std::pair("blue_caps", FOXFIRE), {"lilac_caps", LILAC}})
        sheet.Add(name, {190, 210, 70}, [glow](Canvas& c) {
            Glow(c, 0, 14, 180, 50, glow.Alpha(0.25));
            Toadstool(c, 0, -2, 104, glow, 0.1);
            Toadstool(c, -44, 2, 58, glow, -0.25);
            Toadstool(c, 42, 4, 38, glow, 0.3);
            Toadstool(c, -12, 8, 22, glow, -0.1);
        });
    sheet.Add("fern", {110, 110, 8}, [](Canvas& c) { Fern(c, 0, 0, 88, OAK.lit); });
}

void AddWood(PictureSheet& sheet) {
    sheet.Add("depths", {680, 440, 0}, Depths);
    sheet.Add("giant", {266, 440, 6}, Giant);
    sheet.Add("sleeper", {260, 440, 6}, Sleeper);
    sheet.Add("canopy", {370, 70, 130}, [](Canvas& c) {
        Dice dice(31);
        for (double x = -280; x < 300; x += 46) Strand(c, {x, 20}, dice.Between(30, 92), OAK, dice);
        Crown(c, 0, -10, 340, 60, OAK, dice);
    });
    sheet.Add("moonbeam", {150, 280, 0}, [](Canvas& c) {
        // Four faint beams share one axis and add up in the middle, so the light fades towards its
        // sides. They widen on the way down: the last is 40 wide at the top and 80 at the foot.
        for (double half : {10.0, 20.0, 30.0, 40.0})
            Ramp(
                c,
                Polygon(
                    {{100 - half * 0.5, -280}, {100 + half * 0.5, -280}, {-100 + half, 0}, {-100 - half, 0}}),
                {MOONLIGHT.Alpha(0), MOONLIGHT.Alpha(0.07), MOONLIGHT.Alpha(0.05), MOONLIGHT.Alpha(0)});
        MakeLight(c);
    });
    AddUndergrowth(sheet);
    AddBreakable(sheet, "stump", 56, 88, Stump);
    AddBreakable(sheet, "cabinet", 58, 190, Cabinet);
}

}  // namespace moss_park
