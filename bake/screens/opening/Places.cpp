// Where the opening takes place. The city in its good times is that of the ending.
#include <cmath>

#include "bake/draw/Signs.h"
#include "bake/screens/Towers.h"
#include "bake/screens/ending/Settings.h"
#include "bake/screens/opening/Opening.h"
#include "bake/sheet/PictureSheet.h"
#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/House.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/kit/Sky.h"
#include "bake/stages/kit/Water.h"
#include "bake/stages/kit/Works.h"

static const double WIDE = VIEW_WIDTH, HIGH = VIEW_HEIGHT;
static const Color ORBS[] = {SKYBLUE, "#ffe84a", RED, LIME, TEAL, AMBER};

static double Pedestal(int orb) { return 190 + 180 * orb; }

// Takes the colour and most of the light out of what is drawn.
static void LightsOut(cairo_t* c, const Color& night) {
    const Saved saved(c);
    cairo_set_operator(c, CAIRO_OPERATOR_HSL_SATURATION);
    Flat(c, Box(0, 0, WIDE, HIGH), Color(0.5, 0.5, 0.5, 0.85));
    cairo_set_operator(c, CAIRO_OPERATOR_MULTIPLY);
    Flat(c, Box(0, 0, WIDE, HIGH), night);
}

static std::vector<Point> Conduit(int orb) {
    const double x = Pedestal(orb), aside = orb < 3 ? 44 : -44;
    return {{x, 300}, {x, 250 - 22.0 * (orb % 3)}, {x + aside, 250 - 22.0 * (orb % 3)}, {x + aside, 64}};
}

static void DrawVault(cairo_t* c) {
    Dice dice(4);
    Bricked(c, -10, 60, WIDE + 20, 460, "#4a3468", 30);
    for (int orb = 0; orb < 6; ++orb) {
        const Path niche = RoundBox(Pedestal(orb) - 68, 270, 136, 330, 68);
        Strokes(c, {niche}, {{24, INK}, {18, "#6a5090"}});
        Ramp(c, niche, {"#150c30", "#2a1a4c"});
    }
    Ramp(c, Box(0, 60, WIDE, 460), {NIGHT.Alpha(0.75), NIGHT.Alpha(0.1), NIGHT.Alpha(0.2)});
    Ramp(c, Box(0, 500, WIDE, HIGH - 500), {"#4c3a72", "#1a1236"});
    {
        const Saved saved(c);
        cairo_translate(c, 0, 500);
        Pave(c, -100, WIDE + 200, 0, HIGH - 500, {130, 24, 1.3, INK.Alpha(0.45)}, dice);
    }
    Strokes(c, {Polyline({{0, 500}, {WIDE, 500}})}, {{4, INK}});
    for (int orb = 0; orb < 6; ++orb) {
        const double x = Pedestal(orb);
        PipeRun(c, Conduit(orb), 20, "#b8804e");
        Gauge(c, Conduit(orb).back().x, 136, 19, 0.8, "#d8a860");
        DrawParts(c,
                  {{.paths = {Polygon({{x - 16, 296}, {x + 16, 296}, {x + 40, 330}, {x - 40, 330}})},
                    .color = "#d8a860"},
                   {.paths = {Polygon({{x - 22, 440}, {x + 22, 440}, {x + 34, 516}, {x - 34, 516}})},
                    .color = "#8a74b0",
                    .depth = 1.6},
                   {.paths = {RoundBox(x - 50, 508, 100, 22, 5)}, .color = "#74609c"},
                   {.paths = {Blob({{x - 48, 418, true}, {x + 48, 418, true}, {x + 30, 444}, {x - 30, 444}})},
                    .color = "#d8a860"}});
    }
    // The street above, cut open.
    Flat(c, Box(-10, -10, WIDE + 20, 80), "#2c1c3c", 5);
    for (int i = 0; i < 60; ++i)
        Flat(c, Oval(dice.Between(0, WIDE), dice.Between(6, 60), dice.Between(5, 16), dice.Between(3, 8)),
             "#46305a", 1.4);
}

