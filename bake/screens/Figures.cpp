/*
 * Bakes clips of rig characters at another scale and finds the characters that can be played.
 * AddFigure loads a character, animates one clip, draws each drawing on a canvas of its own and
 * joins the pictures into a clip. Heroes reads only the files' data; its paths can be passed on to
 * AddFigure.
 */
#include "bake/screens/Figures.h"

#include <algorithm>
#include <cmath>

#include "bake/rig/Animation.h"

static Canvas DrawnAtScale(const std::vector<Part>& parts, double scale) {
    constexpr double MARGIN = 14;
    const Extent all = ExtentOfAll(parts);
    // The origin is rounded up to a whole pixel: a left edge at -30 and a scale of 0.5 put it at
    // 22.
    Canvas canvas(int((all.Width() + 2 * MARGIN) * scale), int((all.Height() + 2 * MARGIN) * scale),
                  std::ceil((MARGIN - all.left) * scale), std::ceil((MARGIN - all.top) * scale));
    cairo_scale(canvas, scale, scale);
    // A small figure needs a heavier outline to stand out.
    for (const Part& part : parts)
        if (scale < 1 && part.outline && !part.paint) Strokes(canvas, part.paths, {{5 / scale, INK}});
    DrawParts(canvas, parts);
    return canvas;
}

void FigureSheet::AddFigure(const std::filesystem::path& file, const std::string& clipName,
                            const std::string& name) {
    const rig::Character character = rig::LoadCharacter(file);
    const rig::Moves moves = rig::LoadMoves(character);
    const rig::Clip& clip = moves.ClipNamed(clipName);
    std::vector<int> frames;
    for (const rig::Drawing& drawing : rig::Animate(character, moves, clip))
        frames.push_back(
            Add(name + "/" + std::to_string(frames.size()), DrawnAtScale(drawing.Parts(character), scale_)));
    // Any wrap other than "once" loops.
    AddClip(name, clip.fps, frames, clip.wrap == "once" ? SheetClip::Wrap::Once : SheetClip::Wrap::Loop);
}

std::vector<Hero> Heroes() {
    std::vector<Hero> heroes;
    for (const std::filesystem::path& file : rig::CastFiles()) {
        const nlohmann::json data = ReadJson(file);
        // A file without a role is skipped; a player must have an id.
        if (data.value("role", "") == "player") heroes.push_back({data.at("id"), file});
    }
    std::ranges::sort(heroes, {}, &Hero::id);
    return heroes;
}
