/*
 * Paints walls, windows, signs, plants and people as layers of flat shapes that cover what came
 * before, so the order of calls is part of the picture. Larger pieces call smaller ones: a house
 * clips a wall texture to its body, and a lit window may hold a person or a plant. The caller's
 * Dice is shared state running through the random pieces, so a throw added, dropped or moved
 * changes the random choices made after it.
 */
#include "bake/draw/Kit.h"

#include <algorithm>
#include <cmath>

// The saved state has to end with this scope: cairo_clip can narrow an area but not widen it
// again, so a clip left behind would cut later drawing too.
void Clipped(cairo_t* c, const Path& area, const Drawing& inside) {
    Saved saved(c);
    Trace(c, area);
    cairo_clip(c);
    inside();
}

// Odd rows start one row height further left so that the joints do not line up. A rowHeight of 10
// gives bricks of 20 by 8 in steps of 22. Bricks may stick out at the sides and bottom; a caller
// that needs straight edges has to clip.
void Bricked(cairo_t* c, double x, double y, double width, double height, const Color& color,
             double rowHeight) {
    for (double row = 0; row * rowHeight < height; ++row)
        for (double at = std::fmod(row, 2) ? -rowHeight : 0; at < width; at += rowHeight * 2.2)
            Flat(c, RoundBox(x + at + 1, y + row * rowHeight + 1, rowHeight * 2.2 - 2, rowHeight - 2, 2),
                 color);
}

// The last plank takes what is left: width 50 with planks of 20 gives 20, 20 and 10. plank must be
// above 0, or the loop never moves on.
void Planks(cairo_t* c, double x, double y, double width, double height, const Color& color, double plank) {
    for (double at = 0; at < width; at += plank)
        Flat(c, Box(x + at, y, std::min(plank, width - at), height), color, 2);
}

// Lays faint marks over a wall that is already painted; it fills no background. Boards and blocks
// are regular and use no dice, the other kinds do, so another wall kind also shifts later throws.
void Texture(cairo_t* c, double x, double y, double width, double height, const Color& color, Wall wall,
             Dice& dice) {
    const Color dark = Shade(color).Alpha(0.45), light = Mix(color, "#ffffff", 0.25).Alpha(0.3);
    if (wall == Wall::Bricks)  // a few bricks tell the eye of all the others
        for (double row = 0; row * 13 < height - 13; ++row)
            for (double at = std::fmod(row, 2) * 14 + 6; at < width - 30; at += 28) {
                // The second throw, for the tone, happens only for bricks that are shown, about
                // one in five.
                if (!dice.Chance(0.2)) continue;
                Flat(c, RoundBox(x + at, y + row * 13 + 3, 25, 10, 2.5), dice.Chance(0.6) ? dark : light);
            }
    if (wall == Wall::Tiles)
        for (double row = 0; row * 20 < height - 1; ++row)
            for (double at = 0; at < width - 1; at += 20)
                Flat(c, Box(x + at + 1, y + row * 20 + 1, 18, 18),
                     dice.Chance(0.5) ? dark.Alpha(0.25) : light.Alpha(0.16));
    if (wall == Wall::Boards)
        for (double at = 16; at < height; at += 16) {
            Flat(c, Box(x, y + at, width, 2.5), dark);
            Flat(c, Box(x, y + at + 2.5, width, 1.5), light.Alpha(0.16));
        }
    if (wall == Wall::Blocks)
        for (double row = 0; row * 34 < height; ++row) {
            Flat(c, Box(x, y + row * 34, width, 2), dark);
            for (double at = std::fmod(row, 2) ? 40 : 80; at < width; at += 80)
                Flat(c, Box(x + at, y + row * 34, 2, 34), dark);
        }
    // One pair of strokes for each full 9000 square pixels: a wall of 300 by 240 gets 8 pairs.
    if (wall == Wall::Plaster)
        for (int i = 0; i < int(width * height / 9000); ++i) {
            double px = x + dice.Between(10, std::max(11.0, width - 50)),
                   py = y + dice.Between(10, height - 20);
            Flat(c, RoundBox(px, py, dice.Between(14, 40), 4, 2), dark.Alpha(0.3));
            Flat(c, RoundBox(px + 8, py + 8, dice.Between(8, 20), 4, 2), dark.Alpha(0.3));
        }
}

