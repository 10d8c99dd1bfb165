// Where fighters are chosen: the gym's two corners under their lights, and the roster between them.
#include "bake/screens/select/Select.h"

#include <cmath>

#include "bake/draw/Dice.h"
#include "bake/draw/Paint.h"
#include "bake/screens/Figures.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/House.h"

static const Color CORNERS[] = {"#35d0c8", "#ff6a8a"};  // the seats' colours
static const double CORNER_X = 384, PODIUM_Y = 84, FLOOR_Y = 58;

static void DrawWindow(cairo_t* c, double x, Dice& dice) {
    const Path glass = Blob({{x - 150, -20, true},
                             {x - 150, -190, true},
                             {x - 100, -268},
                             {x, -292},
                             {x + 100, -268},
                             {x + 150, -190, true},
                             {x + 150, -20, true}});
    Strokes(c, {glass}, {{26, INK}, {18, "#43306e"}});
    Clipped(c, glass, [&] {
        Ramp(c, glass, {"#150f3e", "#35207a", "#8a3c8e"});
        for (int i = 0; i < 26; ++i)
            Flat(c, Oval(x + dice.Between(-150, 150), dice.Between(-290, -130), dice.Between(0.8, 1.8)),
                 CREAM);
        for (double left = x - 160; left < x + 150;) {
            const double width = dice.Between(26, 48), top = -dice.Between(70, 170);
            Flat(c, Box(left, top, width - 2, 200), "#21154e");
            for (double y = top + 8; y < -20; y += 13)
                for (double pane = left + 5; pane < left + width - 9; pane += 10)
                    if (dice.Chance(0.35)) Flat(c, Box(pane, y, 4, 6), WARM.Alpha(0.7));
            left += width;
        }
        for (double bar : {-75.0, 0.0, 75.0}) Flat(c, Box(x + bar - 3, -300, 6, 300), "#2a1c52");
        for (double y : {-190.0, -105.0}) Flat(c, Box(x - 150, y - 3, 300, 6), "#2a1c52");
    });
}

static void DrawRopes(cairo_t* c, double side, const Color& color) {
    const double post = side * 606;
    for (double y : {-38.0, 4.0, 46.0})
        Strokes(c, {Curve({post, y}, {side * 360, y + 16}, {side * 120, y + 4})},
                {{11, INK}, {6, Mix(color, NIGHT, 0.55)}});
    DrawParts(
        c,
        {{.paths = {RoundBox(post - 15, -66, 30, 170, 10)}, .color = Mix(color, NIGHT, 0.45), .depth = 2}});
}

static void DrawPodium(cairo_t* c, double x, const Color& color) {
    Flat(c, Oval(x, PODIUM_Y + 22, 190, 34), INK.Alpha(0.5));
    const std::vector<Path> drum = {Oval(x, PODIUM_Y + 14, 160, 28), Box(x - 160, PODIUM_Y, 320, 14)};
    Strokes(c, drum, {{8, INK}});
    for (const Path& part : drum) Flat(c, part, "#2c1c5c");
    Flat(c, Oval(x, PODIUM_Y, 160, 28), Mix(color, "#4a3a88", 0.7), 4);
    Glow(c, x, PODIUM_Y, 150, 26, color.Alpha(0.6));
    Neon(c, {Oval(x, PODIUM_Y, 148, 23)}, color, 3.5);
}

static void DrawGym(Canvas& c) {
    Dice dice(5);
    Bricked(c, -640, -360, 1280, 360 + FLOOR_Y, "#35225f", 26);
    Ramp(c, Box(-640, -360, 1280, 360 + FLOOR_Y), {Color("#120a30").Alpha(0.8), Color("#120a30").Alpha(0.2)});
    Ramp(c, Box(-640, FLOOR_Y, 1280, 360 - FLOOR_Y), {"#43307c", "#241850", "#140e34"});
    for (double x = -1500; x <= 1500; x += 120)
        Strokes(c, {Polyline({{x * 0.45, FLOOR_Y}, {x, 360}})}, {{2, INK.Alpha(0.35)}});
    Flat(c, Box(-640, FLOOR_Y - 3, 1280, 6), INK);
    for (int seat = 0; seat < 2; ++seat) {
        const double side = seat == 0 ? -1 : 1, x = side * CORNER_X;
        const Color& color = CORNERS[seat];
        DrawWindow(c, x, dice);
        DrawRopes(c, side, color);
        Glow(c, x, -70, 330, 300, color.Alpha(0.3));
        for (double spread : {150.0, 110.0})
            Ramp(c, Polygon({{x - 26, -360}, {x + 26, -360}, {x + spread, PODIUM_Y}, {x - spread, PODIUM_Y}}),
                 {Mix(color, "#ffffff", 0.6).Alpha(0.2), color.Alpha(0.04)});
        DrawPodium(c, x, color);
    }
    // The roster hangs on a banner.
    const Path banner = Polygon({{-128, -370}, {128, -370}, {128, 286}, {0, 312}, {-128, 286}});
    Strokes(c, {Moved(banner, 0, 8)}, {{26, INK.Alpha(0.4)}});
    Strokes(c, {banner}, {{13, INK}, {6, AMBER}});
    Ramp(c, banner, {"#1a1040", "#2e1a5e", "#1a1040"});
    const Path sign = Polygon({{-330, -370}, {330, -370}, {300, -292}, {-300, -292}});
    Strokes(c, {sign}, {{13, INK}, {6, AMBER}});
    Ramp(c, sign, {"#3a1f66", "#1f1244"});
}

