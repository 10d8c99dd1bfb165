// What all menus are made of: buttons, panels, headings, keys. White parts are there to be tinted.
#include "bake/screens/Menus.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"
#include "bake/sheet/PictureSheet.h"

static const Color VIOLET = "#a070f0", WHITE = "#ffffff";

// What is stretched must keep its whole canvas, so that the states of a button lie on each other.
static void AddSliced(PictureSheet& sheet, const std::string& name, int width, int height,
                      const std::function<void(Canvas&)>& draw) {
    sheet.AddCentred(name, width, height, [&](Canvas& c) {
        // Two nearly invisible pixels in opposite corners mark the whole canvas: 150 by 90 puts
        // them at (-75, -45) and (74, 44). An alpha of 0.006 is between 1 and 2 of 255, so it does
        // not vanish.
        for (Point corner : {Point{-width / 2.0, -height / 2.0}, {width / 2.0 - 1, height / 2.0 - 1}})
            Flat(c, Box(corner.x, corner.y, 1, 1), INK.Alpha(0.006));
        draw(c);
    });
}

static void Halo(cairo_t* c, const std::vector<Path>& paths, const Color& color, double reach,
                 double strength) {
    std::vector<Pen> pens;
    // The pens lie over each other, so the glow gets denser towards the path. A reach of 17 gives
    // 10 pens, from 34 wide down to 7.
    for (double width = reach * 2; width > 4; width -= 3) pens.push_back({width, color.Alpha(strength)});
    Strokes(c, paths, pens);
}

static Path Leaning(double halfWidth, double halfHeight) {
    // The slant is the same for any height, so buttons and rows match. Leaning(52, 24) reaches
    // 57.76 sideways; with a halo of 17 that is 74.76, just inside the button's half canvas of 75.
    const double lean = halfHeight * 0.24;
    return Polygon({{-halfWidth + lean, -halfHeight},
                    {halfWidth + lean, -halfHeight},
                    {halfWidth - lean, halfHeight},
                    {-halfWidth - lean, halfHeight}});
}

// The large cuts are at the upper left and lower right, the small ones at the other two corners.
// Together they must stay below 2 * half, or the outline crosses itself.
static Path Chamfered(double half, double large, double small) {
    return Polygon({{-half + large, -half},
                    {half - small, -half},
                    {half, -half + small},
                    {half, half - large},
                    {half - large, half},
                    {-half + small, half},
                    {-half, half - small},
                    {-half, -half + large}});
}

struct Look {
    const char* name;
    Color edge;
    std::vector<Color> face;
    // Its alpha is handed to Halo as the strength of each pen, so it must be small: the pens pile
    // up.
    Color glow;
};
// The names become the ends of the sprites' names, and AddButtons also compares with "up".
static const Look LOOKS[] = {
    {"up", VIOLET, {"#3c2478", "#251652", "#1c1040"}, VIOLET.Alpha(0.02)},
    {"selected", "#fff0b0", {"#ffb03a", "#ff6a3e", "#e8307a"}, Color("#ff5a8a").Alpha(0.075)},
    {"down", "#ffffff", {"#c8286a", "#e8503e", "#ff8a3a"}, AMBER.Alpha(0.075)},
};

static void Plate(cairo_t* c, const Path& body, const Look& look) {
    const Extent extent = ExtentOf(body);
    Halo(c, {body}, look.glow, 17, look.glow.a);
    // The second outline, moved by (1, 3), makes the ink heavier below. The face covers the inner
    // half of the ink, so it has to come after.
    Strokes(c, {Moved(body, 1, 3), body}, {{9, INK}});
    Ramp(c, body, look.face);
    Clipped(c, body, [&] {
        Flat(c, Box(extent.left, extent.top, extent.Width(), extent.Height() * 0.3), WHITE.Alpha(0.11));
    });
    Strokes(c, {body}, {{3, look.edge}});
}

