// The houses that one goes out to, and the painted wall between them.
#include <algorithm>
#include <cmath>

#include "bake/draw/Signs.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/neon_mile/Fronts.h"

namespace neon_mile {

// Built from back to front: the kitchen behind its window, the counter, the stools, the cloths and
// at last the eaves. Each later piece hides the loose ends of the one before, so the order
// matters. The wall pattern is set here and not taken from the style.
void Noodles(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width;
    House(c, 0, w, s.height, s.wall, Wall::Boards, dice);
    // Starts the upper storey at 290 instead of 262, to make room for the eaves, which rise to
    // -224, and the neon name above them.
    Upstairs(c, s, dice, 290);
    const double x = 24, inner = w - 48;
    ShopWindow(c, x, -172, inner, 108, "#ffb052", "#7a3a48", 0, [&] {
        // Bottles and bowls end at -142 and -143, right at the shelf, which is drawn after them
        // and covers their feet.
        for (double k = 14; k < inner; k += 26)  // bottles and bowls on the back wall
            Flat(c,
                 dice.Chance(0.5) ? RoundBox(x + k, -164, 8, 22, 3)
                                  : Blob({{x + k - 4, -152, true},
                                          {x + k + 14, -152, true},
                                          {x + k + 9, -143},
                                          {x + k + 1, -143}}),
                 dice.Pick<Color>({"#c0504a", "#5a8a6a", "#f0d0a0"}), 1.6);
        Shelf(c, x, -143, inner);
        // Cook and guest stand lower than the window's edge at -64; the counter and its front,
        // painted later from -72 down to the ground, hide their legs.
        Person(c, x + inner * 0.3, -40, 118, "#8a3a58", 2);
        // Tied to the cook's size: standing at -40 and 118 tall, he ends at -158, and the cap
        // covers -162 to -148. Change one and the other has to follow.
        Flat(c, RoundBox(x + inner * 0.3 - 13, -162, 26, 14, 6), CREAM, 2);  // the cook's cap
        Person(c, x + inner * 0.72, -46, 104, "#9a4a58", 1);
        for (double k : {0.45, 0.52, 0.6}) {  // steam
            double at = x + inner * k;
            Strokes(c, {Curve({at, -74}, {at + 9, -96}, {at - 3, -122})}, {{7, Color(1, 1, 1, 0.3)}});
        }
        // The pot comes after the steam and covers where the wisps begin.
        Flat(c, Box(x + inner * 0.42, -84, inner * 0.24, 24), "#8f8ab0", 2);
    });
    Flat(c, Box(14, -72, w - 28, 12), "#e0a060", 2.8);  // counter
    Flat(c, Box(20, -60, w - 40, 60), "#8a3f4a", 2.8);
    Planks(c, 22, -58, w - 44, 56, Mix("#8a3f4a", NIGHT, 0.15), 22);
    // A front 460 wide gets six stools, the first at 50 and the last at 410.
    for (double k = 50; k < w - 40; k += 72) {  // stools
        Flat(c, Box(k - 3, -34, 6, 34), "#3a2d63", 2);
        Flat(c, RoundBox(k - 17, -42, 34, 11, 5), s.trim, 2.6);
        Flat(c, Box(k - 12, -5, 24, 5), "#3a2d63", 2);
    }
    // Six cloths share the width less 30 on both sides, about 67 each when w is 460. Each is drawn
    // 2 pixels short at either edge, which leaves a gap of 4 between them.
    double cloth = (w - 60) / 6;  // cloths hang over the counter
    for (int i = 0; i < 6; ++i) {
        double at = 30 + i * cloth;
        Flat(c,
             Blob({{at + 2, -184, true},
                   {at + cloth - 2, -184, true},
                   {at + cloth - 3, -146, true},
                   {at + cloth / 2, -142},
                   {at + 3, -146, true}}),
             i % 2 ? s.trim : Mix(s.trim, "#ffffff", 0.12), 2.4);
        Flat(c, Oval(at + cloth / 2, -164, 11), CREAM);
        Flat(c, i % 2 ? Oval(at + cloth / 2, -164, 5) : Box(at + cloth / 2 - 6, -166, 12, 4), s.trim);
    }
    Flat(c, Polygon({{-6, -186}, {10, -224}, {w - 10, -224}, {w + 6, -186}}), "#3f6a78", 3);  // tiled eaves
    for (double k = 14; k < w - 4; k += 20) Flat(c, Box(k, -222, 4, 34), Color("#20405a").Alpha(0.6));
    // Covers the upper hems of the cloths at -184 and juts out 8 pixels past the house on both
    // sides. AddStreet draws from left to right, so the next house can paint over its share.
    Flat(c, Box(-8, -190, w + 16, 9), "#e06a4a", 2.6);
    for (double k : {0.08, 0.28, 0.72, 0.92}) Lantern(c, w * k, -158, 15, "#ff5a42");
    NeonSign(c, s.sign, w / 2, -276, 36, s.tube);
}

// Two round windows stand on either side of a door in the middle. The name is moved to the left,
// so that a neon bowl fits beside it.
void Bar(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width;
    House(c, 0, w, s.height, s.wall, Wall::Bricks, dice);
    Upstairs(c, s, dice, 290);
    Flat(c, Box(10, -206, w - 20, 206), Mix(s.wall, "#2a1048", 0.55), 3);
    Planks(c, 12, -60, w - 24, 60, Mix(s.trim, "#2a1048", 0.62), 28);
    for (double x : {0.2, 0.8}) {
        const double cx = w * x, cy = -124, r = 46;
        Flat(c, Oval(cx, cy, r + 8), Mix(s.trim, NIGHT, 0.3), 3);
        Ramp(c, Oval(cx, cy, r), {"#ffd080", "#ff8a5a", "#b0406a"});
        Clipped(c, Oval(cx, cy, r), [&] {
            // Seven bottles fill the width of the glass and end at cy - 12, the height of the
            // shelf. The round clip trims the outer ones.
            for (int i = 0; i < 7; ++i)
                Flat(c, RoundBox(cx - r + 6 + i * 13, cy - 34, 7, 22, 3),
                     dice.Pick<Color>({"#5a9a7a", "#c04a5a", "#6a5ac0"}), 1.4);
            Shelf(c, cx - r, cy - 12, 2 * r);
            // The guests' feet lie at 60 and 62 below the centre, past the radius of 46, so the
            // clip shows them from the waist up or so.
            Person(c, cx - 14, cy + 60, 94, "#8a2f5a", 0);
            Person(c, cx + 20, cy + 62, 90, "#7a2a58", 1);
            Flat(c, Polygon({{cx - 10, cy - r}, {cx + 12, cy - r}, {cx - 16, cy + r}, {cx - 38, cy + r}}),
                 Color(1, 1, 1, 0.16));
        });
        // The bars and the rim follow after the clip, so they lie over the guests and keep their
        // full thickness.
        Flat(c, Box(cx - 2, cy - r, 4, 2 * r), INK);
        Flat(c, Box(cx - r, cy - 2, 2 * r, 4), INK);
        LineAround(c, Oval(cx, cy, r), 3);
    }
    Door(c, w / 2 - 40, 80, 162, Mix(s.trim, NIGHT, 0.15), "#ff9a5a");
    for (double x : {0.36, 0.64}) WallLamp(c, w * x, -150, AMBER);
    Flat(c, Box(4, -216, w - 8, 16), Mix(s.trim, "#ffffff", 0.1), 3);
    double sign = NeonSign(c, s.sign, w / 2 - 24, -270, 36, s.tube);
    // Follows the width that NeonSign returns, so a longer name pushes the bowl to the right. With
    // w = 460 and a name 200 wide, the name ends at 306, the bowl's middle is at 344 and its rim
    // starts at 319, 13 pixels on.
    const double bowl = w / 2 - 24 + sign / 2 + 38;  // of soup, in neon beside the name
    Glow(c, bowl, -250, 70, 70, PINK.Alpha(0.3));
    Neon(c,
         {Polyline({{bowl - 25, -260}, {bowl + 25, -260}}),
          Curve({bowl - 25, -260}, {bowl - 22, -238}, {bowl - 9, -234}),
          Curve({bowl + 25, -260}, {bowl + 22, -238}, {bowl + 9, -234}),
          Polyline({{bowl - 11, -230}, {bowl + 11, -230}})},
         PINK, 4.4);
    // Two curves that meet at -283 and bend to opposite sides make each wisp an S.
    for (double x : {bowl - 9, bowl + 9})
        Neon(c, {Curve({x, -269}, {x - 7, -276}, {x, -283}), Curve({x, -283}, {x + 7, -290}, {x, -297})},
             LIME, 3.2);
}

// The foyer is painted first, then the booth and the posters in front of it, and the canopy with
// its lights on top. The upper wall has no windows; pilasters, the name and the neon fans fill it.
void Cinema(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width;
    House(c, 0, w, s.height, s.wall, Wall::Blocks, dice);
    for (double x : {0.06, 0.16, 0.84, 0.94}) {  // tall pilasters
        Flat(c, Box(w * x - 12, -s.height + 14, 24, s.height - 34), Mix(s.wall, "#ffffff", 0.1), 2.6);
        Flat(c, Box(w * x - 8, -s.height + 20, 4, s.height - 46), Color(1, 1, 1, 0.12));
    }
    const double x = 92, inner = w - 184;
    Flat(c, Box(x, -176, inner, 176), "#4a1838", 3);  // the foyer, open to the street
    Ramp(c, Box(x + 6, -170, inner - 12, 166), {"#ffcf80", "#f0805a", "#a83a60"});
    // Doors and visitors reach below the street line, to 12 and 2; the clip cuts them off at -4,
    // where the foyer's floor ends.
    Clipped(c, Box(x + 6, -170, inner - 12, 166), [&] {
        for (double k : {0.1, 0.3, 0.7, 0.9}) {  // doors to the hall
            double dx = x + inner * k;
            Flat(c, RoundBox(dx - 24, -128, 48, 140, 8), "#8a2a4a", 2.4);
            Flat(c, Oval(dx, -92, 11), "#ffe0a0", 2);
        }
        Person(c, x + inner * 0.22, 2, 128, "#5a1a48", 1);
        Person(c, x + inner * 0.79, 2, 116, "#5a1a48", 2);
        for (double k = 0; k < inner; k += 60)
            Flat(c, Polygon({{x + k, -170}, {x + k + 44, -170}, {x + k + 22, -150}}), "#c0405a", 2);
    });
    const double booth = w / 2;  // the ticket booth
    Flat(c, RoundBox(booth - 44, -140, 88, 142, 10), "#c03a58", 3);
    Flat(c, Box(booth - 50, -146, 100, 14), AMBER, 2.8);
    ShopWindow(c, booth - 32, -118, 64, 50, "#ffe0a0", "#7a2440", 0,
               [&] { Person(c, booth, -50, 66, "#8a3a58", 2); });
    Painted(c, "TICKETS", booth, -46, 13, CREAM);
    // With w = 800 the left poster spans 58 to 118 and so laps over the foyer, which begins at 92.
    // It has to be drawn after it.
    for (double px : {0.11, 0.89}) {  // posters behind glass
        Flat(c, Box(w * px - 30, -150, 60, 92), AMBER, 2.8);
        const Color sky = px < 0.5 ? Color("#2a6a90") : Color("#7a3a90");
        Ramp(c, Box(w * px - 25, -145, 50, 82), {sky, Mix(sky, "#ff8a6a", 0.7)});
        Flat(c, Oval(w * px + 8, -120, 10), CREAM);
        Person(c, w * px - 4, -63, 56, "#241548", px < 0.5 ? 1 : 2);
        Flat(c, Box(w * px - 18, -74, 36, 5), CREAM);
    }
    // Narrower below than above, which makes it read as a surface seen from beneath.
    Flat(c, Polygon({{50, -178}, {w - 50, -178}, {w - 30, -196}, {30, -196}}), "#ffd890",
         3);  // lit underside of the canopy
    Flat(c, Box(30, -262, w - 60, 66), "#f8ecd8", 3.4);
    Painted(c, "NIGHT OF THE IRON GLOVE", w / 2, -248, 19, "#5a1a48");
    Painted(c, "LATE SHOW 23:45", w / 2, -220, 14, "#c03a58");
    // One row runs above the board and one along its lower edge, and both take their number from
    // the width, 30 for w = 800.
    for (double y : {-268.0, -204.0}) Bulbs(c, {34, y}, {w - 34, y}, 0, int(w / 26), {AMBER, "#ffe9b0"});
    Glow(c, w / 2, -170, w * 0.5, 80, AMBER.Alpha(0.4));
    NeonSign(c, s.sign, w / 2, -340, 52, s.tube);
    for (double side : {-1.0, 1.0})  // a fan of neon on both sides
        for (double i = 0; i < 4; ++i)
            Neon(c,
                 {Curve({w / 2 + side * (190 + i * 15), -276}, {w / 2 + side * (204 + i * 17), -318 - i * 3},
                        {w / 2 + side * (186 + i * 17), -358 + i * 10})},
                 std::fmod(i, 2) ? s.tube : AMBER, 4);
}

void Hotel(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width;
    House(c, 0, w, s.height, s.wall, Wall::Bricks, dice);
    // For w = 410 this makes 3 columns, at 28, 128 and 228, and leaves the right edge free for the
    // upright sign. Under 184 there are none, and the inner loop with its division does not run.
    int columns = int((w - 100) / 84);
    // Rows go down from the roof in steps of 112 and stop above the ground floor: a height of 462
    // gives two, at 422 and 310.
    for (double top = s.height - 40; top > 260; top -= 112)
        for (int i = 0; i < columns; ++i) {
            double x = 28 + i * (w - 110) / columns;
            Pane(c, x, -top, 40, 62, dice.Chance(0.55), s.wall, dice);
            FlowerBox(c, x - 6, -top + 64, 52, dice);
        }
    for (double k : {0.16, 0.74}) {
        const double gx = w * k - 46;
        ShopWindow(c, gx, -146, 92, 112, "#ffc070", Mix(s.trim, NIGHT, 0.5), 0, [&] {
            // The two curtains mirror each other about the middle of the glass, gx + 46, where the
            // plant stands between them.
            Flat(c, Blob({{gx, -150, true}, {gx + 38, -150, true}, {gx + 20, -90}, {gx, -60, true}}),
                 "#a83a60", 2);
            Flat(c,
                 Blob({{gx + 92, -150, true}, {gx + 54, -150, true}, {gx + 72, -90}, {gx + 92, -60, true}}),
                 "#a83a60", 2);
            PotPlant(c, gx + 46, -34, 56, "#5a9a6a");
        });
    }
    // Halfway between the two windows, whose middles lie at 0.16 and 0.74 of the width.
    const double door = w * 0.45;
    Door(c, door - 38, 76, 160, Mix(s.trim, NIGHT, 0.3), "#ffd890");
    Flat(c,
         Blob({{door - 74, -168, true},
               {door - 60, -200},
               {door, -214},
               {door + 60, -200},
               {door + 74, -168, true}}),
         s.trim, 3);
    // The stripes are half as far from the middle at the top as at the bottom, and wider below, 14
    // against 6, so they fan out with the awning.
    for (double k : {-50.0, -17.0, 17.0, 50.0})
        Flat(c,
             Polygon({{door + k * 0.5, -209},
                      {door + k * 0.5 + 6, -209},
                      {door + k + 8, -169},
                      {door + k - 6, -169}}),
             Color(1, 1, 1, 0.22));
    // Lies over the awning's lower edge and gives the two posts below it something to carry.
    Flat(c, Box(door - 76, -172, 152, 10), AMBER, 2.6);
    for (double k : {-58.0, 58.0}) {
        Flat(c, Box(door + k - 2.5, -164, 5, 164), AMBER, 2);
        PotPlant(c, door + k * 1.1, 0, 52, "#4f9a6a");
    }
    Glow(c, door, -120, 150, 130, AMBER.Alpha(0.3));
    UprightSign(c, s.sign, w - 44, -s.height + 26, 32, s.tube, "#2a1450");
}

// Does without Upstairs: the painted fist takes the middle of the upper wall, and only one window
// fits on each side of it.
void Gym(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width;
    House(c, 0, w, s.height, s.wall, Wall::Bricks, dice);
    const double glass = w - 150;
    ShopWindow(c, 28, -172, glass, 138, "#ffd06a", "#4a2a58", 3, [&] {
        Flat(c, Box(28, -62, glass, 40), "#b05a5a");
        for (double y : {-104.0, -88.0, -72.0})
            Flat(c, Box(28 + glass * 0.4, y, glass * 0.6, 4), y == -88 ? CREAM : RED, 1.6);
        Person(c, 28 + glass * 0.62, -24, 116, "#7a2a58", 1);
        Person(c, 28 + glass * 0.84, -24, 112, "#6a2450", 0);
        // The strap hangs from the window's top at -172 to -142, two pixels into the bag, so that
        // they join.
        const double bx = 28 + glass * 0.2;  // the punching bag
        Flat(c, Box(bx - 1.5, -172, 3, 30), INK);
        DrawPart(
            c,
            {.paths = {RoundBox(bx - 14, -144, 28, 76, 10)}, .color = "#c0405a", .line = 1.8, .depth = 1.4});
        Person(c, bx + 44, -24, 112, "#7a2a58", 0);
        // The arm wears the boxer's colour and ends 18 to the right of the bag's middle. Its round
        // end reaches in to about 11, past the bag's edge at 14, so the blow lands.
        Flat(c, Capsule({bx + 34, -96}, {bx + 18, -100}, 6, 7), "#7a2a58");
    });
    Door(c, w - 92, 68, 156, Mix(s.trim, NIGHT, 0.2), WARM);
    Flat(c, Box(4, -206, w - 8, 22), s.trim, 3);
    // Measured from the roof, while the name below hangs at a fixed height. At a height of 420 the
    // disc ends at -284, above the name at -252; a lower house brings them together.
    const double cx = w / 2, cy = -s.height + 78;  // a painted fist over the whole front
    Flat(c, Oval(cx, cy, 58), Mix(s.trim, "#ffffff", 0.05), 3.4);
    LineAround(c, Oval(cx, cy, 50), 3, CREAM);
    DrawPart(c, {.paths = {RoundBox(cx - 28, cy - 26, 54, 42, 12), RoundBox(cx - 17, cy + 10, 32, 24, 4)},
                 .color = AMBER,
                 .line = 2.6,
                 .depth = 1.4});
    // Three lines part the fist, 54 wide, into four fingers of 14, 13, 13 and 14.
    for (double k : {-14.0, -1.0, 12.0})
        Strokes(c, {Polyline({{cx + k, cy - 24}, {cx + k, cy - 4}})}, {{3, INK}});
    Strokes(c, {Curve({cx - 26, cy + 2}, {cx - 6, cy - 4}, {cx + 8, cy + 8})}, {{3, INK}});
    for (double k : {0.16, 0.84}) Pane(c, w * k - 24, cy - 32, 48, 62, dice.Chance(0.6), s.wall, dice);
    NeonSign(c, s.sign, w / 2, -252, 32, s.tube);
}

// A side wall with a picture all over it.
void Mural(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, h = s.height;
    House(c, 0, w, h, s.wall, Wall::Bricks, dice);
    // Leaves a border of bare wall: 20 at the sides, 24 at the top and 38 at the bottom. The
    // picture inside can run over, as the clip trims it.
    const Path area = Box(20, -h + 24, w - 40, h - 62);
    Clipped(c, area, [&] {
        // Mixing the bright colours with NIGHT dulls them, so the picture looks like paint in the
        // dark and not like another neon sign.
        Ramp(c, area, {Mix("#2a7a98", NIGHT, 0.3), Mix("#c04a88", NIGHT, 0.25), Mix("#f08a5a", NIGHT, 0.25)});
        Flat(c, Oval(w * 0.66, -h * 0.56, w * 0.2), Mix("#ffd890", NIGHT, 0.2));
        // Stripes in the colour of the sky cut through the sun's lower half. They start every 17
        // pixels and grow from 3 to 11.8 thick, so the slices of sun between them get thinner.
        for (int i = 0; i < 5; ++i)
            Flat(c, Box(0, -h * 0.56 + 4 + i * 17, w, 3 + i * 2.2), Mix("#c04a88", NIGHT, 0.25));
        // Each wave is 110 wide at its foot but starts only 90 after the last, so they overlap.
        // Their feet at -20 fall below the picture and are clipped.
        for (double k = 0; k < w; k += 90)  // waves
            Flat(c,
                 Blob({{k - 50, -20, true},
                       {k - 40, -84},
                       {k + 6, -120},
                       {k + 34, -92},
                       {k + 12, -88},
                       {k + 22, -62},
                       {k + 60, -20, true}}),
                 Mix("#3a9ab0", NIGHT, 0.25), 2.4);
        const double x = w * 0.34, y = -h * 0.5;  // a giant cat with boxing gloves
        const Color fur = Mix("#4a2a70", NIGHT, 0.2);
        // The body goes first, so that the head, the face and the gloves lie over it.
        DrawPart(
            c,
            {.paths = {Blob({{x - 58, -40}, {x - 50, y + 60}, {x, y + 34}, {x + 50, y + 60}, {x + 58, -40}})},
             .color = fur,
             .line = 2.6,
             .depth = 1.5});
        DrawPart(c,
                 {.paths = {Oval(x, y, 56, 48), Polygon({{x - 52, y - 8}, {x - 48, y - 74}, {x - 8, y - 40}}),
                            Polygon({{x + 8, y - 40}, {x + 48, y - 74}, {x + 52, y - 8}})},
                  .color = fur,
                  .line = 2.6,
                  .depth = 1.5});
        // Mirrors an eye, a brow, two whiskers and a glove about the nose. The brows drop toward
        // the middle, which gives the cat its fierce look.
        for (double side : {-1.0, 1.0}) {
            Flat(c, Oval(x + side * 22, y - 4, 13, 15), Mix(LIME, NIGHT, 0.12), 2.4);
            Flat(c, Oval(x + side * 22, y - 4, 4, 12), INK);
            Strokes(c, {Polyline({{x + side * 40, y - 26}, {x + side * 9, y - 15}})}, {{5, INK}});
            // The upper whisker rises by 6 toward its tip and the lower one falls by 5.2, so they
            // spread.
            for (double k : {14.0, 22.0})
                Strokes(c, {Polyline({{x + side * 26, y + k}, {x + side * 66, y + k - 6 + (k - 14) * 1.4}})},
                        {{2, CREAM.Alpha(0.7)}});
            DrawPart(c, {.paths = {Oval(x + side * 60, y + 78, 30, 28)},
                         .color = Mix(RED, NIGHT, 0.15),
                         .line = 2.6,
                         .depth = 1.5});
        }
        Flat(c, Polygon({{x - 6, y + 12}, {x + 6, y + 12}, {x, y + 19}}), PINK, 1.6);
        Strokes(c, {Curve({x - 14, y + 22}, {x, y + 32}, {x + 14, y + 22})}, {{2.6, INK}});
    });
    // The count grows with the wall's area, 60 bricks for 420 by 372. No clip holds them here; the
    // ranges keep them to the picture, as w - 46 plus the brick's 25 ends one pixel short of its
    // edge.
    for (int i = 0; i < int(w * h / 2600); ++i)  // the bricks show through
        Flat(c, RoundBox(dice.Between(20, w - 46), -dice.Between(46, h - 30), 25, 9, 2), NIGHT.Alpha(0.16));
    // Comes after the bricks, so none of them breaks the frame.
    LineAround(c, area, 2.4);
    Pipe(c, w - 34, -h + 10, 0);
}

}  // namespace neon_mile
