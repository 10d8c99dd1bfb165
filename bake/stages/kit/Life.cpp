/*
 * Adds the small moving things of a stage to the sheet, each under a name of its own. Steam,
 * fireflies, drip, beacon and flag are loops, worked out afresh from `turn`, the share of the loop
 * that has passed. Nothing is carried from one picture to the next, so each motion has to arrive
 * at turn 1 where it began, or be invisible there. Cat and bird are made of a few single pictures,
 * which a clip then puts in order, with many of them used more than once.
 */
#include "bake/stages/kit/Life.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Light.h"

void AddSteam(PictureSheet& sheet, const std::string& name, const Color& color, double size) {
    sheet.AddLoop(name, 9, 12, {int(70 * size), int(205 * size), int(22 * size)},
                  [&](Canvas& c, double turn) {
                      cairo_scale(c, size, size);
                      for (int i = 0; i < 7; ++i) {
                          // Seven puffs, each a seventh of the loop ahead of the one before. One
                          // that reaches the top starts again at the bottom, and 1 - t has faded
                          // it out by then.
                          double t = std::fmod(turn + i / 7.0, 1), grow = 16 + 34 * t;
                          double x = std::sin(t * 5 + i * 2) * 13 * t + t * 12;
                          Glow(c, x, -4 - t * 146, grow, grow * 0.9,
                               color.Alpha(color.a * 0.62 * std::min(1.0, t * 6 + 0.15) * (1 - t)));
                      }
                  });
}

void AddFireflies(PictureSheet& sheet, const std::string& name, const Color& color) {
    sheet.AddLoop(name, 10, 24, {130, 190, 10}, [&](Canvas& c, double turn) {
        // The same seed for each picture, or the fireflies would jump about instead of drifting.
        Dice dice(17);
        for (int i = 0; i < 9; ++i) {
            double a = dice.Between(0, TURN), x = dice.Between(-90, 90), y = -dice.Between(30, 150),
                   w = turn * TURN;
            // Whole multiples of w close the loop. Fireflies with an even number blink once in it,
            // the others twice.
            double bright = 0.5 + 0.5 * std::sin(w * (1 + i % 2) + a);
            x += std::sin(w + a) * 17;
            y += std::sin(2 * w + a) * 9;
            Glow(c, x, y, 15, 15, color.Alpha(0.75 * bright));
            Flat(c, Oval(x, y, 2), Color("#faffd0").Alpha(bright));
        }
        MakeLight(c);
    });
}

void AddDrip(PictureSheet& sheet, const std::string& name, const Color& color) {
    sheet.AddLoop(name, 14, 22, {50, 30, 16}, [&](Canvas& c, double turn) {
        if (turn > 0.6) return;  // a pause before the next drop
        for (double late : {0.0, 0.14}) {
            // Each ring lasts 0.45 of the loop. The second starts at 0.14 and is gone by 0.59,
            // just before the pause.
            double t = (turn - late) / 0.45;
            if (t < 0 || t > 1) continue;
            LineAround(c, Oval(0, 0, 5 + 36 * t, 1.5 + 9 * t), 2.4 * (1 - t) + 0.5,
                       color.Alpha(0.7 * (1 - t)));
        }
        if (turn < 0.12)
            for (double k : {-7.0, 0.0, 7.0})
                Flat(c, Oval(k, -6 - turn * 90 + std::abs(k), 2), color.Alpha(0.9));
    });
}

void AddBeacon(PictureSheet& sheet, const std::string& name, const Color& color) {
    sheet.AddLoop(name, 2, 4, {30, 30, 30}, [&](Canvas& c, double turn) {
        // Goes out at once, without fading; for the rest of the loop the picture stays empty.
        if (turn > 0.3) return;
        Glow(c, 0, 0, 28, 28, color);
        Flat(c, Oval(0, 0, 3), Mix(color, "#ffffff", 0.7));
        MakeLight(c);
    });
}

void AddFlag(PictureSheet& sheet, const std::string& name, const Color& cloth, const Color& stripe) {
    sheet.AddLoop(name, 10, 8, {70, 14, 50}, [&](Canvas& c, double turn) {
        auto band = [&](double top, double bottom) {
            std::vector<Point> edge;
            // Goes round the cloth: points 0 to 10 follow the upper edge outward, 11 to 21 the
            // lower one back, so the shape closes.
            for (int i = 0; i < 22; ++i) {
                const double t = (i < 11 ? i : 21 - i) / 10.0;
                // The wave is multiplied by t, which holds the cloth still at the pole and lets it
                // swing by 6 at the free end. The stripe uses the same wave and so stays in its
                // place on the cloth.
                edge.push_back(
                    {t * 58, (i < 11 ? top : bottom) + std::sin(t * 6 - turn * TURN) * 6 * t + t * 4});
            }
            return Polygon(edge);
        };
        Flat(c, band(0, 32), cloth, 2.2);
        Flat(c, band(11, 21), stripe);
    });
}

