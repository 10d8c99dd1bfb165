// What the game lays over the picture: bars, markers, the keys for thumbs. White parts are there to be
// tinted.
#include "bake/hud/Hud.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"
#include "bake/draw/Signs.h"
#include "bake/rig/Portraits.h"
#include "bake/sheet/PictureSheet.h"

static const double SLANT = 0.24;  // how far the bars lean for their height
static const Color DARK = "#24123f", HOLLOW = "#4a1f52";

// x and y give the foot's left edge and the top; the upper edge is pushed to the right by the
// lean. At height 50 that is 12, so a caller that sizes a picture must add height * SLANT to the
// width.
static Path Slanted(double x, double y, double width, double height) {
    double lean = height * SLANT;
    return Polygon({{x + lean, y}, {x + width + lean, y}, {x + width, y + height}, {x, y + height}});
}

// A bar's frame and its fill share the anchor at the left end's middle, so that they are placed alike.
static void AddBar(PictureSheet& sheet, const std::string& name, double width, double height, bool notches) {
    // The room on each side holds the outline, which sticks out by 6.5 at most. A bar of 214 by 18
    // leans 4.32 and gets a picture of 242 by 42, with its anchor at 12, 21.
    const int room = 12, w = int(width + height * SLANT) + 2 * room, h = int(height) + 2 * room;
    const double top = -std::floor(height / 2);  // on whole pixels, or the edges fray
    // Both drawings borrow the locals of AddBar by reference, so they may only run before it
    // returns.
    sheet.AddAt(name + "_frame", w, h, room, h / 2, [&](Canvas& c) {
        // Bars higher than 14 get the heavy outline, so 18 takes 13 and 5.5, while 9 and 12 take
        // 10 and 4.
        Strokes(c, {Slanted(0, top, width, height)},
                {{height > 14 ? 13.0 : 10.0, INK}, {height > 14 ? 5.5 : 4.0, "#f4e8ff"}});
        // This covers the inner half of the outlines, and the thin ink line after it draws the
        // edge anew.
        Ramp(c, Slanted(0, top, width, height), {DARK, HOLLOW});
        Strokes(c, {Slanted(0, top, width, height)}, {{1.6, INK}});
    });
    sheet.AddAt(name + "_fill", w, h, room, h / 2, [&](Canvas& c) {
        // One pixel smaller on each side than the frame, so that the frame's inner line stays in
        // sight around a full bar.
        const Path body = Slanted(1, top + 1, width - 2, height - 2);
        Flat(c, body, "#ffffff");
        // The bands are plain boxes that start left of the bar and end right of it; the clip cuts
        // them to the slanted ends. The second lies over the first, which gives three tones from
        // light to dark, all of them pale enough to take a tint.
        Clipped(c, body, [&] {
            Flat(c, Box(-room, top + height * 0.58, width + 60, height), "#cdb8dc");
            Flat(c, Box(-room, top + height * 0.84, width + 60, height), "#a48cc0");
            // Marks at a quarter, a half and three quarters: 37.5, 75 and 112.5 on a bar of 150.
            // They are as high as the frame, so they lean exactly as its ends do. Quarters are
            // exact in a double, so k reaches 1 and the loop stops there.
            for (double k = 0.25; notches && k < 1; k += 0.25)
                Flat(c, Slanted(width * k - 1, top, 2, height), Color("#8a70a8"));
        });
    });
}

// Keeps words and bars clear of the street's signs.
static void AddPlate(PictureSheet& sheet, const std::string& name, double x, double y, double width,
                     double height) {
    const int room = 8, w = int(width + height * SLANT) + 2 * room, h = int(height) + 2 * room;
    // x and y place the plate's upper left against the anchor, and the anchor inside the picture
    // moves the other way. With 0 and -32 it sits at 8, 40, so the plate begins 32 above the point
    // where the game sets it down.
    sheet.AddAt(name, w, h, room - x, room - y, [&](Canvas& c) {
        Strokes(c, {Slanted(x, y, width, height)}, {{6, INK}});
        Ramp(c, Slanted(x, y, width, height), {"#2e1c5c", "#1a0f38"});
    });
}

