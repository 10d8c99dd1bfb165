// The ground of the map: sea, shores, roads, and all the houses that are no stage.
#include <algorithm>
#include <cmath>

#include "bake/draw/Paint.h"
#include "bake/screens/map/Map.h"
#include "bake/stages/kit/Street.h"

// Where the players stop, in the order of the campaign; Menus/Map has them at the same places.
static const std::vector<Point> STOPS = {{220, 585}, {610, 600}, {1000, 555},
                                         {680, 410}, {310, 335}, {950, 225}};

struct Lot {
    Point middle;
    double radiusX, radiusY;
    Color ground;
};
static const Lot LOTS[] = {{{205, 540}, 140, 50, "#5a2c7c"},
                           {{620, 562}, 135, 42, "#28607a"},
                           {{680, 368}, 150, 56, "#23604e"},
                           {{280, 295}, 140, 48, "#4c5078"},
                           {{1050, 205}, 100, 40, "#2c2850"}};

static Path Mainland() {
    return Blob({{-60, -60, true},
                 {640, -60, true},
                 {660, 80},
                 {715, 190},
                 {760, 280},
                 {900, 345},
                 {985, 420},
                 {1000, 500},
                 {1035, 570},
                 {930, 615},
                 {780, 628},
                 {640, 648},
                 {470, 640},
                 {330, 668},
                 {150, 660},
                 {-60, 690, true}});
}
static Path Island() {
    return Blob({{900, 120}, {1030, 85}, {1170, 110}, {1215, 190}, {1140, 262}, {990, 278}, {890, 235}});
}

static double DistanceToRoad(Point p) {
    double nearest = 1e9;
    for (size_t i = 1; i < STOPS.size(); ++i) {
        const Point a = STOPS[i - 1], way{STOPS[i].x - a.x, STOPS[i].y - a.y};
        const double along = std::clamp(
            ((p.x - a.x) * way.x + (p.y - a.y) * way.y) / (way.x * way.x + way.y * way.y), 0.0, 1.0);
        nearest = std::min(nearest, std::hypot(a.x + way.x * along - p.x, a.y + way.y * along - p.y));
    }
    return nearest;
}

static bool IsOn(cairo_t* c, const Path& land, Point p) {
    Trace(c, land);
    const bool inside = cairo_in_fill(c, p.x, p.y);
    cairo_new_path(c);
    return inside;
}

static bool IsFree(cairo_t* c, Point foot) {
    for (const Lot& lot : LOTS)
        if (std::hypot((foot.x - lot.middle.x) / (lot.radiusX + 14),
                       (foot.y - 8 - lot.middle.y) / (lot.radiusY + 26)) < 1)
            return false;
    auto isOnLand = [&](const Path& land) {
        return IsOn(c, land, {foot.x - 22, foot.y + 8}) && IsOn(c, land, {foot.x + 26, foot.y + 8}) &&
               IsOn(c, land, {foot.x + 20, foot.y - 14});
    };
    return DistanceToRoad({foot.x, foot.y - 16}) > 42 && (isOnLand(Mainland()) || isOnLand(Island()));
}

void Block(cairo_t* c, double x, double y, double width, double height, const Color& wall, Dice& dice,
           double lit) {
    const double left = x - width / 2, right = x + width / 2, top = y - height,
                 deep = std::min(12.0, width * 0.3);
    Flat(
        c,
        Polygon({{right, y}, {right, top}, {right + deep * 0.6, top - deep}, {right + deep * 0.6, y - deep}}),
        Shade(wall, 0.85), 2);
    Flat(c,
         Polygon(
             {{left, top}, {left + deep * 0.6, top - deep}, {right + deep * 0.6, top - deep}, {right, top}}),
         Mix(wall, "#d8c8ff", 0.25), 2);
    Flat(c, Box(left, top, width, height), wall, 2);
    for (double row = top + 5; row < y - 7; row += 9)
        for (double pane = left + 4; pane < right - 6; pane += 8)
            Flat(c, Box(pane, row, 4, 5),
                 dice.Chance(lit) ? Mix(wall, dice.Chance(0.8) ? WARM : TEAL, 0.8) : Shade(wall));
}

static void DrawSea(cairo_t* c, Dice& dice) {
    Ramp(c, Box(0, 0, 1280, 720), {"#141a52", "#1a3272", "#16285e"});
    Glow(c, 820, 90, 240, 200, Color("#8ab0ff").Alpha(0.22));
    for (int i = 0; i < 260; ++i) {
        const double x = dice.Between(0, 1280), y = dice.Between(0, 720), half = dice.Between(6, 13);
        Strokes(c,
                {Curve({x - half, y}, {x - half / 2, y + 3}, {x, y}),
                 Curve({x, y}, {x + half / 2, y + 3}, {x + half, y})},
                {{2, Color("#6aa8e8").Alpha(dice.Between(0.12, 0.4))}});
    }
}

