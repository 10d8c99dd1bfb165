// Collects the pictures and clips of one sheet. A picture's anchor is the origin of its canvas.
#pragma once

#include <deque>
#include <filesystem>
#include <functional>

#include "bake/sheet/AtlasPacker.h"
#include "bake/sheet/Measures.h"

class PictureSheet {
public:
    using Draw = std::function<void(Canvas&)>;
    using DrawAt = std::function<void(Canvas&, double time)>;  // from 0 to 1
    using Boxes = std::vector<SheetBox>;
    using Format = AtlasPacker::Format;

    // So far a drawing reaches from its anchor. One figure stands for all sides, two for a centred drawing.
    struct Reach {
        int side, up = side, down = up;
    };

    // Each returns the number of its frame.
    int Add(const std::string& name, const Canvas& picture, const Boxes& boxes = {});
    int Add(const std::string& name, Reach reach, const Draw& draw, const Boxes& boxes = {});
    int AddCentred(const std::string& name, int width, int height, const Draw& draw);
    int AddAt(const std::string& name, int width, int height, double anchorX, double anchorY,
              const Draw& draw, const Boxes& boxes = {});
    // The whole view, drawn from its upper left corner and anchored in its middle.
    int AddView(const std::string& name, const Draw& draw);
    int AddSame(const std::string& name, int frame, const Boxes& boxes = {});

    // A picture wider than 1360 pixels fits on no page; it is cut into tiles. The layout names it as one
    // piece.
    void AddWide(const std::string& name, const Canvas& picture);
    void AddRecolored(const std::string& palette, int frame, const Canvas& picture);

    // Frames NAME_0, NAME_1... and the clip NAME of them. A loop's last frame stops short of time 1.
    SheetClip& AddLoop(const std::string& name, float speed, int count, Reach reach, const DrawAt& draw,
                       const Boxes& boxes = {});
    SheetClip& AddOnce(const std::string& name, float speed, int count, Reach reach, const DrawAt& draw,
                       const Boxes& boxes = {});
    SheetClip& AddClip(const std::string& name, float speed, const std::vector<int>& frames,
                       SheetClip::Wrap wrap = SheetClip::Wrap::Loop);
    SheetClip& AddClip(SheetClip clip);
    SheetClip& Clip(const std::string& name);

    Sheet Pack(Format format = Format::Rgba);
    void Write(const std::filesystem::path& file, Format format = Format::Rgba);

private:
    std::vector<int> AddFrames(const std::string& name, int count, int framesToTheEnd, Reach reach,
                               const DrawAt& draw, const Boxes& boxes);

    AtlasPacker packer_;
    std::deque<SheetClip> clips_;  // those that were handed out stay in their place
};
