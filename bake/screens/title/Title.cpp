// Behind the title: an avenue that runs into the moon.
#include "bake/screens/title/Title.h"

#include <cmath>

#include "bake/draw/Paint.h"
#include "bake/draw/Signs.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Street.h"

static const int WIDTH = 1340, HEIGHT = 760;  // a little more than the screen, for a picture that sways
static const double STREET = 330, EYE = 120;  // half the avenue's width, and the eye above the road

// The avenue in its own measures: x from the middle, y up from the road, z from the eye.
class Avenue {
public:
    Avenue(cairo_t* c, bool mirrored) : c_(c), mirrored_(mirrored) {}

    Point At(double x, double y, double z) const {
        double up = (mirrored_ ? -y : y) - EYE;
        return {WIDTH / 2 + x / z, HEIGHT * 0.575 - up / z};
    }
    Path Wall(double x, double low, double high, double from, double to) const {
        return Polygon({At(x, high, from), At(x, high, to), At(x, low, to), At(x, low, from)});
    }
    Path Front(double x, double y, double width, double height, double z) const {
        return Polygon(
            {At(x, y + height, z), At(x + width, y + height, z), At(x + width, y, z), At(x, y, z)});
    }

    void House(double side, double from, double to, double height, const Color& color, Dice& dice) {
        const double x = side * STREET, haze = std::min(0.75, (from - 0.5) * 0.16);
        const Color mist = "#c0508e", wall = Mix(color, mist, haze);
        Flat(c_, Front(side > 0 ? x : x - 500, 0, 500, height, to), Mix(wall, NIGHT, 0.4));
        Ramp(c_, Wall(x, 0, height, from, to), {Mix(wall, NIGHT, 0.5), wall, Mix(wall, "#ff8a7a", 0.25)});
        Strokes(c_, {Wall(x, 0, height, from, to)}, {{3 / from + 1, INK}});
        Flat(c_, Wall(x, height - 18, height + 10, from, to), Mix(wall, "#ffffff", 0.14), 2 / from + 0.6);
        int columns = std::max(2, int((to - from) * 5 / std::sqrt(from)));
        const double step = (to - from) / columns;
        for (double y = 190; y + 70 < height - 20; y += 92)
            for (int i = 0; i < columns; ++i) {
                bool lit = dice.Chance(0.5);
                const Color light = dice.Pick<Color>({"#ffc978", "#ffb070", "#ff98b0", "#9fe8e0"});
                Flat(c_, Wall(x, y, y + 56, from + step * (i + 0.22), from + step * (i + 0.78)),
                     lit ? Mix(light, mist, haze * 0.5) : Mix("#2a2058", mist, haze), 2 / from + 0.4);
                Flat(c_, Wall(x, y + 30, y + 34, from + step * (i + 0.22), from + step * (i + 0.78)), INK);
                Flat(c_, Wall(x - side * 8, y - 8, y, from + step * (i + 0.17), from + step * (i + 0.83)),
                     Mix(wall, "#ffffff", 0.2), 1.4 / from);
            }
        // The shop below: a band of warm light under an awning.
        const Color shop = dice.Pick<Color>({"#ffc070", "#ffb8a0", "#a8ece8", "#ffd890"});
        Ramp(c_, Wall(x, 14, 118, from + step * 0.12, to - step * 0.12),
             {Mix(shop, "#ffffff", 0.35), shop, Mix(shop, "#b04a7a", 0.45)});
        Strokes(c_, {Wall(x, 14, 118, from + step * 0.12, to - step * 0.12)}, {{2.4 / from + 0.5, INK}});
        for (double z = from + step * 0.16; z < to - step * 0.2;
             z += step / 7) {  // goods, and bars between the panes
            double tall = dice.Between(20, 64);
            Flat(c_, Wall(x, 14, 14 + tall, z, z + step / 9),
                 Mix(shop, dice.Pick<Color>({"#a8485e", "#7a3a78", "#c8693e", "#3a7a90"}), 0.72), 1.2 / from);
        }
        for (int i = 1; i < columns * 2; ++i) {
            double z = from + step / 2 * i;
            Flat(c_, Wall(x, 14, 118, z, z + step * 0.025), "#3a2450");
        }
        const Color cloth = dice.Pick<Color>({"#d94a6a", "#2a8f98", "#e08a3a", "#7a58b0"});
        const double out = side * (STREET - 44);
        for (int i = 0; i < columns * 3; ++i) {
            double a = from + step / 3 * i, b = a + step / 3;
            Flat(c_, Polygon({At(x, 162, a), At(x, 162, b), At(out, 122, b), At(out, 122, a)}),
                 i % 2 ? Color("#f0d8cc") : cloth, 1.6 / from + 0.3);
        }
    }