static void DrawLand(cairo_t* c, const Path& land) {
    Strokes(c, {Moved(land, 0, 14)},
            {{54, Color("#3a8ad0").Alpha(0.16)},
             {30, Color("#4aa8e0").Alpha(0.2)},
             {13, Color("#bfe8ff").Alpha(0.45)}});
    Flat(c, Moved(land, 0, 14), "#231848", 4);
    Flat(c, land, "#382a6c", 4);
    Clipped(c, land, [&] {
        for (double y = -12; y < 720; y += 68) Strokes(c, {Polyline({{0, y}, {1280, y}})}, {{7, "#2c2058"}});
        for (double x = 0; x < 1800; x += 132)
            Strokes(c, {Polyline({{x, 0}, {x - 430, 720}})}, {{8, "#2c2058"}});
        Strokes(c, {land}, {{13, "#5a489a"}, {4, INK}});
    });
}

static void DrawRoad(cairo_t* c) {
    const Path road = Polyline(STOPS);
    Strokes(c, {Polyline({{-20, 600}, STOPS[0]}), road},
            {{46, AMBER.Alpha(0.1)}, {30, INK}, {25, "#9a88c8"}, {18, "#40386a"}});
    Saved saved(c);
    const double dashes[] = {9, 12};
    cairo_set_dash(c, dashes, 2, 0);
    Strokes(c, {Polyline({{-20, 600}, STOPS[0]}), road}, {{3, "#ffd878"}});
}

// Two pylons and their cables carry the last leg over the strait.
static void DrawBridge(cairo_t* c) {
    auto onRoad = [](double x) {
        return Point{
            x, STOPS[4].y + (STOPS[5].y - STOPS[4].y) * (x - STOPS[4].x) / (STOPS[5].x - STOPS[4].x) - 12};
    };
    const Point a = onRoad(700), b = onRoad(765), d = onRoad(860), e = onRoad(915);
    const Point topB{b.x, b.y - 58}, topD{d.x, d.y - 58};
    Strokes(c, {Curve(a, {738, b.y - 18}, topB), Curve(topD, {884, d.y - 24}, e)},
            {{5, INK}, {2.2, "#ff8a7a"}});
    Bulbs(c, topB, topD, 30, 6, {AMBER, CREAM});
    for (Point foot : {b, d}) Flat(c, Box(foot.x - 4, foot.y - 64, 9, 64), "#e0564e", 2.6);
}

static void DrawHouses(cairo_t* c, Dice& dice) {
    const std::vector<Color> walls = {"#46347e", "#3c3c80", "#54367a", "#3a3070", "#344478"};
    for (double y = 10; y < 700; y += 34)
        for (double x = dice.Between(-20, 10); x < 1280; x += dice.Between(36, 48)) {
            const Point foot{x, y + dice.Between(-3, 3)};
            if (!IsFree(c, foot) || dice.Chance(0.08)) continue;
            const bool hasRoom = DistanceToRoad({x, y - 50}) > 50 && y < 250;
            if (dice.Chance(0.14))
                DrawPart(c, {.paths = {Oval(x - 7, y - 8, 10), Oval(x + 6, y - 12, 12)},
                             .color = "#2a6a62",
                             .line = 1.4});
            else
                Block(c, foot.x, foot.y, dice.Between(22, 32), dice.Between(16, hasRoom ? 52 : 26),
                      dice.Pick(walls), dice, 0.3);
        }
}

static void DrawLighthouse(cairo_t* c, double x, double y) {
    Clipped(c, Polygon({{x, y - 58}, {x - 170, y - 84}, {x - 170, y - 26}}),
            [&] { Glow(c, x, y - 58, 170, 170, CREAM.Alpha(0.6)); });
    DrawParts(
        c,
        {{.paths = {Blob({{x - 30, y + 6}, {x - 12, y - 8}, {x + 18, y - 8}, {x + 32, y + 8}, {x, y + 14}})},
          .color = "#4a3c7c"},
         {.paths = {Polygon({{x - 6, y - 50}, {x + 6, y - 50}, {x + 10, y}, {x - 10, y}})},
          .color = CREAM,
          .details = {{Box(x - 20, y - 38, 40, 11), RED, 0}, {Box(x - 20, y - 16, 40, 11), RED, 0}}},
         {.paths = {Polygon(
              {{x - 7, y - 50}, {x - 7, y - 62}, {x, y - 70}, {x + 7, y - 62}, {x + 7, y - 50}})},
          .color = "#ffe27a"}});
    Glow(c, x, y - 58, 40, 40, AMBER.Alpha(0.7));
}

void DrawCity(cairo_t* c) {
    Dice dice(8);
    DrawSea(c, dice);
    DrawLand(c, Mainland());
    DrawLand(c, Island());
    for (const Lot& lot : LOTS) {
        Flat(c, Oval(lot.middle.x, lot.middle.y, lot.radiusX, lot.radiusY), lot.ground, 3);
        Glow(c, lot.middle.x, lot.middle.y, lot.radiusX * 1.3, lot.radiusY * 1.8, lot.ground.Alpha(0.5));
    }
    DrawRoad(c);
    DrawHouses(c, dice);
    DrawBridge(c);
    DrawLighthouse(c, 1232, 96);
    Ramp(c, Box(0, 0, 1280, 170), {Color("#100a2c").Alpha(0.75), Color("#100a2c").Alpha(0)});
    Ramp(c, Box(0, 650, 1280, 70), {Color("#100a2c").Alpha(0), Color("#100a2c").Alpha(0.6)});
}
