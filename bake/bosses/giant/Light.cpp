/*
 * Makes the giant's light effects and the marks that his attacks leave on the roof. AddRays and
 * AddLights put frames and clips centred on their own origin into a sheet, most of them through
 * Lit, which wraps a painter in a picture of a given radius. The roof marks are made one at a
 * time: FloorMark picks a painter by name, and DrawingsOfMark and RoundsOfMark tell by the same
 * names how many drawings and repeats a mark has, so a new mark has to fit all three. Randomness
 * comes from fixed seeds or from the time.
 */
#include "bake/bosses/giant/Light.h"

#include <cmath>

#include "bake/bosses/giant/Colors.h"
#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"

namespace bosses::giant {

using Wrap = SheetClip::Wrap;
static const Color ORBS[] = {"#5ab4ff", "#ffe84a", "#ff6a4a", "#b6f04a", "#c8fff0", "#ffb84a"};

// The radii bound the picture around the origin, so a painter has to keep within them.
static Picture Lit(double radiusX, double radiusY, std::function<void(cairo_t*)> paint) {
    return PaintedPicture(Around({}, radiusX, radiusY), std::move(paint));
}
// The angle is in radians, and as y grows downwards it turns clockwise on the screen.
static Point Polar(double angle, double radius) {
    return {radius * std::cos(angle), radius * std::sin(angle)};
}

// ---- About him

static void PaintOrb(cairo_t* c, Point at, const Color& color) {
    Glow(c, at.x, at.y, 58, 58, color.Alpha(0.6));
    Flat(c, Oval(at.x, at.y, 21), color, 4);
    Flat(c, Oval(at.x, at.y, 12), Mix(color, WHITE, 0.75));
}

static void PaintHalo(cairo_t* c) {
    constexpr int RAYS = 24;
    constexpr double RING = 330;
    for (int ray = 0; ray < RAYS; ++ray) {
        // The half step puts the rays at 7.5, 22.5 degrees and so on, so the twelve orbs, at
        // multiples of 30 degrees, sit between them. Long and short rays alternate, and the middle
        // is left open up to a radius of 190.
        const double angle = TURN * (ray + 0.5) / RAYS, length = ray % 2 ? 400 : 440;
        Flat(c, Polygon({Polar(angle - 0.1, 190), Polar(angle, length), Polar(angle + 0.1, 190)}),
             (ray % 2 ? PINK : AMBER).Alpha(0.42));
    }
    Neon(c, {Oval(0, 0, RING)}, AMBER, 5);
    for (int orb = 0; orb < 12; ++orb) PaintOrb(c, Polar(TURN * orb / 12, RING), ORBS[orb % 6]);
}

static Picture Gem(double time) {
    // Brings the swing into 0 to 1, as a share for the colour and the glow.
    const double pulse = 0.5 + 0.5 * Swing(time);
    return Lit(60, 60, [=](cairo_t* c) {
        Flat(c, Star(0, 0, 38, 8, 0, 0.72), GOLD, 4);
        Flat(c, Polygon({{0, -25}, {21, 0}, {0, 25}, {-21, 0}}), Mix(DANGER, PINK, pulse), 3);
        Flat(c, Polygon({{0, -18}, {14, 0}, {0, 0}}), WHITE.Alpha(0.8));
        Glow(c, 0, 0, 60, 60, PINK.Alpha(0.2 + 0.3 * pulse));
    });
}

static Picture Charge(double time) {
    return Lit(230, 230, [=](cairo_t* c) {
        // The seed changes with the time, 51 at 0.5 for instance, so the bolts jump from drawing
        // to drawing yet come out the same in each bake.
        Dice dice(unsigned(time * 100) + 1);
        Glow(c, 0, 0, 170, 170, PINK.Alpha(0.7));
        // Two rings half a cycle apart close in on the gem, growing wider and brighter: half way
        // in, a ring has a radius of 127.5 and a width of 7. They end at a radius of 20, behind
        // the star that is painted last.
        for (double offset : {0.0, 0.5}) {
            const double way = std::fmod(time + offset, 1);
            Strokes(c, {Oval(0, 0, 215 * (1 - way) + 20)}, {{3 + 8 * way, WHITE.Alpha(0.8 * way)}});
        }
        for (int i = 0; i < 6; ++i)
            Neon(c,
                 {Jagged({0, 0}, Polar(TURN * (i + dice.Between(0, 0.8)) / 6, dice.Between(140, 215)), 17,
                         /*bends=*/4, dice)},
                 ORBS[i], 5);
        Flat(c, Star(0, 0, dice.Between(62, 78), 8, time * 90, 0.4), WHITE);
    });
}

static Picture Smoke(double time, bool inFront) {
    // The clip ends on an empty picture, with no smoke left behind.
    if (time >= 1) return {};
    // The same seed in all drawings of a layer gives a puff the same random numbers throughout, so
    // it drifts instead of jumping. The two layers differ in seed so as not to mirror each other.
    Dice dice(inFront ? 3 : 4);
    // The square root makes the smoke burst out and then slow down, while the square keeps it
    // dense at first: at 0.25 it has gone half the way but lost only a sixteenth.
    const double out = std::sqrt(time), left = 1 - time * time;
    Part cloud{{}, inFront ? "#d4ccf0" : "#9a90c8"};
    for (double side : {-1, 1})
        for (int puff = 0; puff < 7; ++puff) {
            // The size is at least 12 - 6 = 6 before shrinking, and the 1 added to the radius
            // keeps the oval from vanishing.
            const double x = 62 + 70 * out + puff * (8 + 5 * out), size = dice.Between(12, 30) - puff;
            const double y = (inFront ? 12 - puff * 2 : -34 + puff * 2) - dice.Between(0, 22 + 30 * time);
            cloud.paths.push_back(Oval(side * x, y, size * left * (1 - time * 0.5) + 1));
        }
    cloud.outline = false;
    cloud.depth = 1.4;
    return {{cloud}, {}, {}};
}

// Starts at the origin and runs to the right, so that it can be turned about its source.
static void PaintBeam(cairo_t* c) {
    Flat(c, Polygon({{0, 0}, {560, -46}, {860, 0}, {560, 46}}), GLARE.Alpha(0.6));
    Flat(c, Polygon({{0, 0}, {520, -18}, {760, 0}, {520, 18}}), WHITE.Alpha(0.8));
}

void AddRays(BossSheet& sheet) {
    sheet.AddFrame("halo", Lit(440, 440, PaintHalo));
    sheet.AddFrame("beam", {{Painted({0, -50, 860, 50}, PaintBeam)}, {}, {}});
}

void AddLights(BossSheet& sheet) {
    sheet.AddClip("gem", 8, Wrap::Loop, 6, Gem);
    sheet.AddClip("gem_charge", 18, Wrap::Loop, 6, Charge);
    sheet.AddClip("smoke_front", 20, Wrap::Once, 9, [](double time) { return Smoke(time, true); });
    sheet.AddClip("smoke_back", 20, Wrap::Once, 9, [](double time) { return Smoke(time, false); });
    for (int i = 0; i < 6; ++i)
        sheet.AddFrame("orb_" + std::to_string(i),
                       Lit(60, 60, [i](cairo_t* c) { PaintOrb(c, {}, ORBS[i]); }));
    sheet.AddFrame("blast", Lit(110, 110, [](cairo_t* c) {
                       Flat(c, Star(0, 0, 104, 11, 0, 0.6), "#ff6a3a", 5);
                       Flat(c, Star(0, 0, 78, 11, 0, 0.62), GLARE);
                       Flat(c, Star(0, 0, 46, 9, 10, 0.65), WHITE);
                   }));
    sheet.AddClip("hit_me", 12, Wrap::Loop, 4, [](double time) {
        // Turns the time back into the number of the drawing, 0 to 3 for the four of this clip.
        return Picture{{HitMeSign({}, int(time * 4))}, {}, {}};
    });
}

// ---- On the roof. The areas are those of the quakes in his template.

namespace {
// An ellipse-like area on the roof, and the x of each fist that strikes in it.
struct Quake {
    Point centre;
    double halfWidth, halfDepth;
    std::vector<double> fists;

