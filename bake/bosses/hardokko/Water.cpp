/*
 * Builds foam, bubbles, drops, waves, steam and rainbows from a place, a size and a time. No state
 * is kept between calls: where chance is wanted, a Dice with a seed of its own is made anew, so
 * the same things come out in each drawing and only time moves them. That holds as long as the
 * throws keep their order and number. Some are plain shapes in a Part, others are painted with
 * cairo.
 */
#include "bake/bosses/hardokko/Water.h"

#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"

namespace bosses::suds {

static const std::vector<Color> SPECTRUM = {"#ff4a5a", "#ff9a3a", "#ffe24a", "#5ae07a", "#4ab4ff", "#a86af4"};

// Angles are in whole turns. As y grows downwards, 0.5 is left, 0.75 the top and 1 the right.
static Path Arc(Point centre, double radius, double from, double to) {
    return {{{Segment::Kind::Arc, {centre.x, centre.y, radius, from * TURN, to * TURN}}}, false};
}

Part Foam(Point from, Point to, double radius, double time, const Color& color) {
    // At least two balls, so the division by balls - 1 below holds even when both ends meet; the
    // radius must not be 0. The front foam of the tub, 222 long with radius 15, gets 2 + 16 = 18.
    // The count is also the seed, so the sizes are dealt anew when it changes.
    const int balls = 2 + int(Distance(from, to) / (radius * 0.9));
    Dice dice{unsigned(balls)};
    Part foam{{}, color};
    for (int i = 0; i < balls; ++i) {
        const double along = double(i) / (balls - 1), swell = 0.12 * Swing(time + i * 0.37);
        const double size = radius * (dice.Between(0.7, 1.1) + swell);
        const double x = std::lerp(from.x, to.x, along);
        const double y = std::lerp(from.y, to.y, along) + radius * (i % 2 ? -0.35 : 0.15);
        foam.paths.push_back(Oval(x, y, size));
        if (i % 2)
            foam.details.push_back(
                {Oval(x - size * 0.2, y + size * 0.3, size * 0.22), Mix(color, LAVENDER, 0.4), 0});
    }
    return foam;
}

Part Bubble(Point at, double radius) {
    return Painted(Around(at, radius), [=](cairo_t* c) {
        Flat(c, Oval(at.x, at.y, radius), LAVENDER.Alpha(0.35));
        Strokes(c, {Oval(at.x, at.y, radius)}, {{3.6, Shade(LAVENDER)}, {1.6, FOAM}});
        Flat(c, Oval(at.x + radius * 0.35, at.y - radius * 0.35, radius * 0.24), "#ffffff");
    });
}

std::vector<Part> RisingBubbles(const Extent& area, int count, double time) {
    Dice dice(3);
    std::vector<Part> bubbles;
    for (int i = 0; i < count; ++i) {
        // The bubbles are spread evenly over the rise and start again at the bottom. They are full
        // size from age 0.2 to 0.86, and small at both ends, so the jump back hardly shows.
        const double age = std::fmod(time + double(i) / count, 1), x = dice.Between(area.left, area.right);
        const double size = dice.Between(7, 13) * std::min({1.0, 0.4 + age * 3, 0.3 + (1 - age) * 5});
        bubbles.push_back(
            Bubble({x + 6 * std::sin(age * TURN + i), area.bottom - age * area.Height()}, size));
    }
    return bubbles;
}

std::vector<Part> Drops(Point from, double reach, double height, int count, double time) {
    Dice dice(9);
    std::vector<Part> drops;
    for (int i = 0; i < count; ++i) {
        const double far = reach * dice.Between(0.35, 1) * (i % 2 ? 1 : -1),
                     high = height * dice.Between(0.5, 1);
        const double size = dice.Between(6, 11) * (1 - 0.6 * time);
        auto at = [&](double t) {
            // Starts at `from` and lands on the floor whatever the height: at t = 1 the last term
            // cancels from.y. From -120 with a height of 100, it is at -190 halfway.
            return Point{from.x + far * t, from.y - high * 4 * t * (1 - t) - from.y * t * t};
        };
        // Drawn only from 0.2 to 0.9 of the way, so a drop is neither at its source nor on the
        // floor. The thin end trails.
        const double now = 0.2 + 0.7 * time;
        drops.push_back({{Capsule(at(now - 0.035), at(now), size * 0.35, size)}, i % 3 ? LAVENDER : FOAM});
        drops.back().outline = false;
        drops.back().depth = 0.5;
    }
    return drops;
}

std::vector<Part> Breaker(Point foot, double length, double height, double time) {
    // The bone stretches the wave, so a negative length turns it to the left, as Flood does for
    // its other side.
    const Bone wave(foot, 0, length, height);
    const Path body = Blob({{0, 0, true},
                            {0.2, -0.4},
                            {0.5, -0.86},
                            {0.8, -1},
                            {1, -0.72, true},
                            {0.78, -0.62},
                            {0.74, -0.3},
                            {0.98, 0, true},
                            {0.5, 0.06}},
                           wave);
    const Path streak = Blob({{0.2, -0.08, true}, {0.46, -0.6}, {0.68, -0.74, true}, {0.52, -0.46}}, wave);
    const double ball = 7 + height * 0.07;
    return {{{body}, LAVENDER, {{streak, Mix(LAVENDER, FOAM, 0.6), 0}}},
            Foam(wave.At(0.56, -0.94), wave.At(0.98, -0.8), ball, time),
            Foam(wave.At(0.1, 0), wave.At(0.98, 0), ball * 0.8, time + 0.5)};
}

std::vector<Part> Steam(Point from, Point way, double radius, double time) {
    constexpr int PUFFS = 3;
    Part steam{{}, FOAM};
    steam.outline = false;
    steam.line = 1.2;
    steam.depth = 0.7;
    for (int i = 0; i < PUFFS; ++i) {
        // At time 1 each puff has reached the place of the next, so the loop joins. It grows from
        // 0.4 of the radius to nearly 1.2 at about 0.7 of the way, then shrinks fast to 0.15.
        const double age = (i + std::fmod(time, 1)) / PUFFS;
        const double size = radius * std::min(0.4 + age * 1.1, 0.15 + (1 - age) * 3.5);
        const Point at{from.x + way.x * age, from.y + way.y * age};
        steam.paths.push_back(Oval(at.x, at.y, size));
        steam.paths.push_back(Oval(at.x - size * 0.8, at.y + size * 0.3, size * 0.62));
    }
    return {steam};
}

Part Rainbow(Point centre, double radius, double share) {
    constexpr double BAND = 9;
    return Painted({centre.x - radius, centre.y - radius, centre.x + radius, centre.y}, [=](cairo_t* c) {
        // Bands lie 9 apart but are drawn 10 wide, so no gap shows. The bow grows from the left: a
        // share of 0.5 ends at the top, 1 on the right.
        for (size_t i = 0; i < SPECTRUM.size(); ++i)
            Strokes(c, {Arc(centre, radius - BAND * double(i), 0.5, 0.5 + share / 2)},
                    {{BAND + 1, SPECTRUM[i]}});
    });
}

Part GreatBubble(Point centre, double radius, double time) {
    return Painted(Around(centre, radius), [=](cairo_t* c) {
        // What it gains in width it loses in height. Moving the origin to the centre first keeps
        // the bubble in place as it is squeezed.
        const double wobble = 0.02 * Swing(time), sixth = 1.0 / double(SPECTRUM.size());
        const Saved saved(c);
        cairo_translate(c, centre.x, centre.y);
        cairo_scale(c, 1 + wobble, 1 - wobble);
        Flat(c, Oval(0, 0, radius), FOAM.Alpha(0.22));
        for (size_t i = 0; i < SPECTRUM.size(); ++i) {
            // The 6 must match the number of colours: then time 1 is one full turn of the ring,
            // and each sixth of it moves every colour to the place of the next.
            const double from = (double(i) + time * 6) * sixth;
            Strokes(c, {Arc({}, radius - 8, from, from + sixth * 0.96)}, {{12, SPECTRUM[i].Alpha(0.75)}});
        }
        Strokes(c, {Oval(0, 0, radius)}, {{7, Shade(LAVENDER)}, {3.5, FOAM}});
        Strokes(c, {Arc({}, radius * 0.82, 0.82, 0.9), Arc({}, radius * 0.82, 0.925, 0.932)},
                {{13, FOAM.Alpha(0.9)}});
    });
}

}  // namespace bosses::suds