static void AddStatus(PictureSheet& sheet) {
    AddBar(sheet, "bar", 214, 18, false);
    AddBar(sheet, "gauge", 150, 9, true);
    sheet.AddCentred("full_mark", 24, 24, [](Canvas& c) {
        const Path star = Star(0, 0, 7.5, 5, -PI / 2, 0.5);
        Strokes(c, {star}, {{5, INK}});
        Flat(c, star, "#ffffff");
    });
    AddBar(sheet, "enemy_bar", 150, 12, false);
    AddPlate(sheet, "enemy_plate", 0, -32, 194, 50);
    AddPlate(sheet, "lives_plate", -34, -18, 84, 32);
    AddBar(sheet, "boss_bar", 460, 18, true);
    sheet.AddCentred("gem", 32, 32, [](Canvas& c) {
        // The whole stone is white, and the facets are laid over it in pale greys, the gleam last.
        // A tint then colours them all but keeps their differences.
        const Path stone = Polygon({{-5, -9}, {6, -9}, {11, -3}, {0, 10}, {-10, -3}});
        Strokes(c, {stone}, {{6, INK}});
        Flat(c, stone, "#ffffff");
        Flat(c, Polygon({{-10, -3}, {11, -3}, {0, 10}}), "#c8b4dc");
        Flat(c, Polygon({{-3, -3}, {4, -3}, {0, 10}}), "#e4d8f0");
        Flat(c, Polygon({{-4, -7}, {1, -7}, {-1, -4}, {-6, -4}}), "#ffffff");
    });
    sheet.AddCentred("clock_plate", 170, 96, [](Canvas& c) {
        const Path plate = Polygon({{-70, -36}, {70, -36}, {54, 26}, {0, 38}, {-54, 26}});
        Strokes(c, {plate}, {{13, INK}, {5, AMBER}});
        Ramp(c, plate, {"#3a1f66", "#1f1244"});
        Flat(c, Polygon({{-66, -33}, {66, -33}, {64, -25}, {-64, -25}}), Color(1, 1, 1, 0.12));
    });
    sheet.AddCentred("name_plate", 96, 44, [](Canvas& c) {  // sliced, behind names
        Strokes(c, {RoundBox(-40, -15, 80, 30, 10)}, {{6, INK}});
        Flat(c, RoundBox(-40, -15, 80, 30, 10), Color("#24123f"));
    });
    sheet.AddCentred("word_plate", 64, 48, [](Canvas& c) {  // sliced, behind words and keys
        // The width is 40 and not 48 because the lean adds 7.68. The plate so reaches from -24 to
        // 23.68 and stays in the middle of its picture.
        const Path plate = Slanted(-24, -16, 40, 32);
        Strokes(c, {plate}, {{6, INK}});
        Ramp(c, plate, {"#2e1c5c", "#1a0f38"});
    });
    sheet.AddCentred("curtain", 32, 32, [](Canvas& c) { Flat(c, Box(-16, -16, 32, 32), "#ffffff"); });
    sheet.AddCentred("shade", 8, 128, [](Canvas& c) {  // stretched along the upper edge, under the bars
        // Both ends have the same colour and differ only in alpha, so the shade fades out without
        // changing its hue.
        Ramp(c, Box(-4, -64, 8, 128), {Color(0.05, 0.03, 0.14, 0.8), Color(0.05, 0.03, 0.14, 0)});
    });
}

// x is a point inside the arrow: the tip lies 0.8 sizes ahead of it and the back corners half a
// size behind. At x 44 and size 30 it runs from 29 to 68.
static Path Arrow(double x, double size) {
    return Polygon({{x - size * 0.5, -size},
                    {x + size * 0.1, -size},
                    {x + size * 0.8, 0},
                    {x + size * 0.1, size},
                    {x - size * 0.5, size},
                    {x + size * 0.2, 0}});
}

