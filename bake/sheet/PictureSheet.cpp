/*
 * Gathers drawn frames and the clips that play them, and joins both into one sheet. Drawings given
 * as functions are painted on a fresh canvas, then go to packer_ like finished pictures. The frame
 * numbers it hands back are what clips refer to, so frames come first. Clips wait in clips_ until
 * Pack.
 */
#include "bake/sheet/PictureSheet.h"

#include <algorithm>
#include <stdexcept>

int PictureSheet::Add(const std::string& name, const Canvas& picture, const Boxes& boxes) {
    return packer_.Add(name, picture, boxes);
}

// A reach of side 40, up 60 and down 10 makes a canvas of 80 by 70 pixels with its anchor at 40,
// 60.
int PictureSheet::Add(const std::string& name, Reach reach, const Draw& draw, const Boxes& boxes) {
    return AddAt(name, reach.side * 2, reach.up + reach.down, reach.side, reach.up, draw, boxes);
}

int PictureSheet::AddCentred(const std::string& name, int width, int height, const Draw& draw) {
    return AddAt(name, width, height, width / 2, height / 2, draw);
}

int PictureSheet::AddAt(const std::string& name, int width, int height, double anchorX, double anchorY,
                        const Draw& draw, const Boxes& boxes) {
    Canvas canvas(width, height, anchorX, anchorY);
    draw(canvas);
    return Add(name, canvas, boxes);
}

int PictureSheet::AddView(const std::string& name, const Draw& draw) {
    return AddCentred(name, VIEW_WIDTH, VIEW_HEIGHT, [&](Canvas& c) {
        // Undoes the centring for the drawing alone: its 0, 0 lands in the upper left corner, 640
        // pixels left of the anchor and 360 above it.
        cairo_translate(c, -VIEW_WIDTH / 2, -VIEW_HEIGHT / 2);
        draw(c);
    });
}

int PictureSheet::AddSame(const std::string& name, int frame, const Boxes& boxes) {
    return packer_.AddSame(name, frame, boxes);
}

void PictureSheet::AddWide(const std::string& name, const Canvas& picture) { packer_.AddWide(name, picture); }

void PictureSheet::AddRecolored(const std::string& palette, int frame, const Canvas& picture) {
    packer_.AddRecolored(palette, frame, picture);
}

std::vector<int> PictureSheet::AddFrames(const std::string& name, int count, int framesToTheEnd, Reach reach,
                                         const DrawAt& draw, const Boxes& boxes) {
    std::vector<int> frames;
    for (int i = 0; i < count; ++i) {
        // With a count of 4, AddLoop divides by 4 and gets the times 0, 0.25, 0.5 and 0.75;
        // AddOnce divides by 3 and reaches 1.
        const auto drawNow = [&](Canvas& c) { draw(c, double(i) / framesToTheEnd); };
        frames.push_back(Add(name + "_" + std::to_string(i), reach, drawNow, boxes));
    }
    return frames;
}

SheetClip& PictureSheet::AddLoop(const std::string& name, float speed, int count, Reach reach,
                                 const DrawAt& draw, const Boxes& boxes) {
    return AddClip(name, speed, AddFrames(name, count, count, reach, draw, boxes));
}

SheetClip& PictureSheet::AddOnce(const std::string& name, float speed, int count, Reach reach,
                                 const DrawAt& draw, const Boxes& boxes) {
    // The lower limit of 1 is for a single frame, which is drawn at time 0 instead of 0 / 0.
    return AddClip(name, speed, AddFrames(name, count, std::max(1, count - 1), reach, draw, boxes),
                   SheetClip::Wrap::Once);
}

SheetClip& PictureSheet::AddClip(const std::string& name, float speed, const std::vector<int>& frames,
                                 SheetClip::Wrap wrap) {
    SheetClip& clip = AddClip({name, speed, wrap, 0, {}});
    for (int frame : frames) clip.steps.push_back({frame, {}, 0, 0});
    return clip;
}

SheetClip& PictureSheet::AddClip(SheetClip clip) { return clips_.emplace_back(std::move(clip)); }

SheetClip& PictureSheet::Clip(const std::string& name) {
    // Takes the earliest clip if several share the name.
    const auto found = std::ranges::find(clips_, name, &SheetClip::name);
    if (found == clips_.end()) throw std::runtime_error("there is no clip \"" + name + "\"");
    return *found;
}

Sheet PictureSheet::Pack(Format format) {
    Sheet sheet = packer_.Pack(format);
    // These are copies: a later change through a reference from AddClip or Clip shows up only in
    // the next Pack.
    sheet.clips = {clips_.begin(), clips_.end()};
    return sheet;
}

void PictureSheet::Write(const std::filesystem::path& file, Format format) { WriteSheet(file, Pack(format)); }
