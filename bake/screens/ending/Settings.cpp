#include "bake/screens/ending/Settings.h"

#include "bake/draw/Signs.h"
#include "bake/screens/Towers.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Water.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/neon_mile/Fronts.h"

static const double W = VIEW_WIDTH, H = VIEW_HEIGHT;

static void At(cairo_t* c, double x, double y, double scale, const Painting& draw) {
    const Saved saved(c);
    cairo_translate(c, x, y);
    cairo_scale(c, scale, scale);
    draw();
}

static void Clouds(cairo_t* c, const std::vector<Point>& places, const Color& body, const Color& crown) {
    Dice dice(4);
    for (Point place : places)
        At(c, place.x, place.y, 1.2, [&] { Cloud(c, dice.Between(170, 280), body, crown, dice); });
}

static void PavedFloor(cairo_t* c, double top, const std::vector<Color>& colors, const Paving& paving) {
    Dice dice(6);
    Ramp(c, Box(0, top, W, H - top), colors);
    At(c, 0, top, 1, [&] { Pave(c, -100, W + 200, 0, H - top, paving, dice); });
    Strokes(c, {Polyline({{0, top}, {W, top}})}, {{4, INK}});
}

// The sun is just up, as over the baron's roof.
static void Sunrise(cairo_t* c, double foot) {
    const Point sun{890, foot - 170};
    Ramp(c, Box(0, 0, W, foot), {"#5a9ae0", "#a8c0e8", "#ffc8a8", "#ffe8a8"});
    Sunburst(c, sun, 1100, 18, Color(1, 1, 0.9, 0.14));
    Glow(c, sun.x, sun.y, 380, 260, AMBER.Alpha(0.5));
    Flat(c, Oval(sun.x, sun.y, 76), "#fffbe0");
    Clouds(c, {{40, 150}, {500, 90}}, "#e8a8b8", "#fff4d8");
    At(c, 0, foot, 1, [&] {
        DrawTowers(c, {W, 120, 260, "#b88ab0", "#f0b8a8", 3.8, 0.35, 3});
        DrawTowers(c, {W, 60, 170, "#7a5a94", "#c88898", 5.6, 0.5, 8});
    });
}

// ---- What is left of the tower

static void Rubble(cairo_t* c, double x, double y, double half, double height, const Color& stone,
                   Dice& dice) {
    for (int i = 0; i < int(half / 5); ++i) {
        const double share = 1 - i / (half / 5), size = dice.Between(16, 38);
        const Bone block({x + dice.Between(-1, 1) * half * (1.05 - share), y - height * share},
                         dice.Between(-50, 50), size);
        DrawPart(c, {.paths = {Polygon({block.At(-1, -0.5), block.At(0.6, -0.7), block.At(1.1, 0.1),
                                        block.At(0.8, 0.7), block.At(-0.9, 0.6)})},
                     .color = Mix(stone, "#e8a0a0", dice.Between(0, 0.22)),
                     .line = 2.2,
                     .depth = 1.6});
    }
}

static void TowerStump(cairo_t* c, Dice& dice) {
    const Path wall = Polygon({{470, 520},
                               {484, 250},
                               {530, 292},
                               {566, 214},
                               {610, 300},
                               {668, 276},
                               {700, 350},
                               {748, 300},
                               {790, 330},
                               {810, 520}});
    Flat(c, wall, "#2a2044", 5);
    Clipped(c, wall, [&] {
        Ramp(c, Box(470, 200, 340, 320), {"#4a3560", "#241a3e"});
        for (double y = 262; y < 500; y += 46)
            for (double x = 496; x < 790; x += 42)
                Flat(c, Box(x, y, 26, 30), dice.Chance(0.25) ? Color("#e08a80") : Color("#171030"), 1.6);
        for (double y : {344.0, 436.0}) Flat(c, Box(460, y, 360, 6), "#c8964a", 1.4);
        Strokes(c, {Polyline({{610, 300}, {626, 372}, {598, 410}, {640, 500}})}, {{5, INK}});
    });
    Lattice(c, {800, 470}, {1010, 190}, 13, 9, "#c8863a");
    Lattice(c, {1010, 190}, {1160, 330}, 10, 6, "#c8863a");
    Strokes(c, {Polyline({{1160, 330}, {1160, 410}}), Curve({1160, 410}, {1174, 432}, {1148, 432})},
            {{5, INK}});
    Lattice(c, {470, 480}, {210, 350}, 12, 8, "#a8683a");
}

