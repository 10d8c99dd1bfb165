// A sprite sheet as it lies on disk: atlas pages, frames with their boxes, clips, palettes.
// The baker writes it, the game reads it.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A named box of a frame: what can be hit, what hits, or (without size) a point.
// In world units from the frame's anchor, x ahead of the figure, y up; x and y are the centre.
struct SheetBox {
    std::string name;
    float x = 0, y = 0, width = 0, height = 0;
    float angle = 0;  // degrees, counter-clockwise
};

struct SheetFrame {
    std::string name;
    int page = 0;
    int x = 0, y = 0, width = 0, height = 0;  // on the page, in pixels
    float anchorX = 0, anchorY = 0;           // pixels from the upper left corner to the anchor, y down
    std::vector<SheetBox> boxes;
    bool opaque = false;  // found out when the sheet is written; such a frame is drawn faster
};

struct SheetClip {
    // LoopSection repeats from loopStart on. The random ones begin at any step; the last two stay where they
    // begin.
    enum class Wrap { Loop, Once, LoopSection, PingPong, RandomLoop, RandomFrame, Single };
    struct Step {
        int frame = 0;      // index into the sheet's frames
        std::string event;  // commands for the game, separated by "||"; empty for none
        int eventInt = 0;
        float eventFloat = 0;
    };
    std::string name;
    float framesPerSecond = 12;
    Wrap wrap = Wrap::Loop;
    int loopStart = 0;
    std::vector<Step> steps;
};

using Palette = std::array<std::array<uint8_t, 4>, 256>;  // premultiplied RGBA

struct SheetPage {
    int width = 0, height = 0;
    bool indexed = false;          // one byte a pixel, looked up in a palette; else premultiplied RGBA
    std::vector<uint8_t> pixels;   // rows from top to bottom
    std::string_view packed = {};  // in their place, where they lie in the file
};

struct Sheet {
    std::shared_ptr<const void> file;  // while its pages are packed
    float pixelsPerUnit = 3;
    std::vector<SheetPage> pages;
    std::map<std::string, Palette> palettes;  // "default" for an indexed sheet, and its other colours
    std::vector<SheetFrame> frames;
    std::vector<SheetClip> clips;
    // These two count 3 pixels to a unit, however fine the sheet is. For lettering: how far the pen moves
    // after a frame, by frame name (the letter in UTF-8). For fighters: how far they get in a second of a
    // walk or run whose feet don't slide, by clip name.
    std::map<std::string, float> advances;
    float lineHeight = 0;
};

// All throw std::runtime_error with the file's name when it can't be read or written.
Sheet ReadSheet(const std::filesystem::path& file);
Sheet ReadPackedSheet(const std::filesystem::path& file);  // its pages stay on the disk
void WriteSheet(const std::filesystem::path& file, const Sheet& sheet);

void Unpack(const SheetPage& page, std::vector<uint8_t>& pixels);  // nothing when it is damaged
