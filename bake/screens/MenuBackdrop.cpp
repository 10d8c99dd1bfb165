// What lies behind a menu that has no picture of its own: the city across the harbour, dark enough to read
// on.
#include "bake/screens/MenuBackdrop.h"

#include "bake/draw/PictureShelf.h"
#include "bake/screens/Towers.h"

static const int SCREEN_W = 1280, SCREEN_H = 720;
static const double SHORE = 540;

static void DrawCity(cairo_t* c) {
    Ramp(c, Box(0, 0, SCREEN_W, SHORE), {"#0c0828", "#170e44", "#2c1660", "#62247a", "#b03c84"});
    DrawStars(c, SCREEN_W, SHORE * 0.7, 170);
    Glow(c, SCREEN_W / 2, SHORE, 760, 280, PINK.Alpha(0.22));
    Saved saved(c);
    cairo_translate(c, 0, SHORE);
    DrawTowers(c, {SCREEN_W, 130, 270, "#38206e", "#8a3488", 3.4, 0.14, 3});
    DrawTowers(c, {SCREEN_W, 60, 190, "#1e1248", "#4a2070", 5, 0.24, 8});
    Flat(c, Box(0, -7, SCREEN_W, 7), "#140c30");
    for (double x = 20; x < SCREEN_W; x += 62) Glow(c, x, -9, 11, 11, WARM.Alpha(0.8));
}

// The water shows the city upside down, in bands that slip sideways.
static void DrawWater(cairo_t* c, const Canvas& city) {
    Dice dice(5);
    Ramp(c, Box(0, SHORE, SCREEN_W, SCREEN_H - SHORE), {"#2c1658", "#0c0826"});
    for (double y = SHORE; y < SCREEN_H; y += 3) {
        const double depth = (y - SHORE) / (SCREEN_H - SHORE);
        Clipped(c, Box(0, y, SCREEN_W, 3), [&] {
            cairo_translate(c, dice.Between(-1, 1) * (2 + depth * 12), SHORE);
            cairo_scale(c, 1, -0.7);
            cairo_set_source_surface(c, cairo_get_target(city), 0, -SHORE);
            cairo_pattern_set_extend(cairo_get_source(c), CAIRO_EXTEND_PAD);
            cairo_paint_with_alpha(c, 0.6 * (1 - depth) * dice.Between(0.7, 1));
        });
    }
}

void BakeMenuBackdrop(const std::filesystem::path& output) {
    PictureShelf shelf;
    shelf.AddCentred("harbour", SCREEN_W, SCREEN_H, [](Canvas& c) {
        Canvas city(SCREEN_W, SCREEN_H);
        DrawCity(city);
        cairo_translate(c, -SCREEN_W / 2, -SCREEN_H / 2);
        cairo_set_source_surface(c, cairo_get_target(city), 0, 0);
        cairo_paint(c);
        DrawWater(c, city);
        Flat(c, Box(0, 0, SCREEN_W, SCREEN_H), Color("#0c0826").Alpha(0.22));
    });
    shelf.Write(output);
}