void House(cairo_t* c, double x, double width, double height, const Color& color, Wall wall, Dice& dice) {
    const Color pale = Mix(color, "#ffffff", 0.16), dark = Shade(color);
    const Path body = Box(x, -height, width, height);
    Ramp(c, body, {Mix(color, NIGHT, 0.45), Mix(color, NIGHT, 0.12), Mix(color, "#ff9a7a", 0.1)});
    Clipped(c, body, [&] {
        Texture(c, x, -height, width, height, color, wall, dice);
        Flat(c, Box(x + width - 9, -height, 9, height), dark.Alpha(0.5));
        Flat(c, Box(x + 3, -height, 4, height), pale.Alpha(0.4));
        Flat(c, Box(x, -height + 8, width, 12), dark.Alpha(0.6));  // the cornice's shadow
        Flat(c, Box(x, -20, width, 20), dark, 2.4);
        Flat(c, Box(x, -20, width, 5), pale.Alpha(0.5));
    });
    // The outline comes after the clipped part, since half of its 3 pixels lie outside the body
    // and would be cut off.
    Trace(c, body);
    SetColor(c, INK);
    cairo_set_line_width(c, 3);
    cairo_stroke(c);
    // The cornice straddles the roof line, from -height - 8 to -height + 8, which is just where
    // its shadow on the wall begins.
    Flat(c, Box(x - 3, -height - 8, width + 6, 16), Mix(pale, NIGHT, 0.25), 3);
    Flat(c, Box(x - 1, -height - 6, width + 2, 4), Mix(pale, "#ffffff", 0.25).Alpha(0.5));
}

// A lit pane throws for its light and its content, and once more for a person's pose; a dark pane
// throws nothing. Bars, outline and sill go over the content.
void Pane(cairo_t* c, double x, double y, double w, double h, bool lit, const Color& frame, Dice& dice) {
    // The first light stands twice in the list, so it comes up in 2 of 6 throws.
    static const std::vector<Color> lights = {"#ffc978", "#ffc978", "#ffd79a",
                                              "#ff9f7a", "#ffb0c0", "#9fe8e0"};
    Flat(c, Box(x - 4, y - 4, w + 8, h + 8), Mix(frame, NIGHT, 0.25), 2.4);
    const Path glass = Box(x, y, w, h);
    if (lit) {
        const Color light = dice.Pick(lights);
        Ramp(c, glass, {Mix(light, "#ffffff", 0.25), light, Mix(light, "#c0507a", 0.35)});
        Clipped(c, glass, [&] {
            const Color shadow = Mix(light, "#7a3060", 0.6);
            // Six results for four sights: curtains take two of them, and 5 leaves the room empty.
            int what = dice.Below(6);
            // The feet stand 16 below the glass, so only the upper part shows: with h = 40 the
            // figure is 46 tall and its head starts about 10 below the upper edge.
            if (what == 0) Person(c, x + w * 0.55, y + h + 16, h * 1.15, shadow, dice.Below(3));
            // side is 0 for the left curtain and 1 for the right; the formula puts the inner upper
            // corner at 0.25 or 0.75 of the width.
            if (what == 1 || what == 2)  // curtains
                for (double side : {0.0, 1.0})
                    Flat(c,
                         Blob({{x + side * w, y - 4, true},
                               {x + w * (0.5 - (0.5 - side) * 0.5), y - 4, true},
                               {x + w * (side ? 0.86 : 0.14), y + h * 0.6},
                               {x + side * w, y + h, true}}),
                         Mix(light, "#b04a7a", 0.55), 1.6);
            if (what == 3)  // a blind, half down
                for (double at = 0; at < h * 0.55; at += 5)
                    Flat(c, Box(x, y + at, w, 2.4), shadow.Alpha(0.6));
            if (what == 4) PotPlant(c, x + w * 0.5, y + h, h * 0.45, shadow);
        });
    } else {
        Ramp(c, glass, {"#2a2058", "#3b2c72"});
        Clipped(c, glass, [&] {
            Flat(c, Polygon({{x + w * 0.5, y}, {x + w * 0.8, y}, {x + w * 0.3, y + h}, {x, y + h}}),
                 Color("#8a7ad0").Alpha(0.18));
        });
    }
    Flat(c, Box(x, y + h * 0.45, w, 2.6), INK);
    if (w > 26) Flat(c, Box(x + w / 2 - 1.3, y, 2.6, h), INK);
    Trace(c, glass);
    SetColor(c, INK);
    cairo_set_line_width(c, 2.4);
    cairo_stroke(c);
    Flat(c, Box(x - 7, y + h + 3, w + 14, 6), Mix(Mix(frame, "#ffffff", 0.2), NIGHT, 0.15), 2);
}

