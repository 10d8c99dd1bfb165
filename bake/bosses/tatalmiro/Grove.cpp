#include "bake/bosses/tatalmiro/Grove.h"

#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"

namespace bosses {

static const Color BARK = "#4d4650", MOSS = "#3f8a5c", LEAVES = "#1f5a48", MOON = "#b8f0c8", SOIL = "#7a5238";

// Dark, with the moon on its upper right edge.
static void Moonlit(cairo_t* c, const std::vector<Path>& shape, const Color& color, double rim, Point shadow,
                    const Painting& marks) {
    Strokes(c, shape, {{5, INK}});
    cairo_push_group(c);
    auto fill = [&](const Color& tone, double dx, double dy) {
        Trace(c, shape, dx, dy);
        SetColor(c, tone);
        cairo_fill(c);
    };
    fill(Mix(color, MOON, 0.55), 0, 0);
    cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
    fill(color, -rim, rim * 0.8);
    fill(Mix(color, "#101430", 0.42), shadow.x, shadow.y);
    if (marks) marks();
    cairo_pop_group_to_source(c);
    cairo_paint(c);
}

// ---- The trunk

static void DrawTrunk(cairo_t* c, unsigned seed, double sway) {
    auto at = [&](double x, double y) {
        return Point{x + std::sin(y / 96 + seed * 2.4) * 11 + sway * y * y / 22000, y};
    };
    const double side = seed % 2 ? -1 : 1;
    std::vector<Path> wood;
    for (double y = -60; y > -560; y -= 40)
        wood.push_back(Capsule(at(0, y), at(0, y - 40), 70 + y / 36, 69 + y / 36));
    for (Point toe : {Point{-168, -2}, {-84, 12}, {14, 18}, {98, 11}, {160, -4}}) {
        const Point knee = at(toe.x * 0.52, -30);
        wood.push_back(Capsule(at(toe.x * 0.22, -96), knee, 36, 25));
        wood.push_back(Capsule(knee, toe, 25, 6));
    }
    for (auto [way, from] : {std::pair{side, -230.0}, {-side, -290.0}}) {
        const Point elbow = at(way * 132, from - 64);
        wood.push_back(Capsule(at(way * 30, from), elbow, 32, 21));
        wood.push_back(Capsule(elbow, at(way * 190, from - 190), 21, 12));
    }
    Flat(c, Oval(-10, 6, 190, 24), INK.Alpha(0.3));
    Moonlit(c, wood, Mix(BARK, "#8a7060", 0.4), 5, {-62, 26}, [&] {
        Dice dice(seed + 3);
        for (int i = 0; i < 46; ++i) {
            const double x = -60 + i % 8 * 16 + dice.Between(-4, 4),
                         y = -30 - i / 8 * 84 - dice.Between(0, 50), length = dice.Between(36, 80);
            Strokes(c,
                    {Curve(at(x * (y > -90 ? 1.5 : 1), y), at(x + dice.Between(-9, 9), y - length / 2),
                           at(x, y - length))},
                    {{3, INK.Alpha(0.5)}});
        }
        std::vector<Path> moss;
        for (int i = 0; i < 260; ++i) {
            const double x = dice.Between(-170, 170),
                         height = 16 + std::max(0.0, 90 - std::abs(x + 62) * 1.5) + 10 * std::sin(x / 14);
            moss.push_back(Oval(x, 14 - height * dice.Between(0, 1.2), dice.Between(6, 12)));
        }
        for (auto [tone, down] : {std::pair{Mix(MOSS, MOON, 0.15), 0.0}, {Mix(LEAVES, MOSS, 0.3), 5.0}}) {
            Trace(c, moss, -down / 2, down);
            SetColor(c, tone);
            cairo_fill(c);
        }
    });

    const Point hollow = at(side * -12, -196);
    Flat(c, Oval(hollow.x, hollow.y, 27, 37), Mix(BARK, MOON, 0.22), 2.5);
    Flat(c, Oval(hollow.x - 1, hollow.y + 1, 18, 28), "#140e22", 2);
    if (seed % 2 == 0 && sway == 0)  // somebody lives there
        for (double x : {-8.0, 6.0}) Flat(c, Oval(hollow.x + x, hollow.y, 4, 5), "#ffe070");
    for (int i = 0; i < 3; ++i) {
        const Point shelf = at(side * (66 - i % 2 * 8), -112 - i * 19);
        Flat(c,
             Blob({{-1, 0.2, true}, {-0.6, -0.36}, {0.6, -0.36}, {1, 0.2, true}}, Bone(shelf, 0, 24 - i * 5)),
             "#c8a878", 2.2);
    }
}

// ---- The crown; its origin is that of the trunk

static Path LeafAt(const Bone& stalk) {
    return Blob({{0, 0, true}, {0.45, -0.27}, {1, 0, true}, {0.45, 0.27}}, stalk);
}

static void DrawBough(cairo_t* c, Point centre, double size, const Color& color, Dice& dice) {
    std::vector<Path> foliage{Oval(centre.x, centre.y, size, size * 0.56)};
    for (int i = 0; i < 22; ++i) {
        const double angle = i / 22.0 * TURN;
        const Point edge{centre.x + std::cos(angle) * size * 0.86, centre.y + std::sin(angle) * size * 0.46};
        foliage.push_back(i > 11 ? Oval(edge.x, edge.y, dice.Between(14, 22))
                                 : LeafAt(Bone({edge.x, edge.y - 10}, 45 + i * 8 + dice.Between(-12, 12),
                                               dice.Between(36, 52))));
    }
    Moonlit(c, foliage, color, 4, {-34, 58}, [&] {
        for (int i = 0; i < 12; ++i) {
            const Point stalk{centre.x + dice.Between(-0.6, 0.8) * size,
                              centre.y + dice.Between(-0.5, 0.2) * size};
            Flat(c, LeafAt(Bone(stalk, dice.Between(50, 120), 22)), Mix(color, MOON, i % 2 ? 0.12 : 0.26));
        }
    });
}

static void DrawCrown(cairo_t* c, double time, double strength) {
    Dice dice(11);
    auto blown = [&](Point place) {
        const double phase = time * TURN + place.x / 70;
        return Point{place.x + std::sin(phase) * strength, place.y + std::cos(phase) * strength * 0.5};
    };
    for (double x : {-232.0, -196.0, -120.0, 142.0, 214.0, 246.0}) {  // beards of moss
        const Point top{x, -370}, end = blown({x + 4, -dice.Between(225, 290)});
        Strokes(c, {Curve(top, {x - 8, -310}, end)}, {{7, INK}, {3, LEAVES}});
        for (double up : {0.0, 22.0, 44.0})
            Flat(c, LeafAt(Bone({end.x - up / 9, end.y - up}, up == 22 ? 125 : 60, 20)), MOSS, 1.8);
    }
    const struct {
        double y;
        std::vector<double> places;
        Color color;
    } tiers[] = {{-372, {-212, -104, 116, 218}, LEAVES},
                 {-418, {-176, 184, -66, 62}, Mix(LEAVES, MOSS, 0.5)},
                 {-488, {-214, 220, -100, 110, 0}, MOSS}};
    for (const auto& tier : tiers)
        for (double x : tier.places)
            DrawBough(c, blown({x + dice.Between(-12, 12), tier.y + dice.Between(-14, 14)}),
                      dice.Between(78, 96), tier.color, dice);
}

static void AddTrunk(BossSheet& sheet, const std::string& name, unsigned seed) {
    auto trunk = [seed](double sway) {
        return PaintedPicture({-220, -620, 220, 30}, [=](cairo_t* c) { DrawTrunk(c, seed, sway); });
    };
    sheet.AddClip(name + "_trunk", 1, SheetClip::Wrap::Loop, 1, [&](double) { return trunk(0); });
    sheet.AddClip(name + "_trunk_shakes", 12, SheetClip::Wrap::Loop, 2,
                  [&](double time) { return trunk(time * 2); });
}

static void AddCrown(BossSheet& sheet) {
    auto crown = [](double time, double strength) {
        return PaintedPicture({-340, -570, 340, -200}, [=](cairo_t* c) { DrawCrown(c, time, strength); });
    };
    sheet.AddClip("crown", 3, SheetClip::Wrap::Loop, 4, [&](double time) { return crown(time, 1.4); });
    sheet.AddClip("crown_shakes", 12, SheetClip::Wrap::Loop, 3, [&](double time) { return crown(time, 10); });
}

// ---- The lawn

static const double QUAKE_X = 300, QUAKE_Y = 84;  // as far as it hurts

std::vector<Part> Clods(double reach) {
    std::vector<Part> clods;
    Dice dice(8);
    for (int i : {0, 8, 1, 7, 2, 6, 3, 5, 4}) {
        const double angle = i / 16.0 * TURN;
        const Bone clod({std::cos(angle) * reach * (i % 8 ? 0.92 : 1), std::sin(angle) * 14 - 4},
                        (4 - i) * 6 + dice.Between(-14, 14), dice.Between(19, 26));
        clods.push_back(
            {.paths = {Blob({{-1, 0.4}, {-0.9, -0.5, true}, {0.8, -0.66, true}, {1.1, 0.36}}, clod)},
             .color = SOIL,
             .details = {{Blob({{-2, -0.16, true}, {-2, -1, true}, {2, -1, true}, {2, -0.3, true}}, clod),
                          "#5cb45c", 1.2}},
             .depth = 0.7});
    }
    return clods;
}

static void DrawCracks(cairo_t* c, double share, const Color& light) {
    Dice dice(2);
    std::vector<Path> cracks;
    for (int ray = 0; ray < 14; ++ray) {
        std::vector<Point> knots;
        for (int i = 1; i <= 6; ++i) {
            const double angle = (ray + dice.Between(-0.26, 0.26)) / 14 * TURN, out = i / 6.0 * share;
            knots.push_back({std::cos(angle) * out * QUAKE_X, std::sin(angle) * out * QUAKE_Y});
        }
        cracks.push_back(Polyline(knots));
    }
    Flat(c, Oval(0, 0, QUAKE_X, QUAKE_Y), light.Alpha(0.18));
    Strokes(c, {Oval(0, 0, QUAKE_X, QUAKE_Y)}, {{3, light.Alpha(0.7)}});
    Strokes(c, cracks, {{8, INK}, {3, light}});
}

static void DrawQuake(cairo_t* c, double time) {
    DrawCracks(c, 1, "#ffe070");
    for (double ring : {0.0, 0.5}) {
        const double out = 0.4 + 0.6 * std::fmod(time / 2 + ring + 0.125, 1.001);
        Strokes(c, {Oval(0, 0, QUAKE_X * out, QUAKE_Y * out)}, {{20, "#ff8a3a"}, {9, "#fffbe8"}});
    }
    Dice dice(6);
    for (int i = 0; i < 16; ++i) {
        const double angle = i / 16.0 * TURN, out = dice.Between(0.6, 0.95),
                     hop = std::fmod(time + dice.Between(0, 1), 1);
        Flat(c,
             Star(std::cos(angle) * out * QUAKE_X, std::sin(angle) * out * QUAKE_Y - 150 * hop * (1 - hop),
                  dice.Between(8, 13), 3, i + hop * 3, 0.8),
             SOIL, 2.2);
    }
}

static void AddLawn(BossSheet& sheet) {
    using enum SheetClip::Wrap;
    const Extent reach{-QUAKE_X, -QUAKE_Y - 30, QUAKE_X, QUAKE_Y};
    sheet.AddClip("lawn_marked", 12, Loop, 3, [&](double time) {
        return PaintedPicture(reach, [time](cairo_t* c) {
            const double in = 0.8 - 0.6 * time;
            Flat(c, Oval(0, 0, 170, 54), INK.Alpha(0.45));
            Strokes(c, {Oval(0, 0, 170, 54)}, {{11, INK}, {6, "#ff5a4a"}});
            Strokes(c, {Oval(0, 0, 170 * in, 54 * in)}, {{4, "#ffb84a"}});
        });
    });
    sheet.AddClip("lawn_cracks", 8, Once, 4, [&](double time) {
        return PaintedPicture(reach, [time](cairo_t* c) { DrawCracks(c, 0.46 + 0.54 * time, "#ff8a3a"); });
    });
    sheet.AddClip("lawn_quakes", 18, Loop, 4, [&](double time) {
        return PaintedPicture(reach, [time](cairo_t* c) { DrawQuake(c, time); });
    });
}

void AddGrove(BossSheet& sheet) {
    AddTrunk(sheet, "oak", 0);
    AddTrunk(sheet, "elm", 1);
    AddCrown(sheet);
    sheet.AddFrame("leaf", PaintedPicture({-12, -8, 12, 8}, [](cairo_t* c) {
                       Flat(c, LeafAt(Bone({-12, 0}, 0, 24)), Mix(MOSS, MOON, 0.35), 1.8);
                   }));
    AddLawn(sheet);
}

}  // namespace bosses
