/*
 * Paints the wide plots of a street that are more than a plain house front: a gap between houses,
 * a park gate, a filling station, a building site, a station entrance and a side street. Each
 * painter works in a plot running from x = 0 to the style's width, with the ground near y = 0 and
 * heights negative. Shapes are laid from back to front, so the order of the calls decides what
 * hides what. Random detail comes from the caller's Dice, so adding or dropping a roll changes
 * what is drawn after it.
 */
#include <algorithm>
#include <cmath>

#include "bake/draw/Signs.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/neon_mile/Fronts.h"

namespace neon_mile {

// A narrow gap between two houses: dark, with one lamp, stairs and somebody's washing.
void Alley(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, h = s.height;
    // The inset of the back wall on either side. At a width of 200 it is 54, so the yard's end
    // spans 54 to 146 and the flanks fill the rest.
    const double in = w * 0.27;
    Ramp(c, Box(in, -h * 0.74, w - 2 * in, h * 0.74), {"#3c2668", "#5a3884"});  // the yard's end
    Texture(c, in, -h * 0.74, w - 2 * in, h * 0.74 - 10, "#4a2f7a", Wall::Bricks, dice);
    Pane(c, w / 2 - 17, -h * 0.66, 34, 48, true, "#4a2f7a", dice);
    Pane(c, w / 2 - 17, -h * 0.42, 34, 48, false, "#4a2f7a", dice);
    // The side doubles as a condition: 0 gives the left flank, 1 the right. The flank's top falls
    // and its foot rises towards the back, which makes the gap look deep.
    for (double side : {0.0, 1.0}) {  // both houses' flanks run to the back
        double edge = side ? w : 0, far = side ? w - in : in;
        const Path flank = Polygon({{edge, -h}, {far, -h * 0.74 - 30}, {far, -14}, {edge, 0}});
        Flat(c, flank, side ? "#51357e" : "#3c2868", 2.8);
        Clipped(c, flank, [&] {
            for (int i = 0; i < 26; ++i) {
                // The smaller of the two edges is the flank's left end on both sides. Bricks may
                // poke out past the slanted outline, and the clip cuts them off there. The roll
                // needs an inset above 14, so a width above about 52.
                double px = std::min(edge, far) + dice.Between(0, in - 14), py = -dice.Between(20, h * 0.9);
                Flat(c, RoundBox(px, py, 15, 8, 2), Color(side ? "#6a4a98" : "#2c1c56").Alpha(0.6));
            }
        });
    }
    // The ground reaches up to -16 while the flanks stop at -14 at the back, so it overlaps their
    // lower edge and leaves no gap.
    Flat(c, Polygon({{0, 0}, {in, -16}, {w - in, -16}, {w, 0}}), "#4d3a74", 2);
    for (int floor = 0; floor < 2; ++floor) {  // an iron stair up the right flank
        // Landings are 86 apart and a flight spans 78, from y + 84 to y + 6. At a height of 400
        // they lie at -144 and -230, and the upper flight starts at -146, just above the lower
        // landing.
        double y = -h * 0.36 - floor * 86;
        Flat(c, Box(w * 0.52, y, w * 0.48, 7), "#241845", 2);
        for (double x = w * 0.54; x < w; x += 11) Flat(c, Box(x, y - 26, 2.4, 26), "#241845");
        Flat(c, Box(w * 0.52, y - 28, w * 0.48, 4), "#241845");
        Strokes(c,
                {Polyline({{w * 0.58, y + 84}, {w * 0.86, y + 6}}),
                 Polyline({{w * 0.66, y + 84}, {w * 0.94, y + 6}})},
                {{4, "#241845"}});
    }
    Strokes(c, {Curve({0, -h * 0.58}, {w / 2, -h * 0.55}, {w, -h * 0.6})}, {{2, INK}});
    // The clothes are a fixed 25 wide but their spacing follows the plot: they start at 0.14,
    // 0.32, 0.50 and 0.68 of the width.
    double x = w * 0.14;
    for (const Color& cloth : {Color("#d0607e"), Color("#e8d8c8"), Color("#4aa0a8"), Color("#e0a050")}) {
        Flat(
            c,
            Polygon(
                {{x, -h * 0.575}, {x + 25, -h * 0.572}, {x + 23, -h * 0.575 + 34}, {x + 3, -h * 0.575 + 32}}),
            Mix(cloth, NIGHT, 0.3), 2);
        x += w * 0.18;
    }
    WallLamp(c, in + 22, -132, AMBER);
    // The lamp's faint cone widens from 34 to 104. It is laid over the walls and the ground but
    // before the container, which therefore keeps its own colours in a narrow plot.
    Flat(c, Polygon({{in + 6, -122}, {in + 40, -122}, {in + 74, -10}, {in - 30, -10}}), AMBER.Alpha(0.1));
    // The lid comes second and overhangs the 74 wide box by 4 on both sides.
    DrawParts(c,
              {{.paths = {RoundBox(w * 0.56, -62, 74, 58, 4)},
                .color = "#3f7a78",
                .details = {{Box(w * 0.56, -40, 74, 4), "#2a5a60"}}},
               {.paths = {Polygon(
                    {{w * 0.56 - 4, -62}, {w * 0.56 + 6, -76}, {w * 0.56 + 70, -76}, {w * 0.56 + 78, -62}})},
                .color = "#58a098"}});
    DrawPart(
        c,
        {.paths = {Blob(
             {{w * 0.2, -4, true}, {w * 0.19, -26}, {w * 0.27, -36}, {w * 0.36, -24}, {w * 0.37, -4, true}})},
         .color = "#3a2d63",
         .line = 2.2});
}

// Draws pointed bars 14 apart and then two rails across them. From 0 to 100 the bars stand at 6,
// 20 and so on up to 90, seven in all. The caller must pass to greater than from, because the
// rails take their width straight from the difference.
static void Fence(cairo_t* c, double from, double to, double height, const Color& iron) {
    for (double x = from + 6; x < to; x += 14) {
        Flat(c, Box(x, -height, 4, height - 4), iron, 0);
        // The tips stand 11 above the given height, so a fence of 92 really reaches 103.
        Flat(c, Polygon({{x - 2.5, -height}, {x + 2, -height - 11}, {x + 6.5, -height}}), iron);
    }
    for (double y : {-height + 9, -18.0}) Flat(c, Box(from, y, to - from, 5), iron);
}

// Uses fixed heights and does not read the style's height; only the width stretches the scene. The
// fences end 96 from the middle, so the plot must be wider than 192.
void Park(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, gate = w * 0.5;
    const Color leaf = Mix("#3a8a70", NIGHT, 0.32), deep = Mix("#2a6a6a", NIGHT, 0.5), iron = "#241845";
    for (double x = 30; x < w; x += 92)  // a wall of dark bushes and far trees
        Flat(c, Oval(std::min(x, w - 64), -70 - dice.Between(0, 90), 64, 90), deep);
    // The lawn hides the bushes' feet. Even a bush rolled to the highest place, centred at -160,
    // ends at -70, which is behind the lawn's top edge at -104.
    Ramp(c, Box(0, -104, w, 104), {Mix(deep, "#5a8a90", 0.25), Mix("#4a8a70", NIGHT, 0.3)});
    Flat(c, Polygon({{gate - 34, -96}, {gate + 34, -96}, {gate + 92, 0}, {gate - 92, 0}}),
         "#a88aa8");  // the path
    Flat(c, Polygon({{gate - 22, -96}, {gate + 22, -96}, {gate + 58, 0}, {gate - 58, 0}}), "#b99ab0");
    // The trees leave the stretch between 0.24 and 0.78 of the width free, so that the path, its
    // lamps and the gate stay in view.
    for (double k : {0.07, 0.24, 0.78, 0.93})
        Tree(c, w * k, -12 - dice.Between(0, 20), dice.Between(200, 290),
             dice.Chance(0.5) ? leaf : Mix(leaf, "#5a70b0", 0.25), dice);
    for (double k : {0.38, 0.62}) {  // lamps along the path
        double x = w * k;
        // The halo goes first so that post and globe stand crisp before it. The post ends at -24,
        // where the pool of light is centred.
        Glow(c, x, -178, 130, 130, CREAM.Alpha(0.4));
        Flat(c, Box(x - 3, -164, 6, 140), iron, 2);
        Flat(c, Oval(x, -178, 15), "#fff0c8", 2.6);
        Flat(c, Box(x - 11, -165, 22, 6), iron, 1.6);
        Flat(c, Oval(x, -24, 40, 8), AMBER.Alpha(0.22));
    }
    const double bench = w * 0.27;
    for (double y : {-66.0, -54.0, -38.0}) Flat(c, RoundBox(bench - 54, y, 108, 8, 3), "#b8704a", 2);
    for (double k : {-46.0, 40.0}) Flat(c, Box(bench + k, -66, 6, 52), iron);
    // The two runs of fence leave an opening of 192 around the gate. The posts are centred on its
    // edges and drawn later, so they cover the fence ends.
    Fence(c, 0, gate - 96, 92, iron);
    Fence(c, gate + 96, w, 92, iron);
    for (double side : {-1.0, 1.0}) {
        double x = gate + side * 96;
        DrawPart(c, {.paths = {Box(x - 21, -196, 42, 196)},
                     .color = "#7a6298",
                     .details = {{Box(x - 21, -132, 42, 4), "#5a4478", 0},
                                 {Box(x - 21, -66, 42, 4), "#5a4478", 0}},
                     .line = 2});
        DrawPart(c, {.paths = {Box(x - 28, -212, 56, 17)}, .color = "#9a82b4", .line = 2});
        DrawPart(c, {.paths = {Oval(x, -226, 14)}, .color = "#9a82b4", .line = 2});
        // The wings reach inwards from the posts and are taller than the fence, 150 against 92.
        // With the gate at 300 they cover 224 to 266 and 334 to 376, leaving 68 open in the
        // middle.
        Fence(c, side < 0 ? x + 20 : x - 62, side < 0 ? x + 62 : x - 20, 150, iron);  // the open wings
    }
    const Path arch = Curve({gate - 90, -204}, {gate, -300}, {gate + 90, -204});
    // The wide dark stroke under the narrower one leaves a rim of 3 on both sides of the arch.
    Strokes(c, {arch}, {{30, INK}, {24, "#3a2a68"}});
    // An empty sign gives a count of 0, but then the loop body, the only place that divides by it,
    // does not run.
    double count = double(Alphabet::Split(s.sign).size()), i = 0;
    for (const std::string& letter : Alphabet::Split(s.sign)) {  // the letters follow the arch
        // A letter sits in the middle of an equal slot, whatever its own width. With four letters
        // the first has t = 0.125: it moves 57 to the left, drops about 19 below the crown and
        // turns by about -0.35 radians.
        double t = (i++ + 0.5) / count, turn = (t - 0.5) * 1.5;
        // The state is saved anew for each letter, since the shift and the turn would otherwise
        // add up along the word.
        Saved saved(c);
        cairo_translate(c, gate + (t - 0.5) * 152, -252 + std::pow(std::abs(t - 0.5) * 2, 2.0) * 34);
        cairo_rotate(c, turn * 0.62);
        Neon(c, SignLetters().Write(letter, -TextWidth(letter, 19) / 2, 9, {19, 2.8, 0, 2}), s.tube, 2.8);
    }
    Glow(c, gate, -240, 150, 90, s.tube.Alpha(0.3));
}

// The canopy takes the left 62 percent of the plot and the shop stands at the right. The window is
// the shop's width less 106, so the plot has to be wider than about 354.
void Petrol(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, shop = w * 0.3;
    Flat(c, Box(0, -118, w, 118), "#51397e", 2.4);  // the yard's wall
    Texture(c, 0, -118, w, 100, "#51397e", Wall::Blocks, dice);
    Flat(c, Box(0, -124, w, 9), "#6a4f98", 2);
    House(c, w - shop - 18, shop, 196, Mix(s.wall, "#ffffff", 0.05), Wall::Tiles, dice);
    const double gx = w - shop;
    ShopWindow(c, gx, -144, shop - 106, 116, "#fff0b8", "#4a2a58", 0, [&] {
        // Goods stand with their feet on the shelf line. The number of colour rolls follows the
        // width: a plot of 600 has a shop of 180 and 14 goods to a shelf.
        for (double y : {-112.0, -78.0, -44.0}) {
            for (double k = 6; k < shop; k += 13)
                Flat(c, RoundBox(gx + k, y - 19, 10, 19, 3),
                     dice.Pick<Color>({RED, TEAL, AMBER, PINK, "#6a6ad0"}), 1.3);
            Flat(c, Box(gx, y, shop, 4), "#8a4a5a", 1.6);
        }
    });
    Door(c, w - 92, 60, 146, s.trim, "#fff0b8");
    NeonSign(c, "24H", w - shop / 2 - 18, -184, 22, TEAL);
    const double roof = w * 0.62;  // the canopy and its light
    for (double k : {0.12, 0.84}) {
        // The columns run up to -262, and the canopy, drawn later with its lower edge at -256,
        // hides their tops.
        Flat(c, Box(roof * k - 9, -262, 18, 262), "#d8d0e8", 3);
        Flat(c, Box(roof * k + 2, -262, 6, 262), "#a098c0");
        Flat(c, Box(roof * k - 9, -34, 18, 16), AMBER, 2.4);
    }
    Flat(c, Polygon({{30, -256}, {roof - 24, -256}, {roof + 40, -6}, {-10, -6}}),
         Color("#fff4c8").Alpha(0.12));
    for (double k : {0.3, 0.62}) {  // pumps
        double x = roof * k;
        Flat(c, RoundBox(x - 46, -14, 92, 14, 4), "#b0a8c8", 2.6);
        // The hose is stroked before the pump because both its ends lie inside the pump's body,
        // which then covers them.
        Strokes(c, {Curve({x + 24, -104}, {x + 58, -60}, {x + 25, -34})}, {{7, INK}, {3.4, "#5a4a88"}});
        DrawParts(c, {{.paths = {RoundBox(x - 26, -136, 52, 124, 7)},
                       .color = s.trim,
                       .details = {{Box(x - 26, -50, 52, 10), CREAM, 0}},
                       .depth = 1.3}});
        Flat(c, RoundBox(x - 19, -126, 38, 30, 4), "#18324a", 2.4);
        Painted(c, k < 0.5 ? "42" : "07", x, -119, 16, LIME);
        Flat(c, Box(x - 12, -86, 24, 22), CREAM, 2);
        Flat(c, Blob({{x, -84}, {x + 6, -74}, {x, -67}, {x - 6, -74}}), s.trim);
    }
    Flat(c, Box(4, -306, roof, 50), "#f0e4e8", 3.4);
    Flat(c, Box(4, -290, roof, 18), s.trim, 2.4);
    // The light strip straddles the canopy's lower edge, so it has to follow the slab.
    Flat(c, Box(14, -258, roof - 20, 7), "#fff8d0", 2);
    Glow(c, roof / 2, -236, roof * 0.6, 130, CREAM.Alpha(0.38));
    NeonSign(c, s.sign, roof / 2, -300, 32, s.tube);
    // At a width of 800 the pole stands at 530 and its board starts at 492, while the canopy ends
    // at 500. The board overlaps it by 8 and must come later.
    const double px = w * 0.655 + 6;  // prices
    Flat(c, Box(px - 5, -250, 10, 250), "#3a2d63", 2.6);
    Flat(c, RoundBox(px - 38, -350, 76, 112, 9), "#241548", 3.4);
    Flat(c, Blob({{px, -342}, {px + 13, -322}, {px, -308}, {px - 13, -322}}), AMBER, 2.4);
    // The first entry spells out the pair type, which lets the second be written as bare braces.
    for (auto [y, price] : {std::pair(-300.0, "1.79"), {-276.0, "1.85"}}) {
        Flat(c, Box(px - 29, y, 58, 19), "#0f0a28", 1.6);
        Painted(c, price, px, y + 3, 13, LIME);
    }
    Glow(c, px, -290, 90, 90, AMBER.Alpha(0.25));
}

void Site(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, h = s.height;
    const Color steel = Mix("#b0643a", NIGHT, 0.42), slab = Mix("#8a7aa8", NIGHT, 0.4);
    const double left = w * 0.1, right = w * 0.7;
    // Floors are stacked upwards with slabs at -130, -238 and -346. Within a floor the dark back
    // goes first, then wall pieces and columns, and the slab last to cover the column tops.
    for (int floor = 0; floor < 3; ++floor) {  // the skeleton of a house to be
        double y = -130 - floor * 108;
        Flat(c, Box(left + 6, y + 14, right - left - 12, 94), Mix("#2a1a5a", "#5a3478", 0.3 + floor * 0.1));
        // The top floor stays open and takes no rolls; the lower two take four each.
        if (floor < 2)
            for (double k = 0.15; k < 0.9; k += 0.24) {
                double x = left + (right - left) * k;
                if (dice.Chance(0.5)) Flat(c, Box(x, y + 48, 30, 60), slab, 2);
            }
        // Steps of 0.25 are exact in binary, so the loop does reach 1 and gives five columns.
        // Taking 16 off the span keeps the last column inside the right edge.
        for (double k = 0; k <= 1; k += 0.25)
            Flat(c, Box(left + (right - left - 16) * k, y, 16, 108), steel, 2.6);
        Flat(c, Box(left - 14, y, right - left + 28, 16), slab, 2.8);
        Flat(c, Box(left - 14, y, right - left + 28, 4), Color(1, 1, 1, 0.14));
    }
    for (double k : {0.0, 0.25, 0.5, 0.75, 1.0})
        for (double e : {-4.0, 2.0, 7.0})
            Flat(c, Box(left + (right - left - 16) * k + 8 + e, -376 - e * 2, 2.4, 34), INK);
    for (double x : {0.3, 0.56}) {
        double px = left + (right - left) * x;
        Flat(c, Box(px, -332, 2, 22), INK);
        Glow(c, px, -300, 66, 66, AMBER.Alpha(0.5));
        Flat(c, Oval(px, -306, 7, 8), "#fff0c0", 2);
    }
    // The crane hangs from the plot's height while the frame has fixed heights. The load ends at
    // -h + 129 and the rods reach -390, so it clears them only if the height is above 519.
    const double mast = w * 0.83;  // the crane
    const Color yellow = Mix("#f0a83a", NIGHT, 0.22);
    Lattice(c, {mast, 0}, {mast, -h + 60}, 13, 16, yellow);
    Lattice(c, {mast + 96, -h + 58}, {w * 0.22, -h + 58}, 9, 26, yellow);
    Strokes(
        c,
        {Polyline({{mast, -h + 14}, {w * 0.3, -h + 50}}), Polyline({{mast, -h + 14}, {mast + 90, -h + 50}})},
        {{2.4, INK}});
    DrawPart(c, {.paths = {RoundBox(mast - 18, -h + 64, 40, 42, 5)}, .color = yellow, .line = 2.2});
    Flat(c, Box(mast - 14, -h + 70, 20, 20), "#ffe0a0", 2);
    DrawPart(c, {.paths = {Box(mast + 66, -h + 50, 34, 44)}, .color = slab, .line = 2.2});
    Strokes(c, {Polyline({{w * 0.4, -h + 66}, {w * 0.4, -h + 118}})}, {{2.4, INK}});
    Flat(c, Box(w * 0.4 - 46, -h + 118, 92, 11), steel, 2.4);
    Flat(c, Oval(mast, -h + 8, 6), RED, 2);
    Glow(c, mast, -h + 8, 46, 46, RED.Alpha(0.6));

    // The hoarding follows the frame and the crane because it hides their feet. Planks are 86 wide
    // and the last is cut to fit: at a width of 500 it starts at 430 and is 70 wide. Stopping at w
    // - 1 avoids a sliver at the end.
    for (double x = 0; x < w - 1; x += 86) {  // hoarding, with posters and a look inside
        double plank = std::min(86.0, w - x);
        Flat(c, Box(x, -122, plank, 122),
             dice.Chance(0.5) ? Mix("#4a78a0", NIGHT, 0.28) : Mix("#5284a8", NIGHT, 0.28), 2.6);
        Flat(c, Box(x + 3, -119, 4, 112), Color(1, 1, 1, 0.1));
        // The roll comes before the width test, so a cut plank uses up as many rolls as a full
        // one.
        if (dice.Chance(0.3) && plank > 80) Posters(c, x + 5, -92, 2, dice);
    }
    Stripes(c, Box(0, -28, w, 20), 20, AMBER, "#3a2050");
    for (double x = 60; x < w; x += 210) {  // warning lamps
        Glow(c, x, -134, 46, 46, AMBER.Alpha(0.55));
        Flat(c, Box(x - 8, -128, 16, 7), "#3a2d63", 2);
        Flat(c, Blob({{x - 8, -128, true}, {x - 7, -140}, {x, -146}, {x + 7, -140}, {x + 8, -128, true}}),
             "#ffb03a", 2.2);
    }
    // The board is a fixed 280 wide. Its text is set 26 right of the middle because the warning
    // square fills the left part.
    Flat(c, RoundBox(w * 0.5 - 140, -106, 280, 66, 5), CREAM, 3);
    Flat(c, Box(w * 0.5 - 131, -97, 48, 48), AMBER, 2);
    Flat(c, Polygon({{w * 0.5 - 107, -92}, {w * 0.5 - 88, -56}, {w * 0.5 - 126, -56}}), "#3a2050");
    Painted(c, "!", w * 0.5 - 107, -80, 19, AMBER);
    Painted(c, s.sign, w * 0.5 + 26, -94, 20, "#3a2050");
    Painted(c, s.goods, w * 0.5 + 26, -64, 12, "#b0405a");
}

void Metro(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, left = w * 0.2, right = w * 0.8;
    House(c, 0, w, s.height, s.wall, Wall::Blocks, dice);
    for (double k : {0.1, 0.37, 0.63, 0.9})
        Pane(c, w * k - 21, -s.height + 36, 42, 58, dice.Chance(0.6), s.wall, dice);
    // Kept as one path because it serves as the fill, the clip and the final outline.
    const Path mouth = Blob({{left, 0, true},
                             {left, -110, true},
                             {left + 30, -168},
                             {w / 2, -188},
                             {right - 30, -168},
                             {right, -110, true},
                             {right, 0, true}});
    // This larger arch lies under the mouth and stays visible as a rim, 24 wide at the sides.
    Flat(c,
         Blob({{left - 24, 0, true},
               {left - 24, -116, true},
               {left + 14, -190},
               {w / 2, -214},
               {right - 14, -190},
               {right + 24, -116, true},
               {right + 24, 0, true}}),
         Mix(s.trim, NIGHT, 0.15), 3.4);
    Ramp(c, mouth, {"#f8e0a0", "#e8a878", "#8a4a88"});
    Clipped(c, mouth, [&] {
        for (double y = -190; y < 0; y += 18)
            for (double x = left - std::fmod(y, 36); x < right; x += 36)
                Flat(c, Box(x + 1, y + 1, 34, 16), Color("#ffffff").Alpha(dice.Between(0.04, 0.2)));
        Flat(c, Polygon({{left + 60, -104}, {right - 60, -104}, {right + 10, 4}, {left - 10, 4}}), "#5a3a80",
             2.6);
        for (int i = 0; i < 8; ++i) {  // steps down into the light
            // The power above 1 crowds the far steps together: the first two lie about 8 apart,
            // the last two about 15. The width grows by the same curve, so the steps keep to the
            // slope of the stairwell.
            double t = i / 8.0, y = -104 + 104 * std::pow(t, 1.25),
                   half = (right - left) / 2 - 60 + 66 * std::pow(t, 1.25);
            Flat(c, Box(w / 2 - half, y, 2 * half, 6 + 8 * t), Mix("#c090a0", "#7a5a9a", t), 1.8);
        }
        Person(c, w / 2 - 30, -58, 96, "#4a2468", 2);
        Flat(c, Box(w / 2 - 3, -150, 6, 140), "#4a2a70", 2);
        Flat(c, RoundBox(w / 2 - 62, -166, 124, 30, 4), "#241548", 2.6);
        Painted(c, "← 2   7 →", w / 2, -158, 14, AMBER);
    });
    // Drawn after the clipped scene, which would otherwise paint over the inner half of the line.
    LineAround(c, mouth, 3);
    for (double side : {-1.0, 1.0}) {
        // The boards start 27 outside the mouth, which leaves 3 between them and the rim.
        double x = w / 2 + side * (w * 0.3 + 44);
        DrawPart(c, {.paths = {RoundBox(x - 17, -118, 34, 84, 4)},
                     .color = "#f0e0d0",
                     .line = 2.4});  // the map of the lines
        for (const auto& [k, line] : {std::pair(0.0, RED), {12.0, Color("#3aa0a8")}, {24.0, AMBER}})
            Strokes(
                c, {Polyline({{x - 12, -108 + k * 2}, {x - 2, -108 + k * 1.4 + 10}, {x + 12, -100 + k * 2}})},
                {{3.4, line}});
        WallLamp(c, x, -152, CREAM);
    }
    Glow(c, w / 2, -90, w * 0.42, 150, AMBER.Alpha(0.3));
    const double cy = -258;
    Glow(c, w / 2, cy, 130, 110, s.tube.Alpha(0.35));
    Flat(c, Oval(w / 2, cy, 38), "#241548", 3.4);
    Neon(c, {Oval(w / 2, cy, 31)}, s.tube, 4);
    Neon(c, SignLetters().Write("M", w / 2 - TextWidth("M", 30) / 2, cy + 15, {30, 4, 0, 5}), CREAM, 4);
    for (double side : {-1.0, 1.0})
        NeonSign(c, side < 0 ? "METRO" : s.sign, w / 2 + side * w * 0.29, cy - 11, 22,
                 side < 0 ? TEAL : AMBER);
}

// A side street that runs away from the viewer, up to the bridge and the baron's tower.
void Junction(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, EYE = -120;
    // Depth 1 is the street's front; `side` goes from -1 to 1 across it.
    auto at = [&](double side, double up, double depth) {
        // Distances from the eye line and from the middle shrink by the depth, which must not be
        // zero. At a width of 600 the right kerb is at (600, 0) for depth 1 and near (333, -107)
        // for depth 9. A point 120 up stays at -120 at any depth.
        return Point{w / 2 + side * w / 2 / depth, EYE + (-up - EYE) / depth};
    };
    auto flat = [&](double from, double to, double near, double far) {
        return Polygon({at(from, 0, far), at(to, 0, far), at(to, 0, near), at(from, 0, near)});
    };
    Ramp(c, flat(-1, 1, 1, 9), {"#8a5a9a", "#54427c"});
    Ramp(c, flat(-0.7, 0.7, 1, 9), {"#7a4a8c", "#2e2c58", "#2b2b54"});
    // Depth grows by a factor, so the dashes shorten on the picture as they recede. There are six,
    // from 1.25 to about 6.7.
    for (double depth = 1.25; depth < 8; depth *= 1.4)
        Flat(c, flat(-0.014, 0.014, depth, depth * 1.18), Color("#d8b9c9").Alpha(0.5));
    // Six bounds enclose five blocks, listed from far to near so that nearer houses cover the ones
    // behind.
    const double depths[] = {9, 5.2, 3.4, 2.3, 1.55, 1};
    for (int block = 0; block < 5; ++block)
        for (double side : {-1.0, 1.0}) {
            // The nearest block has a fixed height and takes no roll for it.
            const double far = depths[block], near = depths[block + 1],
                         high = block == 4 ? 420 : dice.Between(400, 560);
            const Color wall = Mix(dice.Pick<Color>({"#5a3060", "#3d4a84", "#56407e", "#6b3a58"}),
                                   side < 0 ? NIGHT : INK, 0.25);
            const Color mist = "#8a4a90", tube = dice.Pick<Color>({PINK, TEAL, AMBER, LIME});
            // A piece of the side wall: from and to run along the block, 0 at its near end and 1
            // at its far end, while low and top are heights above the street.
            auto panel = [&](double from, double to, double low, double top) {
                const double a = near + (far - near) * from, b = near + (far - near) * to;
                return Polygon({at(side, top, a), at(side, top, b), at(side, low, b), at(side, low, a)});
            };
            // The share of mist falls from 0.75 on the farthest block to 0.03 on the nearest,
            // while the outline thickens from 0.6 to 2.8.
            Flat(c, panel(0, 1, 0, high), Mix(wall, mist, 0.75 - block * 0.18), 0.6 + block * 0.55);
            for (double from : {0.08, 0.36, 0.66}) {
                Flat(c, panel(from, from + 0.2, 30, 150), Mix(WARM, mist, dice.Between(0.2, 0.6)),
                     block * 0.5);
                // Windows are 56 high, so stopping 70 below the roof leaves at least 14 above
                // them. A house of 420 gets two rows, one of 560 three, and the rolls vary with
                // that.
                for (double low = 230; low < high - 70; low += 96)
                    Flat(c, panel(from + 0.04, from + 0.15, low, low + 56),
                         dice.Chance(0.45) ? Mix(WARM, mist, 0.25) : Mix(NIGHT, wall, 0.3), block * 0.45);
            }
            Flat(c, panel(0.03, 0.95, 166, 196), Mix(tube, wall, 0.55), block * 0.5);
            const Point top = at(side * 0.9, 370, far), foot = at(side * 0.9, 220, far);
            // The hanging signs are sized by the block's far depth, where they stand: 46 becomes
            // about 5 on the farthest block and 30 on the nearest.
            Strokes(c, {Polyline({top, foot})}, {{46 / far, "#241548"}});
            Neon(c, {Polyline({top, foot})}, tube, 10 / far);
        }
    for (double depth : {3.4, 2.0, 1.3})
        Bulbs(c, at(-1, 330, depth), at(1, 330, depth), 50 / depth, int(22 / depth), {AMBER, PINK, TEAL});
    // Cars go from far to near as well, with red lights on the right and cream ones on the left.
    for (auto [side, depth, light] :
         {std::tuple(0.3, 4.4, RED), {-0.34, 3.0, CREAM}, {0.36, 1.9, RED}}) {  // cars that wait
        const Point foot = at(side, 0, depth);
        Saved saved(c);
        cairo_translate(c, foot.x, foot.y);
        // The car is written in full-size units around its foot. At depth 1.9 its body of 192
        // comes out about 101 wide.
        cairo_scale(c, 1 / depth, 1 / depth);
        for (double x : {-84.0, 54.0}) Flat(c, RoundBox(x, -30, 30, 32, 6), INK);
        Flat(c, Polygon({{-80, -84}, {-62, -142}, {62, -142}, {80, -84}}), "#4a3c80", 4);
        Flat(c, Polygon({{-66, -88}, {-54, -132}, {54, -132}, {66, -88}}), "#7a8ac0", 3);
        Flat(c, RoundBox(-96, -88, 192, 68, 16), "#54488a", 4);
        for (double x : {-68.0, 68.0}) {
            Flat(c, Oval(x, -60, 16, 11), light, 3);
            Glow(c, x, -50, 70, 60, light.Alpha(0.6));
        }
    }
}

}  // namespace neon_mile
