#include "bake/bosses/tatalmiro/Tackle.h"

#include <cmath>

#include "bake/bosses/Orb.h"
#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"

namespace bosses::tackle {

// ---- The rod

Point Rod::At(double share) const {
    constexpr int PIECES = 24;
    Point place = butt;
    for (int i = 0; i < PIECES; ++i) {
        const double along = share * (i + 0.5) / PIECES;
        place = Bone(place, angle + bend * along * along).At(0, -length * share / PIECES);
    }
    return place;
}

std::vector<Part> Rod::Parts() const {
    constexpr int PIECES = 14;
    auto thickness = [](double share) { return 6 - 3.8 * share; };
    Part cane{.paths = {}, .color = "#f0dca0", .depth = 0.4};
    for (int i = 0; i < PIECES; ++i) {
        const double from = double(i) / PIECES, to = double(i + 1) / PIECES;
        cane.paths.push_back(Capsule(At(from), At(to), thickness(from), thickness(to)));
        if (i % 2) cane.details.push_back({Oval(At(to).x, At(to).y, 5.5), "#d0403c", 0});
    }
    const Point hub = Bone(At(0.24), angle).At(13, 0);
    const Part grip{.paths = {Capsule(butt, At(0.2), 8, 7)}, .color = "#8a5234", .depth = 0.6};
    const Part reel{.paths = {Oval(hub.x, hub.y, 13)},
                    .color = "#c4d0de",
                    .details = {{Oval(hub.x, hub.y, 6), "#3a3450"}},
                    .depth = 0.6};
    return {cane, grip, reel};
}

Part Line(Point from, Point to, double sag, bool fadesAway) {
    constexpr int PIECES = 10;
    auto at = [=](double share) {
        const Point straight = Between(from, to, share);
        return Point{straight.x, straight.y + sag * 4 * share * (1 - share)};
    };
    return Painted(ExtentOf(Polyline({from, at(0.5), to})), [=](cairo_t* c) {
        for (int i = 0; i < PIECES; ++i) {
            const double share = double(i) / PIECES, alpha = fadesAway ? std::min(1.0, 2.2 * (1 - share)) : 1;
            Strokes(c, {Polyline({at(share), at(share + 1.0 / PIECES)})},
                    {{2.2, Color(0.94, 0.98, 1, alpha)}});
        }
    });
}

Part Bait(Point at, double glow) { return StolenOrb(at, WIND_ORB, glow); }

// ---- The hat

std::vector<Part> Hat(const Bone& head) {
    const Part tail{.paths = {Blob({{-0.6, -1.0, true},
                                    {-0.86, -1.4},
                                    {-0.84, -1.72, true},
                                    {-1.16, -1.94, true},
                                    {-0.76, -1.9, true},
                                    {-0.5, -2.1, true},
                                    {-0.6, -1.72, true},
                                    {-0.3, -1.3}},
                                   head)},
                    .color = "#7ad8e8"};
    auto lure = [&](double x, double size) {
        return Capsule(head.At(x, -1.06), head.At(x, -0.86), head.unitX * size * 0.6, head.unitX * size);
    };
    const Part felt{
        .paths = {Blob({{-1.4, -0.3, true},
                        {-0.92, -0.8, true},
                        {-0.72, -1.36},
                        {0, -1.5},
                        {0.7, -1.36},
                        {0.92, -0.88, true},
                        {1.46, -0.56, true},
                        {0.2, -0.62}},
                       head)},
        .color = "#b4b85a",
        .details = {{Polygon({head.At(-1, -1.04), head.At(1, -1.08), head.At(1, -0.86), head.At(-1, -0.8)}),
                     "#4e5c34"},
                    {lure(0.4, 0.12), "#ff5a4a", 1.2},
                    {lure(-0.04, 0.1), "#ffc02e", 1.2}},
        .depth = 1.4};
    return {tail, felt};
}

// ---- Fish

namespace {
struct Breed {
    Color back, belly, fin, spots;
    double girth;
};
}  // namespace

static std::vector<Part> FishOf(const Breed& breed, const Bone& body, double flap, bool isDazed) {
    auto at = [&](double x, double y) {
        const double aft = std::max(0.0, 0.3 - x);
        return body.At(x + std::abs(flap) * aft * aft * 0.07, y * breed.girth - flap * aft * aft * 0.3);
    };
    auto shape = [&](std::vector<Point> points) {
        for (Point& point : points) point = {at(point.x, point.y).x, at(point.x, point.y).y, point.corner};
        return Blob(points);
    };
    auto dot = [&](double x, double y, double size) {
        return Oval(at(x, y).x, at(x, y).y, size * std::abs(body.unitX));
    };
    const Part tail{.paths = {shape({{-0.5, 0, true},
                                     {-0.86, 0.36},
                                     {-1.12, 0.42, true},
                                     {-0.96, 0},
                                     {-1.12, -0.42, true},
                                     {-0.86, -0.36}})},
                    .color = breed.fin,
                    .depth = 0.6};
    const Part crest{
        .paths = {shape({{0.36, -0.3, true}, {-0.3, -0.2, true}, {-0.32, -0.5, true}, {0.06, -0.62}})},
        .color = breed.fin,
        .depth = 0.6};
    Part flesh{{shape({{1, 0.04},
                       {0.74, 0.3},
                       {0.2, 0.4},
                       {-0.3, 0.27},
                       {-0.72, 0.08},
                       {-0.72, -0.08},
                       {-0.3, -0.27},
                       {0.2, -0.42},
                       {0.74, -0.3}})},
               breed.back};
    flesh.details = {{shape({{1.1, 0.12}, {0.6, 0.6}, {-0.3, 0.5}, {-0.8, 0.1}, {-0.2, 0.08}, {0.4, 0.1}}),
                      breed.belly, 0}};
    for (Point spot : {Point{0.26, -0.24}, {0.02, -0.12}, {-0.16, -0.22}, {-0.38, -0.08}})
        flesh.details.push_back({dot(spot.x, spot.y, 0.055), breed.spots, 0});
    const Part fin{.paths = {shape({{0.36, 0.08, true}, {0.16, 0.36}, {-0.02, 0.3, true}, {0.1, 0.12}})},
                   .color = breed.fin,
                   .line = 1.3,
                   .depth = 0.4};
    const Part lips{.paths = {dot(0.98, -0.02, 0.085), dot(0.95, 0.15, 0.075)},
                    .color = breed.fin,
                    .line = 1.3,
                    .depth = 0.4};
    const Part eye{
        .paths = {dot(0.64, -0.13, 0.14)},
        .color = "#fff8ec",
        .details = {{dot(isDazed ? 0.6 : 0.68, isDazed ? -0.2 : -0.12, isDazed ? 0.035 : 0.065), INK, 0}},
        .line = 1.2,
        .depth = 0};
    return {tail, crest, flesh, fin, lips, eye};
}

std::vector<Part> Trout(const Bone& body, double flap, bool isDazed) {
    return FishOf({"#5cc8f0", "#f0fbff", "#ff7a9c", "#2a6ac8", 1}, body, flap, isDazed);
}

std::vector<Part> Catfish(const Bone& body, double flap) {
    std::vector<Part> parts = FishOf({"#8f7ae0", "#f4e6d0", "#ff9a5a", "#5a46a8", 1.12}, body, flap, false);
    const std::vector<Path> whiskers{
        Curve(body.At(0.86, 0.04), body.At(0.62, 0.2), body.At(0.66, 0.6 - flap * 0.1)),
        Curve(body.At(0.94, -0.14), body.At(1.3, -0.4), body.At(1.0, -0.62 - flap * 0.1))};
    parts.push_back(Painted(ExtentOf(whiskers), [=](cairo_t* c) {
        Strokes(c, whiskers, {{8, INK}, {3.5, "#ffd8a0"}});
    }));
    return parts;
}

Part Drops(Point centre, double reach, double share) {
    Part water{.paths = {}, .color = "#bfefff", .line = 1.2, .depth = 0.4, .outline = false};
    Dice dice(4);
    for (int i = 0; i < 7; ++i) {
        const Bone way(centre, -84 + i * 28 + dice.Between(-8, 8), reach * dice.Between(0.75, 1));
        const double out = 0.7 + 0.3 * share, sunk = share * share * reach * 0.25,
                     size = (2.6 + reach / 50) * (1 - 0.6 * share);
        water.paths.push_back(
            Moved(Capsule(way.At(0, 0.11 - out), way.At(0, -out), size * 0.3, size), 0, sunk));
    }
    return water;
}

}  // namespace bosses::tackle