void AddCat(PictureSheet& sheet, const std::string& name, const Color& fur) {
    auto cat = [&](Canvas& c, double tail, double ear, bool blink) {
        FootShadow(c, 30);
        // The tail comes before the body, which hides its root. The wider stroke of ink leaves an
        // outline of 3 on each side.
        Strokes(c, {Curve({18, -6}, {46 + tail * 4, -2 - tail * 5}, {40 + tail * 9, -26 - tail * 7})},
                {{15, INK}, {9, fur}});
        DrawParts(c, {{.paths = {Blob({{-17, 0}, {-17, -24}, {-8, -42}, {8, -42}, {22, -20}, {22, 0}})},
                       .color = fur,
                       .depth = 1.3},
                      {.paths = {Blob({{-21, -50},
                                       {-20, -66 - ear, true},
                                       {-9, -61},
                                       {7, -61},
                                       {17, -68, true},
                                       {19, -50},
                                       {10, -36},
                                       {-12, -36}})},
                       .color = fur,
                       .depth = 1}});
        for (double x : {-10.0, 8.0})
            if (blink)
                Flat(c, Box(x - 4, -51, 9, 2), LIME);
            else {
                Flat(c, Oval(x, -50, 4.6, 5), LIME, 1.4);
                Flat(c, Oval(x, -50, 1.4, 4), INK);
            }
        Flat(c, Polygon({{-3, -44}, {2, -44}, {-0.5, -41}}), PINK);
        for (double x : {-9.0, 3.0}) Flat(c, RoundBox(x, -9, 9, 9, 4), Mix(fur, "#ffffff", 0.25), 1.6);
    };
    std::vector<int> sitting;
    for (int i = 0; i < 8; ++i)
        sitting.push_back(sheet.Add(name + "_" + std::to_string(i), {70, 90, 12},
                                    [&](Canvas& c) { cat(c, std::sin(i * 0.7854), i == 5 ? 3 : 0, false); }));
    int blink = sheet.Add(name + "_blink", {70, 90, 12}, [&](Canvas& c) { cat(c, 0, 0, true); });
    std::vector<int> steps;
    for (int round = 0; round < 3; ++round) steps.insert(steps.end(), sitting.begin(), sitting.end());
    // Three swings make 24 steps, and the blink goes in after the second. Its tail is at 0, as in
    // the picture that follows, so only the eyes change.
    steps.insert(steps.begin() + 16, blink);
    sheet.AddClip(name, 8, steps);
}

void AddBird(PictureSheet& sheet, const std::string& name, const Color& body, const Color& wing) {
    std::vector<int> pecking;
    for (double down : {0.0, 0.5, 1.0}) {
        pecking.push_back(sheet.Add(name + "_" + std::to_string(int(down * 2)), {40, 50, 10}, [&](Canvas& c) {
            FootShadow(c, 19);
            Strokes(c, {Polyline({{-2, -12}, {-3, 0}}), Polyline({{4, -12}, {5, 0}})}, {{3, "#e8785a"}});
            // The head goes from (15, -32) down to (20, -11). Neck, beak and eye are all placed by
            // it and follow.
            Point head{15 + down * 5, -32 + down * 21};
            DrawParts(c,
                      {{.paths = {Blob({{-27, -13, true}, {-8, -26}, {8, -27}, {15, -17}, {6, -8}, {-8, -8}}),
                                  Capsule({9, -20}, head, 8, 6)},
                        .color = body,
                        .depth = 0.9}});
            Flat(c,
                 Polygon({{head.x + 5, head.y - 2},
                          {head.x + 13, head.y + 2 + down * 3},
                          {head.x + 4, head.y + 3}}),
                 AMBER, 1.5);
            Flat(c, Oval(head.x + 2, head.y - 1, 1.6), INK);
            Flat(c, Blob({{-18, -15, true}, {-4, -22}, {6, -17}, {-3, -12}}), wing, 1.5);
        }));
    }
    const int up = pecking[0], half = pecking[1], low = pecking[2];
    // Two quick pecks, a rest, then a longer one that stays low for two steps. `half` comes
    // between `up` and `low` each time, so the head never skips its middle position.
    sheet.AddClip(name, 10, {up, up, up, up, up, half, low, half, low, half, up,
                             up, up, up, up, up, up,   up,  half, low, low,  half});
}