static void Ruins(cairo_t* c) {
    Dice dice(3);
    Sunrise(c, 520);
    TowerStump(c, dice);
    Rubble(c, 640, 520, 330, 80, "#6a5080", dice);
    PavedFloor(c, 520, {"#c898a8", "#7a5c88", "#4a3c6a"}, {150, 26, 1.3, INK.Alpha(0.4)});
    Rubble(c, 60, 560, 170, 110, "#7a6090", dice);
    Rubble(c, 1230, 566, 160, 120, "#7a6090", dice);
}

// ---- The city, lit again

static void LitCity(cairo_t* c, double foot) {
    Ramp(c, Box(0, 0, W, foot), {"#0e0a30", "#1c1250", "#3a1c74", "#8a2e8c", "#ff6a9a"});
    DrawStars(c, W, foot * 0.7, 190);
    Moon(c, 960, 160, 84, "#c8a0ff");
    Glow(c, W / 2, foot, 820, 300, PINK.Alpha(0.3));
    At(c, 0, foot, 1, [&] {
        DrawTowers(c, {W, 150, 300, "#43247c", "#b0449a", 3.8, 0.55, 3});
        DrawTowers(c, {W, 70, 200, "#241452", "#62287c", 5.6, 0.7, 8});
    });
}

static void Roof(cairo_t* c) {
    Sunrise(c, 500);
    Bricked(c, -10, 478, W + 20, 46, "#a8708a", 15);
    Flat(c, Box(-10, 468, W + 20, 14), "#e8b0a8", 3);
    PavedFloor(c, 524, {"#c898a8", "#6a5080"}, {210, 40, 1.3, INK.Alpha(0.4)});
    Glow(c, 890, 540, 420, 60, WARM.Alpha(0.35));
    for (double x : {70.0, 190.0}) Lattice(c, {x, 540}, {x, 370}, 9, 6, "#6a4c7c");
    Cask(c, 130, 372, 190, "#b87a78", "#54406c");
    Cooler(c, 1130, 490);
    Bulbs(c, {200, 250}, {W, 330}, 60, 22, {AMBER, PINK, TEAL});
}

static void Shore(cairo_t* c, double shore, Dice& dice) {
    for (double x = 40; x < W; x += 75) {
        const Color light = dice.Pick<Color>({PINK, TEAL, AMBER, WARM});
        Glow(c, x, shore - 8, 16, 16, light);
        Shimmer(c, x, shore + 8, 18, dice.Between(90, 190), light, dice);
    }
}

static void City(cairo_t* c) {
    const double shore = 470;
    Dice dice(2);
    LitCity(c, shore);
    Water(c, Box(0, shore, W, H - shore), {"#5a2478", "#24145a", "#0e0a30"}, "#ff9ad8", dice);
    Flat(c, Box(0, shore - 6, W, 9), "#140c30");
    Shore(c, shore, dice);
}

static void CityAtDawn(cairo_t* c) {
    const double shore = 470;
    Dice dice(2);
    Sunrise(c, shore);
    Water(c, Box(0, shore, W, H - shore), {"#f0b0a8", "#a878a8", "#5a5090"}, CREAM, dice);
    Shimmer(c, 890, shore + 8, 70, 190, CREAM, dice);
    Flat(c, Box(0, shore - 6, W, 9), "#5a4070");
    Shore(c, shore, dice);
}

// ---- Neon Mile

static void Houses(cairo_t* c) {
    const std::pair<neon_mile::Front*, neon_mile::FrontStyle> row[] = {
        {neon_mile::Noodles, {400, 390, "BOPPO", "", "#6b3a5e", "#c8404a", AMBER, Wall::Boards}},
        {neon_mile::Bar, {400, 420, "KRILLO", "", "#5a3060", "#b0486a", TEAL, Wall::Bricks}},
        {neon_mile::Gym, {390, 350, "GYM", "", "#40407c", "#2a8f98", PINK, Wall::Plaster}}};
    Dice dice(2);
    At(c, -14, 500, 1.1, [&] {
        for (const auto& [draw, style] : row) {
            draw(c, style, dice);
            cairo_translate(c, style.width, 0);
        }
    });
}

