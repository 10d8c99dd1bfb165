// All elements in one glove, straight into the player's face.
#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/supers/Pictures.h"

// The order counts: stripe i of the glove and the picture orb_i have the same colour.
static const Color COLORS[] = {"#3a8af0", "#ffd02e", "#f04a2e", "#a8724a", "#5ad8b8", "#f0b04a"};

// Seen from the front, knuckles first.
static void DrawGlove(cairo_t* c) {
    // Six wedges of a sixth of a turn fan out from a point near the middle. They reach 520 and
    // more, far past the glove's outline at about 250, so they cover it up to its edge.
    std::vector<Detail> stripes;
    for (int i = 0; i < 6; ++i) {
        // The first wedge runs from -1.2 to about -0.15, and the sixth ends at 5.08, which is -1.2
        // again after a full turn.
        const double a = i * 1.0472 - 1.2, b = a + 1.0472;
        stripes.push_back({Polygon({{0, 10},
                                    {520 * std::cos(a), 520 * std::sin(a)},
                                    {600 * std::cos(a + 0.52), 600 * std::sin(a + 0.52)},
                                    {520 * std::cos(b), 520 * std::sin(b)}}),
                           COLORS[i], 0});
    }
    DrawBig(c, {{.paths = {Blob({{-250, -60},
                                 {-226, -180},
                                 {-110, -236},
                                 {60, -240},
                                 {200, -190},
                                 {252, -70},
                                 {240, 90},
                                 {150, 200},
                                 {0, 228},
                                 {-150, 204},
                                 {-236, 90}})},
                 .color = "#f4e8ff",
                 .details = stripes,
                 .line = 5,
                 .depth = 3.6}});
    // Three creases part the four fingers. The outer ones start lower, at about -202 against -213
    // in the middle, to follow the round top.
    for (double x : {-118.0, -6.0, 106.0})
        Strokes(c, {Curve({x, -214 + std::abs(x) * 0.1}, {x + 12, -120}, {x + 4, -30})}, {{15, INK}});
    DrawBig(
        c,
        {{.paths = {Blob(
              {{-246, 60}, {-200, -10}, {-60, -16}, {70, 6}, {104, 62}, {60, 118}, {-70, 116}, {-190, 130}})},
          .color = "#ff6ac0",
          .line = 5,
          .depth = 2.4}});
    Flat(c, Blob({{-190, -120}, {-150, -176}, {-90, -198}, {-130, -150}}), Color(1, 1, 1, 0.8));
    Flat(c, Blob({{-170, 26}, {-90, 6}, {0, 14}, {-90, 26}}), Color(1, 1, 1, 0.7));
}

// Of the screen: splinters round a hole, and cracks that run out from it.
static void DrawGlass(cairo_t* c) {
    // A fixed seed gives the same cracks at every bake, but a throw that is added or moved changes
    // those after it.
    Dice dice(21);
    std::vector<Path> cracks;
    for (int i = 0; i < 15; ++i) {
        const double a = i * 0.4189 + dice.Between(-0.12, 0.12), reach = dice.Between(300, 600);
        std::vector<Point> line;
        // A crack starts at 60, which leaves the hole free, and gets a point every 80: a reach of
        // 310 gives 60, 140, 220 and 300. The factors 1.1 and 0.8 flatten the pattern to suit a
        // screen that is wider than high.
        for (double r = 60; r < reach; r += 80)
            line.push_back({r * std::cos(a + dice.Between(-0.09, 0.09)) * 1.1,
                            r * std::sin(a + dice.Between(-0.09, 0.09)) * 0.8});
        cracks.push_back(Polyline(line));
    }
    for (double r : {120.0, 230.0}) {
        std::vector<Point> ring;
        for (int i = 0; i <= 15; ++i)
            ring.push_back({r * dice.Between(0.85, 1.1) * std::cos(i * 0.4189) * 1.1,
                            r * dice.Between(0.85, 1.1) * std::sin(i * 0.4189) * 0.8});
        // The sixteenth point is back at the angle of the first, but has its own throws, so it is
        // replaced by the first to close the ring.
        ring.back() = ring.front();
        cracks.push_back(Polyline(ring));
    }
    Strokes(c, cracks, {{9, INK}, {4, "#ffffff"}});
    // Nine steps of 0.7 make about one full turn. A splinter takes up 0.35 of its step, so as much
    // is left open between two of them.
    for (int i = 0; i < 9; ++i) {
        const double a = i * 0.7;
        Flat(c,
             Polygon({{130 * std::cos(a), 95 * std::sin(a)},
                      {250 * std::cos(a + 0.1), 185 * std::sin(a + 0.1)},
                      {240 * std::cos(a + 0.35), 175 * std::sin(a + 0.35)}}),
             Color(1, 1, 1, 0.3));
    }
}

void AddAll(PictureSheet& sheet) {
    sheet.AddCentred("glove", 580, 540, DrawGlove);
    sheet.AddCentred("glass", 1280, 1000, DrawGlass);
    for (int i = 0; i < 6; ++i)
        sheet.AddCentred("orb_" + std::to_string(i), 170, 170, [i](Canvas& c) {
            // The glow's radius of 84 just fits into the half size of 85.
            Glow(c, 0, 0, 84, 84, COLORS[i].Alpha(0.8));
            DrawParts(c, {{.paths = {Oval(0, 0, 42, 42)}, .color = COLORS[i], .line = 3, .depth = 1.6}});
            Flat(c, Oval(12, -14, 14, 11), "#ffffff");
        });
    // The papers take every second colour: 0, 2 and 4.
    for (int i = 0; i < 3; ++i)
        sheet.AddCentred("paper_" + std::to_string(i), 40, 40,
                         [i](Canvas& c) { Flat(c, RoundBox(-11, -7, 22, 14, 3), COLORS[i * 2], 3); });
    sheet.AddCentred("word", 620, 400, [](Canvas& c) { DrawWord(c, "POW!", 120, "#b04ae0", "#ffffff"); });
}
