/*
 * Draws named pictures, packs them and lists the clips that play them. Each picture gets a canvas
 * of its own and goes to the packer, whose number for it becomes a frame in a clip. AddOnce builds
 * on AddLoop, and that on Add and AddClip. Write comes last, since it packs what was added before
 * it.
 */
#include "bake/stages/kit/StageSheet.h"

#include <algorithm>

int StageSheet::Add(const std::string& name, Reach reach, const Draw& draw, std::vector<SheetBox> boxes) {
    Canvas canvas(reach.side * 2, reach.up + reach.down, reach.side, reach.up);
    draw(canvas);
    return packer_.Add(name, canvas, std::move(boxes));
}

// The tiles NAME/0, NAME/1... all have the picture's origin as their anchor.
void StageSheet::AddWide(const std::string& name, const Canvas& picture) {
    const int TILE = 680, OVERLAP = 3;  // neighbours share columns, so that no seam shows
    for (int left = 0; left < picture.Width(); left += TILE) {
        // A picture 1500 wide gives tiles from 0, 680 and 1360, which are 683, 683 and 140 wide.
        // Taking `left` from the origin lets all of them be drawn at one spot.
        Canvas tile(std::min(TILE + OVERLAP, picture.Width() - left), picture.Height(),
                    picture.OriginX() - left, picture.OriginY());
        cairo_set_source_surface(tile, cairo_get_target(picture), -picture.OriginX(), -picture.OriginY());
        cairo_paint(tile);
        packer_.Add(name + "/" + std::to_string(left / TILE), tile);
    }
}

SheetClip& StageSheet::AddLoop(const std::string& name, float speed, int count, Reach reach,
                               const DrawAt& draw) {
    std::vector<int> frames;
    for (int i = 0; i < count; ++i)
        frames.push_back(
            Add(name + "_" + std::to_string(i), reach, [&](Canvas& c) { draw(c, double(i) / count); }));
    return AddClip(name, speed, frames);
}

SheetClip& StageSheet::AddOnce(const std::string& name, float speed, int count, Reach reach,
                               const DrawAt& draw) {
    SheetClip& clip = AddLoop(name, speed, count, reach, [&](Canvas& c, double time) {
        // Stretches the loop's times so that the last frame reaches 1: four frames get 0, 1/3, 2/3
        // and 1 instead of 0 to 3/4. A single frame stays at 0, and max() keeps the divisor from
        // being zero.
        draw(c, time * count / std::max(1, count - 1));
    });
    clip.wrap = SheetClip::Wrap::Once;
    return clip;
}

// The reference points into clips_, so it holds only until the next clip is added.
SheetClip& StageSheet::AddClip(const std::string& name, float speed, const std::vector<int>& frames,
                               SheetClip::Wrap wrap) {
    SheetClip& clip = clips_.emplace_back(SheetClip{name, speed, wrap, 0, {}});
    for (int frame : frames) clip.steps.push_back({frame, {}, 0, 0});
    return clip;
}

void StageSheet::Write(const std::filesystem::path& file) {
    Sheet sheet = packer_.Pack(AtlasPacker::Format::Rgba);
    sheet.clips = clips_;
    WriteSheet(file, sheet);
}

Canvas LayerCanvas(double length, double parallax, int up, int down) {
    // A slower layer needs less width: 1000 units at parallax 0.5 give (3000 - 1280) * 0.5 + 1280
    // + 120 = 2260 pixels. At parallax 0 one view and its margins are enough.
    const int width = int((length * UNIT - VIEW_WIDTH) * parallax) + VIEW_WIDTH + 2 * MARGIN;
    return Canvas(width, up + down, MARGIN, up);
}
