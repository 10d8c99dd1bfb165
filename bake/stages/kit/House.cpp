/*
 * Puts house fronts together from flat shapes, painted from back to front: body, then texture,
 * then ledges and frames. What might stick out of a wall or a pane is drawn inside a clip, and the
 * ink line follows after it, so that its outer half is not cut away. The dice belong to the caller
 * and are shared by all that is drawn with them. One throw more or less, even from another kind of
 * wall or a lit pane, changes whatever comes later.
 */
#include "bake/stages/kit/House.h"

#include <algorithm>
#include <cmath>
#include "bake/stages/kit/Street.h"

// The box underneath is the mortar, seen through gaps of 2 between the bricks. Nothing is clipped:
// with rows of 10, bricks are 22 long and odd rows start 10 left of x, so a caller who wants
// straight edges has to clip.
void Bricked(cairo_t* c, double x, double y, double width, double height, const Color& color,
             double rowHeight) {
    Flat(c, Box(x, y, width, height), Mix(color, INK, 0.55));
    for (double row = 0; row * rowHeight < height; ++row)
        for (double at = std::fmod(row, 2) ? -rowHeight : 0; at < width; at += rowHeight * 2.2)
            Flat(c, RoundBox(x + at + 1, y + row * rowHeight + 1, rowHeight * 2.2 - 2, rowHeight - 2, 2),
                 color);
}

void Planks(cairo_t* c, double x, double y, double width, double height, const Color& color, double plank) {
    // The last plank takes what is left: a width of 100 with planks of 30 gives 30, 30, 30 and 10.
    for (double at = 0; at < width; at += plank)
        Flat(c, Box(x + at, y, std::min(plank, width - at), height), color, 2);
}

// Only adds marks to a wall that has its colour already. Boards and blocks throw no dice, the
// other kinds do.
void Texture(cairo_t* c, double x, double y, double width, double height, const Color& color, Wall wall,
             Dice& dice) {
    const Color dark = Shade(color).Alpha(0.45), light = Mix(color, "#ffffff", 0.25).Alpha(0.3);
    if (wall == Wall::Bricks)  // a few bricks tell the eye of all the others
        for (double row = 0; row * 13 < height - 13; ++row)
            for (double at = std::fmod(row, 2) * 14 + 6; at < width - 30; at += 28) {
                // One brick in five is marked. Odd rows are shifted by 14, half of the 28 from
                // brick to brick.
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
            // Even rows have their first joint at 80, as the one at 0 would fall on the wall's
            // edge. Odd rows are half a block off.
            for (double at = std::fmod(row, 2) ? 40 : 80; at < width; at += 80)
                Flat(c, Box(x + at, y + row * 34, 2, 34), dark);
        }
    if (wall == Wall::Plaster)
        for (int i = 0; i < int(width * height / 9000); ++i) {
            // On a wall narrower than 61 the upper bound would drop to the lower one or below it,
            // hence the 11.
            double px = x + dice.Between(10, std::max(11.0, width - 50)),
                   py = y + dice.Between(10, height - 20);
            Flat(c, RoundBox(px, py, dice.Between(14, 40), 4, 2), dark.Alpha(0.3));
            Flat(c, RoundBox(px + 8, py + 8, dice.Between(8, 20), 4, 2), dark.Alpha(0.3));
        }
}

// `height` is that of the body; the cornice rises 8 above it and stands out 3 to each side. A dark
// strip on the right and a pale one on the left make the light come from the left.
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
    LineAround(c, body, 3);
    Flat(c, Box(x - 3, -height - 8, width + 6, 16), Mix(pale, NIGHT, 0.25), 3);
    Flat(c, Box(x - 1, -height - 6, width + 2, 4), Mix(pale, "#ffffff", 0.25).Alpha(0.5));
}