// Splits width into count equal slots and centres a pane in each: width 120, count 3 and paneWidth
// 24 give offsets 8, 48 and 88. About half are lit.
void PaneRow(cairo_t* c, double x, double y, double width, int count, double paneWidth, double paneHeight,
             const Color& frame, Dice& dice) {
    for (int i = 0; i < count; ++i) {
        double at = x + (i + 0.5) * width / count - paneWidth / 2;
        Pane(c, at, y, paneWidth, paneHeight, dice.Chance(0.5), frame, dice);
    }
}

// inside runs under the clip, after the light and before the glare, so goods may reach past the
// glass and still seem to stand behind it.
void ShopWindow(cairo_t* c, double x, double y, double w, double h, const Color& light, const Color& frame,
                int bars, const Drawing& inside) {
    Flat(c, Box(x - 7, y - 7, w + 14, h + 14), frame, 3);
    const Path glass = Box(x, y, w, h);
    Ramp(c, glass, {Mix(light, "#ffffff", 0.45), light, Mix(light, "#b04a6a", 0.28)});
    Clipped(c, glass, [&] {
        inside();
        for (double at : {0.22, 0.72})
            Flat(c,
                 Polygon({{x + w * at, y},
                          {x + w * at + h * 0.35, y},
                          {x + w * at - h * 0.25, y + h},
                          {x + w * at - h * 0.6, y + h}}),
                 Color(1, 1, 1, 0.13));
    });
    // The bars divide the glass evenly: w = 90 with two bars puts their middles at 30 and 60.
    for (int i = 1; i <= bars; ++i) Flat(c, Box(x + w * i / (bars + 1) - 2.5, y, 5, h), frame, 2);
    Trace(c, glass);
    SetColor(c, INK);
    cairo_set_line_width(c, 3);
    cairo_stroke(c);
    Flat(c, Box(x - 10, y + h + 5, w + 20, 7), Mix(frame, "#ffffff", 0.2), 2.4);
}

void Door(cairo_t* c, double x, double w, double h, const Color& color, const Color& light) {
    Flat(c, Box(x - 6, -h - 6, w + 12, h + 6), Mix(color, NIGHT, 0.5), 3);
    Flat(c, Box(x, -h, w, h), color, 2.6);
    const Path glass = RoundBox(x + 8, -h + 9, w - 16, h * 0.52, 5);
    Ramp(c, glass, {Mix(light, "#ffffff", 0.4), light});
    Clipped(c, glass, [&] {
        // The streak runs the full height of the door; the clip keeps only the part on the glass.
        Flat(c, Polygon({{x + w * 0.5, -h}, {x + w * 0.8, -h}, {x + w * 0.4, 0}, {x + w * 0.1, 0}}),
             Color(1, 1, 1, 0.25));
    });
    Trace(c, glass);
    SetColor(c, INK);
    cairo_set_line_width(c, 2.4);
    cairo_stroke(c);
    Flat(c, RoundBox(x + 9, -h * 0.36, w - 18, h * 0.22, 3), Shade(color), 1.6);
    Flat(c, Oval(x + w - 10, -h * 0.42, 3.6), AMBER, 1.8);
    Flat(c, Box(x - 9, -6, w + 18, 8), "#8a78a8", 2.4);
}

