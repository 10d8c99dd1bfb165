/*
 * Draws fire, props and a splash of water as clips. The Add functions hand the sheet a function
 * that works out a whole picture from the clip's time, so nothing is carried from frame to frame.
 * The hoop and Flames share Fire, which paints one outline at three thicknesses; the splash shows
 * Spout first and then Afloat, the figure in its buoy. Up is negative, with y = 0 as the ground or
 * the water's line.
 */
#include "bake/bosses/espirro/Pier.h"

#include <cmath>

#include "bake/bosses/espirro/Props.h"
#include "bake/draw/Motion.h"

namespace bosses::tigro {

using Wrap = SheetClip::Wrap;

// ---- Fire

static const std::pair<double, Color> HEAT[] = {
    {1, "#f03a24"}, {0.7, "#ff9a24"}, {0.38, "#fff0a0"}};  // outside in

static Path Tongue(const Bone& along, double length, double width, double flick) {
    return Blob({{-width, 0},
                 {0, -width},
                 {length * 0.5, -width * 0.6 + flick * 0.4},
                 {length, flick, true},
                 {length * 0.5, width * 0.6 + flick * 0.4},
                 {0, width}},
                along);
}

// `shapes` gives the fire's outline at a share of its thickness.
static Part Fire(const std::function<std::vector<Path>(double thickness)>& shapes) {
    // Layer 0 has the full thickness, so it serves for the extent and the dark outline, and the
    // thinner, hotter ones are painted over it.
    std::vector<std::vector<Path>> layers;
    for (const auto& heat : HEAT) layers.push_back(shapes(heat.first));
    return Painted(ExtentOf(layers[0]), [=](cairo_t* c) {
        Strokes(c, layers[0], {{5, "#701428"}});
        for (size_t i = 0; i < layers.size(); ++i)
            for (const Path& shape : layers[i]) Flat(c, shape, HEAT[i].second);
    });
}

Part Flames(const Bone& along, double length, double width, int step) {
    return Fire([=](double thickness) {
        return std::vector{
            Tongue(along, length * (0.4 + 0.6 * thickness), width * thickness, step % 2 ? 5 : -5)};
    });
}

// A circus hoop of flames, whose tongues trail up and back.
static Picture FireRing(double size, double strength, double turn) {
    const int TONGUES = 26;
    Picture ring;
    ring.parts = {Fire([=](double thickness) {
        std::vector<Path> tongues;
        for (int i = 0; i < TONGUES; ++i) {
            // The flicker depends on the turn and the tongue's number but not on the thickness, so
            // the three layers of a tongue move together. Tongues at the top point to -116 degrees
            // and those at the bottom to -160; the ones on the right are shorter.
            const double angle = TURN * i / TONGUES, flicker = Swing(turn + i * 0.38);
            const Bone root({38 * size * std::cos(angle), 68 * size * std::sin(angle)},
                            -138 - 22 * std::sin(angle));
            const double length = (std::cos(angle) > 0.3 ? 20 : 38) + 11 * flicker;
            tongues.push_back(
                Tongue(root, length * strength * thickness, 13 * strength * thickness, 4 * flicker));
        }
        return tongues;
    })};
    return ring;
}

void AddFireRing(BossSheet& sheet) {
    constexpr int GROWS = 3, BURNS = 6;
    sheet
        .AddClip("fire_ring", 20, Wrap::LoopSection, GROWS + BURNS,
                 [](double time) {
                     // Over nine frames `step` goes from 0 to 8. The size is 0.25, 0.5, 0.75 and
                     // then 1 from step 3, where the loop begins. The six burning frames are a
                     // sixth of a cycle apart, so the last leads back into the first.
                     const double step = time * (GROWS + BURNS - 1),
                                  size = std::min(1.0, (step + 1) / (GROWS + 1));
                     Picture ring = FireRing(size, 0.5 + size / 2, step / BURNS);
                     ring.AddBox("C_HIT", {-40 * size, -70 * size, 46 * size, 76 * size});
                     return ring;
                 })
        .loopStart = GROWS;
    // The dying ring still spreads, to 1.3, but gets no C_HIT box.
    sheet.AddClip("fire_ring_out", 20, Wrap::Once, 5,
                  [](double time) { return FireRing(1 + time * 0.3, 0.85 - time * 0.7, time); });
}

// ---- Things

void AddCradle(BossSheet& sheet) {
    const Color wood = "#c87a48", cloth = "#58c8e8";
    Part basket{{Blob({{-62, -82, true}, {62, -82, true}, {50, -34}, {0, -26}, {-50, -34}})}, "#f0cc8a"};
    for (double x = -48; x < 60; x += 16) basket.details.push_back({Box(x, -82, 2, 60), "#c8985a", 0});
    Part hood{{Blob({{64, -80, true}, {4, -80, true}, {2, -140, true}, {46, -124}})}, cloth};
    for (Point star : {Point{20, -120}, {42, -100}, {18, -94}})
        hood.details.push_back({Star(star.x, star.y, 7, 5), "#fff6c0", 0});
    const std::vector<Part> cradle{
        {{Capsule({-32, -34}, {-38, -10}, 5, 5), Capsule({32, -34}, {38, -10}, 5, 5)}, wood},
        {{Blob({{-70, -24, true}, {0, -11}, {70, -24, true}, {40, -5}, {0, 0}, {-40, -5}})}, wood},
        {{Oval(-22, -84, 34, 12)}, "#ff9ab0"},
        hood,
        basket,
        {{RoundBox(-68, -86, 136, 12, 6)}, "#fff0d2"}};
    const Part stand = Painted({-120, -240, -20, 4}, [](cairo_t* c) {
        Flat(c, RoundBox(-114, -12, 40, 12, 5), "#c87a48", 2.4);
        Strokes(c, {Polyline({{-94, -10}, {-94, -190}}), Curve({-94, -190}, {-90, -236}, {-40, -212})},
                {{9, INK}, {4.4, "#ffc02e"}});
        Strokes(c, {Polyline({{-40, -212}, {-40, -180}})}, {{2.4, INK}});
    });
    sheet.AddClip("cradle", 7, Wrap::Loop, 10, [&](double time) {
        // One number drives both the shift and the turn, so the cradle rolls as it rocks; the
        // stand is left out of Placed and keeps still.
        const double rock = Swing(time);
        return Picture{{stand, Placed(cradle, {rock * 5, 0}, {1, 1}, rock * 5)}, {}, {}};
    });
}

// Out of his paw, two bounces, and it lies there.
void AddFallingRemote(BossSheet& sheet) {
    sheet.AddClip("remote_falls", 18, Wrap::Once, 16, [](double time) {
        // It starts 170 up, is at 210 halfway through the first arc and reaches 0 at time 0.66;
        // the second arc peaks at 32.5. The extra 17 below is the height at which it comes to
        // rest.
        const double first = time / 0.66, second = (time - 0.66) / 0.34;
        const double height =
            first < 1 ? 170 + 330 * first - 500 * first * first : 130 * second * (1 - second);
        return Picture{Remote(Bone({70 + 90 * time, -17 - height}, 450 * time), false), {}, {}};
    });
}

// ---- The water. Its line is y = 0.

// A crown of water with a rim of foam, and drops that fly on when it has sunk.
static std::vector<Part> Spout(double time) {
    constexpr int POINTS = 9;
    // Peaks a little before half time and ends at 0.06, while the sine for the drops ends at 0.31,
    // which keeps them in the air once the crown is down.
    const double rise = std::sin(PI * (0.14 + time * 0.84)), wide = 110 + 70 * time;
    std::vector<Point> crown{{-wide * 0.55, 4, true}};
    Part drops{.paths = {}, .color = "#d8f4ff", .depth = 0.5},
        foam{.paths = {}, .color = "#ffffff", .depth = 0.8};
    for (int i = 0; i < POINTS; ++i) {
        // The remainders make the tips uneven: at full rise the middle one stands at 217, its left
        // neighbour at 158 and its right one at 182.
        const double side = 2.0 * i / (POINTS - 1) - 1,
                     tall = (205 - 50 * side * side - i % 2 * 44 + i % 3 * 12) * rise;
        if (i > 0) crown.push_back({(side - 1.0 / (POINTS - 1)) * wide * 0.84, -tall * 0.62});
        crown.push_back({side * wide, -tall, true});
        drops.paths.push_back(Oval(
            side * wide * 1.2, -(290 - 70 * side * side - i % 2 * 40) * std::sin(PI * (0.15 + time * 0.75)),
            10 - time * 6));
        foam.paths.push_back(Oval(side * wide * 0.62, -4, (18 + i % 2 * 7) * (0.4 + 0.6 * rise)));
    }
    crown.push_back({wide * 0.55, 4, true});
    Part water{.paths = {Blob(crown)}, .color = "#6cc4f4", .depth = 1.4};
    for (double side : {-0.7, -0.25, 0.25, 0.7})
        water.details.push_back(
            {Capsule({side * wide * 0.5, 0}, {side * wide * 0.9, -130 * rise}, 9, 2), "#d8f4ff", 0});
    return {water, drops, foam};
}

static Part Afloat(const Look& tigro, double depth, double turn) {
    constexpr double FURTHER_OFF = 0.8, ARMPITS = 136;
    Part buoy{{Capsule({-62, -ARMPITS}, {74, -ARMPITS}, 24, 24)}, "#fff6e8"};
    for (double x : {-66.0, -8.0, 50.0}) buoy.details.push_back({Box(x, -ARMPITS - 30, 28, 60), "#f0323c"});
    std::vector<Part> parts = tigro.InPose("afloat").parts;
    // The buoy goes in before the last three parts, so the "afloat" pose must end with the three
    // that belong in front of it.
    parts.insert(parts.end() - 3, buoy);
    const Part figure =
        Placed(parts, {0, (ARMPITS - 16 + depth) * FURTHER_OFF}, {FURTHER_OFF, FURTHER_OFF}, turn);
    return Painted({-130, -170, 130, 10}, [=](cairo_t* c) {
        Strokes(c, {Oval(0, 0, 96 + turn * 3, 9)}, {{4, "#c8ecffb0"}});
        Saved saved(c);
        // Keeps what is above the water line, plus a flat oval that rounds off the cut. The ripple
        // is drawn before the clip is set, so it shows whole.
        Trace(c, {Box(-200, -300, 400, 300), Oval(4, 0, 70, 6)});
        cairo_clip(c);
        figure.paint(c);
    });
}

void AddSplash(BossSheet& sheet, const Look& tigro) {
    constexpr int SPOUTS = 10, RISES = 3, BOBS = 10;
    sheet
        .AddClip("splash", 12, Wrap::LoopSection, SPOUTS + RISES + BOBS,
                 [&](double time) {
                     // Rounding gives a whole frame number from 0 to 22. Frames 0 to 9 are the
                     // spout, 10 to 12 lift him through depths of 110, 50 and -10, and the last
                     // ten make one full bob, so the loop from 13 closes.
                     const double step = std::round(time * (SPOUTS + RISES + BOBS - 1)), up = step - SPOUTS;
                     if (up < 0) return Picture{Spout(step / (SPOUTS - 1)), {}, {}};
                     const double bob = TURN * (up - RISES) / BOBS;
                     const double depth = up < RISES ? 110 - up * 60 : 3 * std::sin(bob);
                     return Picture{{Afloat(tigro, depth, 2.5 * std::cos(bob))}, {}, {}};
                 })
        .loopStart = SPOUTS + RISES;
}

}  // namespace bosses::tigro
