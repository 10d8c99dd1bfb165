/*
 * Builds the things Tigro holds and the effects around him as parts for his drawings. The
 * functions keep no state: a `time` or a step number goes in, and the same one gives the same
 * shapes. Most effects gather their paths first and hand them to Inked, which fills them, or to
 * Penned, which draws them as lines. Those that go by step repeat after a few steps.
 */
#include "bake/bosses/espirro/Props.h"

#include <cmath>
#include "bake/draw/Motion.h"

namespace bosses::tigro {

// ---- Things

// Pip's, with a pepper on it.
std::vector<Part> Bottle(const Bone& teat) {
    Part glass{{Capsule(teat.At(34, 0), teat.At(72, 0), 17, 17)}, "#f0402c"};
    glass.details = {{Slab(teat, 74, -20, 96, 20), "#e8f4ff", 0},
                     {Blob({{34, -6}, {52, -8}, {66, 6, true}, {48, 4}, {36, 4}}, teat), "#ffd23e", 1.2}};
    // The collar comes last, for it covers the joint: the teat's round end reaches 23 and the
    // glass begins at 17, both within its 13 to 24.
    return {{{Capsule(teat.At(2, 0), teat.At(14, 0), 4, 9)}, "#f0c890"},
            glass,
            {{Slab(teat, 13, -17, 24, 17)}, "#58c8e8"}};
}

std::vector<Part> Remote(const Bone& grip, bool isLit) {
    // ShowRemote centres the signal's waves on this same -8, -66; move both together. The box is
    // drawn last and hides the foot of the antenna.
    const Point tip = grip.At(-8, -66), button = grip.At(0, -12);
    Part box{{Slab(grip, -17, -30, 17, 22)}, "#6a6490"};
    box.details = {{Oval(button.x, button.y, 10), isLit ? "#ffe680" : "#f0323c"},
                   {Slab(grip, -10, 6, 10, 13), "#2a2040", 0}};
    return {{{Capsule(grip.At(-8, -28), tip, 2, 2)}, "#c4d0de"},
            {{Oval(tip.x, tip.y, 6)}, isLit ? "#8ff4ff" : "#f0323c"},
            box};
}

// ---- Force

static Part Inked(const std::vector<Path>& shapes, const Color& color, double line = 2.4) {
    // Captured by value: the callback has its own copy of the paths, which are often temporaries
    // of the caller.
    return Painted(ExtentOf(shapes), [=](cairo_t* c) {
        for (const Path& shape : shapes) Flat(c, shape, color, line);
    });
}

static Part Penned(const std::vector<Path>& lines, const std::vector<Pen>& pens) {
    // Pens go from wide to narrow, so what the first one has over the next is left as an edge.
    return Painted(ExtentOf(lines), [=](cairo_t* c) { Strokes(c, lines, pens); });
}

Part Glint(Point at, double time) {
    // Stays at 8 until 0.25, swells to 38 at 0.625 and is back at 8 at the end.
    const double size = 8 + 30 * std::sin(std::max(0.0, time - 0.25) / 0.75 * PI);
    return Inked({Star(at.x, at.y, size, 4, time, 0.24)}, "#fffbe0");
}

Part Slash(double time) {
    std::vector<Path> cuts;
    // Each cut thins from 17 to about 2.5 while its upper end comes down from -262 to -142; the
    // lower end stays at -30.
    const double thick = 17 * (1 - time * 0.85), top = -262 + time * 120;
    for (double x : {160.0, 190.0, 220.0})
        cuts.push_back(Blob({{x - 50 + time * 40, top, true},
                             {x + 14, (top - 30) / 2 - 16},
                             {x - 16, -30, true},
                             {x + 14 - thick, (top - 30) / 2 - 12}}));
    return Painted(ExtentOf(cuts), [=](cairo_t* c) {
        // All the glows before all the cuts, so that none lies over its neighbour.
        Strokes(c, cuts, {{7 - time * 4, "#ff5a2e"}});
        for (const Path& cut : cuts) Flat(c, cut, "#fffbe8");
    });
}

Part SpeedLines(Point behind, double height, int step) {
    std::vector<Path> lines;
    for (int i = 0; i < 4; ++i) {
        // The remainder gives shifts of 0, 14, 28 and 7 at step 0. Each step adds 3 before the
        // remainder by 5 is taken, so the flicker repeats every five steps. x is the line's right
        // end.
        const double x = behind.x - (i * 7 + step * 3) % 5 * 7, y = behind.y + height * (i / 3.0 - 0.5);
        lines.push_back(RoundBox(x - 40 - height * 0.3, y, 40 + height * 0.3, 4, 2));
    }
    return Inked(lines, "#ffffffb0", 0);
}

Part Dust(int step) {
    std::vector<Path> puffs;
    for (int i = 0; i < 3; ++i) {
        // After four steps a puff is where the next one began, so the cloud loops without a jump.
        // The radius grows from 14 to 24 at age 0.4, then shrinks.
        const double age = (i + step % 4 / 4.0) / 3;
        puffs.push_back(Oval(-60 - age * 110, -12 - age * 22, 24 * std::sin((0.2 + age * 0.75) * PI)));
    }
    return Inked(puffs, "#f4e4ccc8", 0);
}

Part Waves(Point from, double radius, double time, const Color& color) {
    std::vector<Path> arcs;
    for (double side : {-1.0, 1.0})
        for (int i = 0; i < 3; ++i) {
            // Arcs travel from 0.52 of the radius outwards, and the remainder sends one that
            // arrives back to the start. With time running backwards they close in, as for the
            // inhaling.
            const double way = radius * (0.52 + 0.48 * std::fmod(i / 3.0 + time * 0.8, 1)), tall = way * 0.52;
            arcs.push_back(Curve({from.x + side * way * 0.84, from.y - tall},
                                 {from.x + side * way * 1.14, from.y},
                                 {from.x + side * way * 0.84, from.y + tall}));
        }
    return Penned(arcs, {{radius / 22 + 4, INK}, {radius / 22, color}});
}

Part FloorRing(double radius, double time) {
    const double wide = radius * (0.86 + 0.14 * time);
    return Penned({Oval(0, 0, wide, wide * 0.26)}, {{16 - 9 * time, "#ff7a2e"}, {7 - 4 * time, "#fff0b0"}});
}

Part Sparks(Point around, int step) {
    std::vector<Path> bolts;
    for (int i = 0; i < 7; ++i) {
        // Seven rays, 37 degrees apart, from -200 to 22: all round but for the side of the floor.
        // Odd steps shift them by 17, almost half a gap.
        const Bone ray(around, -200 + i * 37 + step % 2 * 17);
        bolts.push_back(Polyline({ray.At(104, 0), ray.At(124, 11), ray.At(132, -9), ray.At(160, 4)}));
    }
    return Penned(bolts, {{10, "#2a58d8"}, {5, "#c8f8ff"}});
}

Part Steam(const Bone& head, double time) {
    std::vector<Path> puffs;
    for (double side : {-1.0, 1.0})
        for (double way : {0.4, 0.7, 1.0}) {
            const Point at =
                head.At(side * (0.9 + way * (0.3 + time * 0.7)), -1.3 - way * (0.3 + time * 0.6));
            puffs.push_back(Oval(at.x, at.y, 4 + way * (6 + time * 7)));
        }
    return {.paths = puffs, .color = "#fff4e8", .depth = 0.6};
}

Part Sweat(const Bone& head, double time) {
    std::vector<Path> drops;
    for (double angle : {-140.0, -100.0, -52.0}) {
        // Takes only the head's place, so the drops neither tilt nor scale with it.
        const Bone ray({head.x, head.y}, angle);
        // The angle also sets each drop's phase. Angles must be negative here: a positive one
        // could make the remainder negative and pull the drop nearer than 84.
        const double way = 84 + std::fmod(time * 0.9 - angle / 100, 1) * 26;
        drops.push_back(Blob({{way - 12, 0, true}, {way + 2, -6}, {way + 8, 0}, {way + 2, 6}}, ray));
    }
    return Inked(drops, "#8fe0ff");
}

Part Hearts(Point from, double time) {
    std::vector<Path> hearts;
    for (int i = 0; i < 3; ++i) {
        const Bone bone({from.x + (i - 1) * 34.0, from.y - i % 2 * 30 - time * 36}, (i - 1) * 18,
                        8 + time * 7);
        hearts.push_back(
            Blob({{0, -0.45, true}, {0.55, -0.95}, {1.05, -0.3}, {0, 1, true}, {-1.05, -0.3}, {-0.55, -0.95}},
                 bone));
    }
    return Inked(hearts, "#ff5d91");
}

Part Snores(Point from, double time) {
    std::vector<Path> letters;
    for (int i = 0; i < 3; ++i) {
        // With 0.9 each letter stops just short of where the next one began: the first ends at
        // 0.3, not 1/3, so a loop does not show the same picture twice.
        const double age = (i + time * 0.9) / 3;
        const Bone bone({from.x + 4 * Swing(age), from.y - age * 90}, 12, 4 + age * 8);
        letters.push_back(Polyline({bone.At(-1, -1), bone.At(1, -1), bone.At(-1, 1), bone.At(1, 1)}));
    }
    return Penned(letters, {{8, INK}, {3.6, "#d8f0ff"}});
}

}  // namespace bosses::tigro
