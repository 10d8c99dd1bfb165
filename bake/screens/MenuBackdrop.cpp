// What lies behind a menu that has no picture of its own: the city across the harbour, dark enough to read
// on.
#include "bake/screens/MenuBackdrop.h"

#include "bake/draw/Dice.h"
#include "bake/screens/Towers.h"
#include "bake/sheet/PictureSheet.h"

static const double SHORE = 540;

static void DrawCity(cairo_t* c) {
    Ramp(c, Box(0, 0, VIEW_WIDTH, SHORE), {"#0c0828", "#170e44", "#2c1660", "#62247a", "#b03c84"});
    DrawStars(c, VIEW_WIDTH, SHORE * 0.7, 170);
    Glow(c, VIEW_WIDTH / 2, SHORE, 760, 280, PINK.Alpha(0.22));
    Saved saved(c);
    cairo_translate(c, 0, SHORE);
    // Order matters: the second, darker row stands in front of this one.
    DrawTowers(c, {VIEW_WIDTH, 130, 270, "#38206e", "#8a3488", 3.4, 0.14, 3});
    DrawTowers(c, {VIEW_WIDTH, 60, 190, "#1e1248", "#4a2070", 5, 0.24, 8});
    Flat(c, Box(0, -7, VIEW_WIDTH, 7), "#140c30");
    for (double x = 20; x < VIEW_WIDTH; x += 62) Glow(c, x, -9, 11, 11, WARM.Alpha(0.8));
}

// The water shows the city upside down, in bands that slip sideways.
static void DrawWater(cairo_t* c, const Canvas& city) {
    Dice dice(5);
    Ramp(c, Box(0, SHORE, VIEW_WIDTH, VIEW_HEIGHT - SHORE), {"#2c1658", "#0c0826"});
    for (double y = SHORE; y < VIEW_HEIGHT; y += 3) {
        const double depth = (y - SHORE) / (VIEW_HEIGHT - SHORE);
        Clipped(c, Box(0, y, VIEW_WIDTH, 3), [&] {
            // A band slips by up to 2 at the shore and by nearly 14 at the bottom.
            cairo_translate(c, dice.Between(-1, 1) * (2 + depth * 12), SHORE);
            // Turned over and shortened: what stands 100 above the shore appears 70 below it. The
            // source has to be set after this, or it would not be mirrored.
            cairo_scale(c, 1, -0.7);
            cairo_set_source_surface(c, cairo_get_target(city), 0, -SHORE);
            // A band that slips sideways would leave a gap at one edge; padding repeats the city's
            // last column there.
            cairo_pattern_set_extend(cairo_get_source(c), CAIRO_EXTEND_PAD);
            cairo_paint_with_alpha(c, 0.6 * (1 - depth) * dice.Between(0.7, 1));
        });
    }
}

void BakeMenuBackdrop(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.AddView("harbour", [](Canvas& c) {
        // The city gets a canvas of its own, because the water reads it as a source while drawing
        // on c.
        Canvas city(VIEW_WIDTH, VIEW_HEIGHT);
        DrawCity(city);
        Paste(c, city, 0, 0);
        DrawWater(c, city);
        Flat(c, Box(0, 0, VIEW_WIDTH, VIEW_HEIGHT), Color("#0c0826").Alpha(0.22));
    });
    sheet.Write(output);
}