// Of one orb, around it: light to be tinted, in its niche and up its pipe.
static void AddOrbLight(PictureSheet& sheet, int orb) {
    const double x = Pedestal(orb);
    sheet.AddAt("light_" + std::to_string(orb), 420, 620, 210, 380, [&](Canvas& c) {
        cairo_translate(c, -x, -380);
        Glow(c, x, 380, 190, 220, ORBS[orb].Alpha(0.5));
        Glow(c, x, 548, 130, 36, ORBS[orb].Alpha(0.5));
        Neon(c, {Polyline(Conduit(orb))}, ORBS[orb], 5);
    });
}

static void DrawCrane(cairo_t* c, double x, double height, double arm, const Color& steel) {
    const double top = 560 - height;
    Lattice(c, {x, 560}, {x, top - 40}, 11, int(height / 34), steel);
    Lattice(c, {x - arm * 0.3, top}, {x + arm, top}, 8, 11, steel);
    Strokes(c,
            {Polyline({{x - arm * 0.3, top}, {x, top - 52}, {x + arm * 0.8, top}}),
             Polyline({{x + arm * 0.85, top}, {x + arm * 0.85, top + 96}})},
            {{3, INK}});
    const double load = x + arm * 0.85;
    Corrugated(c, load - 48, top + 96, 96, 50, "#8a2a48", 10);
    Painted(c, "GANTRY", load, top + 112.5, 17, AMBER);
    Glow(c, x, top - 52, 16, 16, RED);
}

static void DrawCranes(cairo_t* c) {
    Dice dice(11);
    Ramp(c, Box(0, 0, WIDE, 560), {"#12081e", "#34102e", "#7a1c3a", "#e0503a"});
    for (Point place : {Point{-60, 130}, {330, 70}, {700, 150}, {1020, 80}}) {
        const Saved saved(c);
        cairo_translate(c, place.x, place.y);
        cairo_scale(c, 1.6, 1.3);
        Cloud(c, 250, "#240c28", "#6a1e40", dice);
    }
    {
        const Saved saved(c);
        cairo_translate(c, 0, 560);
        DrawTowers(c, {WIDE, 60, 170, "#4a1638", "#a8343c", 4, 0.1, 5});
        GantryTower(c, 560, 470, "#240c28");
    }
    DrawCrane(c, 110, 330, 250, "#5a2440");
    DrawCrane(c, 770, 390, -130, "#3c1832");
    DrawCrane(c, 1190, 300, -210, "#5a2440");
    for (int i = 0; i < 13; ++i)
        for (int row = 0; row <= dice.Below(2); ++row)
            Corrugated(c, i * 102 - 20, 512 - row * 48, 98, 48,
                       dice.Pick<Color>({"#5a1c3c", "#3c2048", "#6a2c34"}), 12);
    Ramp(c, Box(0, 560, WIDE, HIGH - 560), {"#3a1634", "#12081e"});
    Strokes(c, {Polyline({{0, 560}, {WIDE, 560}})}, {{4, INK}});
}

static void DrawDarkCity(cairo_t* c) {
    const double shore = 470;
    Dice dice(2);
    Ramp(c, Box(0, 0, WIDE, shore), {"#060518", "#0c0a2c", "#181444", "#262058"});
    DrawStars(c, WIDE, shore * 0.7, 190);
    Moon(c, 960, 160, 84, "#6a70c0");
    {
        const Saved saved(c);
        cairo_translate(c, 0, shore);
        DrawTowers(c, {WIDE, 150, 300, "#15123a", "#1e1a4a", 3.8, 0, 3});
        GantryTower(c, 330, 400, "#1c1030");
        DrawTowers(c, {WIDE, 70, 200, "#0b0924", "#100d30", 5.6, 0, 8});
    }
    Water(c, Box(0, shore, WIDE, HIGH - shore), {"#16133c", "#060518"}, "#4a4a90", dice);
    Shimmer(c, 960, shore + 8, 50, 170, "#8a90d0", dice);
}

