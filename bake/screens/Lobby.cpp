/*
 * Bakes the lobby's pictures into one sheet: each hero's idle clip at full size, a question mark,
 * a podium and three small signs. The drawing functions work around (0, 0), and AddStill puts that
 * point at the middle of the canvas's width and at anchorY. The heroes come from Heroes, so a new
 * player character needs no change here.
 */
#include "bake/screens/Lobby.h"

#include "bake/draw/Paint.h"
#include "bake/draw/Signs.h"
#include "bake/screens/Figures.h"

static void AddStill(FigureSheet& sheet, const std::string& name, int width, int height, double anchorY,
                     const std::function<void(cairo_t*)>& draw) {
    const Canvas canvas(width, height, width / 2, anchorY);
    draw(canvas);
    sheet.AddStill(name, canvas);
}

// The bow reaches down to the metal, over the line around it: on a dark ground that would be a gap.
static void DrawPadlock(cairo_t* c) {
    const Path bow = RoundBox(-7, -16, 14, 22, 7);
    Strokes(c, {bow}, {{8, INK}});
    DrawParts(
        c, {{.paths = {RoundBox(-12, -4, 24, 19, 4)}, .color = AMBER, .details = {{Oval(0, 5, 3), INK, 0}}}});
    // The metal comes last, but its clip ends at -3.5, half a pixel into the body that starts at
    // -4. So no gap shows, and the rest of the bow stays hidden.
    Clipped(c, Box(-12, -20, 24, 16.5), [&] { Strokes(c, {bow}, {{3.6, "#d8dcf0"}}); });
}

static void DrawMagnifier(cairo_t* c) {
    Strokes(c, {Polyline({{5, 5}, {14, 14}})}, {{10, INK}, {5, AMBER}});
    Strokes(c, {Oval(-3, -3, 10)}, {{8, INK}, {4, TEAL}});
}

static void DrawSomebody(cairo_t* c) {
    DrawParts(c,
              {{.paths = {Blob({{-12, 13, true}, {-9, 3}, {0, 0}, {9, 3}, {12, 13, true}})}, .color = TEAL},
               {.paths = {Oval(0, -7, 7)}, .color = TEAL}});
}

static void DrawPodium(cairo_t* c) {
    Glow(c, 0, -110, 110, 170, RIM.Alpha(0.8));
    // The same oval, darker and 8 lower, makes the podium's side.
    Flat(c, Oval(0, 8, 74, 17), "#2a1c5c", 3);
    Flat(c, Oval(0, 0, 74, 17), "#5a44a8", 3);
    Neon(c, {Oval(0, 0, 66, 13)}, TEAL, 2.4);
}

void BakeLobby(const std::filesystem::path& output) {
    FigureSheet sheet(1);
    for (const Hero& hero : Heroes()) sheet.AddFigure(hero.file, "idle", std::to_string(hero.id) + "_Still");
    // This picture takes the name of id 0, so no hero may have that id.
    AddStill(sheet, "0_Still", 120, 250, 240,
             [](cairo_t* c) { Painted(c, "?", 0, -160, 110, CREAM.Alpha(0.7), 0.1); });
    AddStill(sheet, "podium", 230, 320, 284, DrawPodium);
    AddStill(sheet, "padlock", 44, 48, 24, DrawPadlock);
    AddStill(sheet, "magnifier", 48, 48, 24, DrawMagnifier);
    AddStill(sheet, "somebody", 40, 44, 22, DrawSomebody);
    sheet.Write(output);
}
