// Collects all that a stage shows into one sheet. Pixels, three to a unit; upward is negative.
#pragma once

#include <filesystem>
#include <functional>

#include "bake/draw/AtlasPacker.h"

const double UNIT = 3;
const int VIEW_WIDTH = 1280, VIEW_HEIGHT = 720;
const int MARGIN = 60;  // a layer goes on beyond the ends of its stage, for a camera that shakes

class StageSheet {
public:
    using Draw = std::function<void(Canvas&)>;
    using DrawAt = std::function<void(Canvas&, double time)>;  // from 0 to 1

    // So far a drawing reaches from its anchor, which is its foot as a rule.
    struct Reach {
        int side, up, down;
    };

    int Add(const std::string& name, Reach reach, const Draw& draw, std::vector<SheetBox> boxes = {});
    int Add(const std::string& name, const Canvas& picture) { return packer_.Add(name, picture); }
    // A picture of any width, which is cut into tiles. The layout names it as one piece.
    void AddWide(const std::string& name, const Canvas& picture);

    // Frames NAME_0, NAME_1... and the clip NAME of them. A loop's last frame stops short of time 1.
    SheetClip& AddLoop(const std::string& name, float speed, int count, Reach reach, const DrawAt& draw);
    SheetClip& AddOnce(const std::string& name, float speed, int count, Reach reach, const DrawAt& draw);
    SheetClip& AddClip(const std::string& name, float speed, const std::vector<int>& frames,
                       SheetClip::Wrap wrap = SheetClip::Wrap::Loop);

    void Write(const std::filesystem::path& file);

private:
    AtlasPacker packer_;
    std::vector<SheetClip> clips_;
};

// For a layer of so many units of street that passes at `parallax`. Its origin lies MARGIN from its left
// edge, where the street begins; it reaches `up` and `down` from there.
Canvas LayerCanvas(double length, double parallax, int up, int down = 0);
