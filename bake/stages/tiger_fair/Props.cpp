// What stands about, what can be broken, and what passes in front.
#include "bake/draw/Motion.h"
#include "bake/stages/kit/Breakable.h"
#include "bake/stages/kit/Life.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/tiger_fair/TigerFair.h"

namespace tiger_fair {

// Paints the small things of the fair with their feet at y 0, and hands them to the sheet by name.
// What moves is drawn from `turn`, the place in its loop, so that one painter makes all its
// frames. What breaks is drawn from `damage`, a count of knocks: Present and Drum go to
// AddBreakable as painters and show one more hole for each. Balloon is the smallest piece, a
// string curving from the shared knot to just inside the rubber's lower edge, then the rubber and
// its highlight over it.
static void Balloon(cairo_t* c, Point knot, Point at, const Color& rubber) {
    Strokes(c, {Curve(knot, {(knot.x + at.x) / 2 + 4, (knot.y + at.y) / 2}, {at.x, at.y + 22})},
            {{1.4, IVORY.Alpha(0.7)}});
    DrawPart(c, {.paths = {Oval(at.x, at.y, 19, 23)}, .color = rubber, .line = 1.1, .depth = 1.3});
    Flat(c, Oval(at.x + 7, at.y - 10, 4, 6), Color(1, 1, 1, 0.6));
}

// `places` and `rubbers` are matched by index and must stay equally long. Each balloon sways 5 to
// either side, and adding its index to the angle keeps the bunch from swinging in step.
static void Balloons(cairo_t* c, double turn) {
    const std::vector<Point> places = {{-16, -204}, {20, -196}, {-36, -168}, {4, -238}, {0, -164}};
    const std::vector<Color> rubbers = {GOLD, PETROL, "#e06a98", FUR, SCARLET};
    for (size_t i = 0; i < places.size(); ++i)
        Balloon(c, {0, -16}, {places[i].x + 5 * std::sin(turn * TURN + double(i)), places[i].y}, rubbers[i]);
}

// From its pole to the next, 150 units on. The light runs along it.
static void AddGarland(PictureSheet& sheet) {
    sheet.Add("pole", {20, 372, 0}, [](Canvas& c) {
        Line(c, {0, 0}, {0, -350}, 7, WINE);
        Flat(c, Oval(0, -356, 8), GOLD, 2);
    });
    sheet.AddLoop("garland", 5, 3, {250, 30, 110}, [](Canvas& c, double turn) {
        const Color dim = "#c0603c";
        std::vector<Color> bulbs = {BULB, BULB, BULB};
        // The dark bulb moves along by one for each third of a turn: 0, 1/3 and 2/3 give index 0,
        // 1 and 2. `turn` has to stay below 5/6, because rounding would then give 3, past the end
        // of the list.
        bulbs[size_t(std::lround(turn * 3))] = dim;
        Bulbs(c, {-225, 0}, {225, 0}, 62, 15, bulbs);
    });
}

static void Present(cairo_t* c, int damage) {
    DrawParts(c, {{.paths = {Box(-39, -62, 78, 62)},
                   .color = "#30b0b0",
                   .details = {{Box(-8, -70, 16, 80), GOLD},
                               {Star(-24, -26, 9, 5), CREAM, 0},
                               {Star(24, -38, 9, 5), CREAM, 0}}}});
    // The first hole is low on the right, the second high on the left. Any further one would land
    // on the second, merely turned, so the box can show two knocks clearly.
    for (int i = 0; i < damage; ++i) Flat(c, Star(i ? -22 : 20, i ? -42 : -18, 14, 6, i, 0.45), PLUM, 1.6);
    Saved saved(c);
    // Each knock lifts the lid by 3 and tips it by 0.09 more, so after two it sits at -68, askew
    // by 0.18 radians. Moving first makes it tip about the middle of the box's top edge.
    cairo_translate(c, 0, -62 - damage * 3);
    cairo_rotate(c, damage * -0.09);
    DrawParts(
        c,
        {{.paths = {Oval(-16, -25, 16, 10), Oval(16, -25, 16, 10)}, .color = GOLD},
         {.paths = {Box(-44, -17, 88, 18)}, .color = "#48d0c8", .details = {{Box(-8, -30, 16, 40), GOLD}}}});
}

static void Drum(cairo_t* c, int damage) {
    std::vector<Detail> paint;
    // Three triangles of 28 fill the 84 across the drum's foot. Their bases at -8 and tips at -68
    // disappear under the gold hoops, which are painted after the body.
    for (double x = -42; x < 42; x += 28)
        paint.push_back({Polygon({{x, -8}, {x + 14, -68}, {x + 28, -8}}), IVORY, 1.4});
    DrawParts(c, {{.paths = {Polygon({{-42, -4}, {-34, -72}, {34, -72}, {42, -4}})},
                   .color = "#4868d0",
                   .details = paint,
                   .depth = 1.6},
                  {.paths = {RoundBox(-45, -12, 90, 13, 5), RoundBox(-39, -80, 78, 13, 5)},
                   .color = GOLD,
                   .depth = 0.6}});
    for (int i = 0; i < damage; ++i) Flat(c, Star(i ? 16 : -14, i ? -30 : -46, 15, 6, i, 0.45), PLUM, 1.6);
}

void AddProps(PictureSheet& sheet) {
    AddGarland(sheet);
    AddBreakable(sheet, "present", 48, 108, Present);
    AddBreakable(sheet, "drum", 48, 84, Drum);
    AddFlag(sheet, "flag", SCARLET, GOLD);
    AddCat(sheet, "cat", "#c87838");
    AddBird(sheet, "gull", "#e0d0d0", "#94849c");
    AddFireflies(sheet, "moths", BULB);
    sheet.AddLoop("balloons", 5, 10, {70, 268, 8}, [](Canvas& c, double turn) {
        FootShadow(c, 20);
        Balloons(c, turn);
        // The weight is painted last, to hide the knot at -16 where the strings meet.
        Flat(c, Polygon({{-13, 0}, {-9, -18}, {9, -18}, {13, 0}}), "#544c6c", 2);
    });
    sheet.Add("hay", {70, 60, 10}, [](Canvas& c) {
        FootShadow(c, 60);
        DrawPart(c, {.paths = {RoundBox(-52, -48, 104, 48, 9)},
                     .color = "#a8803c",
                     .details = {{Box(-28, -50, 4, 52), WINE, 0}, {Box(24, -50, 4, 52), WINE, 0}},
                     .depth = 1.6});
        Dice dice(2);
        // A straw is 18 long and starts at 30 at the most, so it ends by 48 and stays on the bale,
        // which reaches 52.
        for (int i = 0; i < 22; ++i)
            Flat(c, Box(dice.Between(-48, 30), -dice.Between(5, 44), 18, 1.4), BULB.Alpha(0.4));
    });
    sheet.Add("lost_teddy", {30, 56, 8}, [](Canvas& c) {
        FootShadow(c, 22);
        // As big as the prizes on the can stall, which are 44 too.
        Teddy(c, 0, 0, 44, "#b87c94");
    });
}

}  // namespace tiger_fair