static void Street(cairo_t* c) {
    LitCity(c, 330);
    Houses(c);
    PavedFloor(c, 500, {"#8a64a8", "#43307c", "#241c4c"}, {110, 20, 1.28, INK.Alpha(0.35)});
    for (auto [x, light] : {std::pair{200.0, AMBER}, {640.0, TEAL}, {1080.0, PINK}})
        Glow(c, x, 540, 260, 70, light.Alpha(0.25));
    Bulbs(c, {0, 20}, {W / 2, 30}, 60, 14, {AMBER, PINK, TEAL});
    Bulbs(c, {W / 2, 30}, {W, 14}, 66, 14, {TEAL, AMBER, PINK});
}

static void Sunny(cairo_t* c, double foot) {
    Ramp(c, Box(0, 0, W, foot), {"#5aa8e8", "#9ad4f0", "#ffe4c0"});
    Clouds(c, {{60, 130}, {520, 80}, {980, 170}}, "#e4eefc", "#ffffff");
}

static void Noon(cairo_t* c) {
    Sunny(c, 500);
    At(c, 0, 400, 1, [&] { DrawTowers(c, {W, 200, 330, "#9ab4e0", "#d8d0e8", 5, 0, 5}); });
    cairo_push_group(c);
    Houses(c);
    Haze(c, Box(0, 0, W, 500), {Color("#ffe8c8").Alpha(0.36), Color("#ffd8b0").Alpha(0.2)});
    cairo_pop_group_to_source(c);
    cairo_paint(c);
    PavedFloor(c, 500, {"#d8bcc0", "#9a84ac", "#5a4c80"}, {110, 20, 1.28, INK.Alpha(0.22)});
}

static void Harbour(cairo_t* c) {
    Dice dice(9);
    Sunny(c, 400);
    Glow(c, 900, 380, 420, 280, WARM.Alpha(0.5));
    Flat(c, Oval(900, 380, 76), "#fff6d8");
    At(c, -40, 400, 1, [&] { DrawTowers(c, {520, 50, 170, "#8aa0d4", "#e0c8d8", 4, 0, 3}); });
    Lattice(c, {560, 400}, {560, 250}, 7, 7, "#a8a8d0", 0);
    Lattice(c, {510, 256}, {680, 244}, 5, 9, "#a8a8d0", 0);
    Water(c, Box(0, 400, W, 130), {"#a8dce0", "#3aa0c0", "#2a74a8"}, CREAM, dice);
    Shimmer(c, 900, 404, 70, 120, CREAM, dice);
    PavedFloor(c, 524, {"#d0a070", "#8a5a4a", "#4a3040"}, {420, 18, 1.2, INK.Alpha(0.4)});
    for (double x : {70.0, 330.0}) Flat(c, RoundBox(x - 14, 446, 28, 90, 8), "#8a5a44", 3);
    Rope(c, {70, 462}, {330, 462}, 34, 7, "#e8d0a0");
    Rope(c, {-190, 462}, {70, 462}, 34, 7, "#e8d0a0");
    Crate(c, 1190, 540, 120, 90, "#b8824e");
    Cask(c, 1090, 542, 76, "#a06a48", "#4a4060");
}

// ---- Krillo's: soup downstairs, boxing upstairs

static void CityWindow(cairo_t* c, double x, double y, double width, double height, bool isNight) {
    const auto view = [&](const std::vector<Color>& sky, const TowerRow& towers) {
        Ramp(c, Box(x, y, width, height), sky);
        At(c, x, y + height, 1, [&] { DrawTowers(c, towers); });
    };
    if (isNight)
        ShopWindow(c, x, y, width, height, "#3a1c74", "#3a2440", 2, [&] {
            view({"#1c1250", "#62247a", "#e05a94"},
                 {width, height * 0.3, height * 0.7, "#241452", "#4a2070", 5, 0.6, 4});
        });
    else
        ShopWindow(c, x, y, width, height, "#bfe4f4", "#3a2c50", 2, [&] {
            view({"#7abcec", "#ffe4c0"}, {width, 50, 140, "#9ab4e0", "#d8d0e8", 5, 0, unsigned(x)});
        });
}

