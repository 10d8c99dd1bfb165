// Rockets, and what they burst into. Bursts are pale, for the scenery to colour.
#include <algorithm>

#include "bake/draw/Motion.h"
#include "bake/stages/tiger_fair/TigerFair.h"

namespace tiger_fair {

// Each spark flies to its place, slows down, sinks and goes out.
static void Burst(Canvas& c, const std::vector<Point>& sparks, double time, double tail, double sinking,
                  const Color& color) {
    // Where a spark is at a given moment. The fourth power makes it shoot out and then hang: at
    // 0.25 it has gone 68% of its way, at 0.5 already 94%. The sinking grows with the square of
    // the time, so with 44 it is 11 at half time and 44 at the end.
    auto at = [&](Point spark, double when) {
        const double out = 1 - std::pow(1 - std::max(when, 0.0), 4);
        return Point{spark.x * out, spark.y * out + sinking * when * when};
    };
    // Stays at 1 until time is about 0.58, then falls evenly to 0 at time 1. The last frame is
    // therefore dark, which AddBurst relies on.
    const double life = std::min(1.0, 2.4 * (1 - time));
    // Seeded from the time, so that other sparks go missing in each frame, yet the same ones
    // whenever the sheet is baked.
    Dice flicker(unsigned(time * 100));
    Glow(c, 0, 0, 100, 100, color.Alpha(0.7 * std::pow(1 - time, 3)));
    for (Point spark : sparks) {
        if (time > 0.6 && flicker.Chance(time - 0.55)) continue;
        const Point head = at(spark, time);
        // The trail is the spark's own path, through where it was a little earlier. With a tail of
        // 0.6 at time 0.5 it begins at its place at 0.2 and passes the one at 0.35. The tiger's
        // tail is only 0.03, as long trails would blur his face.
        Strokes(c, {Curve(at(spark, time * (1 - tail)), at(spark, time * (1 - tail / 2)), head)},
                {{5, color.Alpha(0.16 * life)}, {1.8, color.Alpha(0.7 * life)}});
        Flat(c, Oval(head.x, head.y, 2.3), Mix(color, "#ffffff", 0.6).Alpha(life));
    }
    MakeLight(c);
}

// Rings of sparks, each 0.62 the size of the one before: 96, about 60 and 37 for the peony.
// AddBurst draws each frame afresh and so comes here again each time; the fixed seed is what keeps
// a spark on one course through the whole burst.
static std::vector<Point> Ball(double radius, const std::vector<int>& rings) {
    Dice dice(4);
    std::vector<Point> sparks;
    for (int count : rings) {
        for (int i = 0; i < count; ++i) {
            // Shifted by at most 0.4 of the gap to the next spark, so the ring looks uneven but
            // keeps its order and has no large holes.
            const double angle = (i + dice.Between(0, 0.4)) * TURN / count,
                         far = radius * dice.Between(0.9, 1);
            sparks.push_back({far * std::cos(angle), far * std::sin(angle)});
        }
        radius *= 0.62;
    }
    return sparks;
}

// The tiger's face as lines for its right half, each list one stroke of the pen, turned into
// sparks on both sides. There are no dice in it, so he comes out the same for every frame.
static std::vector<Point> TigerOfSparks() {
    const std::vector<std::vector<Point>> halfOfHim = {{{0, -62},
                                                        {32, -58},
                                                        {44, -80},
                                                        {66, -80},
                                                        {72, -60},
                                                        {64, -42},
                                                        {78, -8},
                                                        {96, 12},
                                                        {78, 20},
                                                        {86, 42},
                                                        {52, 52},
                                                        {26, 72},
                                                        {0, 76}},
                                                       {{14, -10}, {48, -26}, {38, -6}, {14, -10}},
                                                       {{0, 10}, {13, 10}, {0, 26}, {14, 40}, {34, 32}},
                                                       {{14, 42}, {20, 58}, {26, 40}},
                                                       {{0, -46}, {22, -46}},
                                                       {{0, -33}, {11, -33}},
                                                       {{74, 2}, {54, 8}},
                                                       {{72, 26}, {50, 24}}};
    std::vector<Point> sparks;
    for (const std::vector<Point>& line : halfOfHim)
        for (size_t i = 1; i < line.size(); ++i) {
            const Point from = line[i - 1], to = line[i];
            // Steps of 6.5 along the line, whatever its length: the one from 0 to 22 gets four
            // sparks, at 0, 6.5, 13 and 19.5. The end point is left out, as the next line starts
            // with it.
            for (double t = 0; t < 1; t += 6.5 / Distance(from, to))
                for (double side : {-1.0, 1.0})
                    sparks.push_back({side * std::lerp(from.x, to.x, t), std::lerp(from.y, to.y, t)});
        }
    return sparks;
}

// The clip NAME bursts once; NAME_often again and again, with `rest` dark frames in between.
static void AddBurst(PictureSheet& sheet, const std::string& name, float speed, size_t rest,
                     const PictureSheet::DrawAt& draw) {
    const int FRAMES = 14;
    std::vector<int> frames;
    // Counts from 1, so time goes from 1/14 to exactly 1 and the last frame is the dark one.
    for (int i = 1; i <= FRAMES; ++i)
        frames.push_back(sheet.Add(name + "_" + std::to_string(i), {110, 110, 130},
                                   [&](Canvas& c) { draw(c, double(i) / FRAMES); }));
    sheet.AddClip(name, speed, frames, SheetClip::Wrap::Once);
    // The rest repeats the number of the last frame and draws nothing new: the peony has 14 + 33 =
    // 47 frames in its clip, but 14 pictures. This must come after the first clip is added, which
    // is to end without the wait.
    frames.insert(frames.end(), rest, frames.back());
    sheet.AddClip(name + "_often", speed, frames);
}

static void Rocket(cairo_t* c) {
    Line(c, {-15, 0}, {-15, -70}, 3, IVORY);
    DrawParts(c, {{.paths = {Box(-16, -122, 32, 76)},
                   .color = SCARLET,
                   .details = {{Box(-20, -110, 40, 9), IVORY, 0},
                               {Box(-20, -64, 40, 9), IVORY, 0},
                               {Star(0, -83, 11, 5, UPRIGHT), GOLD, 0}}},
                  {.paths = {Polygon({{-24, -122}, {0, -162}, {24, -122}})}, .color = GOLD}});
}

// The bursts have to fit the 110 to each side and above, and the 130 below, that AddBurst gives
// them. The willow comes closest: a radius of 84 and a sinking of 44 make 128.
void AddFireworks(PictureSheet& sheet) {
    AddBurst(sheet, "peony", 12, 33, [](Canvas& c, double time) {
        Burst(c, Ball(96, {26, 16, 8}), time, 0.6, 16, "#ffffff");
    });
    AddBurst(sheet, "willow", 9, 29, [](Canvas& c, double time) {
        Burst(c, Ball(84, {20, 11}), time, 0.9, 44, BULB);
    });
    AddBurst(sheet, "tiger_burst", 7.5, 75,
             [](Canvas& c, double time) { Burst(c, TigerOfSparks(), time, 0.03, 8, AMBER); });
    sheet.Add("rocket", {34, 170, 6}, [](Canvas& c) { Rocket(c); });
    sheet.Add("spark", {10, 10, 10}, [](Canvas& c) {
        Glow(c, 0, 0, 10, 10, Color(1, 1, 1, 0.7));
        Flat(c, Star(0, 0, 7, 4, 0, 0.3), "#ffffff");
    });
}

}  // namespace tiger_fair
