/*
 * Draws portraits of fighters: a Sitter loads one character with its moves and turns them into
 * lists of parts, in a pose, a clip or a bust. DrawHead stands the bust from BustPose, builds its
 * parts, lets the caller dress it and hands the result to DrawInTile. DrawInTile clips in tile
 * coordinates before it moves and scales the figure, so the frame does not depend on the figure's
 * size.
 */
#include "bake/rig/Portraits.h"

#include <algorithm>

#include "bake/draw/Paint.h"
#include "bake/rig/Animation.h"
#include "bake/rig/Figure.h"

rig::Pose BustPose(const rig::Moves& moves, double nod) {
    rig::Pose pose = moves.PoseNamed("guard");
    pose.lean = 3;
    pose.head = nod;
    pose.arm[rig::NEAR] = {-16, 4, 1};  // out of the picture
    pose.arm[rig::FAR] = {14, 20, 1};
    return pose;
}

void DrawPortraitTile(cairo_t* c, const Path& tile, const Color& color) {
    // The ramp then covers the inner half of both lines, so outside the tile 2.5 of the light line
    // and 3.5 of ink remain.
    Strokes(c, {tile}, {{12, INK}, {5, Mix(color, "#ffffff", 0.55)}});
    Ramp(c, tile, {Mix(color, "#171238", 0.72), Mix(color, "#3a2a78", 0.35)});
}

void DrawInTile(cairo_t* c, const std::vector<Part>& figure, const PortraitFrame& frame, Point origin,
                double scale) {
    std::vector<Part> inside, rising;
    // Order is kept within each list, but all of `inside` comes to lie behind all of `rising`.
    // Parts that have `paint` set are not measured and count as rising.
    for (const Part& part : figure) {
        const bool hangsOut = !part.paint && origin.x + ExtentOf(part.paths).left * scale < frame.leftmost;
        (hangsOut ? inside : rising).push_back(part);
    }
    auto draw = [&](const std::vector<Path>& area, const std::vector<Part>& parts) {
        Saved saved(c);
        Trace(c, area);
        cairo_clip(c);
        cairo_translate(c, origin.x, origin.y);
        cairo_scale(c, scale, scale);
        DrawParts(c, parts);
    };
    draw({frame.tile}, inside);
    draw({frame.tile, frame.above}, rising);
}

// Members are set in the order of their declaration, so character_ must stay declared before
// moves_, which is loaded from it.
Sitter::Sitter(const std::filesystem::path& file)
    : name_(file.stem().string()), character_(rig::LoadCharacter(file)), moves_(rig::LoadMoves(character_)) {}

std::vector<Sitter> Sitter::All() {
    const std::vector<std::filesystem::path> files = rig::CastFiles();
    return {files.begin(), files.end()};
}

std::vector<Part> Sitter::InPose(const std::string& pose, const std::string& mood) const {
    return rig::Build(character_, rig::Stand(character_, moves_.PoseNamed(pose)),
                      {&moves_.faces.at(mood), "", {}});
}

std::vector<std::vector<Part>> Sitter::InClip(const std::string& clip) const {
    std::vector<std::vector<Part>> drawings;
    for (const rig::Drawing& drawing : rig::Animate(character_, moves_, moves_.ClipNamed(clip)))
        drawings.push_back(drawing.Parts(character_));
    return drawings;
}

void Sitter::DrawHead(cairo_t* c, const Path& tile, double radius, const std::string& mood,
                      const Dress& dress) const {
    const Extent frame = ExtentOf(tile);
    DrawPortraitTile(c, tile, character_.Paint("top"));
    const rig::Pose pose = BustPose(moves_, 0);
    const rig::Stance stance = rig::Stand(character_, pose);
    const rig::Skeleton bones = rig::MakeSkeleton(character_, stance);
    std::vector<Part> figure = rig::Build(character_, stance, {&moves_.faces.at(mood), "", {}});
    if (dress) dress(character_, pose, bones, figure);
    const Bone& head = bones.head;
    // The head gets the wished radius: 30 asked for and a head of 20 give a scale of 1.5. The
    // origin takes off the scaled head, which puts it 2 left of the tile's centre and 7 below.
    const double scale = radius / character_.head, middle = (frame.top + frame.bottom) / 2;
    const Point origin{(frame.left + frame.right) / 2 - 2 - head.x * scale, middle + 7 - head.y * scale};

    // Behind the head hangs hair, which may stick out further down; before it are beaks, which may not.
    const double behind = middle + 4, before = middle - 10;
    const Path above = Polygon({{frame.left - 90, frame.top - 90},
                                {frame.right + 90, frame.top - 90},
                                {frame.right + 90, before},
                                {frame.left + 20, before},
                                {frame.left + 20, behind},
                                {frame.left - 90, behind}});
    DrawInTile(c, figure, {tile, above, frame.left - 16}, origin, scale);
}

std::vector<Sitter> Sitter::Recolored() const {
    std::vector<Sitter> others;
    if (character_.role != "enemy") return others;
    for (const auto& [palette, colors] : character_.palettes) {
        // The copy brings its moves along, so nothing is loaded again. The reference holds only
        // until the next emplace_back.
        Sitter& other = others.emplace_back(*this);
        other.name_ += "_" + palette;
        other.character_ = character_.InPalette(palette);
    }
    return others;
}
