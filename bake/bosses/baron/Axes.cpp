/*
 * Builds the axes as lists of parts laid along a grip, and bakes clips of them flying and
 * shattering, and of the floor as it splits. Whatever looks random comes from Dice with fixed
 * seeds made anew for each drawing, so a bake can be repeated and a shape keeps its rolls from one
 * drawing to the next. Adding or reordering a roll changes those that follow it.
 */
#include "bake/bosses/baron/Axes.h"

#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"

namespace bosses::baron {

static const Color AXE_GOLD = "#ffc02e", HAFT = "#7a3a2e";

struct Metal {
    Color blade, edge, glow;
};

static Metal MetalOf(Element element) {
    const Metal metals[] = {{"#f0482a", "#ffe07a", "#ff9a2a"},
                            {"#5ac0ff", "#f0fcff", "#b0ecff"},
                            {"#ffd82e", "#fffce0", "#fff06a"},
                            {"#94876e", "#d8ccb0", "#8ad04a"}};
    // The rows stand in the order of the enum, so a new element needs its row at the same index.
    return metals[int(element)];
}

// ---- The axes themselves

// `head` is where it meets the haft, with a unit of half its width.
static Part Blade(const Bone& head, const Color& blade, const Color& edge) {
    Part part{{Blob({{-0.32, 0, true},
                     {0.32, 0, true},
                     {0.42, 0.5},
                     {1, 0.86, true},
                     {0.56, 1.4},
                     {0, 1.54},
                     {-0.56, 1.4},
                     {-1, 0.86, true},
                     {-0.42, 0.5}},
                    head)},
              blade};
    // At the middle this band starts at 1.2 while the blade ends at 1.54, which leaves an edge
    // about 0.34 units deep: some 12 pixels on a blade of size 34.
    part.details = {{Blob({{1.2, 0.6, true},
                           {1.2, 2, true},
                           {-1.2, 2, true},
                           {-1.2, 0.6, true},
                           {-0.5, 1.08},
                           {0, 1.2},
                           {0.5, 1.08}},
                          head),
                     edge, 1}};
    return part;
}

static Part Haft(const Bone& grip, double length, double radius) {
    return {{Capsule(grip.At(-26, 0), grip.At(length, 0), radius, radius)}, HAFT};
}

static Part Stud(Point at, double radius) { return {{Oval(at.x, at.y, radius)}, AXE_GOLD}; }

static Path Bolt(Point from, double angle, double length, Dice& dice) {
    std::vector<Point> points;
    // Five points at quarters of the length, thrown 3 to 12 pixels to alternate sides. The first
    // is thrown aside too, so a bolt begins beside `from` and not on it.
    for (int i = 0; i <= 4; ++i)
        points.push_back(Bone(from, angle).At(length * i / 4, (i % 2 ? 1 : -1) * dice.Between(3, 12)));
    return Polyline(points);
}

static void PaintAura(cairo_t* c, Element element, Point at, int flicker) {
    const Metal metal = MetalOf(element);
    // Three seeds, 5 to 7, taken in turn: the aura repeats after three drawings, and the same
    // flicker gives the same aura.
    Dice dice(unsigned(flicker % 3 + 5));
    for (int i = 0; i < 6; ++i) {
        const double angle = 60 * i + dice.Between(0, 40);
        const Point out = Bone(at, angle).At(dice.Between(48, 64), 0);
        if (element == Element::Fire) {
            // The six flames stand in a row from -32.5 to 32.5 pixels around the middle. Those at
            // the ends lose 25 pixels of height and the two inner ones 5, so that the fire comes
            // to a peak.
            const double x = at.x + (i - 2.5) * 13, tall = dice.Between(56, 92) - std::abs(i - 2.5) * 10;
            for (auto [size, color] : {std::pair{1.0, metal.glow}, {0.6, metal.edge}})
                Flat(c,
                     Blob({{x - 20 * size, at.y - 10},
                           {x + dice.Between(-12, 12), at.y - tall * size - 8, true},
                           {x + 20 * size, at.y - 10},
                           {x, at.y + 20}}),
                     color);
        } else if (element == Element::Ice) {
            Flat(c, Star(out.x, out.y, dice.Between(9, 16), 6, angle, 0.4), metal.edge, 1.2);
        } else if (element == Element::Thunder) {
            Strokes(c, {Bolt(at, angle, dice.Between(62, 84), dice)}, {{7, metal.blade}, {3, "#ffffff"}});
        } else {
            Flat(c, Star(out.x, out.y, dice.Between(6, 11), 3, angle, 0.8), i % 2 ? metal.glow : metal.blade,
                 1.4);
        }
    }
}

static Part Aura(Element element, Point at, int flicker) {
    // The part keeps the painter after this call is over, so element, place and flicker are
    // captured by copy.
    Part aura = Painted({at.x - 70, at.y - 76, at.x + 70, at.y + 70},
                        [=](cairo_t* c) { PaintAura(c, element, at, flicker); });
    aura.outline = false;
    return aura;
}

std::vector<Part> ThrowingAxe(Element element, const Bone& grip, int flicker) {
    const Metal metal = MetalOf(element);
    const double size = element == Element::Earth ? 42 : 34;
    // From here on the size is the unit: the aura's middle at 0.6 lies 20.4 pixels below the haft
    // for a size of 34, and 25.2 for the larger earth axe. The haft runs to 80, 20 pixels past the
    // head.
    const Bone head(grip.At(60, 0), grip.turn, size);
    return {Aura(element, head.At(0, 0.6), flicker),
            Haft(grip, 80, 6),
            Blade(head, metal.blade, metal.edge),
            {{Polygon({head.At(-0.3, 0), head.At(0, -0.8), head.At(0.3, 0)})}, metal.blade},
            Stud(head.At(0, 0), 9)};
}

std::vector<Part> GreatAxe(const Bone& grip) {
    const Point middle = grip.At(98, 0);
    const Color steel = "#a8b8d4", edge = "#f4f8ff";
    Part boss = Stud(middle, 17);
    boss.details = {{Oval(middle.x, middle.y, 9), "#d8384e", 1.2}};
    // The second blade is the first one turned half round on the same point. Each is 0.32 * 52 =
    // 16.6 pixels to either side where it meets the haft, so the boss, with its radius of 17, has
    // to come after both to cover the joint.
    return {Haft(grip, 134, 8), Blade({middle, grip.turn, 52}, steel, edge),
            Blade({middle, grip.turn + 180, 52}, steel, edge), boss, Stud(grip.At(-30, 0), 11)};
}

// ---- In flight

static Picture Flying(Element element, double time, int flicker) {
    const double turn = 360 * time;
    Picture picture;
    // The trail sweeps back 12 * 22 = 264 degrees from just ahead of the axe. Its outer side stays
    // at 62 pixels while the inner one goes from 36 to 62, so it tapers to a point. The inner
    // points are gathered in reverse, which lets them follow the outer ones as one closed outline.
    Part whirl = Painted({-64, -64, 64, 64}, [=](cairo_t* c) {
        std::vector<Point> outer, inner;
        for (int i = 0; i <= 12; ++i) {
            const Bone spoke({0, 0}, turn + 50 - 22 * i);
            outer.push_back(spoke.At(62, 0));
            inner.insert(inner.begin(), spoke.At(36 + 26 * i / 12.0, 0));
        }
        outer.insert(outer.end(), inner.begin(), inner.end());
        Flat(c, Polygon(outer), MetalOf(element).glow.Alpha(0.75));
    });
    whirl.outline = false;
    picture.Add({whirl});
    // Shifting the grip by -38 puts the hand's end 38 pixels behind the centre of the turn and the
    // head 60 - 38 = 22 before it, so the axe spins around a point on its haft.
    picture.Add(ThrowingAxe(element, {Bone({0, 0}, turn).At(-38, -10), turn}, flicker));
    picture.AddBox("C_HIT", {-46, -44, 50, 50});
    return picture;
}

static Picture Shattering(Element element, double time) {
    const Metal metal = MetalOf(element);
    Picture picture;
    if (time < 0.4) picture.Add({{{Star(0, 0, 56 + 60 * time, 8, time, 0.5)}, metal.edge}});
    // The same seed in each drawing gives a splinter the same roll each time, so it flies straight
    // out instead of jumping about.
    Dice dice(3);
    for (int i = 0; i < 9; ++i) {
        // Nine splinters, 40 degrees apart. A roll of 60 starts 30 pixels out and would be at 90
        // by time 1, while the centre sinks by up to 40 as if they fell.
        const Point at = Bone({0, 40 * time * time}, 40 * i).At(dice.Between(40, 80) * (0.5 + time), 0);
        picture.Add(
            {{{Star(at.x, at.y, 20 - 14 * time, 3, i + 3 * time, 0.6)}, i % 2 ? metal.blade : metal.glow}});
    }
    return picture;
}

void AddFlyingAxes(BossSheet& sheet) {
    constexpr int DRAWINGS = 6;
    for (const auto& [name, element] : ELEMENTS) {
        const std::string clip = std::string("axe_") + name;
        // Time times 6 gives back the number of the drawing; it is rounded because a product just
        // under a whole number would be cut to the one before. Six drawings are two rounds of the
        // aura's three.
        sheet.AddClip(clip, element == Element::Thunder ? 30 : 20, SheetClip::Wrap::Loop, DRAWINGS,
                      [&](double time) { return Flying(element, time, int(std::lround(time * DRAWINGS))); });
        sheet.AddClip(clip + "_hit", 18, SheetClip::Wrap::Once, 4,
                      [&](double time) { return Shattering(element, time); });
    }
}

// ---- On the floor

static const double QUAKE_DEPTH = 72;

static Picture OnFloor(std::function<void(cairo_t*)> paint) {
    Part part = Painted({-QUAKE_REACH, -QUAKE_DEPTH - 20, QUAKE_REACH, QUAKE_DEPTH}, std::move(paint));
    part.outline = false;
    return {{part}, {}, {}};
}

static Point OnRing(double turn, double share) {
    // A circle pressed flat, 290 wide to each side but 72 deep, as the floor is seen at a slant. A
    // share below 1 gives a smaller ring of the same proportions.
    return {std::cos(turn * TURN) * QUAKE_REACH * share, Swing(turn) * QUAKE_DEPTH * share};
}

static void PaintWarning(cairo_t* c, double time) {
    constexpr int DASHES = 20;
    std::vector<Path> dashes;
    for (int i = 0; i < DASHES; ++i) {
        // Each dash takes half of its twentieth of the ring, with a middle point so that it bends
        // along. Time moves them all on together.
        auto at = [&](double along) { return OnRing((i + time / 2 + along) / DASHES, 1); };
        dashes.push_back(Polyline({at(0), at(0.25), at(0.5)}));
    }
    Flat(c, Oval(0, 0, QUAKE_REACH, QUAKE_DEPTH), "#ff4a3a38");
    Strokes(c, dashes, {{9, INK}, {5, time > 0 ? "#fff0d2" : "#ff5a4a"}});
}

static void PaintQuake(cairo_t* c, double time) {
    // The ring grows from 0.82 and is full at time 0.36. `left` thins the strokes and is still 0.1
    // at time 1, so their width never falls to zero or below.
    const double share = std::min(0.82 + time * 0.5, 1.0), left = 1.1 - time;
    Dice dice(8);
    std::vector<Path> cracks;
    for (int i = 0; i < 14; ++i) {
        std::vector<Point> crack;
        // Each bend strays by at most 0.3 of the room between two cracks, so neighbours, at 0.6
        // together, cannot cross.
        for (int bend = 1; bend <= 5; ++bend)
            crack.push_back(OnRing((i + dice.Between(-0.3, 0.3)) / 14, share * bend / 5));
        cracks.push_back(Polyline(crack));
    }
    Strokes(c, cracks, {{10 * left, INK}, {5 * left, AXE_GOLD}});
    Strokes(c, {Oval(0, 0, QUAKE_REACH * share, QUAKE_DEPTH * share)},
            {{24 * left, AXE_GOLD}, {10 * left, "#ffffff"}});
    for (int i = 0; i < 18; ++i) {
        const Point foot = OnRing(i / 18.0, share);
        // The splinters of light sink into the floor by time 0.77, before the cracks have faded.
        const double tall = dice.Between(36, 58) * std::max(0.0, 1 - time * 1.3);
        Flat(c, Polygon({{foot.x - 11, foot.y}, {foot.x * 1.05, foot.y - tall}, {foot.x + 11, foot.y}}),
             "#fff0b8");
    }
}

void AddQuake(BossSheet& sheet) {
    constexpr int BLINKS = 4;
    SheetClip& warning = sheet.AddClip("quake_warning", 8, SheetClip::Wrap::Once, 2, [](double time) {
        return OnFloor([time](cairo_t* c) { PaintWarning(c, time); });
    });
    // A copy, since a vector's insert may not take its range from the vector itself. The steps end
    // up four times as long without any more drawings being made.
    const auto blink = warning.steps;
    for (int i = 1; i < BLINKS; ++i) warning.steps.insert(warning.steps.end(), blink.begin(), blink.end());
    sheet.AddClip("quake", 16, SheetClip::Wrap::Once, 5,
                  [](double time) { return OnFloor([time](cairo_t* c) { PaintQuake(c, time); }); });
}

}  // namespace bosses::baron