void Awning(cairo_t* c, double x, double y, double width, double depth, const Color& one, const Color& other,
            Hem hem) {
    Flat(c, Box(x + 4, y + depth - 4, width - 8, 14), INK.Alpha(0.35));  // its shadow on the wall
    // At least 3, and | 1 makes an even count odd so that both outer stripes get the same colour:
    // width 100 gives 4, then 5 stripes of 20.
    int count = std::max(3, int(width / 25) | 1);
    double stripe = width / count, flare = 7;
    for (int i = 0; i < count; ++i) {
        const Color& color = i % 2 ? other : one;
        // Pushes the lower edge outward in proportion to its distance from the middle: at = 0
        // lands on x - 7, at = width lands 7 past the right end. Neighbours compute the same value
        // for their common edge, so no gap opens.
        auto spread = [&](double at) { return x + at + (at / width - 0.5) * 2 * flare; };
        double a = x + i * stripe, b = a + stripe, al = spread(i * stripe), bl = spread((i + 1) * stripe);
        Flat(c, Polygon({{a, y}, {b, y}, {bl, y + depth * 0.7}, {al, y + depth * 0.7}}), color, 2);
        Flat(c,
             Polygon(
                 {{a + 1, y + 1}, {b - 1, y + 1}, {b - 0.6, y + depth * 0.16}, {a + 0.6, y + depth * 0.16}}),
             Color(1, 1, 1, 0.3));
        double low = y + depth * 0.7, end = y + depth;
        const Color under = Shade(color);
        if (hem == Hem::Scallops)
            Flat(c,
                 Blob({{al, low, true},
                       {bl, low, true},
                       {bl - 1, end - 3},
                       {(al + bl) / 2, end + 2},
                       {al + 1, end - 3}}),
                 under, 2);
        else if (hem == Hem::Straight)
            Flat(c, Box(al, low, bl - al, depth * 0.3), under, 2);
        else
            Flat(c, Polygon({{al, low}, {bl, low}, {(al + bl) / 2, end + 3}}), under, 2);
    }
    Flat(c, Box(x - 2, y - 5, width + 4, 7), Mix(one, NIGHT, 0.4), 2.4);
}

// The alphabet is built at the first call and kept for the rest of the run, so all lettering here
// shares it.
const Alphabet& SignLetters() {
    static const Alphabet alphabet("content/lettering/alphabet.txt");
    return alphabet;
}

// The 0.13 for the stroke stands again where the tubes are drawn, so they have to change together.
// Measuring and writing must use the same hand, or text drifts off centre.
static Hand SignHand(double height) { return {height, height * 0.13, 0, height * 0.17}; }

// Takes off the spacing that Advance counts after the last letter, as it would push centred text
// to the left.
double TextWidth(const std::string& text, double height) {
    Hand hand = SignHand(height);
    return SignLetters().Advance(text, hand) - hand.spacing;
}

// y is the top of the letters; the board starts 13 higher. Text 100 wide gives a board of 136, 18
// more on each side, and that is the returned width.
double NeonSign(cairo_t* c, const std::string& text, double centre, double y, double height,
                const Color& tube, bool lit) {
    double width = TextWidth(text, height), left = centre - width / 2;
    Flat(c, RoundBox(left - 18, y - 13, width + 36, height + 26, 7), "#191036", 3.4);
    Trace(c, RoundBox(left - 13, y - 8, width + 26, height + 16, 4));
    SetColor(c, (lit ? tube : Color("#4a3a78")).Alpha(lit ? 0.55 : 1));
    cairo_set_line_width(c, 1.6);
    cairo_stroke(c);
    std::vector<Path> strokes = SignLetters().Write(text, left, y + height, SignHand(height));
    if (lit) {
        Glow(c, centre, y + height / 2, width * 0.8 + 40, height * 2.6, tube.Alpha(0.34));
        Neon(c, strokes, tube, height * 0.13);
    } else {
        Strokes(c, strokes, {{height * 0.13, Mix(tube, "#2a2058", 0.75)}});
    }
    return width + 36;
}

