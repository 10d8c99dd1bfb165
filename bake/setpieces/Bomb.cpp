// Tigro's bomb on its circus stool, its blast, the smoke that fills the screen afterwards, and its counter.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/setpieces/SetPieces.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Light.h"

namespace {

const Color IRON = "#443c6c", GOLD = "#ffc43a", FLAME = "#ff7a2e", SOOT = "#3c3054";
const double STOOL = 62, RADIUS = 74;

void Stool(cairo_t* c, const Color& paint) {
    Flat(c, Oval(0, 0, 96, 13), INK.Alpha(0.45));
    Part drum{
        .paths = {Polygon({{-62, -STOOL}, {62, -STOOL}, {80, 0}, {-80, 0}})}, .color = paint, .depth = 1.6};
    for (double x : {-52.0, 0.0, 52.0})
        drum.details.push_back({Polygon({{x * 0.8, -STOOL + 8}, {x + 24, -8}, {x - 24, -8}}), CREAM});
    DrawParts(c, {drum,
                  {.paths = {RoundBox(-68, -STOOL - 4, 136, 13, 5)}, .color = GOLD},
                  {.paths = {RoundBox(-84, -11, 168, 13, 5)}, .color = GOLD}});
}

void Spark(cairo_t* c, Point at, double size, double turn) {
    Glow(c, at.x, at.y, size * 2.2, size * 2.2, AMBER.Alpha(0.7));
    Flat(c, Star(at.x, at.y, size * (1 + 0.25 * std::sin(turn * TURN * 2)), 7, turn * 2, 0.4), FLAME, 2);
    Flat(c, Star(at.x, at.y, size * 0.55, 7, turn * 2 + 0.4, 0.5), CREAM);
}

// heat: 0 is cold iron, 1 red and swollen. Returns the end of the fuse.
Point Bomb(cairo_t* c, double fuse, double heat) {
    const double radius = RADIUS + heat * 7, y = -STOOL - radius + 6;
    const Bone neck({0, y}, 24);
    const Point from = neck.At(0, -radius - 12), end = neck.At(fuse * 0.7, -radius - 16 - fuse * 0.6);
    Strokes(c, {Curve(from, neck.At(0, -radius - 16 - fuse * 0.6), end)}, {{11, INK}, {6, "#e0c090"}});
    Part ball{.paths = {Oval(0, y, radius)}, .color = Mix(IRON, "#f03a3a", heat), .depth = 2.6};
    for (double side : {-1.0, 1.0})
        for (double row : {-26.0, 2.0, 30.0})
            ball.details.push_back(
                {Polygon({{side * 86, y + row - 12}, {side * 46, y + row}, {side * 86, y + row + 10}}), FLAME,
                 0});
    ball.details.push_back({Oval(26, y - 48, 16, 8), Color(1, 1, 1, 0.55), 0});
    DrawParts(c, {{.paths = {Polygon({neck.At(-18, -radius - 14), neck.At(18, -radius - 14),
                                      neck.At(18, -radius + 10), neck.At(-18, -radius + 10)})},
                   .color = GOLD},
                  ball});
    for (double side : {-1.0, 1.0}) {  // a tiger's face is painted on it
        Flat(c, Polygon({{side * 36, y - 24}, {side * 8, y - 10}, {side * 28, y - 2}}), GOLD, 1.8);
        Flat(c, Oval(side * 23, y - 11, 2.4, 5), INK);
    }
    Flat(c, Blob({{-32, y + 16, true}, {0, y + 22}, {32, y + 16, true}, {0, y + 46}}), CREAM, 1.8);
    for (double x : {-16.0, 0.0, 16.0})
        Strokes(c, {Polyline({{x, y + 21}, {x, y + 44 - std::abs(x) / 2}})}, {{1.8, INK}});
    return end;
}

// Balls in a ring, drawn as one cloud.
void Billow(cairo_t* c, double y, double ring, double ball, const Color& color, unsigned seed) {
    if (ball < 2) return;
    Dice dice(seed);
    Part cloud{.paths = {Oval(0, y, std::min(ring, ball * 2))}, .color = color, .depth = 2.5};
    for (int i = 0; i < 11; ++i) {
        const double angle = (i + dice.Between(-0.3, 0.3)) * TURN / 11;
        cloud.paths.push_back(
            Oval(ring * std::cos(angle), y + ring * 0.75 * std::sin(angle), ball * dice.Between(0.75, 1.15)));
    }
    DrawParts(c, {cloud});
}

void Blast(Canvas& c, double time) {
    const double y = -STOOL - RADIUS - time * 50, grown = 1 - std::pow(1 - time, 3), left = 1 - time * time;
    Stool(c, Mix(RED, SOOT, 0.75));
    if (time < 0.4) Flat(c, Star(0, y, 220 + time * 380, 12, time, 0.45), time < 0.15 ? CREAM : GOLD, OUTER);
    Billow(c, y, 70 + 170 * grown, 104 * left, Mix(FLAME, "#8a7aa4", std::min(1.0, time * time * 2.5)), 1);
    Billow(c, y, 40 + 100 * grown, 84 * (1 - time * 1.4), Mix(GOLD, FLAME, time), 2);
    Billow(c, y, 20 + 50 * grown, 64 * (1 - time * 2.2), CREAM, 3);
}

// At half the screen's size.
void Smoke(Canvas& c) {
    Flat(c, Box(-324, -184, 648, 368), "#241a3c");
    Billow(c, 0, 290, 96, SOOT, 4);
    Billow(c, 0, 190, 74, "#5c4c78", 5);
    Saved saved(c);
    cairo_scale(c, 1.5, 0.9);
    Flat(c, Star(0, 0, 150, 13, 0.1, 0.66), RED, OUTER);
    Flat(c, Star(0, 0, 126, 13, 0.1, 0.7), GOLD);
}

void Counter(Canvas& c) {
    const Path plate = RoundBox(-78, -38, 186, 74, 16);
    Strokes(c, {plate}, {{10, INK}});
    Ramp(c, plate, {"#7a1c34", "#3a1030"});
    Strokes(c, {plate}, {{3.4, GOLD}});
    for (double y : {-10.0, 12.0}) Flat(c, Oval(8, y, 4.6), CREAM, 2);
    Strokes(c, {Curve({-68, -26}, {-62, -42}, {-50, -36})}, {{8, INK}, {4, "#e0c090"}});
    DrawParts(c, {{.paths = {Oval(-80, 2, 33)},
                   .color = IRON,
                   .details = {{Oval(-70, -14, 9, 5), "#c0b8e8", 0}},
                   .depth = 1.6}});
    Spark(c, {-50, -34}, 11, 0);
}

}  // namespace

