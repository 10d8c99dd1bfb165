/*
 * Draws the barrels, their burst, the floor marks and a few loose effects as clips of their own,
 * apart from the captain. Each clip hands the sheet a function that turns a time into a Picture,
 * so a drawing depends on its time alone and nothing is kept from one to the next. y grows
 * downwards and the floor is at 0, so heights are negative. Barrel and Tin also serve the
 * captain's own drawings, so a change to them shows there too.
 */
#include "bake/bosses/hardokko/Barrels.h"

#include <cmath>

#include "bake/bosses/hardokko/Water.h"
#include "bake/draw/Motion.h"

namespace bosses::suds {

using Wrap = SheetClip::Wrap;

// The marks on the floor show the lanes of the attacks in his template.
constexpr double BURST_REACH = 102, BURST_DEPTH = 42, FLOOD_DEPTH = 66;

// Shapes are in the bone's units: 1 is 34 pixels across and BARREL_HALF_HEIGHT up or down, so the
// hoops turn with the keg. The star takes its angle in radians and needs the degrees converted.
std::vector<Part> Barrel(Point centre, double turn, double spark) {
    const Bone keg(centre, turn, 34, BARREL_HALF_HEIGHT);
    auto hoop = [&](double y) {
        return Detail{Blob({{-1.3, y - 0.12, true},
                            {0, y - 0.04},
                            {1.3, y - 0.12, true},
                            {1.3, y + 0.08, true},
                            {0, y + 0.16},
                            {-1.3, y + 0.08, true}},
                           keg),
                      BRASS};
    };
    Part body{{Blob({{-0.74, -1, true}, {0.74, -1, true}, {1, 0}, {0.74, 1, true}, {-0.74, 1, true}, {-1, 0}},
                    keg)},
              "#8a3ad8",
              {hoop(-0.7),
               hoop(0.62),
               {Star(centre.x, centre.y, 17, 8, turn * TURN / 360, 0.58), FOAM},
               {Oval(centre.x, centre.y, 6), ALARM, 0}}};
    body.depth = 1.8;
    const Point tip = keg.At(0.3, -1.45);
    // The flame pulses twice while `spark` runs from 0 to 1 and has the same size at both ends, so
    // a loop joins. At 0 its radius is 16, at 0.25 it is 10.
    Part flame{{Star(tip.x, tip.y, 13 + 3 * std::cos(spark * 2 * TURN), 6, spark, 0.45)},
               "#ff9a2a",
               {{Oval(tip.x, tip.y, 5), "#fffbe0", 0}}};
    flame.depth = 0;
    flame.outline = false;
    return {{{Capsule(keg.At(0, -0.9), tip, 3, 2.5)}, "#e8d8b0"}, body, flame};
}

// The outer ring shows the full reach, the inner one `share` of it. Each layer carries the
// colour's own alpha, so a caller fades the whole mark by passing a fainter colour, as the puddle
// does.
static Part FloorMark(double reach, double depth, double share, const Color& color) {
    return Painted({-reach, -depth, reach, depth}, [=](cairo_t* c) {
        auto ring = [&](double size) {
            const Bone floor({0, 0}, 0, reach * size, depth * size);
            return Blob({{-1, 0},
                         {-0.78, -0.78},
                         {0, -1},
                         {0.78, -0.78},
                         {1, 0},
                         {0.78, 0.78},
                         {0, 1},
                         {-0.78, 0.78}},
                        floor);
        };
        Flat(c, ring(1), color.Alpha(0.18 * color.a));
        Flat(c, ring(share), Shade(color).Alpha(0.36 * color.a));
        // With a dark edge it is plain also while the picture is grey.
        Strokes(c, {ring(1)}, {{12, INK.Alpha(0.85 * color.a)}, {7, color}, {2, FOAM.Alpha(color.a)}});
    });
}

// Balls of foam all over a dome; as they shrink, it falls apart.
static std::vector<Part> Cloud(double reach, double height, double radius) {
    constexpr int BALLS = 16;
    constexpr double GOLDEN = 0.618;
    std::vector<Part> cloud{{{}, LAVENDER}, {{}, FOAM}};
    for (int i = 0; i < BALLS; ++i) {
        // Steps of the golden ratio put neighbours in the list far apart on the half circle, so no
        // rows show. `out` falls from 1 for the first ball to 0.25 for the last, which fills the
        // dome from rim to middle; the rim ball has 0.7 of the radius, the innermost about 1.08.
        const double out = std::sqrt(1 - double(i) / BALLS), angle = std::fmod(i * GOLDEN, 1) * TURN / 2;
        cloud[i % 3 > 0].paths.push_back(Oval(reach * 0.8 * out * std::cos(angle),
                                              -20 - height * out * std::sin(angle),
                                              radius * (1.2 - 0.5 * out)));
    }
    return cloud;
}

// The hit box reaches 78 to each side, 24 less than the mark, and ends at 0.4 while most of the
// foam still stands.
static Picture Burst(double time) {
    // The cloud starts at half its reach and is at full width from about 0.19 on. `left` falls
    // slowly at first: 0.87 at 0.4, but about 0.11 at 0.95, where the cloud stops being drawn.
    const double wide = BURST_REACH * std::min(1.0, 0.5 + time * 2.6), left = 1 - std::pow(time, 2.2);
    Picture burst;
    if (time < 0.25) {
        Part flash{{Star(0, -62, 96 + time * 220, 10, time * 3, 0.55)},
                   "#ff9a2a",
                   {{Star(0, -62, 66 + time * 150, 10, time * 3, 0.55), "#fff2a0", 0}}};
        flash.depth = 0;
        burst.Add({flash});
    }
    if (time > 0 && time < 0.95) {
        burst.Add(Cloud(wide, 70 + 130 * std::sqrt(time), 36 * left));
        burst.Add({Foam({-wide * 0.84 * left, -8}, {wide * 0.84 * left, -8}, 10 + 15 * left, time)});
    }
    if (time > 0) burst.Add(Drops({0, -40}, 150, 190, 8, time));
    if (time > 0.4) burst.Add(RisingBubbles({-90, -230, 90, -40}, 5, time * 0.4));
    // Not on the first drawing: whom the barrel has passed by must be touched anew.
    if (time > 0 && time < 0.4) burst.AddBox("C_HIT", {-BURST_REACH + 24, -130, BURST_REACH - 24, 0});
    return burst;
}

void AddBarrelClips(BossSheet& sheet) {
    // Half a height above the origin, so that the barrel's foot stands on it.
    const Point centre{0, -BARREL_HALF_HEIGHT};
    sheet.AddClip("barrel_rise", 20, Wrap::Loop, 8, [&](double time) {
        return Picture{Barrel(centre, time * 360, time), {}, {}};
    });
    sheet.AddClip("barrel_fall", 14, Wrap::Loop, 4, [&](double time) {
        Picture barrel{Barrel(centre, 9 * Swing(time), time), {}, {}};
        barrel.AddBehind(Steam({8, -104}, {0, -90}, 13, time));
        barrel.AddBox("C_HIT", {-26, -60, 26, 0});
        return barrel;
    });
    SheetClip& burst = sheet.AddClip("barrel_burst", 16, Wrap::Once, 12, Burst);
    // Steps count from 0, so these are the second and the fourth. The clip needs at least four.
    burst.steps[1].event = "RemoveShadow";
    burst.steps[3].event = "AttackLevelUp";
    sheet.AddClip("barrel_mark", 14, Wrap::Loop, 5, [](double time) {
        return Picture{{FloorMark(BURST_REACH, BURST_DEPTH, 1 - 0.8 * time, ALARM)}, {}, {}};
    });
}

Part Tin(const Bone& tin) {
    auto slab = [&](double wide, double high) { return Slab(tin, -wide, -high, wide, high); };
    return {{slab(14, 22)}, "#c4d0de", {{slab(20, 13), "#8a3ad8"}}};
}

// The tin that he throws away in his entrance: it bounces, and fizzes away.
static Picture ThrownTin(double time) {
    // It flies for the first third, and shrinks over the last. The turn runs from 630 down to 90
    // degrees, so the tin ends on its side, where half its width, 14, is the height of its middle
    // above the floor.
    const double flight = std::min(time * 3, 1.0), left = std::clamp((1 - time) * 3, 0.0, 1.0);
    const double height = std::abs(Swing(flight)) * 60 * (1 - flight);
    const Bone tin({(1 - flight) * 110, -14 - height}, 90 + (1 - flight) * 540, left);
    Picture picture;
    // Must come before Foam, which divides by its radius: with nothing left that radius would be
    // 0.
    if (left == 0) return picture;
    picture.Add({Tin(tin)});
    if (flight == 1)
        picture.Add({Foam({-26 * left, -8}, {30 * left, -8}, 30 * (time - 0.2) * left, time * 3)});
    return picture;
}

static Picture DucksAndStars(double time) {
    Picture ring;
    for (int i = 0; i < 4; ++i) {
        // One loop is only half a circle. It still joins, because each thing then takes the place
        // of the one two further on, which is of the same kind. Size is 19 at the front and 11 at
        // the back; a duck is mirrored in front, so that it faces the way it swims.
        const double angle = (time / 2 + i / 4.0) * TURN, size = 15 + 4 * std::sin(angle);
        const Point at{72 * std::cos(angle), 17 * std::sin(angle)};
        const Bone duck(at, 0, std::sin(angle) > 0 ? -size : size, size);
        if (i % 2)
            ring.Add({{{Star(at.x, at.y, size, 5, angle)}, "#ffe24a"}});
        else
            ring.Add({{{Blob({{0.8, -0.8, true}, {1.5, -0.6, true}, {0.8, -0.4, true}}, duck)}, "#ff7a2a"},
                      {{Blob({{-1.1, -0.4, true},
                              {-0.1, -0.2, true},
                              {0.1, -1},
                              {0.8, -1},
                              {0.8, -0.2, true},
                              {0.8, 0.5},
                              {-0.6, 0.6}},
                             duck)},
                       "#ffe24a"}});
    }
    return ring;
}

void AddEffects(BossSheet& sheet) {
    // The inner ring grows from 0.3 to the full mark, which is as wide as the flood in Suds.cpp:
    // both use FLOOD_REACH.
    sheet.AddClip("flood_mark", 12, Wrap::Once, 11, [](double time) {
        return Picture{{FloorMark(FLOOD_REACH, FLOOD_DEPTH, 0.3 + 0.7 * time, ALARM)}, {}, {}};
    });
    sheet.AddClip("flood_puddle", 12, Wrap::Once, 7, [](double time) {
        return Picture{{FloorMark(FLOOD_REACH, FLOOD_DEPTH, 1, LAVENDER.Alpha(1 - 0.9 * time))}, {}, {}};
    });
    sheet.AddClip("stars", 14, Wrap::Loop, 8, DucksAndStars);
    sheet.AddClip("last_bubbles", 12, Wrap::Loop, 16, [](double time) {
        return Picture{RisingBubbles({-70, -150, 70, 0}, 6, time), {}, {}};
    });
    sheet.AddClip("tin", 12, Wrap::Once, 28, ThrownTin);
}

}  // namespace bosses::suds
