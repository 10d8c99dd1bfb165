// The arcade at the street's end, where all its light has gone.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Signs.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Street.h"
#include "bake/stages/neon_mile/Fronts.h"
#include "bake/stages/neon_mile/NeonMile.h"

namespace neon_mile {

// Mister Tilt's scenes know these places.
static const double WINDOW_LEFT = 585, WINDOW_WIDTH = 390, WINDOW_TOP = -255, WINDOW_HEIGHT = 225,
                    DOOR = 1125;
// MARQUEE is the band's lower edge, so the band spans -306 to -272. Arcade places the bulbs and
// AddArcadeLights their glow from these same numbers, which keeps the two in line.
static const double MARQUEE = -272, MARQUEE_HEIGHT = 34, BULBS_APART = 30;

// Draws around its own foot and scales from there, so a larger size grows upwards from the floor:
// at 1.16 the body, 146 high, comes to about 169.
static void Cabinet(cairo_t* c, double x, double foot, double size, Dice& dice) {
    const Color body = dice.Pick<Color>({"#d84a7a", "#3aa0a8", "#e8963a", "#5a5ad0"});
    const Color screen = dice.Pick<Color>({TEAL, LIME, AMBER, SKYBLUE});
    Saved saved(c);
    cairo_translate(c, x, foot);
    cairo_scale(c, size, size);
    Flat(c, Polygon({{-26, 0}, {-26, -128}, {-20, -146}, {20, -146}, {26, -128}, {26, 0}}), body, 2.4);
    Flat(c, Box(-20, -141, 40, 14), CREAM, 2);
    Flat(c, Box(-14, -137, 28, 6), body);
    Glow(c, 0, -98, 48, 42, screen.Alpha(0.4));
    Flat(c, Box(-20, -120, 40, 36), "#1a1038", 2.2);
    Flat(c, Box(-16, -116, 32, 28), Mix(screen, "#1a1038", 0.35));
    for (int k = 0; k < 5; ++k) {
        // Picks a cell on a grid of 6 by 5. The furthest block ends at x = 16 and y = -90, still
        // on the screen. Two blocks may share a cell, so fewer than five can show.
        const double across = dice.Below(6) * 5, down = dice.Below(5) * 5;
        Flat(c, Box(-14 + across, -114 + down, 5, 4), Mix(screen, "#ffffff", 0.4));
    }
    Flat(c, Polygon({{-26, -78}, {26, -78}, {30, -64}, {-30, -64}}), Mix(body, "#ffffff", 0.25), 2.2);
    for (auto [at, button] : {std::pair(-10.0, RED), {4.0, AMBER}, {13.0, TEAL}})
        Flat(c, Oval(at, -72, 3.4), button, 1.2);
    Flat(c, Box(-12, -44, 24, 18), Shade(body), 2);
}

// Depth comes from the order: small cabinets with their feet at -50, then a purple wash that dulls
// them and the wall, then the sign, larger cabinets and figures, which the wash does not touch. A
// width of 470 gives nine cabinets behind and five in front.
static void Hall(cairo_t* c, double left, double width, Dice& dice) {
    const Path hall = Box(left, -236, width, 232);
    Ramp(c, hall, {"#3a2088", "#8a3ab0", "#d85a9a"});
    Clipped(c, hall, [&] {
        for (double x = left + 30; x < left + width; x += 52) Cabinet(c, x, -50, 0.8, dice);
        Flat(c, hall, Color("#4a2088").Alpha(0.55));
        Neon(c, SignLetters().Write("HI-SCORE  TILT  999999", left + 70, -198, {17, 2.6, 0, 2}), LIME, 2.6);
        for (double x = left + 52; x < left + width; x += 96) Cabinet(c, x, -4, 1.16, dice);
        Person(c, left + 160, 0, 138, "#3a1a5a", 1);
        Person(c, left + 350, 0, 126, "#3a1a5a", 2);
    });
    Strokes(c, {hall}, {{3, INK}});
}

// The machine that all the cables run to. The orb on it can be won, so it is drawn apart.
static void ShowWindow(cairo_t* c, Dice& dice) {
    const double x = WINDOW_LEFT + WINDOW_WIDTH / 2, foot = WINDOW_TOP + WINDOW_HEIGHT;
    ShopWindow(c, WINDOW_LEFT, WINDOW_TOP, WINDOW_WIDTH, WINDOW_HEIGHT, "#7a48c8", "#e0a040", 0, [&] {
        Sunburst(c, {x, -190}, 900, 12, TEAL.Alpha(0.14), /*first=*/1);
        // The cables begin behind the machine, which is painted later, and run out to 200, just
        // past the window's half width of 195.
        for (double side : {-1.0, 1.0}) {
            Strokes(c, {Curve({x + side * 30, -150}, {x + side * 110, -216}, {x + side * 200, -236})},
                    {{9, INK}, {5, "#3a9aa4"}});
            Cabinet(c, x + side * 140, foot, 1.1, dice);
        }
        DrawParts(c, {{.paths = {Polygon({{x - 60, foot}, {x - 48, -150}, {x + 48, -150}, {x + 60, foot}})},
                       .color = "#c03a78",
                       .depth = 1.6},
                      {.paths = {RoundBox(x - 58, -160, 116, 16, 6)}, .color = AMBER}});
        Flat(c, RoundBox(x - 42, -132, 84, 34, 5), "#1a1038", 2.4);
        Painted(c, "TILT", x, -125, 20, RED);
        for (double k : {-28.0, 0.0, 28.0}) Flat(c, Star(x + k, -72, 12, 5, UPRIGHT), AMBER, 1.6);
    });
}

static void Entrance(cairo_t* c, const FrontStyle& s, Dice& dice) {
    // This box and the doorway reach 28 and 26 below the ground line, so their sides come down to
    // it almost straight and the lower rounding falls beneath.
    Flat(c, RoundBox(DOOR - 98, -252, 196, 280, 30), "#8a3a9a", 3);
    Ramp(c, RoundBox(DOOR - 80, -234, 160, 260, 18), {"#ffe0a0", "#ff8a9a", "#a03a9a"});
    // Here side is an offset, not a mirror factor: a leaf begins at DOOR + side * 80, so -1 is the
    // left one and 0 the right. The handles still match, at 8 to 16 on either side of DOOR.
    for (double side : {-1.0, 0.0}) {
        Flat(c, Box(DOOR + side * 80, -90, 80, 90), Mix(s.trim, NIGHT, 0.2), 2.6);
        Flat(c, Star(DOOR + side * 80 + 40, -46, 20, 5, UPRIGHT), AMBER, 2);
        Flat(c, RoundBox(DOOR + side * 24 + 8, -134, 8, 40, 3), AMBER, 2);
    }
    Strokes(c, {RoundBox(DOOR - 80, -234, 160, 260, 18), Polyline({{DOOR, -234}, {DOOR, 0}})}, {{3.4, INK}});
    NeonSign(c, "PLAY", DOOR, -208, 22, PINK);
    const double x = DOOR + 168;  // a joystick of neon
    Neon(c, {Oval(x + 8, -196, 20), Polyline({{x + 5, -176}, {x, -124}})}, RED, 4.4);
    Neon(c, {RoundBox(x - 40, -124, 80, 28, 8)}, s.tube, 4.4);
    Posters(c, x - 44, -78, 2, dice);
}

// Works from the wall outwards: house, crown, rooms, pillars, then the marquee and signs over the
// joins. The one dice passes through House, Hall, ShowWindow and Entrance in turn, so a draw added
// to one changes the look of those after it.
void Arcade(cairo_t* c, const FrontStyle& s, Dice& dice) {
    const double w = s.width, middle = WINDOW_LEFT + WINDOW_WIDTH / 2;
    House(c, 0, w, s.height, s.wall, s.texture, dice);
    const Path crown = Polygon({{-6, MARQUEE},
                                {-6, -350},
                                {middle - 380, -350},
                                {middle - 300, -466},
                                {middle + 300, -466},
                                {middle + 380, -350},
                                {w, -350},
                                {w, MARQUEE}});
    Flat(c, crown, "#7a2a8a", 3.4);
    Clipped(c, crown, [&] {
        Sunburst(c, {middle, -280}, 900, 12, Color("#c04aa0").Alpha(0.5), /*first=*/1);
    });
    Hall(c, 58, 470, dice);
    ShowWindow(c, dice);
    Entrance(c, s, dice);
    for (double x : {30.0, 552.0}) {
        // MARQUEE is negative, so -MARQUEE is the height from there down to 0. The pillars stand
        // clear of the hall, which spans 58 to 528.
        Flat(c, Box(x - 16, MARQUEE, 32, -MARQUEE), "#8a3a9a", 3);
        for (double y = -246; y < -14; y += 30) Flat(c, Star(x, y, 10, 5, UPRIGHT), AMBER, 1.4);
    }
    for (int i = 0; i * 28 < w; ++i) Flat(c, Box(i * 28, -9, 28, 9), i % 2 ? CREAM : Color("#3a2060"), 1.6);
    Flat(c, Box(-10, MARQUEE - MARQUEE_HEIGHT, w + 10, MARQUEE_HEIGHT), s.trim, 3.4);
    for (double x = BULBS_APART / 2; x < w; x += BULBS_APART)
        Flat(c, Oval(x, MARQUEE - MARQUEE_HEIGHT / 2, 7), "#ffd890", 2);
    NeonSign(c, s.sign, middle + 90, -372, 48, s.tube);
    NeonSign(c, "GAMES", 290, -342, 22, AMBER);
}

// The bulbs are laid over the marquee in a row, 90 units apart, from the arcade's left foot on.
void AddArcadeLights(PictureSheet& sheet) {
    sheet.AddLoop("arcade_bulbs", 8, 3, {300, 330, 0}, [](Canvas& c, double turn) {
        // Lights one bulb in three: a turn of 0 gives bulbs 0, 3 and 6, a third gives 1, 4 and 7,
        // two thirds 2, 5 and 8. The 0.5 rounds, so that a product just under 1 does not drop to
        // 0. Three bulbs take 90 units, so copies laid 90 apart light matching bulbs.
        for (int i = int(turn * 3 + 0.5); i < 9; i += 3)
            Glow(c, (i + 0.5) * BULBS_APART, MARQUEE - MARQUEE_HEIGHT / 2, 26, 26, CREAM.Alpha(0.95));
        MakeLight(c);
    });
    sheet.Add("orb_light", {150, 110, 110}, [](Canvas& c) { Glow(c, 0, 0, 150, 110, SKYBLUE.Alpha(0.6)); });
}

}  // namespace neon_mile
