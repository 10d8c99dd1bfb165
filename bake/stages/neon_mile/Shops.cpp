// The houses that sell, wash or mend something.
#include <algorithm>
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/neon_mile/Fronts.h"

namespace neon_mile {

// Draws whole house fronts in painter's order, with x running from 0 to the front's width and y
// from 0 at the pavement to negative values above it. Each house lays down its wall first, then
// the upper windows, then the shop window or shutter, the door and the signs, so later shapes
// cover earlier ones. Sizes and colours come from the FrontStyle. Variety comes from the caller's
// Dice, so adding or removing one draw changes the random choices after it in the same house.
void Upstairs(cairo_t* c, const FrontStyle& s, Dice& dice, double from) {
    // About one pane for every 95 pixels, but at least two: a front 360 wide gets 3, one 150 wide
    // still gets 2.
    int columns = std::max(2, int(s.width / 95));
    // Rows go downwards from just under the roof, 104 apart, and stop before one would come within
    // 66 of `from`, where the shop's sign begins. A house 500 high with from at 290 gets rows at
    // 466 and 362; the next, at 258, fails because 192 is not above 290.
    for (double top = s.height - 34; top - 66 > from; top -= 104)
        PaneRow(c, 16, -top, s.width - 32, columns, 38, 56, s.wall, dice);
}

void Shelf(cairo_t* c, double x, double y, double width) { Flat(c, Box(x, y, width, 5), "#8a4a5a", 1.8); }

// Draws one article standing on the line y, centred about x. The goods come as a plain string, and
// a word with no branch of its own ends up as the row of upright backs, so a misspelt one raises
// no error.
static void Good(cairo_t* c, const std::string& goods, double x, double y, Dice& dice) {
    static const std::vector<Color> paints = {"#c04a6a", "#4a8aa8", "#e8a04a",
                                              "#7a58b0", "#4a9a7a", "#e8d0b0"};
    // Picked before the kind is known, so even bread and flowers, which never use it, take this
    // draw from the dice.
    const Color paint = dice.Pick(paints);
    if (goods == "bread") {
        const Color crust = dice.Pick<Color>({"#c87a3a", "#e0a050", "#b8643a"});
        if (dice.Chance(0.3)) {  // a cake
            Flat(c, Box(x - 12, y - 12, 24, 12), "#ffe0c8", 1.8);
            Flat(c, Box(x - 12, y - 16, 24, 6), PINK, 1.8);
            Flat(c, Oval(x, y - 19, 3.5), RED, 1.4);
        } else {
            Flat(
                c,
                Blob({{x - 14, y, true}, {x - 12, y - 11}, {x, y - 15}, {x + 12, y - 11}, {x + 14, y, true}}),
                crust, 1.8);
            for (double k : {-6.0, 0.0, 6.0})
                Strokes(c, {Polyline({{x + k - 2, y - 11}, {x + k + 2, y - 6}})}, {{2, CREAM}});
        }
    } else if (goods == "records") {
        if (dice.Chance(0.35)) {
            Flat(c, Oval(x, y - 14, 14), "#241a44", 1.8);
            Flat(c, Oval(x, y - 14, 5.5), paint);
            Flat(c, Oval(x, y - 14, 1.4), CREAM);
        } else {
            Flat(c, Box(x - 13, y - 27, 26, 27), paint, 1.8);
            Flat(c, dice.Chance(0.5) ? Oval(x, y - 14, 8) : Star(x, y - 14, 10, 5, UPRIGHT),
                 Mix(paint, "#ffffff", 0.6));
        }
    } else if (goods == "flowers") {
        for (double k : {-7.0, 0.0, 7.0}) {
            Strokes(c, {Polyline({{x, y - 8}, {x + k, y - 26}})}, {{2.4, "#3a8a5a"}});
            Flat(c, Oval(x + k, y - 27 - dice.Between(0, 6), 6.5),
                 dice.Pick<Color>({PINK, AMBER, CREAM, RED, "#c08af0"}), 1.6);
        }
        // The vase comes last, because the stems start at y - 8, inside it, and it has to hide
        // their lower ends.
        Flat(c, Polygon({{x - 8, y - 14}, {x + 8, y - 14}, {x + 6, y}, {x - 6, y}}), "#5a7aa8", 1.8);
    } else if (goods == "toys") {
        switch (dice.Below(3)) {
            case 0:  // a robot
                Flat(c, Box(x - 8, y - 17, 16, 14), paint, 1.8);
                Flat(c, Box(x - 6, y - 28, 12, 10), Mix(paint, "#ffffff", 0.4), 1.8);
                Flat(c, Oval(x - 2.5, y - 23, 1.8), INK);
                Flat(c, Oval(x + 3, y - 23, 1.8), INK);
                Flat(c, Box(x - 7, y - 4, 5, 4), INK);
                Flat(c, Box(x + 2, y - 4, 5, 4), INK);
                break;
            case 1:  // a ball
                Flat(c, Oval(x, y - 11, 11), paint, 1.8);
                Flat(c, Box(x - 10, y - 13, 20, 4), CREAM);
                break;
            default:  // a bear
                for (double k : {-7.0, 7.0}) Flat(c, Oval(x + k, y - 27, 4), "#a8643a", 1.8);
                Flat(c, Oval(x, y - 9, 9.5), "#a8643a", 1.8);
                Flat(c, Oval(x, y - 21, 8.5), "#b8744a", 1.8);
                Flat(c, Oval(x + 1, y - 19, 3.4), CREAM);
        }
    } else {  // books, tins, whatever has a back
        // Four backs, at -13, -6.5, 0 and 6.5, each 6 wide, which leaves half a pixel between
        // neighbours.
        for (double k = -13; k < 12; k += 6.5) {
            double tall = dice.Between(16, 28);
            Flat(c, Box(x + k, y - tall, 6, tall), dice.Pick(paints), 1.4);
        }
    }
}

// Fills a window with two shelves of goods. Each shelf is drawn after the articles on it, so its
// edge runs unbroken in front of their feet.
static void Goods(cairo_t* c, const std::string& goods, double x, double y, double w, double h, Dice& dice) {
    for (double row = 1; row <= 2; ++row) {
        // For the window of Shop, y = -146 and h = 112, the shelves lie at -98 and -38.
        double at = y + h * row / 2 - (row == 2 ? 4 : 8);
        for (double k = 20; k < w - 12; k += 34) Good(c, goods, x + k, at, dice);
        Shelf(c, x, at, w);
    }
}

void Shop(cairo_t* c, const FrontStyle& s, Dice& dice) {
    House(c, 0, s.width, s.height, s.wall, s.texture, dice);
    Upstairs(c, s, dice);
    bool doorLeft = dice.Chance(0.5);
    // The two layouts mirror each other, with 26 pixels at the outer edges and 24 between door and
    // glass. At width 400 the glass is 252 wide and starts at 122 with the door on the left, or at
    // 26 with the door at 302.
    double doorX = doorLeft ? 26 : s.width - 98, glassX = doorLeft ? 122 : 26, glassW = s.width - 148;
    ShopWindow(c, glassX, -146, glassW, 112, WARM, Mix(s.trim, NIGHT, 0.5), s.width > 360 ? 1 : 0, [&] {
        Goods(c, s.goods, glassX, -146, glassW, 112, dice);
        // Only glass wider than 160, so a front wider than 308, has room for somebody in front of
        // the shelves.
        if (glassW > 160)
            Person(c, glassX + glassW * dice.Between(0.3, 0.7), -20, 110, "#a04a60", dice.Below(3));
    });
    Door(c, doorX, 72, 152, Mix(s.trim, NIGHT, 0.35), WARM);
    Awning(c, 12, -204, s.width - 24, 48, s.trim, "#f0d8cc",
           dice.Pick<Hem>({Hem::Scallops, Hem::Straight, Hem::Round}));
    NeonSign(c, s.sign, s.width / 2, -250, 30, s.tube);
}

void Laundry(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, x = 24, inner = w - 130;
    House(c, 0, w, s.height, s.wall, Wall::Tiles, dice);
    Upstairs(c, s, dice);
    ShopWindow(c, x, -166, inner, 140, "#a8ece8", Mix(s.trim, NIGHT, 0.35), 1, [&] {
        for (double k = 0; k < inner; k += 24)
            Flat(c, Box(x + k, -166, 1.6, 140), Color("#5ab0c0").Alpha(0.35));
        // As many machines as fit at 54 pixels each; the rest of the width is spread between them.
        // An inner width of 270 gives 5, one below 54 gives none, and then the division by count
        // is never reached.
        int count = int(inner / 54);
        for (int row = 0; row < 2; ++row)
            for (int i = 0; i < count; ++i) {
                // The rows are centred on -126 and -68; with machines 54 high that leaves 4 pixels
                // between them.
                double cx = x + (i + 0.5) * inner / count, cy = -126 + row * 58;
                Flat(c, RoundBox(cx - 24, cy - 27, 48, 54, 4), "#e8f4f8", 2.2);
                Flat(c, Box(cx - 20, cy - 24, 40, 8), "#9ac0d8");
                Flat(c, Oval(cx + 14, cy - 20, 2.6), dice.Chance(0.5) ? LIME : RED);
                Flat(c, Oval(cx, cy + 4, 17), "#8a9ac8", 2);
                Flat(c, Oval(cx, cy + 4, 13), "#3a4a88", 1.6);
                // One random angle for both pieces of washing, which lie on opposite sides of the
                // drum, so each machine seems stopped at another moment.
                double turn = dice.Between(0, TURN);
                // The clip is half a pixel smaller than the dark glass, so the washing never runs
                // over the rim.
                Clipped(c, Oval(cx, cy + 4, 12.5), [&] {
                    Flat(c, Oval(cx + 7 * std::cos(turn), cy + 4 + 7 * std::sin(turn), 8, 6),
                         dice.Pick<Color>({PINK, AMBER, "#f0f0ff"}));
                    Flat(c, Oval(cx - 6 * std::cos(turn), cy + 6 - 6 * std::sin(turn), 6, 7),
                         dice.Pick<Color>({TEAL, "#c08af0", RED}));
                });
                // Drawn outside the clip and after the washing, as a shine on the glass in front
                // of it.
                Flat(c, Oval(cx - 4, cy - 1, 4, 2.6), Color(1, 1, 1, 0.6));
            }
        Person(c, x + inner * 0.66, -16, 118, "#3a5a90", 2);
    });
    Door(c, w - 90, 68, 158, Mix(s.trim, NIGHT, 0.2), "#a8ece8");
    Flat(c, Box(6, -206, w - 12, 26), s.trim, 3);
    for (double k = 20; k < w - 10; k += 22)
        Flat(c, Oval(k, -193, dice.Between(3, 8)), Color(1, 1, 1, 0.45), 0);
    NeonSign(c, s.sign, w / 2, -252, 30, s.tube);
}

void Garage(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width;
    House(c, 0, w, s.height, s.wall, Wall::Blocks, dice);
    // Starts higher than in the smaller shops, because the neon sign and the cooler take the wall
    // below 290.
    Upstairs(c, s, dice, 290);
    const double left = 30, door = w - 150;
    Flat(c, Box(left - 8, -186, door + 16, 186), "#3a2d63", 3);
    // Slats alternate in colour because the step of 15 is odd: -178 is even, -163 odd, and so on.
    // An even step would give them all the same colour.
    for (double y = -178; y < 0; y += 15)
        Flat(c, Box(left, y, door, 15), std::fmod(y, 2) ? Color("#7a74a8") : Color("#716aa2"), 1.8);
    Clipped(c, Box(left, -178, door, 178), [&] {  // what somebody sprayed on the shutter
        const double cx = left + door / 2;
        Flat(c,
             Blob({{cx - door * 0.44, -70},
                   {cx - door * 0.3, -134},
                   {cx, -112},
                   {cx + door * 0.28, -146},
                   {cx + door * 0.46, -78},
                   {cx + door * 0.2, -34},
                   {cx - door * 0.2, -42}}),
             Mix(s.trim, "#716aa2", 0.25));
        // Here the goods are not wares but the word sprayed on the shutter. Its width is measured
        // first, so that it can be centred, less 6 pixels to the left.
        Hand hand{62, 17, 0.22, 2};
        double wide = SignLetters().Advance(s.goods, hand);
        std::vector<Path> tag = SignLetters().Write(s.goods, cx - wide / 2 - 6, -56, hand);
        // From widest to narrowest, so each stroke leaves a rim of the one before: 3.5 pixels of
        // ink, then 3 of cream.
        Strokes(c, tag, {{30, INK}, {23, CREAM}, {17, s.tube}});
        for (double k : {-0.3, 0.05, 0.34})
            Flat(c, Capsule({cx + door * k, -58}, {cx + door * k, -34}, 3, 2.2), s.tube, 0);
        // The paint has covered the gaps between the slats, so they are drawn again on top, at the
        // same 15 pixel step, to make the paint follow the shutter.
        for (int i = 0; i < 12; ++i) Flat(c, Box(left, -178 + i * 15, door, 2), INK.Alpha(0.3));
    });
    Door(c, w - 94, 66, 152, "#5a4a8a", "#ffb070");
    // The sine shifts each tyre by less than a pixel, so the pile looks stacked by hand without
    // taking anything from the dice.
    for (double k = 0; k < 4; ++k) {  // tyres beside the door
        DrawPart(c, {.paths = {RoundBox(w - 136 + 2 * std::sin(k * 3), -14 - k * 13, 36, 13, 6)},
                     .color = "#453a68",
                     .line = 1.6});
    }
    WallLamp(c, w - 60, -182, AMBER);
    NeonSign(c, s.sign, left + door / 2, -240, 32, s.tube);
    Cooler(c, w - 86, -262);
}

void Pharmacy(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width;
    House(c, 0, w, s.height, s.wall, Wall::Plaster, dice);
    Upstairs(c, s, dice);
    ShopWindow(c, 26, -158, w - 126, 126, "#c8f4c0", Mix(s.trim, NIGHT, 0.45), 0, [&] {
        // The height of each shelf; the boxes stand on it, 11 wide at a step of 15.
        for (double y : {-122.0, -84.0, -46.0}) {
            for (double k = 8; k < w - 132; k += 15)
                Flat(c, RoundBox(26 + k, y - 20, 11, 20, 2),
                     dice.Pick<Color>({"#f8f8ff", "#58b088", "#e07a8a", "#6a9ad0"}), 1.4);
            Shelf(c, 26, y, w - 126);
        }
        Person(c, 26 + (w - 126) * 0.5, -20, 116, "#3a7a78", 0);
    });
    Door(c, w - 86, 64, 154, Mix(s.trim, NIGHT, 0.3), "#c8f4c0");
    Flat(c, Box(4, -200, w - 8, 30), s.trim, 3);
    Painted(c, s.sign, w / 2, -193, 16, CREAM);
    // The cross is 60 pixels across with arms 22 thick: b is half its span, a half the thickness
    // of an arm.
    const double cx = w / 2, cy = -244, a = 11, b = 30;
    Glow(c, cx, cy, 120, 120, LIME.Alpha(0.4));
    std::vector<Point> cross = {{cx - a, cy - b}, {cx + a, cy - b}, {cx + a, cy - a}, {cx + b, cy - a},
                                {cx + b, cy + a}, {cx + a, cy + a}, {cx + a, cy + b}, {cx - a, cy + b},
                                {cx - a, cy + a}, {cx - b, cy + a}, {cx - b, cy - a}, {cx - a, cy - a}};
    Flat(c, Polygon(cross), "#1a4038", 3.2);
    // The filled polygon closes by itself, but the tube is an open line and needs its first point
    // again to close the last corner.
    cross.push_back(cross[0]);
    Neon(c, {Polyline(cross)}, "#5af08a", 4.5);
}

void Barber(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width;
    House(c, 0, w, s.height, s.wall, s.texture, dice);
    Upstairs(c, s, dice);
    const double glass = w - 150;
    ShopWindow(c, 24, -156, glass, 122, "#ffd0a0", Mix(s.trim, NIGHT, 0.4), 0, [&] {
        Flat(c, RoundBox(24 + glass * 0.42, -148, glass * 0.5, 62, 20), "#cfeff0", 2.4);
        Person(c, 24 + glass * 0.3, -24, 112, "#8a3a58", 1);
        // From here the order is chair, customer, cape: each partly hides the one before, and the
        // cape covers the customer's body.
        Flat(c, RoundBox(24 + glass * 0.56, -78, 44, 44, 9), "#b0405a", 2.4);  // the chair, taken
        Person(c, 24 + glass * 0.72, -40, 70, "#7a3060", 0);
        Flat(c,
             Blob({{24 + glass * 0.56, -34, true},
                   {24 + glass * 0.62, -76},
                   {24 + glass * 0.82, -76},
                   {24 + glass * 0.9, -34, true}}),
             CREAM, 2);
    });
    Door(c, w - 84, 62, 154, Mix(s.trim, NIGHT, 0.25), "#ffd0a0");
    // The glass ends at w - 126 and the door starts at w - 84; the pole, 24 wide with its caps,
    // stands in between.
    const double px = w - 108;  // the pole
    Glow(c, px, -110, 60, 90, CREAM.Alpha(0.3));
    Flat(c, RoundBox(px - 9, -148, 18, 76, 8), CREAM, 2.6);
    Clipped(c, RoundBox(px - 8, -147, 16, 74, 7), [&] {
        // Slanted red and blue bands repeat every 20 pixels. They start above the pole and overrun
        // its sides, and the clip trims them to its shape.
        for (double y = -170; y < -60; y += 20) {
            Flat(c, Polygon({{px - 10, y + 14}, {px + 10, y}, {px + 10, y + 6}, {px - 10, y + 20}}), RED);
            Flat(c, Polygon({{px - 10, y + 24}, {px + 10, y + 10}, {px + 10, y + 15}, {px - 10, y + 29}}),
                 "#4a6ad0");
        }
    });
    // The caps come after the stripes and hide both ends of the pole.
    for (double y : {-156.0, -76.0}) Flat(c, RoundBox(px - 12, y, 24, 12, 4), AMBER, 2.2);
    Awning(c, 12, -206, w - 24, 42, s.trim, "#e8e0f0", Hem::Straight);
    NeonSign(c, s.sign, w / 2, -252, 28, s.tube);
}

// The large screen is left dark: the game shows the fight on it.
void Televisions(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, glass = w - 124;
    House(c, 0, w, s.height, s.wall, s.texture, dice);
    Upstairs(c, s, dice, 290);
    ShopWindow(c, 18, -240, glass, 212, "#7ab0e0", Mix(s.trim, NIGHT, 0.45), 0, [&] {
        // The big set has fixed numbers and does not follow the width. It ends at x = 334, so the
        // front must be at least 440 wide to keep it within the glass, and whatever shows a
        // picture on the screen must agree with the box below.
        Flat(c, RoundBox(58, -230, 276, 160, 14), "#8a5a48", 3);
        Flat(c, RoundBox(66, -222, 248, 143, 8), "#140e30", 2);
        for (double y : {-204.0, -180.0}) Flat(c, Oval(324, y, 6), CREAM, 1.8);
        for (double y = -160; y < -90; y += 9) Flat(c, Box(319, y, 10, 3), INK.Alpha(0.6));
        Shelf(c, 18, -70, glass);
        for (double x = 30; x < glass - 30; x += 57) {  // small ones, with the test card on
            Flat(c, RoundBox(x, -64, 50, 36, 5), dice.Pick<Color>({"#d8d0e8", "#c0504a", "#4a4478"}), 2);
            double at = x + 5;
            // Each pass moves `at` on by 6 and draws at its old value, so the six bars fill x + 5
            // to x + 41 of a set 50 wide.
            for (const Color& bar : {CREAM, AMBER, TEAL, LIME, PINK, SKYBLUE})
                Flat(c, Box((at += 6) - 6, -59, 6, 26), bar);
        }
    });
    Door(c, w - 88, 66, 154, Mix(s.trim, NIGHT, 0.3), "#a8d8ff");
    Flat(c, Star(w - 55, -204, 36, 12, 0, 0.76), AMBER, 2.4);
    Painted(c, "SALE", w - 55, -211, 14, "#b0304a");
    NeonSign(c, s.sign, glass / 2 + 18, -290, 30, s.tube);
}

}  // namespace neon_mile
