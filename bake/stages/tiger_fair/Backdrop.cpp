// The skies, the city, and the part of the fair that nobody gets to.
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Works.h"
#include "bake/stages/tiger_fair/TigerFair.h"

namespace tiger_fair {

// At half size, for the scene to stretch: they are nothing but soft colour.
static void AddSky(PictureSheet& sheet, const std::string& name, const std::vector<Color>& colors,
                   int stars) {
    // Half size means that VIEW_WIDTH / 4 here is half a view once stretched, and MARGIN / 2 a
    // full margin at either side. The ramp fills the canvas from edge to edge, from 230 above the
    // origin to 6 below it.
    sheet.Add(name, {VIEW_WIDTH / 4 + MARGIN / 2, 230, 6}, [&](Canvas& c) {
        // The seed is fixed, so the skies share the same puffs of smoke and differ there only in
        // colour.
        Dice dice(2);
        Ramp(c, Box(-c.OriginX(), -230, c.Width(), 236), colors);
        for (int i = 0; i < 26; ++i)  // smoke, lit from below
            Glow(c, dice.Between(-340, 340), -dice.Between(40, 190), dice.Between(60, 130),
                 dice.Between(7, 16), colors.back().Alpha(0.1));
        // Set only after the smoke, which is placed in canvas units. The stars are given in
        // full-size units instead: 440 comes out as 220, just inside the 230 above the origin.
        cairo_scale(c, 0.5, 0.5);
        Stars(c, -VIEW_WIDTH / 2, VIEW_WIDTH / 2, 440, stars, dice);
    });
}

static void AddCity(PictureSheet& sheet) {
    Canvas c = LayerCanvas(GROUNDS_LENGTH, 0.06, 380);
    Dice dice(9);
    const double SCALE = 0.5;
    cairo_scale(c, SCALE, SCALE);
    GantryTower(c, 1500, 700, "#3a2050");
    // With the scale in force, -2 * MARGIN lands at -MARGIN on the canvas, and the width has to be
    // divided by SCALE to reach as far as c.Width() does. It comes after the tower, so the roofs
    // cover the tower's foot.
    Skyline(c, -2 * MARGIN, c.Width() / SCALE, {"#3a2050", "#8a3c60", 170, 340}, dice);
    sheet.AddWide("city", c);
}

static void FarTent(cairo_t* c, double x, double half, double height, const Color& cloth) {
    StripedCloth(c, Box(x - half * 0.92, -height * 0.5, half * 1.84, height * 0.5), 16, cloth, IVORY);
    Canopy(c, x, -height * 0.5, half, height * 0.5, cloth, IVORY);
    Flat(c, Polygon({{x, -height - 10}, {x, -height - 28}, {x + 26, -height - 20}}), GOLD);
}

static void HelterSkelter(cairo_t* c, double x) {
    StripedCloth(c, Polygon({{x - 56, 0}, {x - 30, -290}, {x + 30, -290}, {x + 56, 0}}), 14, SCARLET, IVORY);
    // Four turns, at -262, -200, -138 and -76. Each is 6 wider to either side than the one above,
    // to stay outside the tower as that widens from 30 to 56.
    for (double y = -262, half = 42; y < -40; y += 62, half += 6)
        Strokes(c, {Curve({x - half, y}, {x, y + 30}, {x + half, y + 40})}, {{17, INK}, {13, GOLD}});
    Canopy(c, x, -292, 46, 56, PETROL, IVORY);
}

static void SwingRide(cairo_t* c, double x) {
    CandyPole(c, x, -270, 0, 12);
    for (double k : {-1.0, -0.7, -0.3, 0.3, 0.7, 1.0}) {
        // The square of k lifts the outer seats as if flung out: k = 1 hangs at -191, k = 0.3 at
        // about -167. The canopy comes last, so its hem hides the tops of the chains.
        const Point seat{x + k * 150, -165 - k * k * 26};
        Strokes(c, {Polyline({{x + k * 78, -266}, seat})}, {{1.8, IVORY}});
        Flat(c, RoundBox(seat.x - 9, seat.y, 18, 13, 4), GOLD, 1.6);
    }
    Canopy(c, x, -270, 88, 50, SCARLET, GOLD);
}

// Its ends are low, so that it can stand in a row.
static void AddFarFair(PictureSheet& sheet) {
    Canvas c(2000, 370, 0, 370);
    HelterSkelter(c, 520);
    SwingRide(c, 1380);
    FarTent(c, 190, 170, 220, SCARLET);
    FarTent(c, 720, 110, 170, PETROL);
    FarTent(c, 1020, 190, 260, SCARLET);
    FarTent(c, 1620, 100, 160, GOLD);
    FarTent(c, 1850, 130, 200, NAVY);
    // The haze has to come before the lamps: it dulls the tents and rides, and the lamps then
    // shine over it.
    Haze(c, Box(0, -370, 2000, 370),
         {Color("#40163c").Alpha(0.66), Color("#521a3c").Alpha(0.74), PLUM.Alpha(0.9)});
    // One point for each thing drawn above, at the same x and near its top. Move a tent or a ride
    // and its point must move too.
    const std::vector<Point> peaks = {{190, -220},  {520, -300},  {720, -170}, {1020, -260},
                                      {1380, -290}, {1620, -160}, {1850, -200}};
    for (size_t i = 1; i < peaks.size(); ++i)
        for (double t = 0; t < 1; t += 0.07) {
            // A straight line between two tops plus a sag of 150 * t * (1 - t), which is 0 at the
            // ends and about 37 in the middle.
            const double x = std::lerp(peaks[i - 1].x, peaks[i].x, t),
                         y = std::lerp(peaks[i - 1].y, peaks[i].y, t) + 150 * t * (1 - t);
            Glow(c, x, y, 9, 9, BULB.Alpha(0.5));
            Flat(c, Oval(x, y, 1.8), BULB);
        }
    sheet.AddWide("far_fair", c);
}

void AddBackdrop(PictureSheet& sheet) {
    AddSky(sheet, "night_sky", {"#0a0c2c", "#161a4c", "#34286a", "#7a3c6c"}, 130);
    AddSky(sheet, "flash_sky", {"#241c52", "#3c2c70", "#6c4888", "#c07890"}, 70);
    AddSky(sheet, "smoky_sky", {"#0e0a2a", "#1e1444", "#442358", "#94406a"}, 70);
    AddCity(sheet);
    AddFarFair(sheet);
}

}  // namespace tiger_fair