    // A sign that sticks out over the pavement and faces the viewer.
    void Sign(const std::string& text, double side, double z, double y, double size, const Color& tube) {
        Saved saved(c_);
        Point at = this->At(side * (STREET - 52), y, z);
        cairo_translate(c_, at.x, at.y);
        cairo_scale(c_, 1 / z, (mirrored_ ? -1 : 1) / z);
        UprightSign(c_, text, 0, 0, size, tube, "#20104a");
    }

    void Lanterns(double z, double y, const std::vector<Color>& colors) {
        Point a = At(-STREET, y, z), b = At(STREET, y, z);
        for (int i = 1; i < 12; ++i) {
            double t = i / 12.0, x = a.x + (b.x - a.x) * t,
                   drop = (mirrored_ ? -1 : 1) * 4 * t * (1 - t) * 70 / z;
            Lantern(c_, x, a.y + drop + 14 / z, 15 / z, colors[size_t(i) % colors.size()]);
        }
        Strokes(c_, {Curve(a, {(a.x + b.x) / 2, a.y + (mirrored_ ? -1 : 1) * 93 / z}, b)},
                {{2 / z + 0.5, INK}});
    }

    // Between the logo and the menus a heading stands, where a sign would add a letter to it.
    void Draw() {
        Dice dice(31);
        struct Lot {
            double from, to, left, right;
            const char *leftWall, *rightWall;
        };
        for (const Lot& lot : {Lot{5.2, 7.4, 620, 760, "#5a3a78", "#3d4680"},
                               {3.7, 5.2, 820, 560, "#3d4680", "#6b3a6e"},
                               {2.65, 3.7, 560, 720, "#6b3a6e", "#40407c"},
                               {1.9, 2.65, 700, 520, "#40407c", "#563670"},
                               {1.35, 1.9, 520, 690, "#563670", "#3d4a84"},
                               {0.92, 1.35, 660, 560, "#3d4a84", "#6b3a58"},
                               {0.5, 0.92, 560, 640, "#6b3a58", "#4a3f88"}}) {
            House(-1, lot.from, lot.to, lot.left, lot.leftWall, dice);
            House(1, lot.from, lot.to, lot.right, lot.rightWall, dice);
        }
        Lanterns(3.2, 330, {"#ff5a42"});
        Sign("BAR", -1, 3.4, 420, 60, PINK);
        Sign("NOXY", 1, 3.0, 470, 60, TEAL);
        Sign("HOTEL", -1, 2.2, 377, 35, TEAL);
        Sign("KRILLO", 1, 1.95, 348, 34, PINK);
        Lanterns(1.7, 392, {"#ff5a42", "#ffb84a"});
        Sign("BOPPO", -1, 1.15, 404, 44, AMBER);
        Sign("VELOO", 1, 1.2, 420, 46, LIME);
        Sign("GYM", -1, 0.88, 337, 44, PINK);
    }

private:
    cairo_t* c_;
    bool mirrored_;
};

// Darkens the corners, so that the eye goes to the middle and the text on the sides stands out.
static void Vignette(cairo_t* c) {
    cairo_pattern_t* shade = cairo_pattern_create_radial(WIDTH / 2, HEIGHT * 0.45, HEIGHT * 0.36, WIDTH / 2,
                                                         HEIGHT * 0.45, WIDTH * 0.62);
    cairo_pattern_add_color_stop_rgba(shade, 0, NIGHT.r, NIGHT.g, NIGHT.b, 0);
    cairo_pattern_add_color_stop_rgba(shade, 1, NIGHT.r * 0.6, NIGHT.g * 0.6, NIGHT.b * 0.6, 0.74);
    cairo_set_source(c, shade);
    cairo_pattern_destroy(shade);
    cairo_paint(c);
}

