#include "bake/rig/Character.h"
#include <algorithm>

namespace rig {

static void from_json(const Json& json, Inlay& inlay) {
    if (!json.is_array() || json.size() < 2 || json.size() > 3)
        throw std::invalid_argument("a detail is [colour, points] or [colour, points, line width]");
    inlay = {json[0].get<std::string>(), json[1].get<std::vector<Point>>(),
             json.size() > 2 ? json[2].get<double>() : 1.6};
}

static Worn ReadWorn(const Json& json, const std::string& where, Mistakes& mistakes) {
    static const std::set<std::string> bones = {"pelvis", "torso", "head", "footF", "footB"},
                                       slots = {"back", "hips", "nape", "collar", "jaw", "head", "top"};
    Worn worn;
    Fields fields(json, where, mistakes);
    fields.Need("on", worn.on);
    fields.Need("z", worn.slot);
    fields.Need("color", worn.color);
    fields.Need("pts", worn.points);
    fields.Read("depth", worn.depth);
    fields.Read("line", worn.line);
    fields.Read("details", worn.details);
    if (!bones.contains(worn.on)) mistakes.Add(where + ".on", "unknown bone \"" + worn.on + "\"");
    if (!slots.contains(worn.slot)) mistakes.Add(where + ".z", "unknown slot \"" + worn.slot + "\"");
    if (worn.points.size() < 3) mistakes.Add(where + ".pts", "needs three points or more");
    return worn;
}

static void CheckColors(const Character& c, Mistakes& mistakes) {
    auto check = [&](const std::string& color, const std::string& where) {
        if (!c.colors.contains(color)) mistakes.Add(where, "unknown colour \"" + color + "\"");
    };
    for (const char* color : {"skin", "top", "legs", "glove", "cuff", "boot", "sole"})
        check(color, c.file + ": colors");
    for (size_t i = 0; i < c.panels.size(); ++i)
        check(c.panels[i].color, c.file + ": panels[" + std::to_string(i) + "]");
    for (size_t i = 0; i < c.wear.size(); ++i) {
        std::string where = c.file + ": wear[" + std::to_string(i) + "]";
        check(c.wear[i].color, where);
        for (const Inlay& detail : c.wear[i].details) check(detail.color, where + ".details");
    }
    for (const auto& [palette, colors] : c.palettes)
        for (const auto& [color, value] : colors) check(color, c.file + ": palettes." + palette);
}

Character LoadCharacter(const std::filesystem::path& file) {
    Json json = ReadJson(file);
    Mistakes mistakes;
    Character c;
    c.file = file.string();
    {
        Fields fields(json, c.file, mistakes);
        for (const char* known : {"id", "namePortuguese", "strength", "speed", "element"})
            fields.Find(known);  // the game's own, not drawn
        fields.Need("name", c.name);
        fields.Need("role", c.role);
        fields.Need("torso", c.torso);
        fields.Need("half", c.half);
        fields.Need("head", c.head);
        fields.Need("neck", c.neck);
        fields.Need("arm", c.arm);
        fields.Need("leg", c.leg);
        fields.Need("glove", c.glove);
        fields.Need("boot", c.boot);
        fields.Read("nose", c.nose);
        fields.Read("brow", c.brow);
        fields.Read("sleeve", c.sleeve);
        double ear = 1, mouth = 1, pupil = 1;
        fields.Read("ear", ear);
        fields.Read("mouth", mouth);
        c.ear = ear != 0;
        c.mouth = mouth != 0;
        if (const Json* eyes = fields.Find("eyes")) {
            Fields look(*eyes, c.file + ": eyes", mistakes);
            look.Read("white", c.eyes.white);
            look.Read("pupil", pupil);
            look.Read("tall", c.eyes.tall);
            c.eyes.pupil = pupil != 0;
        }
        fields.Need("colors", c.colors);
        fields.Read("palettes", c.palettes);
        fields.Need("body", c.body);
        fields.Need("skull", c.skull);
        fields.Read("panels", c.panels);
        if (const Json* wear = fields.Find("wear"))
            for (size_t i = 0; i < wear->size(); ++i)
                c.wear.push_back(
                    ReadWorn((*wear)[i], c.file + ": wear[" + std::to_string(i) + "]", mistakes));
        fields.Read("temper", c.temper);
    }
    CheckColors(c, mistakes);
    mistakes.ThrowIfAny();
    return c;
}

std::filesystem::path CastFile(const std::string& name) { return "content/characters/" + name + ".json"; }

std::vector<std::filesystem::path> CastFiles() {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator("content/characters"))
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

Character Character::InPalette(const std::string& palette) const {
    Character other = *this;
    for (const auto& [name, color] : palettes.at(palette)) other.colors[name] = color;
    return other;
}

}  // namespace rig
