// Pictures of the fighters outside the fight: heads beside the bars, and the heroes of the title.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "bake/draw/Paint.h"
#include "bake/rig/Moves.h"
#include "bake/rig/Skeleton.h"

// The tile holds back shoulders and chin. Hats and hair may rise into `above`; capes and long tails, which
// reach beyond `leftmost`, may not.
struct PortraitFrame {
    Path tile, above;
    double leftmost;
};

rig::Pose BustPose(const rig::Moves& moves, double nod);
void DrawPortraitTile(cairo_t* c, const Path& tile, const Color& color);
void DrawInTile(cairo_t* c, const std::vector<Part>& figure, const PortraitFrame& frame, Point origin,
                double scale);

class Sitter {
public:
    // Adds to the figure what the rig can't draw.
    using Dress = std::function<void(const rig::Character&, const rig::Pose&, const rig::Skeleton&,
                                     std::vector<Part>&)>;

    explicit Sitter(const std::filesystem::path& file);

    const std::string& Name() const { return name_; }  // the file's
    // A head of the given radius that looks out of a slanted tile; hats and hair may rise above it.
    void DrawHead(cairo_t* c, const Path& tile, double radius, const std::string& mood,
                  const Dress& dress = nullptr) const;
    std::vector<Part> InPose(const std::string& pose, const std::string& mood) const;
    std::vector<std::vector<Part>> InClip(const std::string& clip) const;  // drawing by drawing
    float SpeedOf(const std::string& clip) const { return moves_.ClipNamed(clip).fps; }

    // An enemy in each of its other colours, named "nip_alt1" and so on. None for the others.
    std::vector<Sitter> Recolored() const;

    static std::vector<Sitter> All();

private:
    std::string name_;
    rig::Character character_;
    rig::Moves moves_;
};
