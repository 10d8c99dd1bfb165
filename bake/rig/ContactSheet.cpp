/*
 * Draws the clips of one fighter, or of a baked sheet, in rows on one PNG, with boxes and clip
 * names over them. DrawContactSheet turns either source into the same list of Strip, one per
 * wanted clip, whose drawings are closures that paint around an origin at the anchor. LayOut gives
 * the strips their places and has to run before the painting. The closures point into the
 * character or the sheet, so both must outlive the strips.
 */
#include "bake/rig/ContactSheet.h"

#include <algorithm>
#include <sstream>

#include "bake/draw/Canvas.h"
#include "bake/draw/Signs.h"
#include "bake/rig/Animation.h"
#include "bake/sheet/Measures.h"

namespace rig {

// In pixels of the finished picture. WIDTH also caps the columns of a strip, so a wider sheet puts
// more strips side by side and leaves each strip's shape alone.
static const double LABEL = 18, GAP = 14, WIDTH = 1560, TALLEST = 12000;

struct Shown {
    std::function<void(cairo_t*)> paint;
    std::vector<SheetBox> boxes;
    bool hasEvent;
};

struct Strip {
    std::string clip;
    std::vector<Shown> drawings;
    // Starts with some size, so that small drawings still get a cell, here 74 by 80 with GAP.
    Extent cell{-30, -60, 30, 6};
    double x = 0, y = 0;

