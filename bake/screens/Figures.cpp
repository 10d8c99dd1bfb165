#include "bake/screens/Figures.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

#include "bake/rig/Animation.h"

static Canvas DrawnAtScale(const std::vector<Part>& parts, double scale) {
    constexpr double MARGIN = 14;
    Extent all;
    for (const Part& part : parts) all.Add(ExtentOf(part.paths));
    Canvas canvas(int((all.Width() + 2 * MARGIN) * scale), int((all.Height() + 2 * MARGIN) * scale),
                  std::ceil((MARGIN - all.left) * scale), std::ceil((MARGIN - all.top) * scale));
    cairo_scale(canvas, scale, scale);
    // A small figure needs a heavier outline to stand out.
    for (const Part& part : parts)
        if (scale < 1 && part.outline && !part.paint) Strokes(canvas, part.paths, {{5 / scale, INK}});
    DrawParts(canvas, parts);
    return canvas;
}

void FigureShelf::Add(const std::filesystem::path& file, const std::string& clipName,
                      const std::string& name) {
    const rig::Character character = rig::LoadCharacter(file);
    const rig::Moves moves = rig::LoadMoves("content/poses", character);
    const auto clip = std::ranges::find(moves.clips, clipName, &rig::Clip::name);
    if (clip == moves.clips.end()) throw std::runtime_error(file.string() + " has no clip " + clipName);

    SheetClip steps{
        name, clip->fps, clip->wrap == "once" ? SheetClip::Wrap::Once : SheetClip::Wrap::Loop, 0, {}};
    for (const rig::Drawing& drawing : rig::Animate(character, moves, *clip)) {
        const std::string frame = name + "/" + std::to_string(steps.steps.size());
        steps.steps.push_back({packer_.Add(frame, DrawnAtScale(drawing.Parts(character), scale_)), {}, 0, 0});
    }
    clips_.push_back(steps);
}

void FigureShelf::AddStill(const std::string& name, const Canvas& picture) {
    clips_.push_back({name, 1, SheetClip::Wrap::Loop, 0, {{packer_.Add(name, picture), {}, 0, 0}}});
}

void FigureShelf::Write(const std::filesystem::path& output, AtlasPacker::Format format) {
    Sheet sheet = packer_.Pack(format);
    sheet.clips = clips_;
    WriteSheet(output, sheet);
}

std::vector<Hero> Heroes() {
    std::vector<Hero> heroes;
    for (const auto& entry : std::filesystem::directory_iterator("content/characters")) {
        if (entry.path().extension() != ".json") continue;
        const auto data =
            nlohmann::json::parse(std::ifstream(entry.path()), nullptr, true, /*ignore_comments=*/true);
        if (data.value("role", "") == "player") heroes.push_back({data.at("id"), entry.path()});
    }
    std::ranges::sort(heroes, {}, &Hero::id);
    return heroes;
}
