// Collects the pictures and clips of one sheet, each drawn on a canvas of its own.
#pragma once

#include <functional>
#include <string>

#include "bake/draw/AtlasPacker.h"

// Each drawing gets a fresh canvas, which goes to the packer under its name; the number that comes
// back is what a clip's steps refer to. Clips gather beside the packer until Write packs the
// pictures and puts both into one sheet, so everything has to be added before that.
class PictureShelf {
public:
    // The anchor lies at the given place of the canvas.
    int Add(const std::string& name, int width, int height, double anchorX, double anchorY,
            const std::function<void(Canvas&)>& draw, const std::vector<SheetBox>& boxes = {}) {
        Canvas canvas(width, height, anchorX, anchorY);
        draw(canvas);
        return packer_.Add(name, canvas, boxes);
    }
    // The halves are whole numbers: a width of 5 puts the anchor at 2.
    int AddCentred(const std::string& name, int width, int height, const std::function<void(Canvas&)>& draw) {
        return Add(name, width, height, width / 2, height / 2, draw);
    }
    void AddLoop(const std::string& name, float speed, int count, int width, int height,
                 const std::function<void(Canvas&, double turn)>& draw) {
        SheetClip clip{name, speed, SheetClip::Wrap::Loop, 0, {}};
        // The turn stops short of 1, which would repeat the first picture: four pictures get 0,
        // 0.25, 0.5 and 0.75.
        for (int i = 0; i < count; ++i)
            clip.steps.push_back({AddCentred(name + "_" + std::to_string(i), width, height,
                                             [&](Canvas& c) { draw(c, double(i) / count); }),
                                  {},
                                  0,
                                  0});
        clips_.push_back(clip);
    }
    // The reference holds only until the next clip is added, by AddClip or AddLoop, as the vector
    // may then move its contents.
    SheetClip& AddClip(const SheetClip& clip) { return clips_.emplace_back(clip); }
    void Write(const std::filesystem::path& file) {
        Sheet sheet = packer_.Pack(AtlasPacker::Format::Rgba);
        sheet.clips = clips_;
        WriteSheet(file, sheet);
    }

private:
    AtlasPacker packer_;
    std::vector<SheetClip> clips_;
};
