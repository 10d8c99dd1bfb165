#include "bake/stages/Preview.h"

#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

#include "bake/draw/Canvas.h"
#include "engine/sprite/SheetFile.h"

using Json = nlohmann::json;

static const int WIDTH = 1280, HEIGHT = 720;

static const SheetFrame& Shown(const Sheet& sheet, const Json& item) {
    if (item.contains("clip"))
        for (const SheetClip& clip : sheet.clips)
            if (clip.name == item["clip"]) return sheet.frames[size_t(clip.steps[0].frame)];
    if (item.contains("frame"))
        for (const SheetFrame& frame : sheet.frames)
            if (frame.name == item["frame"]) return frame;
    throw std::runtime_error(item.dump() + ": the sheet has no such frame or clip");
}

static void Blend(std::vector<uint8_t>& screen, const SheetPage& page, const SheetFrame& frame, int left,
                  int top) {
    for (int y = std::max(0, -top); y < frame.height && top + y < HEIGHT; ++y)
        for (int x = std::max(0, -left); x < frame.width && left + x < WIDTH; ++x) {
            const uint8_t* from =
                &page.pixels[(size_t(frame.y + y) * size_t(page.width) + size_t(frame.x + x)) * 4];
            uint8_t* to = &screen[(size_t(top + y) * WIDTH + size_t(left + x)) * 4];
            for (int k = 0; k < 3; ++k)
                to[2 - k] = uint8_t(std::min(255, from[k] + to[2 - k] * (255 - from[3]) / 255));
        }
}

void PreviewScene(const std::string& name, const std::filesystem::path& picture, double x) {
    Sheet sheet = ReadSheet("build/content/scenery/" + name + ".sheet");
    Json layout = Json::parse(std::ifstream("content/scenery/" + name + ".json")).at("layout");
    std::vector<uint8_t> screen(size_t(WIDTH) * HEIGHT * 4);
    for (const char* layer : {"sky", "far", "near", "fronts", "ground", "props", "foreground"})
        for (const Json& item : layout) {
            if (item.at("layer") != layer) continue;
            const SheetFrame& frame = Shown(sheet, item);
            double left =
                (item.at("x").get<double>() - x * item.at("parallax").get<double>()) * sheet.pixelsPerUnit;
            double foot = HEIGHT - item.at("y").get<double>() * sheet.pixelsPerUnit;
            Blend(screen, sheet.pages[size_t(frame.page)], frame, int(std::round(left - frame.anchorX)),
                  int(std::round(foot - frame.anchorY)));
        }
    Canvas canvas(WIDTH, HEIGHT);
    cairo_surface_t* surface =
        cairo_image_surface_create_for_data(screen.data(), CAIRO_FORMAT_RGB24, WIDTH, HEIGHT, WIDTH * 4);
    cairo_set_source_surface(canvas, surface, 0, 0);
    cairo_paint(canvas);
    cairo_surface_destroy(surface);
    canvas.WritePng(picture);
}