// The word, and arrows that run on ahead of it.
static void AddGoSign(PictureSheet& sheet, const std::string& name, const std::string& word, bool isLeft) {
    const double side = isLeft ? -1 : 1;
    sheet.AddLoop(name, 12, 8, {250, 55}, [&](Canvas& c, double turn) {
        const double swing = Swing(turn) * 7;
        const Hand hand{54, 13, 0.14, 4};
        const double width = SignLetters().Advance(word, hand);
        // The word has to end near the middle when the arrows run right, so its start is 14 less
        // its measured width. When they run left it starts at -14 and needs no measuring.
        std::vector<Path> letters = SignLetters().Write(word, isLeft ? -14 : 14 - width, 27, hand);
        Strokes(c, letters, {{28, INK}, {18, "#fff0c0"}});
        Strokes(c, letters, {{13, "#ff7a2e"}});
        Saved saved(c);
        // Only the arrows are mirrored. The letters are drawn before this, or they would read
        // backwards on the left sign.
        cairo_scale(c, side, 1);
        std::vector<Path> arrows;
        for (int i = 0; i < 3; ++i) arrows.push_back(Arrow(44 + i * 36 + swing, 30));
        // All outlines come before the first fill, so no arrow's ink can fall on its neighbour's
        // colour.
        for (const Path& arrow : arrows) Strokes(c, {arrow}, {{11, INK}});
        for (int i = 0; i < 3; ++i) {
            // Four beats for three arrows: turn 0.25 gives 2 and lights the last one, 0.375 gives
            // 3 and lights none, which leaves a pause before the light runs again.
            const bool bright = int(turn * 8) % 4 == i;
            Flat(c, arrows[size_t(i)], bright ? Color("#fff6d0") : Color(AMBER));
            if (!bright) Clipped(c, arrows[size_t(i)], [&] { Flat(c, Box(-20, 2, 220, 40), "#f0832e"); });
        }
    });
}

static void AddMarkers(PictureSheet& sheet) {
    AddGoSign(sheet, "go", "GO!", false);
    AddGoSign(sheet, "go_left", "GO!", true);
    AddGoSign(sheet, "go_pt", "BORA!", false);
    AddGoSign(sheet, "go_left_pt", "BORA!", true);
    const Color colors[] = {"#35d0c8", "#ff6a8a"};
    for (int seat = 0; seat < 2; ++seat)
        sheet.AddLoop("head_p" + std::to_string(seat + 1), 8, 6, {40, 38}, [&](Canvas& c, double turn) {
            // The letters and the tip are both measured from y, so the whole tag bobs as one.
            double y = Swing(turn) * 4 - 6;
            const std::string text = "P" + std::to_string(seat + 1);
            const Hand hand{22, 5, 0.1, 2};
            const Path tip = Polygon({{-12, y + 14}, {12, y + 14}, {0, y + 28}});
            std::vector<Path> letters = CentredLetters(text, 0, y + 8, hand);
            // The letters' ink goes under the tip and their colour over it, so that the tip's
            // outline can't cut into the text.
            Strokes(c, letters, {{13, INK}});
            Flat(c, tip, colors[seat], 8);
            Flat(c, tip, colors[seat]);
            Strokes(c, letters, {{5, colors[seat]}});
        });
    sheet.AddLoop(
        "selector", 10, 8, {64, 64},
        [](Canvas& c, double turn) {  // round what is chosen, tinted by who chose
            // The arms of the corners stay 22 long whatever this is, so the frame widens and
            // narrows without its corners growing. At 46 one corner runs from 46, 24 over 46, 46
            // to 24, 46.
            double out = 46 + Swing(turn) * 3.5;
            std::vector<Path> corners;
            for (double x : {-1.0, 1.0})
                for (double y : {-1.0, 1.0})
                    corners.push_back(
                        Polyline({{x * out, y * (out - 22)}, {x * out, y * out}, {x * (out - 22), y * out}}));
            Strokes(c, corners, {{17, INK}, {9, "#ffffff"}});
        });
    sheet.AddCentred("icon_lock", 60, 60, [](Canvas& c) {
        // The shackle comes first: its ends reach down to -2, and the body, which begins at -5,
        // hides them.
        Strokes(c, {Curve({-10, -2}, {0, -34}, {10, -2})}, {{13, INK}, {6, "#c8d0ec"}});
        DrawParts(c, {{.paths = {RoundBox(-17, -5, 34, 25, 5)},
                       .color = AMBER,
                       .details = {{Oval(0, 5, 4), INK, 0}, {Box(-1.8, 5, 3.6, 9), INK, 0}}}});
    });
    sheet.AddCentred("icon_star", 60, 60, [](Canvas& c) {
        const Path star = Star(0, 0, 22, 5, -PI / 2);
        Strokes(c, {star}, {{12, INK}});
        Flat(c, star, AMBER);
    });
    sheet.AddCentred("icon_tick", 60, 60, [](Canvas& c) {
        Strokes(c, {Polyline({{-15, 1}, {-4, 13}, {16, -13}})}, {{18, INK}, {9, "#7ae04a"}});
    });
}

