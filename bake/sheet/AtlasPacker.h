// Collects drawn frames and packs them into the pages of a sheet.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "bake/draw/Canvas.h"
#include "engine/sprite/SheetFile.h"

class AtlasPacker {
public:
    // Takes the canvas's pixels, cut to what is painted; its origin becomes the frame's anchor.
    // Returns the frame's index in the sheet. Equal pictures are stored once.
    int Add(const std::string& name, const Canvas& canvas, std::vector<SheetBox> boxes = {});

    // In tiles, NAME/0, NAME/1..., that all have the canvas's origin as their anchor.
    void AddWide(const std::string& name, const Canvas& canvas);

    // Another frame with the picture of an earlier one.
    int AddSame(const std::string& name, int frame, std::vector<SheetBox> boxes = {});

    // The same frame drawn in the colours of another palette. Indexed sheets only. A share of the frames is
    // enough as long as every colour appears in it.
    void AddRecolored(const std::string& palette, int frame, const Canvas& canvas);

    enum class Format { Rgba, Indexed };
    // Fills the sheet's pages, frames and palettes; the caller adds clips.
    Sheet Pack(Format format);

private:
    struct Picture {
        int width, height;
        std::vector<uint32_t> pixels;  // premultiplied 0xAARRGGBB
        int page = 0, x = 0, y = 0;
    };
    struct Recolored {
        int frame;
        std::vector<uint32_t> pixels;
    };
    struct Cut {
        int left, top, width, height;
    };

    static Cut PaintedArea(const Canvas& canvas, int left, int right);
    int Add(const std::string& name, const Canvas& canvas, const Cut& shown, int around,
            std::vector<SheetBox> boxes);
    void Place();
    void PlaceOnNewPages(std::vector<size_t> batch);
    void WriteRgba(Sheet& sheet) const;
    void WriteIndexed(Sheet& sheet) const;

    std::vector<Picture> pictures_;
    std::vector<int> pictureOf_;  // by frame
    std::vector<Cut> cuts_;       // by frame
    std::vector<SheetFrame> frames_;
    std::multimap<uint64_t, int> byHash_;
    std::map<std::string, std::vector<Recolored>> recolored_;
    std::vector<std::pair<int, int>> pageSizes_;
};
