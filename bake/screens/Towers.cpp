#include "bake/screens/Towers.h"
#include "bake/draw/Dice.h"

static void DrawRoof(cairo_t* c, const TowerRow& row, double x, double width, double top, Dice& dice) {
    const double middle = x + width / 2, unit = row.window;
    switch (dice.Below(5)) {
        case 0:
            Flat(c, Box(x + width * 0.2, top - unit * 4, width * 0.6, unit * 4 + 1), row.top);
            Flat(c, Box(middle - 1, top - unit * 11, 2, unit * 8), row.top);
            if (row.lit > 0) Glow(c, middle, top - unit * 11, unit * 1.8, unit * 1.8, RED);
            break;
        case 1:
            Flat(c, Polygon({{x, top + 1}, {x + width, top - unit * 4}, {x + width, top + 1}}), row.top);
            break;
        case 2:
            Flat(c, RoundBox(x + unit * 2, top - unit * 4.4, unit * 3.4, unit * 3.2, unit * 0.6), row.top);
            for (double leg : {2.4, 4.6})
                Flat(c, Box(x + unit * leg, top - unit * 2, 2, unit * 2 + 1), row.top);
            break;
        default:
            Flat(c, Box(x - 2, top - 2, width + 4, 4), row.top);
    }
}

static void DrawWindows(cairo_t* c, const TowerRow& row, double x, double width, double top, Dice& dice) {
    const double unit = row.window;
    const int columns = int(width / (unit * 2)) - 1;
    const double left = x + (width - (columns * 2 - 1) * unit) / 2;
    const Color light = dice.Pick<Color>({"#ffc978", "#ffc978", "#ff98c0", "#8fe8e8"});
    for (double y = top + unit * 2.4; y < -unit * 2; y += unit * 2.7)
        for (int i = 0; i < columns; ++i) {
            const bool isLit = dice.Chance(row.lit);
            const double strength = dice.Between(0.3, 0.85);
            Flat(c, Box(left + i * unit * 2, y, unit, unit * 1.4),
                 isLit ? light.Alpha(strength) : INK.Alpha(0.16));
        }
}

void DrawTowers(cairo_t* c, const TowerRow& row) {
    Dice dice(row.seed);
    for (double x = -10; x < row.length;) {
        const double width = row.window * dice.Between(9, 17), top = -dice.Between(row.lowest, row.highest);
        DrawRoof(c, row, x, width, top, dice);
        Ramp(c, Box(x, top, width, -top), {row.top, Mix(row.top, row.foot, 0.35), row.foot});
        Flat(c, Box(x + width - 2, top, 2, -top), RIM.Alpha(row.lit > 0 ? 0.22 : 0.1));
        DrawWindows(c, row, x, width, top, dice);
        const Color tube = dice.Pick<Color>({PINK, TEAL, AMBER});
        const bool isUpright = dice.Chance(0.5), hasSign = dice.Chance(0.3);
        const Point from{x + row.window, top + row.window};
        if (hasSign && row.lit > 0)
            Neon(c,
                 {Polyline(
                     {from, isUpright ? Point{from.x, top * 0.5} : Point{x + width - row.window, from.y}})},
                 tube, row.window * 0.36);
        x += width + dice.Between(-4, row.window * 2);
    }
}

void DrawStars(cairo_t* c, double width, double height, int count) {
    Dice dice(7);
    for (int i = 0; i < count; ++i) {
        const double x = dice.Between(0, width), share = dice.Between(0, 1), radius = dice.Between(0.7, 1.8);
        Flat(c, Oval(x, share * height, radius), CREAM.Alpha(dice.Between(0.3, 0.9) * (1 - share * 0.8)));
    }
}