// White on nothing, to be tinted and turned; drawn at half its size.
static void DrawRays(cairo_t* c) {
    Sunburst(c, {}, 500, 14, Color(1, 1, 1, 0.3));
    Glow(c, 0, 0, 300, 300, Color(1, 1, 1, 0.7));
}

// Each clip begins with the command for its sound, and leaves nothing behind.
static void AddCue(PictureSheet& sheet, const std::string& name, const char* cue, float speed, int count,
                   const std::function<void(cairo_t*, double time)>& draw) {
    std::vector<int> frames;
    for (int i = 0; i <= count; ++i)
        frames.push_back(sheet.AddCentred(name + "_" + std::to_string(i), 640, 360, [&](Canvas& c) {
            if (i < count) draw(c, double(i) / count);
        }));
    sheet.AddClip(name, speed, frames, SheetClip::Wrap::Once).steps.front().event = cue;
}

// At half their size.
static void AddCues(PictureSheet& sheet) {
    AddCue(sheet, "thunder", "Thunder", 10, 3, [](cairo_t* c, double time) {
        Flat(c, Box(-320, -180, 640, 360), Color(1, 0.9, 1, 0.4 * (1 - time) * (1 - time)));
        Neon(c,
             {Polyline({{-150, -180}, {-172, -130}, {-140, -112}, {-186, -40}, {-160, -30}, {-196, 60}}),
              Polyline({{-140, -112}, {-104, -80}, {-112, -52}})},
             "#e0c8ff", 5 * (1 - time));
    });
    AddCue(sheet, "charge", "ChargeOrb", 12, 10, [](cairo_t* c, double time) {
        for (int i = 0; i < 18; ++i) {
            const double away = 20 + (200 + 40 * (i % 3)) * (1 - time), angle = i * 0.349 + time;
            Flat(c, Star(away * std::cos(angle), away * std::sin(angle) * 0.6, 9, 4, 0, 0.25), ORBS[i % 6]);
        }
    });
    AddCue(sheet, "laugh", "Risada", 4, 6, [](cairo_t* c, double time) {
        for (int i = 0; i < 3 && i <= time * 6; ++i) {
            const double hop = (int(time * 6) + i) % 2 * 5;
            const auto letters =
                SignLetters().Write("HO!", -270 + i * 62, -10 - i * 46 - hop, {26.0 + i * 7, 7, 0.14, 3});
            Strokes(c, letters, {{15, INK}, {7, "#ffd84a"}});
        }
    });
}

void BakeOpeningPlaces(const std::filesystem::path& output) {
    PictureSheet sheet;
    sheet.AddView("vault", DrawVault);
    sheet.AddView("cranes", DrawCranes);
    sheet.AddView("dark_city", DrawDarkCity);
    for (auto [name, setting, night] : {std::tuple{"dark_street", "street", "#34346c"},
                                        {"dark_diner", "diner_at_night", "#6460a8"},
                                        {"dark_gym", "gym_at_night", "#5c589c"}})
        sheet.AddView(name, [&](cairo_t* c) {
            Settings().at(setting)(c);
            LightsOut(c, night);
        });
    for (int orb = 0; orb < 6; ++orb) AddOrbLight(sheet, orb);
    sheet.AddCentred("rays", 1000, 1000, DrawRays);
    sheet.AddCentred("sign", 620, 340, [](Canvas& c) {  // as large as on the house in "dark_street"
        cairo_scale(c, 1.1, 1.1);
        NeonSign(c, "KRILLO", 0, -18, 36, TEAL);
    });
    sheet.AddLoop("eyes", 6, 14, {40, 20}, [](Canvas& c, double turn) {
        const double open = turn > 0.9 ? 1.5 : 13, look = turn < 0.3 ? -4 : turn < 0.6 ? 4 : 0;
        for (double x : {-13.0, 13.0}) {
            Flat(c, Oval(x, 0, 11, open), "#ffffff");
            Flat(c, Oval(x + look, 1, 4.5, open / 3), INK);
        }
    });
    AddCues(sheet);
    sheet.Write(output);
}