static void AddButtons(PictureSheet& sheet) {
    for (const Look& look : LOOKS) {
        const std::string state = look.name;
        AddSliced(sheet, "button_" + state, 150, 90, [&](Canvas& c) { Plate(c, Leaning(52, 24), look); });
        sheet.AddCentred("arrow_" + state, 80, 80, [&](Canvas& c) {
            // Unlike the buttons, an arrow at rest is teal; in the two other states it shares
            // their look.
            Plate(c, Polygon({{-9, -14}, {13, 0}, {-9, 14}}),
                  state == "up" ? Look{"", "#d8fff8", {"#7af4e4", "#1fb8c0"}, TEAL.Alpha(0.03)} : look);
        });
        sheet.AddCentred("round_" + state, 120, 120, [&](Canvas& c) { Plate(c, Oval(0, 0, 36), look); });
    }
    AddSliced(sheet, "button_off", 150, 90, [](Canvas& c) {
        // With an alpha of 0 the halo's pens leave nothing, so this state has no glow.
        Plate(c, Leaning(52, 24), {"", "#4c3c7c", {"#221848", "#1a1238"}, INK.Alpha(0)});
    });
    sheet.AddCentred("sign_back", 70, 70, [](Canvas& c) {
        Strokes(c, {Polyline({{17, 0}, {-15, 0}}), Polyline({{-2, -15}, {-17, 0}, {-2, 15}})},
                {{14, INK}, {7, WHITE}});
    });
    sheet.AddCentred("sign_cup", 70, 70, [](Canvas& c) {
        Strokes(c, {Curve({-13, -15}, {-30, -12}, {-11, 2}), Curve({13, -15}, {30, -12}, {11, 2})},
                {{9, INK}, {3.5, AMBER}});
        DrawParts(c, {{.paths = {Box(-3, 4, 6, 12), RoundBox(-12, 14, 24, 7, 2)}, .color = "#e8902e"},
                      {.paths = {Blob({{-15, -20, true}, {15, -20, true}, {11, 1}, {0, 8}, {-11, 1}})},
                       .color = "#ffd04a"}});
    });
    AddSliced(sheet, "row_selected", 150, 60, [](Canvas& c) {
        const Path body = Leaning(56, 19);
        Halo(c, {body}, PINK, 10, 0.06);
        Ramp(c, body, {"#c8388a", "#8a2478"});
        Strokes(c, {body}, {{2.4, "#ffb8dc"}});
    });
}

static void AddPanels(PictureSheet& sheet) {
    AddSliced(sheet, "panel", 240, 240, [](Canvas& c) {
        const Path body = Chamfered(102, 26, 8);
        Halo(c, {body}, VIOLET, 17, 0.035);
        Strokes(c, {body}, {{11, INK}});
        // The face replaces the ink below it, so that the panel is equally translucent up to its
        // edge. OVER has to return afterwards, or the thin line of alpha 0.3 would cut into the
        // face.
        cairo_set_operator(c, CAIRO_OPERATOR_SOURCE);
        Ramp(c, body, {Color("#2c1a60").Alpha(0.96), Color("#170d38").Alpha(0.96)});
        cairo_set_operator(c, CAIRO_OPERATOR_OVER);
        Strokes(c, {body}, {{3.4, VIOLET}});
        Strokes(c, {Chamfered(94, 22, 5)}, {{1.4, VIOLET.Alpha(0.3)}});
        // The two tubes follow the large cuts: 102 - 26 = 76. If the chamfer changes, these points
        // have to change too.
        Neon(c, {Polyline({{-102, -56}, {-102, -76}, {-76, -102}, {-56, -102}})}, TEAL, 4.5);
        Neon(c, {Polyline({{102, 56}, {102, 76}, {76, 102}, {56, 102}})}, PINK, 4.5);
    });
    sheet.AddAt("heading_tubes", 230, 80, 16, 40, [](Canvas& c) {
        const std::vector<Path> upper{Polyline({{4, -8}, {190, -8}})}, lower{Polyline({{0, 8}, {120, 8}})};
        // Both ink lines come before either light, or the second one's ink would darken the first
        // one's glow.
        for (const auto& tube : {upper, lower}) Strokes(c, tube, {{10, INK}});
        Neon(c, upper, PINK, 4.5);
        Neon(c, lower, TEAL, 4.5);
    });
    AddSliced(sheet, "hint_strip", 64, 64, [](Canvas& c) {
        Ramp(c, Box(-32, -32, 64, 64), {Color("#0e0826").Alpha(0.72), Color("#0e0826").Alpha(0.92)});
        Flat(c, Box(-32, -32, 64, 2), VIOLET.Alpha(0.6));
    });
    sheet.AddCentred("plain", 32, 32, [](Canvas& c) { Flat(c, Box(-16, -16, 32, 32), WHITE); });
}

