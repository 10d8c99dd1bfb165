#include "bake/effects/Effects.h"

#include <cmath>

#include "bake/draw/EffectShelf.h"
#include "bake/draw/Kit.h"

static const auto ONCE = SheetClip::Wrap::Once, LOOP = SheetClip::Wrap::Loop;

// Three nested stars that burst, then only their splinters.
static void AddSparks(EffectShelf& shelf) {
    struct Heat {
        const char *name, *outer, *middle;
    };
    for (const Heat& heat : {Heat{"White", "#ff6a2e", "#ffd23e"},
                             {"Black", "#241845", "#6a5a90"},
                             {"Blue", "#2f7ae0", "#8ad8ff"},
                             {"Dark_Blue", "#24389a", "#5a8af0"},
                             {"Dark_Purple", "#4a2088", "#9a5ad8"},
                             {"Dark_Yellow", "#b06a1e", "#e8b03a"},
                             {"Gray", "#6a6a88", "#c0c0d8"},
                             {"Green", "#2f9a4a", "#a8f06a"},
                             {"Pink", "#f04a98", "#ffb0d8"},
                             {"Purple", "#8a3ad8", "#d0a0ff"},
                             {"Red", "#d8283a", "#ff8a5a"},
                             {"Yellow", "#f0a01e", "#fff06a"}})
        shelf.Add(std::string("Spark_") + heat.name, 24, ONCE, 6, 92, [&](Canvas& c, double t) {
            const double r = t < 0.1 ? 46 : 60 + 8 * t, turn = 0.2 + t * 0.25;
            if (t < 0.6) {
                const double hollow = t < 0.35 ? 0 : (t - 0.35) * 2.6;  // the middle burns out first
                Glow(c, 0, 0, 80, 80, Color(heat.middle).Alpha(0.5 * (1 - t)));
                Flat(c, Star(0, 0, r, 9, turn), heat.outer, 6);
                Flat(c, Star(0, 0, r, 9, turn), heat.outer);
                Flat(c, Star(0, 0, r * 0.72, 9, turn + 0.1), heat.middle);
                if (hollow <= 0) Flat(c, Star(0, 0, r * 0.42, 7, 0.1, 0.6), "#ffffff");
                if (hollow > 0) {
                    Saved saved(c);
                    cairo_set_operator(c, CAIRO_OPERATOR_DEST_OUT);
                    Flat(c, Star(0, 0, r * hollow, 9, turn + 0.2, 0.66), INK);
                }
            }
            if (t < 0.3) return;
            for (int i = 0; i < 9; ++i) {
                double a = turn + i * 0.698, from = 34 + 40 * t, length = 30 * (1.1 - t);
                Point at{from * std::cos(a), from * std::sin(a)},
                    end{(from + length) * std::cos(a), (from + length) * std::sin(a)};
                Strokes(c, {Polyline({at, end})},
                        {{14 * (1.15 - t) + 4, INK}, {12 * (1.15 - t), i % 2 ? heat.middle : heat.outer}});
            }
        });
}

static void AddDust(EffectShelf& shelf) {
    auto puffs = [](cairo_t* c, double spread, double size, double t, int count, double rise) {
        const double alpha = t < 0.5 ? 1 : 2 - 2 * t;
        for (double line : {1.0, 0.0})
            for (int i = 0; i < count; ++i) {
                double side = (i + 0.5) / count * 2 - 1,
                       r = size * (1.1 - std::abs(side) * 0.5) * (1 - t * 0.45);
                double x = side * spread * (0.5 + t), y = -r * 0.75 - t * rise * (1 - std::abs(side) * 0.5);
                if (line > 0)
                    Strokes(c, {Oval(x, y, r, r * 0.85)}, {{5, INK.Alpha(alpha * 0.8)}});
                else {
                    Flat(c, Oval(x, y, r, r * 0.85), Color("#c4b0d4").Alpha(alpha));
                    Flat(c, Oval(x + r * 0.15, y - r * 0.2, r * 0.78, r * 0.62),
                         Color("#f0e6f6").Alpha(alpha));
                }
            }
    };
    shelf.Add("dust_land", 20, ONCE, 7, 90, [&](Canvas& c, double t) { puffs(c, 46, 14, t, 6, 12); });
    shelf.Add("dust_run", 20, ONCE, 6, 50, [&](Canvas& c, double t) { puffs(c, 16, 10, t, 3, 16); });
    shelf.Add("smoke", 16, ONCE, 9, 110, [&](Canvas& c, double t) { puffs(c, 34, 30, t, 5, 62); });
    Canvas shadow(170, 50, 85, 25);
    Flat(shadow, Oval(0, 0, 70, 13), Color(0.05, 0.02, 0.12, 0.34));
    Flat(shadow, Oval(0, 0, 62, 10.5), Color(0.05, 0.02, 0.12, 0.3));
    shelf.packer.Add("shadow", shadow);
    shelf.Add("explosion", 20, ONCE, 10, 190, [&](Canvas& c, double t) {
        const double r = 60 + 90 * std::sqrt(t);
        if (t < 0.55) {
            Glow(c, 0, -30, 185, 185, AMBER.Alpha(0.7 * (1 - t)));
            for (auto [size, color] :
                 {std::pair(1.0, "#e8403e"), {0.78, "#ff8a2e"}, {0.56, "#ffd84a"}, {0.34, "#fffbe8"}})
                if (size > t * 0.9)
                    Flat(c, Star(0, -30, r * size, 13, t + size, 0.7), color, size == 1 ? 7 : 0);
        }
        if (t < 0.25) return;
        const double late = (t - 0.25) / 0.76;  // then a ring of smoke that rises and thins out
        for (bool line : {true, false})
            for (int i = 0; i < 11; ++i) {
                double a = i * 0.571, way = 52 + 74 * late, size = (i % 2 ? 34 : 44) * (1.05 - late);
                double px = way * std::cos(a), py = -30 - 56 * late + way * 0.72 * std::sin(a);
                if (line) {
                    Strokes(c, {Oval(px, py, size, size * 0.9)}, {{7, INK}});
                } else {
                    Flat(c, Oval(px, py, size, size * 0.9), "#a890bc");
                    Flat(c, Oval(px + size * 0.14, py - size * 0.18, size * 0.8, size * 0.68), "#e0d0ea");
                }
            }
    });
}

