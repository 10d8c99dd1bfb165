#include "bake/screens/gallery/Gallery.h"

#include <algorithm>

#include "bake/draw/Signs.h"
#include "bake/screens/ending/Settings.h"
#include "bake/screens/ending/Tableaux.h"
#include "bake/screens/gallery/Manners.h"
#include "bake/sheet/PictureSheet.h"

namespace fs = std::filesystem;
using Manner = void (*)(cairo_t* c, const Canvas& picture);

namespace {
struct Exhibit {
    std::string name;
    std::function<void(cairo_t* c)> draw;  // the whole screen
};
}  // namespace

static void ModelSheet(cairo_t* c, const std::string& who) {
    const rig::Character character = rig::LoadCharacter(rig::CastFile(who));
    const Color cloth = character.Paint("top");
    Ramp(c, Box(0, 0, VIEW_WIDTH, VIEW_HEIGHT), {"#2a2058", "#1a1440"});
    for (double x = 0; x < VIEW_WIDTH; x += 40) Flat(c, Box(x, 0, 1, VIEW_HEIGHT), RIM.Alpha(0.14));
    for (double y = 0; y < VIEW_HEIGHT; y += 40) Flat(c, Box(0, y, VIEW_WIDTH, 1), RIM.Alpha(0.14));
    const Path banner = Polygon({{0, 0}, {560, 0}, {430, VIEW_HEIGHT}, {0, VIEW_HEIGHT}});
    Ramp(c, banner, {Mix(cloth, "#ffffff", 0.5), Mix(cloth, "#3a2a78", 0.55)});
    Strokes(c, {Polyline({{560, 0}, {430, VIEW_HEIGHT}})}, {{12, INK}, {5, CREAM}});
    Painted(c, character.name, 900, 44, 72, CREAM, 0.12);
    Troupe cast(c);
    cast.Play(who, {230, 660}, 2.3, "idle", 0);
    const std::pair<const char*, double> moves[] = {{"run", 0.2},         {"punch_finish", 0.5},
                                                    {"kick_finish", 0.5}, {"blitz_punch", 0.45},
                                                    {"blitz_kick", 0.45}, {"victory", 0.9}};
    for (int i = 0; auto [clip, share] : moves) {
        cast.Play(who, {650.0 + i % 3 * 230 - i / 3 * 50, 390.0 + i / 3 * 280}, 0.8, clip, share);
        ++i;
    }
}

static void Study(cairo_t* c, const std::string& who) {
    Troupe cast(c);
    cast.Play(who, {270, 660}, 2.2, "idle", 0);
    cast.Play(who, {690, 670}, 1.5, "walk", 0.1);
    cast.Draw(who, {1060, 670}, -1.4, {"sit", "dizzy"});
    cast.Draw(who, {1010, 370}, -1.2, {"hurt_head", "ouch"});
    Painted(c, rig::LoadCharacter(rig::CastFile(who)).name, 660, 120, 60, INK, 0.16);
}

static void Scene(cairo_t* c, const std::string& setting, const std::string& tableau) {
    Settings().at(setting)(c);
    Troupe cast(c);
    std::ranges::find(Tableaux(), tableau, &Tableau::name)->draw(c, cast, 0.25);
}

static Exhibit InManner(const std::string& name, Manner manner, std::function<void(cairo_t*)> draw) {
    return {name, [=](cairo_t* c) {
                const Canvas picture(VIEW_WIDTH, VIEW_HEIGHT);
                draw(picture);
                manner(c, picture);
            }};
}

static std::vector<Exhibit> Exhibits() {
    std::vector<Exhibit> all;
    for (const char* who :
         {"rook", "tansy", "mungo", "quill", "vesper", "bruno", "kiko", "ottilie", "dante", "marola", "zeph"})
        all.push_back({who, [=](cairo_t* c) { ModelSheet(c, who); }});
    all.push_back({"everybody", [](cairo_t* c) { Scene(c, "street", "everybody"); }});
    for (const char* who :
         {"nip", "dollop", "hush", "clank", "twine", "moxie", "gristle", "sapo", "brisk", "omen", "tallow"})
        all.push_back(InManner(who, InPencil, [=](cairo_t* c) { Study(c, who); }));
    for (const auto& [name, draw] : Settings()) all.push_back({name, draw});
    const std::tuple<const char*, Manner, const char*, const char*> fanArt[] = {
        {"by_pip", InCrayon, "noon", "tram"},           {"by_quill", InSepia, "diner", "memoirs"},
        {"by_ottilie", InStitches, "gym", "measuring"}, {"by_volto", InLamps, "gym", "sparring"},
        {"by_marola", InTiles, "harbour", "departure"}, {"by_vesper", InHalftone, "roof", "cape"}};
    for (auto [name, manner, setting, tableau] : fanArt)
        all.push_back(InManner(name, manner, [setting = setting, tableau = tableau](cairo_t* c) {
            Scene(c, setting, tableau);
        }));
    return all;
}

static void AddScaled(PictureSheet& sheet, const Exhibit& exhibit, int width) {
    const Canvas picture(VIEW_WIDTH, VIEW_HEIGHT);
    exhibit.draw(picture);
    const double scale = double(width) / VIEW_WIDTH;
    const Canvas scaled(width, width * 9 / 16, width / 2, width * 9 / 32);
    cairo_scale(scaled, scale, scale);
    cairo_set_source_surface(scaled, cairo_get_target(picture), -VIEW_WIDTH / 2, -VIEW_HEIGHT / 2);
    cairo_pattern_set_extend(cairo_get_source(scaled), CAIRO_EXTEND_PAD);
    cairo_paint(scaled);
    sheet.Add(exhibit.name, scaled);
}

static Job SheetOf(const std::string& output, const std::vector<Exhibit>& exhibits, int width) {
    return {output, WithCast({"bake/screens/gallery", "bake/stages/neon_mile"}), [=](const fs::path& file) {
                PictureSheet sheet;
                for (const Exhibit& exhibit : exhibits) AddScaled(sheet, exhibit, width);
                sheet.Write(file);
            }};
}

std::vector<Job> GalleryJobs() {
    constexpr int THUMBNAIL = 224, FULL = 1024;
    std::vector<Job> jobs = {SheetOf("sprites/gallery.sheet", Exhibits(), THUMBNAIL)};
    for (const Exhibit& exhibit : Exhibits())
        jobs.push_back(SheetOf("LoadingImages/" + exhibit.name + ".sheet", {exhibit}, FULL));
    return jobs;
}
