// What all supers share: the light that shoots in from the edges for as long as one runs, with what happens
// in the street meanwhile, and the pieces of its opening.
#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

#include "bake/supers/Shelf.h"

static constexpr int WIDTH = 428, HEIGHT = 242;  // stretched over the screen: soft light needs no more

static void Rays(Canvas& c, unsigned seed, double hole, double alpha) {
    Dice dice(seed);
    for (int i = 0; i < 46; ++i) {
        const double a = i * 0.1366 + dice.Between(-0.05, 0.05), wide = dice.Between(0.008, 0.034),
                     from = hole * dice.Between(0.9, 1.5);
        auto at = [&](double turn, double reach) {
            return Point{std::cos(turn) * reach * 1.5, std::sin(turn) * reach};
        };
        Flat(c, Polygon({at(a, from), at(a - wide, 300), at(a + wide, 300)}),
             Color(1, 1, 1, alpha * dice.Between(0.5, 1)));
    }
}

static int Light(AtlasPacker& packer, const std::string& name, const Shelf::Draw& draw) {
    Canvas canvas(WIDTH, HEIGHT, WIDTH / 2, HEIGHT / 2);
    draw(canvas);
    return packer.Add(name, canvas);
}

// Clips that have all frames one after the other, whatever their number.
static SheetClip Sequence(const std::string& name, float speed, const std::vector<int>& frames) {
    SheetClip clip{name, speed, SheetClip::Wrap::Once, 0, {}};
    for (int frame : frames) clip.steps.push_back({frame, {}, 0, 0});
    return clip;
}

void BakeScreen(const std::filesystem::path& output) {
    AtlasPacker packer;
    const int nothing = Light(packer, "nothing", [](Canvas&) {});
    std::vector<int> rays, flash, fullFlash;
    for (unsigned i = 0; i < 3; ++i)
        rays.push_back(
            Light(packer, "rays_" + std::to_string(i), [i](Canvas& c) { Rays(c, i + 1, 92, 0.5); }));
    for (int i = 0; i < 8; ++i) {
        const double t = i / 7.0, strength = t < 0.3 ? 1 : (1 - t) / 0.7;
        fullFlash.push_back(Light(packer, "full_flash_" + std::to_string(i), [=](Canvas& c) {
            Flat(c, Box(-WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT), Color(1, 1, 1, strength));
        }));
        flash.push_back(Light(packer, "flash_" + std::to_string(i), [=](Canvas& c) {
            Glow(c, 0, 0, WIDTH * 0.6, HEIGHT * 0.7, Color(1, 1, 1, strength * 0.8));
            Rays(c, unsigned(i), 30 + 160 * t, strength);
        }));
    }

    constexpr float SPEED = 24;
    std::vector<SheetClip> clips = {Sequence("FullFlash", 12, fullFlash),
                                    Sequence("Flash", 12, flash),
                                    {"Void", 12, SheetClip::Wrap::Loop, 0, {{nothing, {}, 0, 0}}}};
    const auto supers =
        nlohmann::json::parse(std::ifstream("content/supers/clips.json"), nullptr, true, true);
    for (const auto& [name, super] : supers.items()) {
        std::vector<int> frames;
        const int count = int(std::lround(super.at("seconds").get<double>() * SPEED));
        for (int i = 0; i < count; ++i)
            frames.push_back(i * 3 > count * 2 ? nothing : rays[size_t(i / 2) % rays.size()]);
        clips.push_back(Sequence(name, SPEED, frames));
        for (const auto& event : super.at("events")) {
            const size_t step = size_t(event.at("at").get<double>() * SPEED);
            if (step >= clips.back().steps.size() || !clips.back().steps[step].event.empty())
                throw std::runtime_error("content/supers/clips.json: " + name + ": no room for \"" +
                                         event.at("event").get<std::string>() + "\"");
            clips.back().steps[step].event = event.at("event");
        }
    }
    Sheet sheet = packer.Pack(AtlasPacker::Format::Rgba);
    sheet.pixelsPerUnit = 1;
    sheet.clips = std::move(clips);
    WriteSheet(output, sheet);
}

void AddOpening(Shelf& shelf) {
    shelf.Add("white", 8, 8, [](Canvas& c) { Flat(c, Box(-4, -4, 8, 8), "#ffffff"); });
    // A slice of the band behind the face. The game lays it across the screen and colours it.
    shelf.Add("band", 24, 380, [](Canvas& c) {
        Flat(c, Box(-12, -190, 24, 380), INK);
        Flat(c, Box(-12, -178, 24, 356), "#ffffff");
        Ramp(c, Box(-12, -162, 24, 324),
             {Color(0.5, 0.46, 0.6), Color(0.92, 0.92, 0.96), Color(0.5, 0.46, 0.6)});
    });
    shelf.Add("streak", 420, 24, [](Canvas& c) {
        Flat(c, Blob({{-205, 0, true}, {60, -7}, {205, 0, true}, {60, 7}}), "#ffffff");
    });
    shelf.Add("glint", 200, 200, [](Canvas& c) {
        Glow(c, 0, 0, 96, 96, Color(1, 1, 1, 0.5));
        Flat(c, Star(0, 0, 94, 4, 0, 0.12), "#ffffff");
        Flat(c, Star(0, 0, 52, 4, 0.785, 0.16), "#ffffff");
    });
    shelf.Add("ring", 260, 260, [](Canvas& c) {
        for (int i = 0; i < 8; ++i)
            Strokes(c, {Oval(0, 0, 116 - i * 3.0)}, {{5, Color(1, 1, 1, 0.3 - i * 0.035)}});
        Strokes(c, {Oval(0, 0, 119)}, {{6, "#ffffff"}});
    });
    shelf.Add("burst", 320, 320, [](Canvas& c) {  // behind the face when it shouts
        Flat(c, Star(0, 0, 155, 16, 0.1, 0.62), "#ffffff");
    });
}