static void Diner(cairo_t* c, bool isNight) {
    Dice dice(5);
    Planks(c, -10, -10, W + 20, 520, "#7a4044", 58);
    Ramp(c, Box(0, 0, W, 510), {NIGHT.Alpha(0.7), NIGHT.Alpha(0.05), NIGHT.Alpha(0.3)});
    CityWindow(c, 50, 150, 300, 220, isNight);
    NeonSign(c, "KRILLO", 640, 90, 62, TEAL);
    for (int i = 0; i < 4; ++i) {
        const double x = 900 + i * 86;
        Flat(c, Box(x, 150, 66, 120), "#f4e0b8", 2.4);
        Flat(c, Oval(x + 33, 182, 20, 14), std::array{RED, AMBER, LIME, PINK}[size_t(i)], 2);
        for (double y : {216.0, 232.0, 248.0}) Flat(c, Box(x + 12, y, dice.Between(26, 42), 5), "#8a4a4a");
    }
    Flat(c, Box(890, 338, 350, 12), "#b87848", 2.6);
    for (double x = 912; x < 1220; x += 36)
        Flat(c, RoundBox(x, 338 - dice.Between(30, 48), 22, 48, 7),
             dice.Pick<Color>({"#d85a4a", "#5aa878", "#e8b04a"}), 2);
    Flat(c, Box(890, 338, 350, 12), "#b87848", 2.6);
    Bricked(c, -10, 410, W + 20, 100, "#2a7880", 25);
    Flat(c, Box(-10, 400, W + 20, 14), "#e8c890", 3);
    PavedFloor(c, 510, {"#a87060", "#43284a"},
               {110, 22, 1.3, INK.Alpha(0.3), 0, 0.04, Color("#2a1838").Alpha(0.35)});
    for (double x : {110.0, 400.0, 860.0, 1170.0}) {
        Strokes(c, {Polyline({{x, 0}, {x, 50}})}, {{3, INK}});
        Lantern(c, x, 76, 34, "#ff5a42");
    }
    Glow(c, 640, 420, 560, 300, WARM.Alpha(0.14));
}

static void Gym(cairo_t* c, bool isNight) {
    Dice dice(7);
    Bricked(c, -10, -10, W + 20, 520, "#8a5058", 32);
    Ramp(c, Box(0, 0, W, 510), {NIGHT.Alpha(0.55), NIGHT.Alpha(0.1), NIGHT.Alpha(0.3)});
    for (double x : {110.0, 930.0}) {
        CityWindow(c, x, 70, 240, 230, isNight);
        if (!isNight) Beam(c, {x + 120, 300}, 120, 620, 250, CREAM.Alpha(0.12));
    }
    NeonSign(c, "KRILLO", 640, 80, 54, PINK);
    At(c, 520, 200, 1.5, [&] { Posters(c, 0, 0, 3, dice); });
    PavedFloor(c, 510, {"#6a9ac0", "#2a3c6c"}, {640, 300, 1, INK.Alpha(0.2)});
    Strokes(c, {Oval(640, 600, 330, 56)}, {{7, CREAM.Alpha(0.4)}});
    for (auto [y, color] : {std::pair{370.0, RED}, {416.0, CREAM}, {462.0, SKYBLUE}})
        Strokes(c, {Curve({50, y}, {640, y + 16}, {1230, y})}, {{13, INK}, {8, color}});
    for (double x : {50.0, 1230.0})
        DrawParts(c, {{.paths = {RoundBox(x - 20, 340, 40, 190, 12)}, .color = "#d8404a", .depth = 1.6}});
}

const std::map<std::string, Setting>& Settings() {
    static const std::map<std::string, Setting> all = {
        {"ruins", Ruins},
        {"roof", Roof},
        {"city", City},
        {"city_at_dawn", CityAtDawn},
        {"street", Street},
        {"noon", Noon},
        {"harbour", Harbour},
        {"diner", [](cairo_t* c) { Diner(c, /*isNight=*/false); }},
        {"diner_at_night", [](cairo_t* c) { Diner(c, /*isNight=*/true); }},
        {"gym", [](cairo_t* c) { Gym(c, /*isNight=*/false); }},
        {"gym_at_night", [](cairo_t* c) { Gym(c, /*isNight=*/true); }}};
    return all;
}
