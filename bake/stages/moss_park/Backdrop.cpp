// The sky over the pond, the city all round, and the trees in between.
#include <cmath>

#include "bake/draw/Motion.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Water.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/moss_park/Plants.h"

namespace moss_park {

// FAR_SHORE is the height where the sky ends and the water begins. MOON_X ties the moon, its glow
// and its streak on the water together, so move them by this alone.
static const double STAGE_LENGTH = 4070, FAR_SHORE = -126, MOON_X = 790;

static void AddSky(PictureSheet& sheet) {
    Canvas c = LayerCanvas(STAGE_LENGTH, 0, 440, 10);
    // One Dice with a fixed seed serves the stars, the water and the streak in turn. A change to
    // what an earlier one rolls also changes those after it.
    Dice dice(4);
    const double width = c.Width();
    // Covers -440 to -126; the water then takes -126 to 10, so the two meet without a gap.
    Ramp(c, Box(-MARGIN, -440, width, 440 + FAR_SHORE), {"#0c1232", "#142c48", "#28605c", "#8cc484"});
    Stars(c, -MARGIN, width, 430, 150, dice);
    Glow(c, MOON_X, -296, 420, 260, Color("#70c880").Alpha(0.3));
    Glow(c, MOON_X, -296, 130, 130, MOONLIGHT.Alpha(0.5));
    Flat(c, Oval(MOON_X, -296, 62), "#f0ffd8");
    // Spots as offsets from the middle of the moon, with a radius. They must stay within its 62:
    // the outermost reaches about 50.
    for (auto [x, y, r] : {std::array{-22.0, -18.0, 15.0},
                           {20.0, 22.0, 11.0},
                           {26.0, -22.0, 7.0},
                           {-14.0, 30.0, 8.0},
                           {-42.0, 12.0, 6.0}})
        Flat(c, Oval(MOON_X + x, -296 + y, r), "#d4ecbc");
    Water(c, Box(-MARGIN, FAR_SHORE, width, 10 - FAR_SHORE), {"#5c9c7c", "#27605c", "#163c4c"},
          MOONLIGHT.Alpha(0.22), dice);
    // Needs the water under it, so it follows Water.
    Shimmer(c, MOON_X, FAR_SHORE + 14, 58, 130, "#f0ffd8", dice);
    sheet.AddWide("sky", c);
}

static void AddCity(PictureSheet& sheet) {
    Canvas c = LayerCanvas(STAGE_LENGTH, 0.05, 290);
    Dice dice(8);
    BigWheel(c, 330, -104, 70, "#2c5c64");
    GantryTower(c, 1560, 270, "#1c4050");
    // In front of the wheel and the tower, whose lower parts it can cover.
    Skyline(c, -MARGIN, c.Width(), {"#2a5860", "#6cac84", 50, 104}, dice);
    sheet.AddWide("city", c);
}

static void AddFarShore(PictureSheet& sheet) {
    Canvas c = LayerCanvas(STAGE_LENGTH, 0.14, 110, 40);
    Dice dice(6);
    // The tall, pale row is painted first and the low, dark one over it, which gives depth.
    for (auto [tone, height] : {std::pair(Color("#387462"), 62.0), {"#245650", 38.0}})
        for (double x = -MARGIN; x < c.Width(); x += dice.Between(22, 50)) {
            const double h = height * dice.Between(0.5, 1.1);
            if (dice.Chance(0.14)) Flat(c, Leaf({x, 4}, UPRIGHT, h * 1.6, 20), tone);
            for (int i = 0; i < 14; ++i) {
                // Leaves may rise less the further they are from the trunk, which rounds the
                // crown. A low tree can make this negative: a height of 19 and 26 aside gives up
                // to -7, hence the max with 0 below.
                const double aside = dice.Between(-26, 26), up = dice.Between(0, 1) * (h - std::abs(aside));
                Flat(c, Oval(x + aside, -8 - std::max(up, 0.0) * 0.8, 13, 10), tone);
            }
            // The reflection: streaks that narrow downwards for half the height of the tree. The
            // tallest is 68.2, so y stops at 34 and the streak is still 9.6 wide to each side.
            for (double y = 2; y < h * 0.5; y += 4)
                Flat(c, Oval(x + dice.Between(-8, 8), y, 30 - y * 0.6, 1.6), tone.Alpha(0.7));
        }
    // Fades out at both edges and lies across the foot of the trees, so it has to come after them.
    Haze(c, Box(-MARGIN, -24, c.Width(), 28), {MIST.Alpha(0), MIST.Alpha(0.45), MIST.Alpha(0)});
    sheet.AddWide("far_shore", c);
}

// A veil that pushes a tree into the distance. Call it after the tree is painted, as it tints what
// is already there.
static void Mist(cairo_t* c) {
    Haze(c, Box(-700, -420, 1400, 430),
         {Color("#1c4850").Alpha(0.4), Color("#2c6460").Alpha(0.5), MIST.Alpha(0.6)});
}

static void AddGrove(PictureSheet& sheet) {
    // Each drawing here has a Dice of its own, so reshaping one tree leaves the others as they
    // were.
    sheet.Add("far_oak", {220, 400, 6}, [](Canvas& c) {
        Dice dice(3);
        OldTree(c, 0, 0, 350, OAK, dice);
        Mist(c);
    });
    sheet.Add("far_beech", {200, 350, 6}, [](Canvas& c) {
        Dice dice(12);
        OldTree(c, 0, 0, 300, BEECH, dice);
        Mist(c);
    });
    sheet.Add("far_shrubs", {440, 170, 6}, [](Canvas& c) {
        Dice dice(5);
        // The outer two come first, and the inner two overlap them.
        for (auto [x, height] : {std::pair(-270.0, 120.0), {250.0, 128.0}, {-90.0, 142.0}, {90.0, 112.0}})
            Shrub(c, x, 0, 150, height, OAK, dice);
        Mist(c);
    });
    sheet.Add("island", {220, 280, 40}, [](Canvas& c) {
        Dice dice(7);
        // Streaks of reflection below the shore, from 146 down to 86 wide to each side, laid
        // before the land.
        for (double y = 2; y < 34; y += 5)
            Flat(c, Oval(dice.Between(-12, 12), y, 150 - y * 2, 2.2), OAK.shade.Alpha(0.7));
        Flat(c, Blob({{-160, 0, true}, {-70, -20}, {60, -22}, {160, 0, true}}), OAK.body, 2);
        Willow(c, -40, -12, 210, dice);
        Flat(c, Box(78, -44, 40, 30), CHALK, 2);  // the ducks' house
        Flat(c, Polygon({{70, -44}, {98, -66}, {126, -44}}), "#a85860", 2);
        Flat(c, RoundBox(90, -34, 16, 20, 7), DARK);
        Reeds(c, -126, 0, 26, 44, dice);
        Haze(c, Box(-220, -280, 440, 320), {MIST.Alpha(0.15), Color("#2c6460").Alpha(0.45)});
    });
}

void AddBackdrop(PictureSheet& sheet) {
    AddSky(sheet);
    AddCity(sheet);
    AddFarShore(sheet);
    AddGrove(sheet);
    sheet.Add("cloud", {330, 80, 6}, [](Canvas& c) {
        Dice dice(2);
        // Squashes the cloud to 55 percent of its height.
        cairo_scale(c, 1, 0.55);
        Cloud(c, 300, "#1e4454", "#4c8478", dice);
    });
    sheet.Add("mist", {240, 40, 40}, [](Canvas& c) {
        // Three glows 90 apart, each 146 wide to a side, merge into one bank that drops slightly
        // to the right, from -5.4 to 5.4.
        for (double x : {-90.0, 0.0, 90.0}) Glow(c, x, x * 0.06, 146, 30, MOONLIGHT.Alpha(0.12));
    });
    // The turn serves as the time, so one loop is one life of a glint. 210 * 90 / 420 makes 45 of
    // them.
    sheet.AddLoop("glints", 6, 10, {250, 4, 100},
                  [](Canvas& c, double turn) { Glints(c, 210, 90, MOONLIGHT.Alpha(0.5), turn); });
}

}  // namespace moss_park