static void AddKeys(PictureSheet& sheet) {
    AddSliced(sheet, "key", 36, 36, [](Canvas& c) {
        Flat(c, RoundBox(-17.5, -17.5, 35, 35, 8), INK);
        // Of this darker shade 4 stay visible at the bottom, 31 less 27, as the side of the key.
        Flat(c, RoundBox(-15.5, -15.5, 31, 31, 6), "#8f7cc4");
        Flat(c, RoundBox(-15.5, -15.5, 31, 27, 6), "#e6dcff");
        Ramp(c, RoundBox(-14, -14, 28, 24, 5), {"#6450a4", "#463482"});
    });
    AddSliced(sheet, "pad_button", 36, 36, [](Canvas& c) {
        Flat(c, Oval(0, 0, 17.8), INK);
        Flat(c, Oval(0, 0, 16), "#c8bcec");
        Ramp(c, Oval(0, -0.6, 14), {"#41336e", "#221a44"});
    });
}

static void AddLights(PictureSheet& sheet) {
    sheet.AddCentred("glow", 128, 128, [](Canvas& c) { Glow(c, 0, 0, 62, 62, WHITE); });
    sheet.AddCentred("spark", 40, 40, [](Canvas& c) {
        Glow(c, 0, 0, 18, 18, WHITE.Alpha(0.6));
        Flat(c, Star(0, 0, 13, 4, 0, 0.2), WHITE);
    });
    sheet.AddCentred("rain", 24, 64, [](Canvas& c) {
        // About 12 degrees; the upper end leans to the right.
        cairo_rotate(c, 0.21);
        Glow(c, 0, 0, 1.8, 30, WHITE);
    });
    sheet.AddLoop("spinner", 24, 24, {50, 50}, [](Canvas& c, double turn) {
        Strokes(c, {Oval(0, 0, 28)}, {{12, INK}, {5, "#3a2870"}});
        for (int half : {0, 1}) {
            std::vector<Point> arc;
            // Twelve steps of 0.024 make an arc of 0.288 turns, about 104 degrees. The other arc
            // starts half a turn on, so gaps of 0.212 remain between them.
            for (int i = 0; i <= 12; ++i) {
                const double angle = (turn + half * 0.5 + i * 0.024) * TURN;
                arc.push_back({28 * std::cos(angle), 28 * std::sin(angle)});
            }
            Neon(c, {Polyline(arc)}, half ? PINK : TEAL, 5.5);
        }
    });
}

// Shown while a bonus stage is loaded: its ticket.
static void AddTickets(PictureSheet& sheet) {
    // Each side has a notch 22 deep, from 150 in to 128.
    const Path ticket = Polygon({{-150, -80},
                                 {150, -80},
                                 {150, -22},
                                 {128, 0},
                                 {150, 22},
                                 {150, 80},
                                 {-150, 80},
                                 {-150, 22},
                                 {-128, 0},
                                 {-150, -22}});
    auto add = [&](const char* name, const Color& paper, const Color& lines,
                   const std::function<void(cairo_t*)>& sign) {
        sheet.AddCentred(name, 380, 260, [&](Canvas& c) {
            Strokes(c, {ticket}, {{14, INK}});
            Flat(c, ticket, paper);
            Clipped(c, ticket, [&] {
                // One counter serves for columns and rows. It runs to 160, past the ticket's edges
                // at 150 and 80; the clip cuts off the rest.
                for (double at = -160; at <= 160; at += 20)
                    Strokes(c, {Polyline({{at, -80}, {at, 80}}), Polyline({{-150, at}, {150, at}})},
                            {{1.4, lines}});
            });
            sign(c);
        });
    };
    const Path star = Star(0, 5, 58, 5, UPRIGHT, 0.48);
    add("ticket_grid", "#08061c", TEAL.Alpha(0.3), [&](cairo_t* c) {
        Neon(c, {ticket}, TEAL, 5);
        Neon(c, {star}, PINK, 6);
    });
    add("ticket_paper", "#fbf6e6", SKYBLUE.Alpha(0.5), [&](cairo_t* c) {
        const Color pencil = "#4a4658";
        Clipped(c, star, [&] {
            // Slanted strokes 9 apart. They start well left of the star, because each leans 44 to
            // the right on its way up.
            for (double x = -90; x < 70; x += 9)
                Strokes(c, {Polyline({{x, 60}, {x + 44, -60}})}, {{5, AMBER}});
        });
        // The star is drawn twice with a slightly different centre, size and shape, like a line
        // gone over by hand.
        Strokes(c, {star, Star(2, 3, 61, 5, -1.53, 0.46), ticket}, {{2.6, pencil}});
    });
}

void BakeMenus(const std::filesystem::path& output) {
    PictureSheet sheet;
    AddButtons(sheet);
    AddPanels(sheet);
    AddKeys(sheet);
    AddLights(sheet);
    AddTickets(sheet);
    sheet.Write(output);
}
