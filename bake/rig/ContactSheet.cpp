#include "bake/rig/ContactSheet.h"

#include <algorithm>
#include <sstream>

#include "bake/draw/Canvas.h"
#include "bake/draw/Letters.h"
#include "bake/rig/Animation.h"

namespace rig {

static const double LABEL = 18, GAP = 14, WIDTH = 1560, TALLEST = 12000;

struct Strip {
    const Clip* clip;
    std::vector<std::vector<Part>> pictures;
    std::vector<Drawing> drawings;
    Extent cell;
    double x = 0, y = 0;

    double CellWidth() const { return cell.Width() + GAP; }
    double CellHeight() const { return cell.Height() + GAP; }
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
        double x = b.x * 3, y = -b.y * 3, w = b.width * 3, h = b.height * 3;
        if (b.name.starts_with("P_"))
            Flat(cairo, Oval(x, y, 5), color, 2);
        else
            Strokes(cairo, {Box(x - w / 2, y - h / 2, w, h)}, {{b.name == "C_HIT" ? 3.0 : 1.5, color}});
    }
}

static std::string Upper(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::toupper(c); });
    return text;
}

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

void DrawContactSheet(const std::string& name, const std::string& clips, const std::filesystem::path& png) {
    Character character = LoadCharacter("content/characters/" + name + ".json");
    Moves moves = LoadMoves("content/poses", character);
    std::vector<Strip> strips;
    for (const Clip& clip : moves.clips) {
        if (!Wanted(clip.name, clips)) continue;
        Strip strip{&clip, {}, Animate(character, moves, clip), {-30, -60, 30, 6}};
        for (const Drawing& drawing : strip.drawings) {
            strip.pictures.push_back(drawing.Parts(character));
            for (const Part& part : strip.pictures.back()) strip.cell.Add(ExtentOf(part.paths));
        }
        strips.push_back(std::move(strip));
    }
    if (strips.empty()) throw std::runtime_error(name + " has no clip that begins with \"" + clips + "\"");

    double width = WIDTH;
    while (LayOut(strips, width) > TALLEST) width += WIDTH;
    Canvas canvas(int(width), int(LayOut(strips, width)));
    SetColor(canvas, "#57507f");
    cairo_paint(canvas);
    for (const Strip& strip : strips) {
        Write(canvas, Upper(strip.clip->name), strip.x + 8, strip.y + 8, LABEL - 5, "#ffffff");
        for (size_t i = 0; i < strip.drawings.size(); ++i) {
            Saved saved(canvas);
            int column = int(i) % strip.Columns(), row = int(i) / strip.Columns();
            cairo_translate(canvas, strip.x + GAP - strip.cell.left + column * strip.CellWidth(),
                            strip.y + LABEL + GAP - strip.cell.top + row * strip.CellHeight());
            Flat(canvas, Box(strip.cell.left, 0, strip.CellWidth(), std::max(6.0, strip.cell.bottom)),
                 "#4a4370");
            DrawParts(canvas, strip.pictures[i]);
            DrawBoxes(canvas, strip.drawings[i].boxes);
            if (!strip.drawings[i].event.empty())
                Flat(canvas, Star(0, strip.cell.top + 4, 7, 5), "#ffd23e", 2);
        }
    }
    canvas.WritePng(png);
}

}  // namespace rig