// Each part is centred by its own width, so narrow letters stay in the middle of the board. With
// height 20, three parts give a board 84 tall and baselines 24.4, 50.4 and 76.4 below y.
void UprightSign(cairo_t* c, const std::string& text, double centre, double y, double height,
                 const Color& tube, const Color& board) {
    std::vector<std::string> parts = Alphabet::Split(text);
    double step = height * 1.3, all = step * double(parts.size()) + height * 0.3, half = height * 0.62;
    // The brackets reach to the centre, but the board drawn over them leaves only the 14 pixels on
    // the left in sight.
    for (double at : {0.12, 0.85}) Flat(c, Box(centre - half - 14, y + all * at, half + 14, 5), "#3a2d63", 2);
    Flat(c, RoundBox(centre - half, y, half * 2, all, 9), board, 3.4);
    Flat(c, RoundBox(centre - half + 4, y + 4, 5, all - 8, 2), Color(1, 1, 1, 0.18));
    Trace(c, RoundBox(centre - half + 6, y + 6, half * 2 - 12, all - 12, 6));
    SetColor(c, tube.Alpha(0.7));
    cairo_set_line_width(c, 2);
    cairo_stroke(c);
    Glow(c, centre, y + all / 2, height * 2.2, all * 0.75, tube.Alpha(0.32));
    for (size_t i = 0; i < parts.size(); ++i)
        Neon(c,
             SignLetters().Write(parts[i], centre - TextWidth(parts[i], height) / 2,
                                 y + height * 1.22 + step * double(i), SignHand(height)),
             tube, height * 0.13);
}

// Uses a heavier stroke and tighter spacing than the neon hand, so the width is measured here with
// that same hand and not through TextWidth.
void Painted(cairo_t* c, const std::string& text, double centre, double y, double height, const Color& color,
             double slant) {
    Hand hand{height, height * 0.2, slant, height * 0.12};
    double width = SignLetters().Advance(text, hand) - hand.spacing;
    Strokes(c, SignLetters().Write(text, centre - width / 2, y + height, hand), {{hand.weight, color}});
}

void Lantern(cairo_t* c, double x, double y, double r, const Color& color) {
    Flat(c, Box(x - 0.8, y - r * 1.7, 1.6, r * 0.8), INK);
    Glow(c, x, y, r * 3.2, r * 3.2, color.Alpha(0.4));
    Flat(c, Oval(x, y, r, r * 0.95), color, 2.4);
    Flat(c, Oval(x - r * 0.1, y - r * 0.1, r * 0.62, r * 0.68), Mix(color, "#fff2c0", 0.5));
    for (double k : {-0.45, 0.0, 0.45}) {
        Trace(c, Curve({x + k * r, y - r * 0.85}, {x + k * r * 1.7, y}, {x + k * r, y + r * 0.85}));
        SetColor(c, Shade(color).Alpha(0.6));
        cairo_set_line_width(c, 1.3);
        cairo_stroke(c);
    }
    // Box counts from its upper edge, so the lower cap starts at 0.8 r to end near the bottom of
    // the body.
    for (double side : {-1.0, 0.8})
        Flat(c, Box(x - r * 0.45, y + side * r, r * 0.9, r * 0.24), "#3a2050", 1.6);
    Flat(c, Box(x - 1.2, y + r, 2.4, r * 0.6), AMBER);
}

