// The game's name, and the glove that stands for it.
#include "bake/screens/title/Logo.h"

#include "bake/draw/Paint.h"
#include "bake/draw/Signs.h"
#include "bake/sheet/PictureSheet.h"

static void DrawGlove(cairo_t* c, double gx, double gy) {
    Flat(c, Star(gx + 10, gy, 168, 12, 0.1, 0.62), INK, 12);
    Flat(c, Star(gx + 10, gy, 160, 12, 0.1, 0.62), "#ff6a2e");
    Flat(c, Star(gx + 10, gy, 126, 12, 0.2, 0.62), AMBER);
    Flat(c, Star(gx + 10, gy, 92, 12, 0.1, 0.64), "#fff6d8");
    const Bone glove({gx - 2, gy + 4}, -14, 1.12);
    auto shape = [&](const std::vector<Point>& points) { return Blob(points, glove); };
    DrawParts(
        c,
        {{.paths = {shape({{-118, -30, true}, {-70, -38, true}, {-66, 42, true}, {-112, 44, true}})},
          .color = "#f4e8ff",
          .details = {{shape({{-104, -60, true}, {-94, -60, true}, {-90, 60, true}, {-100, 60, true}}), TEAL,
                       0}},
          .depth = 1.4},
         {.paths = {shape({{-76, -48},
                           {-30, -66},
                           {34, -66},
                           {72, -44},
                           {84, 0},
                           {74, 44},
                           {36, 64},
                           {-28, 62},
                           {-74, 48}})},
          .color = "#e8403e",
          .details = {{shape({{-10, -56}, {26, -56}, {50, -44}, {20, -44}}), "#ffb8a8", 0}},
          .line = 3,
          .depth = 3.4},
         {.paths = {shape({{-48, -52}, {-10, -66}, {28, -52}, {36, -30}, {14, -16}, {-20, -18}, {-50, -22}})},
          .color = "#f4564a",
          .line = 3,
          .depth = 2}});
    for (double y : {-8.0, 22.0})
        Strokes(c, {Curve(glove.At(46, y), glove.At(68, y + 3), glove.At(84, y))}, {{4.5, INK}});
}

// `shine`: how far a streak of light has crossed the big letters, from 0 to 1.
static void DrawLogo(Canvas& c, bool isLit, double shine) {
    const Hand tubes{130, 17, 0.14, 40}, blocks{156, 40, 0.14, 9};
    const Alphabet& letters = SignLetters();
    const double wide = letters.Advance("KNUCKLES", blocks), left = -wide / 2 - 14;
    std::vector<Path> knuckles = letters.Write("KNUCKLES", left, 172, blocks);
    const double neonLeft = left + 46;
    const double neonRight = neonLeft + letters.Advance("NEON", tubes);
    std::vector<Path> neon = letters.Write("NEON", neonLeft, -10, tubes);

    const Path board = Polygon({{left - 8, 40},
                                {left + 26, -166},
                                {neonRight + 14, -180},
                                {neonRight + 42, -120},
                                {neonRight + 12, 40}});
    Flat(c, board, "#20104a", 16);
    Flat(c, board, "#20104a");
    Strokes(c, {board}, {{5, PINK}});

    // A glove breaks out beside the name.
    DrawGlove(c, wide / 2 - 128, -76);

    std::vector<Pen> light = {{tubes.weight + 16, "#14082e"}, {tubes.weight, "#2a5a78"}};
    if (isLit) {
        Clipped(c, board, [&] { Glow(c, (neonLeft + neonRight) / 2, -78, 400, 170, TEAL.Alpha(0.3)); });
        for (double halo = 5.5; halo > 1.2; halo *= 0.9)
            light.push_back({tubes.weight * halo, TEAL.Alpha(0.032)});
        light.insert(light.end(), {{tubes.weight, TEAL}, {tubes.weight * 0.42, "#e8fffa"}});
    }
    Strokes(c, neon, light);

    Strokes(c, knuckles, {{blocks.weight + 44, INK}, {blocks.weight + 30, PINK}, {blocks.weight + 16, INK}});
    cairo_push_group(c);
    Strokes(c, knuckles, {{blocks.weight, "#ffffff"}});
    cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
    Ramp(c, Box(-700, 10, 1400, 170), {"#fff6cc", "#ffd84a", "#ffb02e"});
    Flat(c, Box(-700, 112, 1400, 80), "#f47a2e");
    for (int i = 0; i < 4; ++i)
        Flat(c, Box(-700, 96 - i * 9.0, 1400, 6 - i * 1.3), "#f47a2e");  // the lower half rises in stripes
    const double streak = left - 200 + shine * (wide + 400);
    for (auto [ahead, width] : {std::pair{0.0, 70.0}, {88.0, 20.0}})
        Flat(c,
             Polygon({{streak + ahead + 40, 0},
                      {streak + ahead + 40 + width, 0},
                      {streak + ahead - 40 + width, 190},
                      {streak + ahead - 40, 190}}),
             Color(1, 1, 1, 0.85));
    cairo_pop_group_to_source(c);
    cairo_paint(c);
    cairo_push_group(c);  // a line of light along the upper edge
    Strokes(c, letters.Write("KNUCKLES", left, 172, blocks), {{blocks.weight - 9, "#ffffff"}});
    cairo_set_operator(c, CAIRO_OPERATOR_DEST_OUT);
    Strokes(c, letters.Write("KNUCKLES", left + 2, 177, blocks), {{blocks.weight - 9, "#ffffff"}});
    cairo_pop_group_to_source(c);
    cairo_paint_with_alpha(c, 0.9);
}

void BakeLogo(const std::filesystem::path& output) {
    constexpr double LARGE = 0.7, SMALL = 0.42;
    constexpr int SHINES = 9;
    PictureSheet sheet;
    auto add = [&](const std::string& name, double size, bool isLit, double shine) {
        return sheet.AddCentred(name, 900, 380, [&](Canvas& c) {
            cairo_scale(c, size, size);
            DrawLogo(c, isLit, shine);
        });
    };
    const int lit = add("logo", LARGE, true, 0), dark = add("logo_dark", LARGE, false, 0);
    add("logo_small", SMALL, true, 0);
    std::vector<int> steps{dark, lit, dark, dark, lit, lit, dark};
    steps.insert(steps.end(), 14, lit);
    for (int i = 1; i <= SHINES; ++i)
        steps.push_back(add("logo_shine_" + std::to_string(i), LARGE, true, i / (SHINES + 1.0)));
    steps.insert(steps.end(), 30, lit);
    for (const char* name : {"TitleLogo", "TitleLogo_BR"})
        sheet.AddClip(name, 22, steps, SheetClip::Wrap::Once);
    sheet.Write(output);
}

static Canvas DrawIcon() {
    Canvas icon(128, 128, 64, 64);
    cairo_scale(icon, 0.35, 0.35);
    DrawGlove(icon, -10, 0);
    return icon;
}

void BakeMenuIcon(const std::filesystem::path& output) { DrawIcon().WritePng(output); }

void BakeIcon(const std::filesystem::path& output) {
    const Canvas icon = DrawIcon();
    PictureSheet sheet;
    sheet.Add("icon", icon);
    sheet.Write(output);
}
