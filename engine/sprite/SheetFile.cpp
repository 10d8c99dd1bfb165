#include "engine/sprite/SheetFile.h"

#include <fcntl.h>
#include <lz4.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstring>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

using Json = nlohmann::json;

// The short arrays below keep thousands of frames small and quick to read.
static void to_json(Json& json, const SheetBox& b) { json = {b.name, b.x, b.y, b.width, b.height, b.angle}; }
static void from_json(const Json& json, SheetBox& b) {
    b = {json.at(0).get<std::string>(), json.at(1), json.at(2), json.at(3), json.at(4), json.at(5)};
}
static void to_json(Json& json, const SheetFrame& f) {
    json = {f.name, f.page, f.x, f.y, f.width, f.height, f.anchorX, f.anchorY, f.boxes, f.opaque};
}
static void from_json(const Json& json, SheetFrame& f) {
    f = {json.at(0).get<std::string>(),
         json.at(1),
         json.at(2),
         json.at(3),
         json.at(4),
         json.at(5),
         json.at(6),
         json.at(7),
         json.at(8).get<std::vector<SheetBox>>(),
         json.at(9)};
}
static void to_json(Json& json, const SheetClip::Step& s) {
    json = {s.frame, s.event, s.eventInt, s.eventFloat};
}
static void from_json(const Json& json, SheetClip::Step& s) {
    s = {json.at(0), json.at(1).get<std::string>(), json.at(2), json.at(3)};
}
static void to_json(Json& json, const SheetClip& c) {
    json = {c.name, c.framesPerSecond, int(c.wrap), c.loopStart, c.steps};
}
static void from_json(const Json& json, SheetClip& c) {
    c = {json.at(0).get<std::string>(), json.at(1), SheetClip::Wrap(json.at(2).get<int>()), json.at(3),
         json.at(4).get<std::vector<SheetClip::Step>>()};
}

static const char MAGIC[8] = {'S', 'H', 'E', 'E', 'T', '0', '0', '2'};

static bool IsOpaque(const SheetFrame& frame, const SheetPage& page) {
    if (page.indexed) return false;
    for (int y = frame.y; y < frame.y + frame.height; ++y)
        for (int x = frame.x; x < frame.x + frame.width; ++x)
            if (page.pixels[size_t((y * page.width + x) * 4 + 3)] != 255) return false;
    return true;
}

void WriteSheet(const std::filesystem::path& file, const Sheet& sheet) {
    std::vector<SheetFrame> frames = sheet.frames;
    for (SheetFrame& frame : frames) frame.opaque = IsOpaque(frame, sheet.pages[size_t(frame.page)]);
    Json pages = Json::array();
    std::string packed;
    for (const SheetPage& page : sheet.pages) {
        std::string bytes(size_t(LZ4_compressBound(int(page.pixels.size()))), 0);
        int size = LZ4_compress_default(reinterpret_cast<const char*>(page.pixels.data()), bytes.data(),
                                        int(page.pixels.size()), int(bytes.size()));
        pages.push_back({page.width, page.height, page.indexed, size});
        packed.append(bytes, 0, size_t(size));
    }
    std::string text;
    Json::to_cbor({{"pixelsPerUnit", sheet.pixelsPerUnit},
                   {"pages", pages},
                   {"palettes", sheet.palettes},
                   {"frames", frames},
                   {"clips", sheet.clips},
                   {"advances", sheet.advances},
                   {"lineHeight", sheet.lineHeight}},
                  text);
    uint32_t length = uint32_t(text.size());
    std::ofstream out(file, std::ios::binary);
    out.write(MAGIC, sizeof MAGIC).write(reinterpret_cast<const char*>(&length), sizeof length);
    out << text << packed;
    if (!out.flush()) throw std::runtime_error(file.string() + ": can't be written");
}

// The file as if it were read, though only what is used of it takes memory. The baker never writes into a
// file that is there, but puts a new one in its place.
static std::shared_ptr<const void> Map(const std::filesystem::path& file, size_t size) {
    const int handle = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
    void* start = handle < 0 ? MAP_FAILED : ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, handle, 0);
    if (handle >= 0) ::close(handle);
    if (start == MAP_FAILED) throw std::runtime_error("can't be read");
    ::madvise(start, size, MADV_WILLNEED);
    return {start, [size](void* mapped) { ::munmap(mapped, size); }};
}

Sheet ReadPackedSheet(const std::filesystem::path& file) try {
    Sheet sheet;
    const size_t whole = std::filesystem::file_size(file);
    sheet.file = Map(file, whole);
    const std::string_view bytes(static_cast<const char*>(sheet.file.get()), whole);

    uint32_t length = 0;
    size_t start = sizeof MAGIC + sizeof length;
    if (bytes.size() < start || std::memcmp(bytes.data(), MAGIC, sizeof MAGIC) != 0)
        throw std::runtime_error("is no sprite sheet");
    std::memcpy(&length, bytes.data() + sizeof MAGIC, sizeof length);
    if (length > bytes.size() - start) throw std::runtime_error("is cut off");

    const Json json = Json::from_cbor(bytes.substr(start, length));
    sheet.pixelsPerUnit = json.at("pixelsPerUnit");
    sheet.palettes = json.at("palettes").get<std::map<std::string, Palette>>();
    sheet.frames = json.at("frames").get<std::vector<SheetFrame>>();
    sheet.clips = json.at("clips").get<std::vector<SheetClip>>();
    sheet.advances = json.at("advances").get<std::map<std::string, float>>();
    sheet.lineHeight = json.at("lineHeight");

    size_t at = start + length;
    for (const Json& entry : json.at("pages")) {
        SheetPage page{entry.at(0), entry.at(1), entry.at(2), {}};
        int size = entry.at(3);
        if (page.width < 1 || page.height < 1 || page.width > 8192 || page.height > 8192)
            throw std::runtime_error("has a page of impossible size");
        if (size < 0 || size_t(size) > bytes.size() - at) throw std::runtime_error("has a damaged page");
        page.packed = bytes.substr(at, size_t(size));
        at += size_t(size);
        sheet.pages.push_back(std::move(page));
    }
    for (const SheetFrame& frame : sheet.frames)
        if (frame.page < 0 || size_t(frame.page) >= sheet.pages.size())
            throw std::runtime_error("has a frame without a page");
    for (const SheetClip& clip : sheet.clips)
        for (const SheetClip::Step& step : clip.steps)
            if (step.frame < 0 || size_t(step.frame) >= sheet.frames.size())
                throw std::runtime_error("has a clip with a frame that doesn't exist: " + clip.name);
    return sheet;
} catch (const std::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
}

void Unpack(const SheetPage& page, std::vector<uint8_t>& pixels) {
    if (page.packed.empty()) {
        pixels = page.pixels;
        return;
    }
    pixels.resize(size_t(page.width) * size_t(page.height) * (page.indexed ? 1 : 4));
    const int size = LZ4_decompress_safe(page.packed.data(), reinterpret_cast<char*>(pixels.data()),
                                         int(page.packed.size()), int(pixels.size()));
    if (size != int(pixels.size())) pixels.clear();
}

Sheet ReadSheet(const std::filesystem::path& file) {
    Sheet sheet = ReadPackedSheet(file);
    for (SheetPage& page : sheet.pages) {
        Unpack(page, page.pixels);
        page.packed = {};
        if (page.pixels.empty()) throw std::runtime_error(file.string() + ": has a damaged page");
    }
    sheet.file.reset();
    return sheet;
}