// Colours repeat when there are more bulbs than colours; colors must not be empty if count is
// above 0.
void Bulbs(cairo_t* c, Point from, Point to, double sag, int count, const std::vector<Color>& colors) {
    auto at = [&](double t) {
        // A parabola that is 0 at both ends and sag in the middle: sag 20 lowers the line by 15 at
        // t = 0.25 and by 20 at t = 0.5.
        return Point{from.x + (to.x - from.x) * t, from.y + (to.y - from.y) * t + sag * 4 * t * (1 - t)};
    };
    std::vector<Point> line;
    for (int i = 0; i <= 16; ++i) line.push_back(at(i / 16.0));
    Strokes(c, {Polyline(line)}, {{2.2, INK}});
    for (int i = 0; i < count; ++i) {
        // The half step keeps bulbs off the ends: four bulbs hang at 1/8, 3/8, 5/8 and 7/8.
        Point p = at((i + 0.5) / count);
        const Color& color = colors[size_t(i) % colors.size()];
        Glow(c, p.x, p.y + 6, 20, 20, color.Alpha(0.5));
        Flat(c, Oval(p.x, p.y + 6, 4, 5), Mix(color, "#ffffff", 0.45), 1.6);
    }
}

void WallLamp(cairo_t* c, double x, double y, const Color& light) {
    Glow(c, x, y + 16, 80, 90, light.Alpha(0.34));
    Flat(c, Box(x - 2, y - 16, 4, 14), "#3a2d63", 2);
    Flat(c, Blob({{x - 6, y - 6, true}, {x + 6, y - 6, true}, {x + 15, y + 5, true}, {x - 15, y + 5, true}}),
         "#4a3a78", 2.4);
    Flat(c, Oval(x, y + 6, 9, 4), Mix(light, "#ffffff", 0.6), 1.6);
}

void Cooler(cairo_t* c, double x, double y) {
    DrawPart(c, {.paths = {Box(x, y, 46, 32)}, .color = "#8f86b4", .line = 1.6, .depth = 0.6});
    Flat(c, Oval(x + 18, y + 16, 11), "#4a4078", 2);
    // Each line runs through the hub to both sides, so three lines at 0, 60 and 120 degrees make
    // six blades.
    for (double turn : {0.0, 1.0472, 2.0944})
        Strokes(c,
                {Polyline({{x + 18 - 9 * std::cos(turn), y + 16 - 9 * std::sin(turn)},
                           {x + 18 + 9 * std::cos(turn), y + 16 + 9 * std::sin(turn)}})},
                {{1.6, "#a79fd0"}});
    for (double at : {8.0, 14.0, 20.0}) Flat(c, Box(x + 34, y + at, 8, 2), "#4a4078");
    Flat(c, Box(x + 6, y + 32, 5, 6), INK);
    Flat(c, Box(x + 35, y + 32, 5, 6), INK);
}

void Pipe(cairo_t* c, double x, double top, double bottom) {
    Flat(c, Box(x, top, 9, bottom - top), "#54488a", 2.2);
    Flat(c, Box(x + 2, top, 2, bottom - top), Color("#b0a4e0").Alpha(0.5));
    // Clamps start 24 below the top: a pipe from -200 to 0 has them at -176, -100 and -24.
    for (double y = top + 24; y < bottom; y += 76) Flat(c, Box(x - 3, y, 15, 7), "#6b5fa0", 2);
}

void Posters(cairo_t* c, double x, double y, int count, Dice& dice) {
    static const std::vector<Color> papers = {"#e8a04a", "#d0607e", "#4aa8a8", "#c8b8d8", "#7a6ad0"};
    for (int i = 0; i < count; ++i) {
        // State is saved for each poster, because shift and turn would otherwise add up from one
        // sheet to the next.
        Saved saved(c);
        cairo_translate(c, x + i * 40 + 16, y + 24);
        cairo_rotate(c, dice.Between(-0.09, 0.09));
        const Color paper = Mix(dice.Pick(papers), NIGHT, 0.2);
        Flat(c, Box(-16, -24, 32, 46), paper, 2);
        switch (dice.Below(4)) {
            case 0:
                Flat(c, Star(0, -4, 12, 7), CREAM);
                break;
            case 1:
                Flat(c, Oval(0, -5, 10), Shade(paper));
                Flat(c, Oval(-3, -7, 3), CREAM);
                break;
            case 2:  // a fist
                Flat(c, RoundBox(-9, -14, 18, 15, 5), CREAM);
                Flat(c, Box(-5, 0, 10, 8), CREAM);
                break;
            default:
                for (double at : {-16.0, -9.0, -2.0}) Flat(c, Box(-11, at, 22, 4), Shade(paper));
        }
        Flat(c, Box(-11, 11, 22, 3), INK.Alpha(0.6));
        Flat(c, Box(-11, 16, 14, 2.4), INK.Alpha(0.6));
    }
}