    // Scales the outline about its centre: 1 is the whole area, smaller shares give the rings
    // inside it.
    Path Rim(double share) const {
        const double w = halfWidth * share, d = halfDepth * share;
        return Blob({{-w, 0},
                     {-w * 0.84, -d * 0.8},
                     {0, -d},
                     {w * 0.84, -d * 0.8},
                     {w, 0},
                     {w * 0.84, d * 0.8},
                     {0, d},
                     {-w * 0.84, d * 0.8}},
                    Bone(centre));
    }
};
}  // namespace

static const Quake ONE_FIST{{-192, 106}, 204, 110, {-192}}, BOTH_FISTS{{0, 122}, 426, 126, {-126, 126}};

// The inner ring meets the outer one as the blow lands.
static void PaintWarning(cairo_t* c, const Quake& quake, double time) {
    Flat(c, quake.Rim(1), DANGER.Alpha(0.16));
    Flat(c, quake.Rim(0.1 + 0.9 * time), DANGER.Alpha(0.3));
    Strokes(c, {quake.Rim(0.1 + 0.9 * time)}, {{4, GLARE}});
    Strokes(c, {quake.Rim(1)}, {{12, DANGER.Alpha(0.4)}, {5, DANGER}});
}

static void PaintCrater(cairo_t* c, const Quake& quake, double heat) {
    // The fixed seed gives the same cracks in every drawing, and in the separate crater mark too.
    // As the quake's heat falls to 0, its last drawing therefore passes into the crater without a
    // jump.
    Dice dice(9);
    for (double x : quake.fists) {
        std::vector<Path> cracks;
        for (int i = 0; i < 11; ++i) {
            const Point end = Polar(TURN * i / 11, dice.Between(130, 185));
            // Height is pressed to 0.38 so that the cracks lie on the roof: one 185 long comes at
            // most about 70 pixels nearer.
            cracks.push_back(Jagged({x, 132}, {x + end.x, 132 + end.y * 0.38}, 8, /*bends=*/4, dice));
        }
        Flat(c, Oval(x, 132, 112, 34), INK.Alpha(0.55));
        Strokes(c, cracks, {{8, INK}, {3, Mix(SPARK, WHITE, heat)}});
    }
}

static void PaintQuake(cairo_t* c, const Quake& quake, double time) {
    const double left = 1 - time;
    Flat(c, quake.Rim(1), CREAM.Alpha(0.85 * left * left));
    PaintCrater(c, quake, left);
    // At the end only the crater remains. Going on would ask for strokes and stones of no size.
    if (left <= 0) return;
    // The shock ring starts at 0.7 of the area and reaches its edge at a time of 0.3, then stays
    // there and thins out.
    Strokes(c, {quake.Rim(std::min(1.0, 0.7 + time))}, {{26 * left, AMBER.Alpha(0.8)}, {12 * left, WHITE}});
    Dice dice(2);
    // Rubble grows with the area: 14 stones for one fist, 30 for both.
    for (int i = 0; i < int(quake.halfWidth / 14); ++i) {
        const Point way = Polar(dice.Between(0, TURN), dice.Between(0.5, 0.95));
        // Zero at both ends and highest half way, where the factor is 0.25, so a stone hops at
        // most 55 pixels.
        const double hop = dice.Between(90, 220) * time * left;
        Flat(c,
             Star(quake.centre.x + way.x * quake.halfWidth, quake.centre.y + way.y * quake.halfDepth - hop,
                  dice.Between(8, 17) * std::sqrt(left), 3, i * 40 + time * 200, 0.8),
             "#8a8cb8", 2.5);
    }
}

// The lane that the hand sweeps.
static void PaintSweep(cairo_t* c, double time) {
    constexpr double FRONT = 156;
    Flat(c, RoundBox(-420, 0, 900, FRONT, 30), DANGER.Alpha(0.2));
    Strokes(c, {Polyline({{-400, FRONT}, {460, FRONT}})}, {{5, DANGER}});
    // The arrows stand 130 pixels apart, so by a time of 1 each has reached the place of the next
    // and the pattern joins up. The extra room on the right lets new ones enter.
    for (double x = 400 - time * 130; x > -380; x -= 130)
        Flat(c, Polygon({{x, 78}, {x + 50, 26}, {x + 84, 26}, {x + 34, 78}, {x + 84, 130}, {x + 50, 130}}),
             GLARE.Alpha(0.55));
}

static void PaintSummons(cairo_t* c, double time) {
    // Half a sine wave: closed at 0, fully open at 0.5 and closed again at 1. The check below
    // skips drawings with next to no width.
    const double open = std::sin(time * TURN / 2);
    if (open < 0.01) return;
    Ramp(c, Box(CRADLE.x - 62 * open, CRADLE.y - 230, 124 * open, 230), {SPARK.Alpha(0), SPARK.Alpha(0.7)});
    Flat(c, Oval(CRADLE.x, CRADLE.y, 80 * open, 24 * open), Mix(SPARK, WHITE, 0.6));
    Neon(c, {Oval(CRADLE.x, CRADLE.y, 96 * open, 30 * open)}, SPARK, 5);
}

// He draws the light out of the roof through his fingers.
static void PaintDrain(cairo_t* c, double time) {
    for (double x : {-228, 228})
        for (double offset : {0.0, 0.5}) {
            const double way = std::fmod(time + offset, 1), radius = 190 - 100 * way;
            Strokes(c, {Oval(x, 132, radius, radius * 0.32)},
                    {{12, PINK.Alpha(0.6 * way)}, {4, WHITE.Alpha(way)}});
        }
}

// The empty mark and the still crater need a single drawing. Names that match nothing, "warning"
// and "summons" among them, get 12.
int DrawingsOfMark(const std::string& name) {
    if (name.empty() || name.starts_with("crater")) return 1;
    return name == "sweep" || name == "drain" ? 5 : name.starts_with("quake") ? 8 : 12;
}

// Only the two marks whose movement joins up at the ends are repeated.
int RoundsOfMark(const std::string& name) { return name == "sweep" || name == "drain" ? 3 : 1; }

Picture FloorMark(const std::string& name, double time) {
    if (name.empty()) return {};
    // Names without "_both" fall back on one fist; sweep, summons and drain take no notice of the
    // area.
    const Quake& quake = name.ends_with("_both") ? BOTH_FISTS : ONE_FIST;
    // Large enough for either area and for the sweep. The painter captures copies of the name and
    // the quake, and an unknown name throws only when it runs.
    return {{Painted({-440, -70, 480, 250},
                     [=](cairo_t* c) {
                         if (name.starts_with("warning")) return PaintWarning(c, quake, time);
                         if (name.starts_with("quake")) return PaintQuake(c, quake, time);
                         if (name.starts_with("crater")) return PaintCrater(c, quake, 0);
                         // With five drawings at times 0, 0.25 and so on to 1, the factor gives 0,
                         // 0.2 to 0.8, one step short of a full cycle, so the first drawing is not
                         // shown twice in a row.
                         if (name == "sweep") return PaintSweep(c, time * 0.8);
                         if (name == "summons") return PaintSummons(c, time);
                         // Two rings repeat after half a cycle, so here the steps are 0, 0.1 to
                         // 0.4.
                         if (name == "drain") return PaintDrain(c, time * 0.4);
                         throw std::runtime_error("there is no mark \"" + name + "\"");
                     })},
            {},
            {}};
}

}  // namespace bosses::giant