    double CellWidth() const { return cell.Width() + GAP; }
    double CellHeight() const { return cell.Height() + GAP; }
    // At least 1, even for a cell wider than WIDTH, because Rows and the painting divide by it. A
    // 74 wide cell gives 1560 / 74 = 21 columns, and 30 drawings then take (30 + 20) / 21 = 2
    // rows.
    int Columns() const { return std::max(1, std::min(int(WIDTH / CellWidth()), int(drawings.size()))); }
    int Rows() const { return (int(drawings.size()) + Columns() - 1) / Columns(); }
};

static Color BoxColor(const std::string& name) {
    if (name == "C_BODY") return "#ffffff";
    if (name == "C_HIT" || name == "C_GRAB_HIT") return "#ff4a3c";
    if (name.starts_with("P_")) return "#5dff7a";
    return "#2fe0d0";
}

static void DrawBoxes(cairo_t* cairo, const std::vector<SheetBox>& boxes) {
    for (const SheetBox& b : boxes) {
        Color color = BoxColor(b.name);
        // Box centres count y upward and cairo counts it downward: a centre at y 10 is drawn at
        // -30.
        double x = b.x * 3, y = -b.y * 3, w = b.width * 3, h = b.height * 3;
        if (b.name.starts_with("P_"))
            Flat(cairo, Oval(x, y, 5), color, 2);
        else
            Strokes(cairo, {Box(x - w / 2, y - h / 2, w, h)}, {{b.name == "C_HIT" ? 3.0 : 1.5, color}});
    }
}

// An empty list yields no beginning at all and lets every clip through at the end. An empty piece
// before or between commas matches every clip too.
static bool Wanted(const std::string& clip, const std::string& list) {
    std::istringstream beginnings(list);
    for (std::string beginning; std::getline(beginnings, beginning, ',');)
        if (clip.starts_with(beginning)) return true;
    return list.empty();
}

// Short clips share a line. Returns the sheet's height.
static double LayOut(std::vector<Strip>& strips, double sheetWidth) {
    double x = 0, y = 0, height = 0;
    for (Strip& strip : strips) {
        double width = strip.Columns() * strip.CellWidth() + GAP;
        // Asking for x > 0 keeps a strip that is wider than the sheet from leaving an empty line
        // above it. Widths of 800, 700 and 200 on 1560 make two lines.
        if (x > 0 && x + width > sheetWidth) {
            x = 0;
            y += height;
            height = 0;
        }
        strip.x = x;
        strip.y = y;
        x += width;
        height = std::max(height, strip.Rows() * strip.CellHeight() + LABEL + GAP);
    }
    return y + height;
}

static std::vector<Strip> StripsOfFighter(const Character& character, const std::string& clips) {
    const Moves moves = LoadMoves(character);
    std::vector<Strip> strips;
    for (const Clip& clip : moves.clips) {
        if (!Wanted(clip.name, clips)) continue;
        Strip& strip = strips.emplace_back(Strip{clip.name, {}});
        for (const Drawing& drawing : Animate(character, moves, clip)) {
            const std::vector<Part> parts = drawing.Parts(character);
            for (const Part& part : parts) strip.cell.Add(ExtentOf(part.paths));
            strip.drawings.push_back({[parts](cairo_t* cairo) { DrawParts(cairo, parts); }, drawing.boxes,
                                      !drawing.event.empty()});
        }
    }
    return strips;
}

static void PaintFrame(cairo_t* cairo, const Sheet& sheet, const SheetFrame& frame) {
    const SheetPage& page = sheet.pages[size_t(frame.page)];
    // Indexed pages hold one byte per pixel, a place in the palette; the others hold four, red to
    // alpha.
    const Palette* palette = page.indexed ? &sheet.palettes.at("default") : nullptr;
    std::vector<uint32_t> pixels;
    for (int y = frame.y; y < frame.y + frame.height; ++y)
        for (int x = frame.x; x < frame.x + frame.width; ++x) {
            const size_t at = size_t(y * page.width + x);
            const uint8_t* rgba = palette ? (*palette)[page.pixels[at]].data() : &page.pixels[at * 4];
            pixels.push_back(uint32_t(rgba[3] << 24 | rgba[0] << 16 | rgba[1] << 8 | rgba[2]));
        }
    // Cairo paints straight from pixels without copying them, so the vector has to live until the
    // picture is painted and destroyed.
    cairo_surface_t* picture =
        cairo_image_surface_create_for_data(reinterpret_cast<uint8_t*>(pixels.data()), CAIRO_FORMAT_ARGB32,
                                            frame.width, frame.height, frame.width * 4);
    // A sheet baked at twice UNIT pixels per unit has fineness 2, and a frame 100 pixels wide
    // covers 50 here. The offset, in the frame's own pixels, puts the anchor at the origin.
    const double fineness = sheet.pixelsPerUnit / UNIT;
    cairo_surface_set_device_scale(picture, fineness, fineness);
    cairo_surface_set_device_offset(picture, frame.anchorX, frame.anchorY);
    Saved saved(cairo);
    cairo_set_source_surface(cairo, picture, 0, 0);
    cairo_paint(cairo);
    cairo_surface_destroy(picture);
}

// At half their size, and a picture that is held only once: bosses are large.
static std::vector<Strip> StripsOfSheet(const Sheet& sheet, const std::string& clips) {
    const float SCALE = 0.5f, pixel = SCALE * float(UNIT) / sheet.pixelsPerUnit;
    std::vector<Strip> strips;
    for (const SheetClip& clip : sheet.clips) {
        if (!Wanted(clip.name, clips)) continue;
        Strip& strip = strips.emplace_back(Strip{clip.name, {}});
        // Page -1 matches no frame, so a clip's first step is shown. A later step that repeats the
        // last picture is left out unless it has an event, which needs its star.
        std::tuple<int, int, int, size_t> last{-1, 0, 0, 0};
        for (const SheetClip::Step& step : clip.steps) {
            const SheetFrame& frame = sheet.frames[size_t(step.frame)];
            const std::tuple picture{frame.page, frame.x, frame.y, frame.boxes.size()};
            if (picture == last && step.event.empty()) continue;
            last = picture;
            strip.cell.Add({-frame.anchorX * pixel, -frame.anchorY * pixel,
                            (frame.width - frame.anchorX) * pixel, (frame.height - frame.anchorY) * pixel});
            std::vector<SheetBox> boxes = frame.boxes;
            // DrawBoxes runs outside the closure's cairo_scale, so the boxes are halved here.
            for (SheetBox& b : boxes)
                b = {b.name, b.x * SCALE, b.y * SCALE, b.width * SCALE, b.height * SCALE};
            auto paint = [&sheet, &frame, SCALE](cairo_t* cairo) {
                Saved saved(cairo);
                cairo_scale(cairo, SCALE, SCALE);
                PaintFrame(cairo, sheet, frame);
            };
            strip.drawings.push_back({paint, boxes, !step.event.empty()});
        }
    }
    return strips;
}

void DrawContactSheet(const std::string& name, const std::string& clips, const std::filesystem::path& png) {
    const std::filesystem::path file = CastFile(name);
    const bool isFighter = std::filesystem::exists(file);
    const Character character = isFighter ? LoadCharacter(file) : Character{};
    const Sheet sheet = isFighter ? Sheet{} : ReadSheet("build/content/sprites/" + name + ".sheet");
    std::vector<Strip> strips = isFighter ? StripsOfFighter(character, clips) : StripsOfSheet(sheet, clips);
    if (strips.empty()) throw std::runtime_error(name + " has no clip that begins with \"" + clips + "\"");

    // LayOut sets all places anew each time, so its last call, with the width found here, leaves
    // them as they are painted.
    double width = WIDTH;
    while (LayOut(strips, width) > TALLEST) width += WIDTH;
    Canvas canvas(int(width), int(LayOut(strips, width)));
    SetColor(canvas, "#57507f");
    cairo_paint(canvas);
    for (const Strip& strip : strips) {
        Strokes(canvas, SignLetters().Write(strip.clip, strip.x + 8, strip.y + LABEL, {14, 2.4}),
                {{6, INK}, {2.4, "#ffffff"}});
        for (size_t i = 0; i < strip.drawings.size(); ++i) {
            Saved saved(canvas);
            int column = int(i) % strip.Columns(), row = int(i) / strip.Columns();
            cairo_translate(canvas, strip.x + GAP - strip.cell.left + column * strip.CellWidth(),
                            strip.y + LABEL + GAP - strip.cell.top + row * strip.CellHeight());
            // A floor from anchor height down, at least 6 thick. It is a GAP wider than the cell,
            // so that the floors of neighbours join.
            Flat(canvas, Box(strip.cell.left, 0, strip.CellWidth(), std::max(6.0, strip.cell.bottom)),
                 "#4a4370");
            strip.drawings[i].paint(canvas);
            DrawBoxes(canvas, strip.drawings[i].boxes);
            if (strip.drawings[i].hasEvent) Flat(canvas, Star(0, strip.cell.top + 4, 7, 5), "#ffd23e", 2);
        }
    }
    canvas.WritePng(png);
}

}  // namespace rig