// For thumbs: rings with one plain sign each, so that whoever fights beneath them stays in sight.
static void AddTouch(PictureSheet& sheet) {
    // A capsule whose two ends meet is a circle. A press shows in the fill, from 0.1 to 0.5 alpha,
    // and in the ring, which turns from a tint of the colour to plain white.
    auto disc = [](cairo_t* c, double r, const Color& color, bool pressed) {
        const Path round = Capsule({0, 0}, {0, 0}, r, r);
        Flat(c, round, color.Alpha(pressed ? 0.5 : 0.1));
        Strokes(c, {round}, {{6.5, INK.Alpha(0.4)}, {3.4, Mix(color, "#ffffff", pressed ? 1 : 0.45)}});
    };
    sheet.AddCentred("touch_stick_base", 240, 240, [&](Canvas& c) { disc(c, 108, "#3a2a68", false); });
    sheet.AddCentred("touch_stick_arrows", 240, 240, [&](Canvas& c) {
        // Ends at 6 rather than 2 * PI: the fourth arrow is at about 4.71, and rounding can't let
        // in a fifth at 6.28. Saved stands inside the loop, or the turns would add up.
        for (double turn = 0; turn < 6; turn += PI / 2) {
            Saved saved(c);
            cairo_rotate(c, turn);
            Flat(c, Polygon({{78, -13}, {95, 0}, {78, 13}}), Color(1, 1, 1, 0.7));
        }
    });
    sheet.AddCentred("touch_stick", 120, 120, [&](Canvas& c) {
        disc(c, 50, "#b48af0", true);
        Flat(c, Oval(0, 0, 26), Color(1, 1, 1, 0.25));
    });
    auto button = [&](const std::string& name, const Color& color,
                      const std::function<void(cairo_t*)>& sign) {
        // Two pictures for each key, such as "touch_punch" and "touch_punch_down". The disc
        // shrinks from 56 to 52 when pressed, while the sign keeps its size.
        for (bool pressed : {false, true})
            sheet.AddCentred("touch_" + name + (pressed ? "_down" : ""), 128, 128, [&](Canvas& c) {
                disc(c, pressed ? 52 : 56, color, pressed);
                // The sign is drawn into a group and then painted as one at 0.8. With the alpha on
                // each stroke, overlapping strokes would show through one another. The group also
                // saves the context's state, so the scale is gone again after the pop.
                cairo_push_group(c);
                cairo_scale(c, 0.72, 0.72);
                sign(c);
                cairo_pop_group_to_source(c);
                cairo_paint_with_alpha(c, 0.8);
            });
    };
    // The ink is 7 wider than the white, so 3.5 of it shows on each side at any width.
    auto marks = [](cairo_t* c, const std::vector<Path>& paths, double width = 8) {
        Strokes(c, paths, {{width + 7, INK}, {width, "#ffffff"}});
    };
    button("punch", "#e8483e", [](cairo_t* c) {
        DrawParts(c, {{.paths = {RoundBox(-23, -21, 42, 34, 11), RoundBox(-15, 8, 27, 17, 4)},
                       .color = "#ffffff",
                       .depth = 0.9}});
        Strokes(c,
                {Polyline({{-11, -19}, {-11, -5}}), Polyline({{-1, -20}, {-1, -5}}),
                 Polyline({{9, -19}, {9, -5}})},
                {{2.6, INK}});
    });
    button("kick", "#3f8ae0", [](cairo_t* c) {
        DrawParts(
            c, {{.paths = {Blob(
                     {{-20, -27, true}, {2, -27, true}, {3, -2}, {24, 4}, {28, 17, true}, {-20, 17, true}})},
                 .color = "#ffffff",
                 .details = {{Box(-24, 9, 60, 12), "#c8b4dc", 1.6}},
                 .depth = 0.9}});
    });
    button("jump", "#4ab06a", [&](cairo_t* c) {
        marks(c, {Polyline({{0, 24}, {0, -20}}), Polyline({{-19, -3}, {0, -23}, {19, -3}})});
    });
    button("special", "#f0a02e", [](cairo_t* c) {
        DrawParts(c, {{.paths = {Polygon({{4, -32}, {-19, 5}, {-3, 5}, {-7, 31}, {19, -8}, {3, -8}})},
                       .color = "#ffffff",
                       .depth = 0.6}});
    });
    button("super", "#8a6ad0", [](cairo_t* c) {
        DrawParts(c, {{.paths = {Star(0, 2, 30, 5, UPRIGHT, 0.5)}, .color = "#ffffff", .depth = 0.9}});
    });
    sheet.AddCentred("touch_tap", 80, 90, [](Canvas& c) {  // a finger anywhere on the glass
        Strokes(c, {Oval(-4, -20, 17)}, {{10, INK.Alpha(0.5)}, {3.6, "#ffffff"}});
        DrawParts(c, {{.paths = {RoundBox(-10, -26, 12, 44, 6), RoundBox(-10, 2, 32, 28, 10)},
                       .color = "#ffffff",
                       .depth = 0.7}});
    });
    for (bool pressed : {false, true})  // what "press start" asks for
        sheet.AddCentred(pressed ? "touch_start_down" : "touch_start", 130, 64, [&](Canvas& c) {
            const Path key = RoundBox(-52, -17, 104, 34, 17);
            const Hand hand{16, 3.4, 0.1, 2};
            Flat(c, key, DARK.Alpha(pressed ? 0.9 : 0.45));
            Strokes(c, {key}, {{2.6, Color(1, 1, 1, 0.6)}});
            Strokes(c, CentredLetters("START", 0, 8, hand), {{3.4, Color(1, 1, 1, 0.85)}});
        });
    button("pause", "#5a4a88", [&](cairo_t* c) {
        marks(c, {Polyline({{-10, -17}, {-10, 17}}), Polyline({{10, -17}, {10, 17}})}, 9);
    });
}

