// The end of a run: a theatre's curtain, its spotlights, and gloves that somebody has hung up.
#include "bake/screens/GameOver.h"

#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/draw/Paint.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/House.h"

// One fold, as high as the screen and a little more; it stands beside itself without a seam.
static void DrawFold(Canvas& c, int width, int height) {
    const Color dark = "#2a0a30", red = "#7c1c46", light = "#b03656";
    for (int x = 0; x < width; ++x) {
        // One whole wave over the width: dark at 0, brightest in the middle and dark again where
        // the next fold begins, which makes the edges match.
        const double bend = 0.5 - 0.5 * std::cos(TURN * x / width);
        Flat(c, Box(x, 0, 2, height),  // under the next one, so that nothing shines through between them
             bend < 0.6 ? Mix(dark, red, bend / 0.6) : Mix(red, light, (bend - 0.6) / 0.4));
    }
    const double hem = height - 46;
    Flat(c, Box(0, hem, width, 46), Color("#ffb84a"));
    Flat(c, Box(0, hem + 30, width, 16), Color("#d0742e"));
    Flat(c, Box(0, hem - 4, width, 5), INK);
    // The width has to be a multiple of 16, or the spacing breaks where two folds meet; 96 holds 6
    // of them, from 8 to 88.
    for (int x = 8; x < width; x += 16) Flat(c, Box(x, hem + 12, 3, 34), Color("#a0502a"));
}

// It ends in the round spot where a word stands.
static void DrawBeam(Canvas& c, double radius, double height, double strength) {
    const Path beam = Polygon({{-10, -height}, {10, -height}, {radius, 0}, {-radius, 0}});
    Ramp(c, beam, {Color(1, 0.96, 0.8, 0.5 * strength), Color(1, 0.9, 0.6, 0.12 * strength)});
    // The spot replaces the beam's lower end instead of adding to it, so that it has one even
    // brightness. The operator stays set, so this comes last.
    cairo_set_operator(c, CAIRO_OPERATOR_SOURCE);
    Flat(c, Oval(0, 0, radius, radius * 0.62), Color(1, 0.93, 0.7, 0.42 * strength));
}

// The gym's wall under its last lamp. All around it is night.
static void DrawGymWall(Canvas& c) {
    constexpr double HALF_WIDTH = 640, HALF_HEIGHT = 360;
    // Wall and glow go into a group first, so that the mask below fades both together.
    cairo_push_group(c);
    Bricked(c, -HALF_WIDTH, -HALF_HEIGHT, 2 * HALF_WIDTH, 2 * HALF_HEIGHT, "#562c5c", 40);
    Glow(c, 0, -110, 380, 320, AMBER.Alpha(0.4));
    cairo_pop_group_to_source(c);
    // Only alpha counts in a mask. It is full within 60 of the lamp and gone 620 from (0, -40), so
    // the left and right edges at 640 are fully clear.
    cairo_pattern_t* light = cairo_pattern_create_radial(0, -110, 60, 0, -40, 620);
    for (auto [stop, share] : {std::pair(0.0, 1.0), {0.55, 0.45}, {1.0, 0.0}})
        cairo_pattern_add_color_stop_rgba(light, stop, 0, 0, 0, share);
    cairo_mask(c, light);
    cairo_pattern_destroy(light);
}

static void DrawGlove(cairo_t* c, double x, double y, double lean, const Color& leather) {
    // (x, y) is the middle of the cuff's upper edge. The glove hangs 102 down from there and turns
    // about that point.
    const Bone glove({x, y}, lean);
    auto shape = [&](const std::vector<Point>& points) { return Blob(points, glove); };
    DrawParts(
        c, {{.paths = {shape({{-17, 0, true}, {17, 0, true}, {20, 26, true}, {-20, 26, true}})},
             .color = CREAM,
             .details = {{shape({{-22, 10, true}, {22, 10, true}, {22, 15, true}, {-22, 15, true}}), leather,
                          0}}},
            {.paths = {shape(
                 {{-20, 26}, {20, 26}, {36, 50}, {36, 82}, {14, 102}, {-18, 100}, {-34, 78}, {-32, 46}})},
             .color = leather,
             .depth = 1.6},
            {.paths = {shape({{18, 34}, {40, 42}, {44, 66}, {30, 76}, {18, 58}})},
             .color = Mix(leather, "#ffffff", 0.12)}});
}

static void DrawGloves(Canvas& c, double time) {
    // A swing that dies away: 22 degrees at time 0, about -0.7 at time 1.
    const double swing = 22 * std::exp(-3.4 * time) * std::cos(time * TURN * 2.5);
    const Point nail{0, -126};
    const Bone hook(nail, swing);
    // The laces end 4 below the top of the cuffs, which are drawn later and hide the ends.
    Strokes(c, {Polyline({nail, hook.At(-30, 76)}), Polyline({nail, hook.At(30, 88)})},
            {{9, INK}, {4, CREAM}});
    // The gloves turn further than the laces, each by its own factor, so they do not move as one.
    // At rest they lean 5 degrees to either side.
    DrawGlove(c, hook.At(30, 84).x, hook.At(30, 84).y, swing * 1.3 - 5, "#3f8ae0");
    DrawGlove(c, hook.At(-30, 72).x, hook.At(-30, 72).y, swing * 1.5 + 5, "#e8403e");
    DrawParts(c, {{.paths = {Oval(nail.x, nail.y, 8)}, .color = "#c8d0ec"}});
}

void BakeGameOver(const std::filesystem::path& output) {
    constexpr int FOLD = 96, HIGH = 768;
    PictureSheet sheet;
    sheet.AddAt("curtain", FOLD, HIGH, 0, 0, [](Canvas& c) { DrawFold(c, FOLD, HIGH); });
    sheet.AddLoop("spotlight", 8, 4, {170, 380, 110},
                  [](Canvas& c, double time) { DrawBeam(c, 160, 370, 0.86 + 0.14 * Swing(time)); });
    sheet.Add("wall", {640, 360}, DrawGymWall);
    sheet.AddOnce("AnimTxt", 15, 36, {170}, DrawGloves);
    sheet.Write(output);
}