// Shots by element. They fly to the right and end in a burst of their own colours.
static void AddShots(EffectShelf& shelf) {
    struct Shot {
        const char *name, *dark, *bright;
    };
    for (const Shot& shot : {Shot{"fire", "#e8482e", "#ffc83a"},
                             {"water", "#2f7ae0", "#9ae0ff"},
                             {"lightning", "#e8a01e", "#fff690"},
                             {"earth", "#8a5a3a", "#d8a868"},
                             {"wind", "#5ac0a8", "#e0fff4"},
                             {"sand", "#d0a04a", "#ffe8a0"},
                             {"all", "#b04ae0", "#ffb0f0"}}) {
        const std::string name = std::string("shot_") + shot.name;
        shelf.Add(name, 16, LOOP, 6, 74,
                  [&](Canvas& c, double t) {
                      const double beat = std::sin(t * 6.2832);
                      std::vector<Path> tail;
                      for (int i = 0; i < 3; ++i) {
                          double y = (i - 1) * 13.0, length = 46 + 9 * std::sin(t * 6.2832 + i * 2);
                          tail.push_back(Blob({{8, y - 9, true},
                                               {8, y + 9, true},
                                               {-length * 0.55, y * 0.9 + 5},
                                               {-length - 8, y * 1.25 + beat * 3, true},
                                               {-length * 0.5, y * 0.9 - 5}}));
                      }
                      Glow(c, 4, 0, 68, 60, Color(shot.bright).Alpha(0.45));
                      DrawParts(c, {{.paths = tail, .color = shot.dark, .depth = 0.5},
                                    {.paths = {Capsule({6, 0}, {6, 0}, 25 + beat * 1.5, 25)},
                                     .color = shot.dark,
                                     .depth = 1.2}});
                      Flat(c, Oval(11, -2, 17 + beat, 16), shot.bright);
                      Flat(c, Oval(15, -4, 9, 8), "#ffffff");
                      if (std::string(shot.name) == "lightning" || std::string(shot.name) == "all")
                          for (double a = t * 2; a < 6.2 + t * 2; a += 2.09) {
                              auto out = [&](double turn, double r) {
                                  return Point{6 + r * std::cos(a + turn), r * std::sin(a + turn)};
                              };
                              Strokes(c, {Polyline({out(0, 24), out(0.3, 32), out(0.05, 36), out(0.35, 46)})},
                                      {{6, INK}, {3, "#ffffff"}});
                          }
                  },
                  {{"C_HIT", 1, 0, 19, 17, 0}});
        shelf.Add(name + "_hit", 22, ONCE, 7, 84, [&](Canvas& c, double t) {
            for (int i = 0; i < 11; ++i) {
                double a = i * 0.571 + 0.2, way = 14 + (46 + i % 3 * 10) * std::sqrt(t),
                       r = (i % 2 ? 10 : 14) * (1.05 - t);
                Flat(c, Oval(way * std::cos(a), way * std::sin(a), r, r), i % 3 ? shot.dark : shot.bright,
                     3.4);
            }
            if (t < 0.5) Flat(c, Star(0, 0, 40 + 24 * t, 10, t, 0.62), shot.bright, 4);
            if (t < 0.3) Flat(c, Star(0, 0, 24, 8, 0.2, 0.6), "#ffffff");
        });
    }
}

void BakeEffects(const std::filesystem::path& output) {
    EffectShelf shelf;
    AddSparks(shelf);
    AddDust(shelf);
    AddShots(shelf);
    AddElements(shelf);
    AddMarks(shelf);
    Sheet sheet = shelf.packer.Pack(AtlasPacker::Format::Rgba);
    sheet.clips = shelf.clips;
    WriteSheet(output, sheet);
}