// The box is drawn last and hides the lower ends of the leaves. Width 40 gives tufts at 5, 13, 21
// and 29.
void FlowerBox(cairo_t* c, double x, double y, double width, Dice& dice) {
    for (double at = 5; at < width - 3; at += 8) {
        Flat(c, Oval(x + at, y - dice.Between(2, 6), 6, 6), dice.Pick<Color>({"#3f8a6a", "#4f9a70"}), 1.4);
        if (dice.Chance(0.6)) Flat(c, Oval(x + at, y - 9, 3.2), dice.Pick<Color>({PINK, AMBER, CREAM}), 1.2);
    }
    Flat(c, Box(x, y, width, 11), "#8a4a5a", 2.2);
}

// y is the foot of the pot. turn is a leaf's angle from upright in radians, negative to the left;
// leaves that lean further are shorter, and those to the right are shaded.
void PotPlant(cairo_t* c, double x, double y, double size, const Color& leaf) {
    for (double turn : {-1.0, -0.55, -0.15, 0.25, 0.65, 1.05}) {
        double tip = size * (1 - std::abs(turn) * 0.25);
        Point end{x + std::sin(turn) * tip * 0.9, y - size * 0.35 - std::cos(turn) * tip * 0.75};
        Point side{x + std::sin(turn + 0.35) * tip * 0.5, y - size * 0.4 - std::cos(turn + 0.35) * tip * 0.4};
        Point other{x + std::sin(turn - 0.35) * tip * 0.5,
                    y - size * 0.4 - std::cos(turn - 0.35) * tip * 0.4};
        end.corner = true;
        Flat(c, Blob({{x, y - size * 0.3, true}, other, end, side}), turn < 0 ? leaf : Shade(leaf), 1.6);
    }
    // The pot covers the roots: its rim is at 0.36 of size, above the 0.3 where the leaves begin.
    Flat(c,
         Polygon({{x - size * 0.26, y - size * 0.36},
                  {x + size * 0.26, y - size * 0.36},
                  {x + size * 0.18, y},
                  {x - size * 0.18, y}}),
         "#b8604a", 2);
}

void Tree(cairo_t* c, double x, double y, double height, const Color& leaf, Dice& dice) {
    double crown = height * 0.33;
    Flat(c,
         Blob({{x - 13, y, true},
               {x - 6, y - height * 0.3},
               {x - 5, y - height * 0.6, true},
               {x + 5, y - height * 0.6, true},
               {x + 6, y - height * 0.3},
               {x + 14, y, true}}),
         "#4a3058", 2.8);
    std::vector<Path> puffs;
    // Offsets and radius are in units of crown, from a point 0.42 of the height up. The highest
    // puff reaches 1.35 + 0.6 = 1.95 crowns, so the tree ends at about 1.06 of height.
    for (auto [px, py, r] : {std::array{-0.75, 0.55, 0.6},
                             {0.75, 0.5, 0.62},
                             {-0.5, 0.95, 0.62},
                             {0.5, 1.0, 0.65},
                             {0.0, 1.35, 0.6},
                             {0.0, 0.7, 0.8}})
        puffs.push_back(Oval(x + px * crown, y - height * 0.42 - py * crown, r * crown));
    DrawPart(c, {.paths = puffs, .color = leaf, .line = 2.8, .depth = 2.6});
    for (int i = 0; i < 16; ++i) {
        double px = x + dice.Between(-1, 1) * crown, py = y - height * 0.42 - dice.Between(0.3, 1.6) * crown;
        Strokes(c, {Curve({px - 6, py}, {px, py + 5}, {px + 6, py})}, {{2, Shade(leaf).Alpha(0.7)}});
    }
}