// "portrait_NAME" for menus, and "portrait_NAME/0" to "/3" for the bars: well, just hit, weak, beaten.
static void AddPortraits(PictureSheet& sheet) {
    // The slanted frame is 76 high and leans by 18.24, so it spans -46 to 48.24 and the head sits
    // near its middle.
    auto add = [&](const Sitter& sitter, const std::string& ending, const char* mood) {
        sheet.AddCentred("portrait_" + sitter.Name() + ending, 220, 190,
                         [&](Canvas& c) { sitter.DrawHead(c, Slanted(-46, -32, 76, 76), 29, mood); });
    };
    auto addLooks = [&](const Sitter& sitter) {
        int look = 0;
        // The order of the moods gives the pictures their numbers: calm is 0, ouch 1, grit 2 and
        // ko 3. Swapping two of them would swap what the bars show.
        for (const char* mood : {"calm", "ouch", "grit", "ko"})
            add(sitter, "/" + std::to_string(look++), mood);
    };
    for (const Sitter& sitter : Sitter::All()) {
        add(sitter, "", "calm");
        addLooks(sitter);
        // Recoloured looks get the four numbered pictures but no plain one. Each has to bring a
        // name of its own, since the name alone tells the pictures apart.
        for (const Sitter& other : sitter.Recolored()) addLooks(other);
    }
}

// All groups share one sheet, so no two of them may use the same name. Writing comes last, when
// everything has been added.
void BakeHud(const std::filesystem::path& output) {
    PictureSheet sheet;
    AddStatus(sheet);
    AddPortraits(sheet);
    AddMarkers(sheet);
    AddTouch(sheet);
    sheet.Write(output);
}
