#include "bake/rig/Portraits.h"

#include <algorithm>

#include "bake/draw/Kit.h"
#include "bake/rig/Animation.h"
#include "bake/rig/Figure.h"

Sitter::Sitter(const std::filesystem::path& file)
    : name_(file.stem().string()),
      character_(rig::LoadCharacter(file)),
      moves_(rig::LoadMoves("content/poses", character_)) {}

std::vector<Sitter> Sitter::All() {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator("content/characters"))
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return {files.begin(), files.end()};
}

std::vector<Part> Sitter::InPose(const std::string& pose, const std::string& mood) const {
    return rig::Build(character_, rig::Stand(character_, moves_.PoseNamed(pose)),
                      {&moves_.faces.at(mood), "", {}});
}

const rig::Clip& Sitter::ClipNamed(const std::string& name) const {
    const auto found = std::ranges::find(moves_.clips, name, &rig::Clip::name);
    if (found == moves_.clips.end()) throw std::runtime_error(name_ + " has no clip " + name);
    return *found;
}

std::vector<std::vector<Part>> Sitter::InClip(const std::string& clip) const {
    std::vector<std::vector<Part>> drawings;
    for (const rig::Drawing& drawing : rig::Animate(character_, moves_, ClipNamed(clip)))
        drawings.push_back(drawing.Parts(character_));
    return drawings;
}

void Sitter::DrawHead(cairo_t* c, const Path& tile, double radius, const std::string& mood) const {
    const Extent frame = ExtentOf(tile);
    const Color& cloth = character_.Paint("top");
    Strokes(c, {tile}, {{12, INK}, {5, Mix(cloth, "#ffffff", 0.55)}});
    Ramp(c, tile, {Mix(cloth, "#171238", 0.72), Mix(cloth, "#3a2a78", 0.35)});
    rig::Pose pose = moves_.PoseNamed("guard");
    pose.lean = 3, pose.head = 0;
    pose.arm[rig::NEAR] = {-16, 4, 1};  // out of the picture
    pose.arm[rig::FAR] = {14, 20, 1};
    const rig::Stance stance = rig::Stand(character_, pose);
    const Bone head = rig::MakeSkeleton(character_, stance).head;
    const double scale = radius / character_.head, middle = (frame.top + frame.bottom) / 2;
    const Point origin{(frame.left + frame.right) / 2 - 2 - head.x * scale, middle + 7 - head.y * scale};

    // The tile holds back shoulders and chin, and hair that would hang far out of it. What rises a little
    // above the tile may.
    std::vector<Part> inside, rising;
    for (const Part& part : rig::Build(character_, stance, {&moves_.faces.at(mood), "", {}})) {
        bool far = !part.paint && origin.x + ExtentOf(part.paths).left * scale < frame.left - 16;
        (far ? inside : rising).push_back(part);
    }
    auto draw = [&](const std::vector<Path>& area, const std::vector<Part>& parts) {
        Saved saved(c);
        Trace(c, area);
        cairo_clip(c);
        cairo_translate(c, origin.x, origin.y);
        cairo_scale(c, scale, scale);
        DrawParts(c, parts);
    };
    draw({tile}, inside);
    draw({tile, Box(frame.left - 90, frame.top - 90, frame.Width() + 180, middle - frame.top + 80)}, rising);
}

std::vector<Sitter> Sitter::Recolored() const {
    std::vector<Sitter> others;
    if (character_.role != "enemy") return others;
    for (const auto& [palette, colors] : character_.palettes) {
        Sitter& other = others.emplace_back(*this);
        other.name_ += "_" + palette;
        other.character_ = character_.InPalette(palette);
    }
    return others;
}