// y is at the feet. Shapes go on from back to front: legs, left arm, neck, body, right arm, head.
// Skin, hair and legs are mixed from color, so one argument tints the whole figure.
void Person(cairo_t* c, double x, double y, double h, const Color& color, int pose) {
    const double r = h * 0.105;  // of the head; the rest follows from it
    const Color skin = Mix(color, "#ffb48a", 0.5), hair = Mix(color, INK, 0.45), legs = Mix(color, INK, 0.25);
    const double shoulder = y - h * 0.74, waist = y - h * 0.42;
    for (double side : {-0.9, 0.9})
        Flat(c, Capsule({x + side * r * 0.7, waist}, {x + side * r, y}, r * 0.75, r * 0.6), legs);
    auto arm = [&](double side, Point elbow, Point hand) {
        Point top{x + side * r * 1.35, shoulder + r * 0.6};
        Flat(c, Capsule(top, elbow, r * 0.55, r * 0.48), color);
        Flat(c, Capsule(elbow, hand, r * 0.46, r * 0.42), skin);
    };
    arm(-1, {x - r * 1.9, shoulder + r * 2.6}, {x - r * 1.2, waist + r * 0.2});
    Flat(c, Box(x - r * 0.4, y - h * 0.8, r * 0.8, r), skin);
    Flat(c,
         Blob({{x - r * 1.3, shoulder},
               {x, shoulder - r * 0.4},
               {x + r * 1.3, shoulder},
               {x + r * 1.5, shoulder + r * 1.4},
               {x + r * 1.05, waist},
               {x + r * 1.15, waist + r, true},
               {x - r * 1.15, waist + r, true},
               {x - r * 1.05, waist},
               {x - r * 1.5, shoulder + r * 1.4}}),
         color);
    if (pose == 1)
        arm(1, {x + r * 2.5, shoulder + r * 0.8}, {x + r * 3.4, shoulder - r * 1.2});
    else
        arm(1, {x + r * 1.9, shoulder + r * 2.5}, {x + r * 2.2, waist + r * 0.8});
    const double head = y - h + r * 1.1;
    // Long hair has to come before the head so that the face covers it; the front strands for this
    // pose follow in the last branch.
    if (pose == 2)
        Flat(c,
             Blob({{x - r * 1.25, head - r * 0.2},
                   {x, head - r * 1.3},
                   {x + r * 1.1, head - r * 0.3},
                   {x + r * 0.6, head + r * 1.9},
                   {x - r * 1.5, head + r * 2}}),
             hair);
    Flat(c, Oval(x + r * 0.1, head, r * 0.92, r * 1.05), skin);
    if (pose == 0)
        Flat(c,
             Blob({{x - r * 1.05, head + r * 0.2},
                   {x - r * 0.9, head - r * 1.1},
                   {x + r * 0.3, head - r * 1.5},
                   {x + r * 1.2, head - r * 0.8},
                   {x + r * 0.2, head - r * 0.5},
                   {x - r * 0.5, head + r * 0.1}}),
             hair);
    else if (pose == 1) {
        Flat(c,
             Blob({{x - r, head - r * 0.2, true},
                   {x - r * 0.8, head - r * 1.2},
                   {x + r * 0.5, head - r * 1.3},
                   {x + r, head - r * 0.3, true}}),
             hair);
        Flat(c, RoundBox(x + r * 0.5, head - r * 0.5, r * 1.1, r * 0.3, r * 0.14), hair);
    } else
        Flat(c,
             Blob({{x - r * 1.1, head + r * 0.3},
                   {x - r * 0.7, head - r * 1.1},
                   {x + r * 0.7, head - r * 1.15},
                   {x + r * 1.05, head},
                   {x + r * 0.3, head - r * 0.6},
                   {x - r * 0.5, head}}),
             hair);
}