// x, y, w and h are those of the glass; the frame goes 4 beyond it and the sill 7 to each side. A
// dark pane throws no dice.
void Pane(cairo_t* c, double x, double y, double w, double h, bool lit, const Color& frame, Dice& dice) {
    // The first colour stands here twice and so holds two of the six places.
    static const std::vector<Color> lights = {"#ffc978", "#ffc978", "#ffd79a",
                                              "#ff9f7a", "#ffb0c0", "#9fe8e0"};
    Flat(c, Box(x - 4, y - 4, w + 8, h + 8), Mix(frame, NIGHT, 0.25), 2.4);
    const Path glass = Box(x, y, w, h);
    if (lit) {
        const Color light = dice.Pick(lights);
        Ramp(c, glass, {Mix(light, "#ffffff", 0.25), light, Mix(light, "#c0507a", 0.35)});
        Clipped(c, glass, [&] {
            const Color shadow = Mix(light, "#7a3060", 0.6);
            // Of the six numbers 1 and 2 both mean curtains, and 5 leaves the room empty.
            int what = dice.Below(6);
            // Set 16 below the lower edge of the glass; the clip cuts off what is under it.
            if (what == 0) Person(c, x + w * 0.55, y + h + 16, h * 1.15, shadow, dice.Below(3));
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
    LineAround(c, glass, 2.4);
    Flat(c, Box(x - 7, y + h + 3, w + 14, 6), Mix(Mix(frame, "#ffffff", 0.2), NIGHT, 0.15), 2);
}

void PaneRow(cairo_t* c, double x, double y, double width, int count, double paneWidth, double paneHeight,
             const Color& frame, Dice& dice) {
    for (int i = 0; i < count; ++i) {
        // Centres each pane in an equal share of the width: four panes of 30 in 200 start at 10,
        // 60, 110 and 160. With a count of 0 the loop never gets to the division.
        double at = x + (i + 0.5) * width / count - paneWidth / 2;
        Pane(c, at, y, paneWidth, paneHeight, dice.Chance(0.5), frame, dice);
    }
}

// `inside` is called with the clip set but the axes unmoved, so it draws in the same coordinates
// as x and y here.
void ShopWindow(cairo_t* c, double x, double y, double w, double h, const Color& light, const Color& frame,
                int bars, const Painting& inside) {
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
    // Bars split the glass into equal parts: two bars in a width of 120 are centred on 40 and 80.
    for (int i = 1; i <= bars; ++i) Flat(c, Box(x + w * i / (bars + 1) - 2.5, y, 5, h), frame, 2);
    LineAround(c, glass, 3);
    Flat(c, Box(x - 10, y + h + 5, w + 20, 7), Mix(frame, "#ffffff", 0.2), 2.4);
}

// At a height of 100 the glass runs from -91 to -39 and the panel below it from -36 to -14. Under
// a height of 75 the two would overlap.
void Door(cairo_t* c, double x, double w, double h, const Color& color, const Color& light) {
    Flat(c, Box(x - 6, -h - 6, w + 12, h + 6), Mix(color, NIGHT, 0.5), 3);
    Flat(c, Box(x, -h, w, h), color, 2.6);
    const Path glass = RoundBox(x + 8, -h + 9, w - 16, h * 0.52, 5);
    Ramp(c, glass, {Mix(light, "#ffffff", 0.4), light});
    Clipped(c, glass, [&] {
        Flat(c, Polygon({{x + w * 0.5, -h}, {x + w * 0.8, -h}, {x + w * 0.4, 0}, {x + w * 0.1, 0}}),
             Color(1, 1, 1, 0.25));
    });
    LineAround(c, glass, 2.4);
    Flat(c, RoundBox(x + 9, -h * 0.36, w - 18, h * 0.22, 3), Shade(color), 1.6);
    Flat(c, Oval(x + w - 10, -h * 0.42, 3.6), AMBER, 1.8);
    Flat(c, Box(x - 9, -6, w + 18, 8), "#8a78a8", 2.4);
}

void Awning(cairo_t* c, double x, double y, double width, double depth, const Color& one, const Color& other,
            Hem hem) {
    Flat(c, Box(x + 4, y + depth - 4, width - 8, 14), INK.Alpha(0.35));  // its shadow on the wall
    // The `| 1` makes the number odd, so both outer stripes have the colour `one`: a width of 200
    // gives 8, which becomes 9.
    int count = std::max(3, int(width / 25) | 1);
    double stripe = width / count, flare = 7;
    for (int i = 0; i < count; ++i) {
        const Color& color = i % 2 ? other : one;
        // Widens the lower edge evenly from the middle: the left end moves 7 out, the right end as
        // well, and the centre stays.
        auto spread = [&](double at) { return x + at + (at / width - 0.5) * 2 * flare; };
        double a = x + i * stripe, b = a + stripe, al = spread(i * stripe), bl = spread((i + 1) * stripe);
        Flat(c, Polygon({{a, y}, {b, y}, {bl, y + depth * 0.7}, {al, y + depth * 0.7}}), color, 2);
        Flat(c,
             Polygon(
                 {{a + 1, y + 1}, {b - 1, y + 1}, {b - 0.6, y + depth * 0.16}, {a + 0.6, y + depth * 0.16}}),
             Color(1, 1, 1, 0.3));
        // The cloth takes 70 percent of the depth and the hem the rest, in the shade of its
        // stripe.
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
