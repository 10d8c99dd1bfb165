// What all supers share: the light that shoots in from the edges for as long as one runs, with what happens
// in the street meanwhile, and the pieces of its opening.
#include <cmath>

#include "bake/JsonFile.h"
#include "bake/draw/Dice.h"
#include "bake/supers/Pictures.h"

static constexpr int WIDTH = 1284, HEIGHT = 726;

// Always the same ones, so that they shoot in and out: light that jumps about all over the picture isn't safe
// to look at.
static void Rays(Canvas& c, double hole, double alpha) {
    Dice dice(1);
    for (int i = 0; i < 46; ++i) {
        const double a = i * 0.1366 + dice.Between(-0.05, 0.05), wide = dice.Between(0.008, 0.034),
                     from = hole * dice.Between(0.9, 1.5);
        auto at = [&](double turn, double reach) {
            return Point{std::cos(turn) * reach * 4.5, std::sin(turn) * reach * 3};
        };
        Flat(c, Polygon({at(a, from), at(a - wide, 300), at(a + wide, 300)}),
             Color(1, 1, 1, alpha * dice.Between(0.5, 1)));
    }
}

void BakeScreen(const std::filesystem::path& output) {
    PictureSheet sheet;
    const PictureSheet::Reach view{WIDTH / 2, HEIGHT / 2};
    const int nothing = sheet.Add("nothing", view, [](Canvas&) {});
    std::vector<int> rays, flash, fullFlash;
    for (int i = 0; i < 3; ++i)
        rays.push_back(
            sheet.Add("rays_" + std::to_string(i), view, [i](Canvas& c) { Rays(c, 86 + 7 * i, 0.5); }));
    for (int i = 0; i < 8; ++i) {
        const double t = i / 7.0, strength = t < 0.3 ? 1 : (1 - t) / 0.7;
        fullFlash.push_back(sheet.Add("full_flash_" + std::to_string(i), view, [=](Canvas& c) {
            Flat(c, Box(-WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT), Color(1, 1, 1, strength));
        }));
        flash.push_back(sheet.Add("flash_" + std::to_string(i), view, [=](Canvas& c) {
            Glow(c, 0, 0, WIDTH * 0.6, HEIGHT * 0.7, Color(1, 1, 1, strength * 0.8));
            Rays(c, 30 + 160 * t, strength);
        }));
    }

    constexpr float SPEED = 24;
    sheet.AddClip("FullFlash", 12, fullFlash, SheetClip::Wrap::Once);
    sheet.AddClip("Flash", 12, flash, SheetClip::Wrap::Once);
    sheet.AddClip("Void", 12, {nothing});
    const auto supers = ReadJson("content/supers/clips.json");
    for (const auto& [name, super] : supers.items()) {
        std::vector<int> frames;
        const int count = int(std::lround(super.at("seconds").get<double>() * SPEED));
        for (int i = 0; i < count; ++i)
            frames.push_back(i * 3 > count * 2 ? nothing : rays[size_t(i / 2) % rays.size()]);
        SheetClip& clip = sheet.AddClip(name, SPEED, frames, SheetClip::Wrap::Once);
        for (const auto& event : super.at("events")) {
            const size_t step = size_t(event.at("at").get<double>() * SPEED);
            if (step >= clip.steps.size() || !clip.steps[step].event.empty())
                throw std::runtime_error("content/supers/clips.json: " + name + ": no room for \"" +
                                         event.at("event").get<std::string>() + "\"");
            clip.steps[step].event = event.at("event");
        }
    }
    sheet.Write(output, PictureSheet::Format::Indexed);
}

void AddOpening(PictureSheet& sheet) {
    sheet.AddCentred("white", 8, 8, [](Canvas& c) { Flat(c, Box(-4, -4, 8, 8), "#ffffff"); });
    // A slice of the band behind the face. The game lays it across the screen and colours it.
    sheet.AddCentred("band", 24, 380, [](Canvas& c) {
        Flat(c, Box(-12, -190, 24, 380), INK);
        Flat(c, Box(-12, -178, 24, 356), "#ffffff");
        Ramp(c, Box(-12, -162, 24, 324),
             {Color(0.5, 0.46, 0.6), Color(0.92, 0.92, 0.96), Color(0.5, 0.46, 0.6)});
    });
    sheet.AddCentred("streak", 420, 24, [](Canvas& c) {
        Flat(c, Blob({{-205, 0, true}, {60, -7}, {205, 0, true}, {60, 7}}), "#ffffff");
    });
    sheet.AddCentred("glint", 200, 200, [](Canvas& c) {
        Glow(c, 0, 0, 96, 96, Color(1, 1, 1, 0.5));
        Flat(c, Star(0, 0, 94, 4, 0, 0.12), "#ffffff");
        Flat(c, Star(0, 0, 52, 4, 0.785, 0.16), "#ffffff");
    });
    sheet.AddCentred("ring", 260, 260, [](Canvas& c) {
        for (int i = 0; i < 8; ++i)
            Strokes(c, {Oval(0, 0, 116 - i * 3.0)}, {{5, Color(1, 1, 1, 0.3 - i * 0.035)}});
        Strokes(c, {Oval(0, 0, 119)}, {{6, "#ffffff"}});
    });
    // Behind the face when it shouts. It grows out of the band's lower border.
    sheet.AddAt("burst", 320, 260, 160, 260,
                [](Canvas& c) { Flat(c, Star(0, -101, 155, 16, 0.1, 0.62), "#ffffff"); });
}