void BakeBomb(const std::filesystem::path& output) {
    const PictureSheet::Reach reach{150, 320, 18};
    PictureSheet sheet;
    sheet.AddLoop("unlit", 1, 1, reach, [](Canvas& c, double) {
        Stool(c, RED);
        Bomb(c, 54, 0);
    });
    sheet.AddLoop("lit", 14, 4, reach, [](Canvas& c, double turn) {
        Stool(c, RED);
        Spark(c, Bomb(c, 54, 0), 17, turn);
    });
    sheet.AddLoop("hurry", 16, 8, reach, [](Canvas& c, double turn) {
        Stool(c, RED);
        Spark(c, Bomb(c, 16, 0.5 + 0.5 * std::cos(turn * TURN)), 24, turn);
    });
    SheetClip& blast = sheet.AddOnce("blast", 10, 10, {380, 520, 250}, Blast);
    blast.steps.resize(24, blast.steps.back());  // the stool stays empty until smoke hides it
    sheet.Add("smoke", {324, 184, 184}, Smoke);
    sheet.Add("boom", {400, 90, 90}, [](Canvas& c) {
        cairo_rotate(c, -0.08);
        Inked(c, "BOOM!", 0, -56, 112, "#e02c3c");
    });
    sheet.Add("counter", {124, 60, 46}, Counter);
    sheet.Write(output);
}