static void AddOrbs(PictureSheet& sheet) {
    auto orb = [&](const std::string& element, const Color& color,
                   const std::function<void(cairo_t*)>& sign) {
        sheet.AddCentred("orb_" + element, 120, 120, [&](Canvas& c) {
            Glow(c, 0, 0, 58, 58, color.Alpha(0.7));
            DrawParts(c, {{.paths = {Oval(0, 0, 31)}, .color = color, .depth = 1.6}});
            sign(c);
            Strokes(c, {Curve({8, -24}, {19, -20}, {24, -9})}, {{3.5, Color(1, 1, 1, 0.7)}});
        });
    };
    auto shape = [](const Path& path) { return [path](cairo_t* c) { Flat(c, path, "#fffaf0", 3); }; };
    auto lines = [](const std::vector<Path>& paths) {
        return [paths](cairo_t* c) { Strokes(c, paths, {{9, INK}, {4.5, "#fffaf0"}}); };
    };
    orb("Water", "#2f8ae8", shape(Blob({{0, -21, true}, {13, 2}, {10, 15}, {0, 19}, {-10, 15}, {-13, 2}})));
    orb("Lightning", "#f0b81e", shape(Polygon({{5, -22}, {-13, 4}, {-2, 4}, {-5, 22}, {13, -6}, {2, -6}})));
    orb("Fire", "#e8482e",
        shape(Blob({{1, -22, true},
                    {7, -6},
                    {12, -10, true},
                    {14, 8},
                    {0, 19},
                    {-14, 8},
                    {-9, -12, true},
                    {-5, -5}})));
    orb("Earth", "#9a6238", shape(Polygon({{-19, 13}, {-6, -17}, {3, -2}, {8, -8}, {19, 13}})));
    orb("Wind", "#3ab890",
        lines({Curve({-17, -5}, {14, -3}, {6, -16}), Curve({-19, 3}, {24, 2}, {10, 15}),
               Polyline({{-13, 12}, {-1, 12}})}));
    orb("Sand", "#e0a050", shape(Polygon({{-12, -18}, {12, -18}, {3, 0}, {12, 18}, {-12, 18}, {-3, 0}})));
    orb("All", "#b04ae0", shape(Star(0, 0, 22, 6, 0.52, 0.5)));
}

// One level of a bar: ten units wide with its gap, so that it can be tiled.
static void DrawPip(Canvas& c, const Color& face) {
    Flat(c, Box(0, -11, 30, 22), Color(0, 0, 0, 0.01));
    const Path pip = Polygon({{7, -8}, {28, -8}, {23, 8}, {2, 8}});
    Strokes(c, {pip}, {{4, INK}});
    Ramp(c, pip, {face, face, Shade(face)});
}

static void BakeSelect(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.AddCentred("gym", VIEW_WIDTH, VIEW_HEIGHT, DrawGym);
    sheet.Write(output);
}

static void BakeTokens(const std::filesystem::path& output) {
    PictureSheet sheet;
    AddOrbs(sheet);
    sheet.AddAt("pip", 30, 22, 0, 11, [](Canvas& c) { DrawPip(c, "#ffffff"); });
    sheet.AddAt("pip_empty", 30, 22, 0, 11, [](Canvas& c) { DrawPip(c, "#43306e"); });
    sheet.Write(output);
}

// Who hides the best secret hides under a cloak.
static Canvas DrawStranger() {
    Canvas c(320, 400, 160, 380);
    DrawParts(c, {{.paths = {Blob({{6, -360, true},
                                   {56, -310},
                                   {54, -250},
                                   {84, -200},
                                   {96, -90},
                                   {120, 0, true},
                                   {60, -10},
                                   {20, 4, true},
                                   {-30, -10},
                                   {-70, 4, true},
                                   {-130, -6, true},
                                   {-92, -100},
                                   {-80, -204},
                                   {-50, -250},
                                   {-52, -312}})},
                   .color = NIGHT}});
    return c;
}

static void BakeHero(const Hero& hero, const std::filesystem::path& output) {
    constexpr int STRANGER = 5;
    FigureSheet sheet(1.6);
    sheet.AddFigure(hero.file, "idle", "Idle_" + std::to_string(hero.id));
    sheet.AddFigure(hero.file, "victory", "Victory");
    if (hero.id == STRANGER) sheet.AddStill("Idle_Shadow", DrawStranger());
    sheet.Write(output, PictureSheet::Format::Indexed);
}

std::vector<Job> SelectJobs() {
    const std::string code = "bake/screens/select/Select.cpp";
    std::vector<Job> jobs = {{"screens/select.sheet", {code}, BakeSelect},
                             {"screens/tokens.sheet", {code}, BakeTokens}};
    for (const Hero& hero : Heroes())
        jobs.push_back({"screens/hero_" + hero.file.stem().string() + ".sheet",
                        {code, hero.file.string(), "content/poses"},
                        [hero](const std::filesystem::path& output) { BakeHero(hero, output); }});
    return jobs;
}