static void DrawAvenue(Canvas& c) {
    Dice dice(12);
    {
        Saved saved(c);
        cairo_translate(c, 0, HEIGHT * 0.66);
        Ramp(c, Box(0, -HEIGHT, WIDTH, HEIGHT),
             {"#120e38", "#2a1a66", "#5a2c8a", "#b0488e", "#ff7f8a", "#ffb890"});
        for (int i = 0; i < 130; ++i)
            Flat(c, Oval(dice.Between(0, WIDTH), -dice.Between(180, HEIGHT), dice.Between(0.7, 1.8)),
                 Color("#ffeedd").Alpha(dice.Between(0.3, 0.9)));
    }
    const double x = WIDTH / 2, horizon = HEIGHT * 0.575;
    Glow(c, x, horizon - 150, 520, 480, Color("#ffb8a8").Alpha(0.5));
    std::vector<Detail> craters;
    for (auto [cx, cy, r] : {std::array{-50.0, -40.0, 26.0},
                             {44.0, 30.0, 20.0},
                             {56.0, -56.0, 14.0},
                             {-24.0, 56.0, 22.0},
                             {-92.0, 16.0, 13.0},
                             {8.0, -10.0, 10.0}})
        craters.push_back({Oval(x + cx, horizon - 150 + cy, r), "#f4cfa4", 0});
    DrawPart(c, {.paths = {Capsule({x, horizon - 150}, {x, horizon - 150}, 138, 138)},
                 .color = "#fff0d0",
                 .details = craters,
                 .line = 0,
                 .depth = 3});
    {
        Saved saved(c);
        cairo_translate(c, x - 300, horizon + 6);
        cairo_scale(c, 0.42, 0.42);
        Skyline(c, -10, 1430, {"#693a8c", "#a04c8e", 220, 400}, dice);
        BigWheel(c, 600, -300, 104, "#5f3585");
    }

    Avenue avenue(c, false);
    const Path road = Polygon({avenue.At(-STREET, 0, 30), avenue.At(STREET, 0, 30), avenue.At(STREET, 0, 0.3),
                               avenue.At(-STREET, 0, 0.3)});
    Ramp(c, Box(0, horizon, WIDTH, HEIGHT - horizon), {"#d0688e", "#6a4490", "#3a2c6c", "#241c4c"});
    {
        const double blur = 16 * FINENESS;  // the wet road shows the avenue upside down, without its outlines
        Canvas mirror(WIDTH, HEIGHT), small(int(std::ceil(WIDTH / blur)), int(std::ceil(HEIGHT / blur)));
        Avenue(mirror, true).Draw();
        cairo_scale(small, 1.0 / blur, 1.0 / blur);
        cairo_set_source_surface(small, cairo_get_target(mirror), 0, 0);
        cairo_pattern_set_filter(cairo_get_source(small), CAIRO_FILTER_BEST);
        cairo_paint(small);
        for (double y = horizon, band = 0; y < HEIGHT; y += band) {
            band = 2 + (y - horizon) / 40;
            Saved saved(c);
            Trace(c, Box(0, y, WIDTH, band));
            cairo_clip(c);
            cairo_translate(c, dice.Between(-1, 1) * band * 0.8, 0);
            cairo_scale(c, blur, blur);
            cairo_set_operator(c, CAIRO_OPERATOR_ADD);
            cairo_set_source_surface(c, cairo_get_target(small), 0, 0);
            cairo_paint_with_alpha(c, 0.5 * dice.Between(0.8, 1.1));
        }
    }
    Glow(c, x, horizon + 30, 190, 330, Color("#ffc0a0").Alpha(0.4));  // the moon's path
    for (double z = 0.55; z < 9; z *= 1.42)
        Flat(c,
             Polygon({avenue.At(-7, 0, z), avenue.At(7, 0, z), avenue.At(7, 0, z * 1.2),
                      avenue.At(-7, 0, z * 1.2)}),
             Color("#ffe0d8").Alpha(0.7));
    for (double side : {-1.0, 1.0}) {
        const double kerb = side * (STREET - 72);
        Ramp(c,
             Polygon({avenue.At(side * STREET, 0, 30), avenue.At(kerb, 0, 30), avenue.At(kerb, 0, 0.3),
                      avenue.At(side * STREET, 0, 0.3)}),
             {Color("#d08ab0").Alpha(0.9), Color("#7a5aa0").Alpha(0.75)});
        Strokes(c, {Polyline({avenue.At(kerb, 0, 30), avenue.At(kerb, 0, 0.3)})},
                {{7, INK}, {3.4, "#e8b8cc"}});
    }
    avenue.Draw();
    Vignette(c);
    Ramp(c, Box(0, HEIGHT - 200, WIDTH, 200), {Color("#1a1040").Alpha(0), Color("#1a1040").Alpha(0.7)});
}

void BakeTitle(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.AddCentred("title_background", WIDTH, HEIGHT, [](Canvas& c) {
        Canvas avenue(WIDTH, HEIGHT);
        DrawAvenue(avenue);
        Paste(c, avenue, -WIDTH / 2, -HEIGHT / 2);
    });
    sheet.Write(output);
}
