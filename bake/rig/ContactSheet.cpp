#include "bake/rig/ContactSheet.h"

#include <algorithm>

#include "bake/draw/Canvas.h"
#include "bake/draw/Letters.h"
#include "bake/rig/Animation.h"

namespace rig {

static const double LABEL = 18, GAP = 14;

struct Row {
    const Clip* clip;
    std::vector<std::vector<Part>> pictures;
    std::vector<Drawing> drawings;
    Extent cell;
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

void DrawContactSheet(const std::string& name, const std::string& clips, const std::filesystem::path& png) {
    Character character = LoadCharacter("content/characters/" + name + ".json");
    Moves moves = LoadMoves("content/poses", character);
    std::vector<Row> rows;
    double width = 0, height = 0;
    for (const Clip& clip : moves.clips) {
        if (clip.name.find(clips) == std::string::npos) continue;
        Row row{&clip, {}, Animate(character, moves, clip), {-30, -60, 30, 6}};
        for (const Drawing& drawing : row.drawings) {
            row.pictures.push_back(drawing.Parts(character));
            for (const Part& part : row.pictures.back()) row.cell.Add(ExtentOf(part.paths));
        }
        width = std::max(width, (row.cell.Width() + GAP) * double(row.drawings.size()) + GAP);
        height += row.cell.Height() + LABEL + 2 * GAP;
        rows.push_back(std::move(row));
    }
    if (rows.empty()) throw std::runtime_error(name + " has no clip named like \"" + clips + "\"");

    double scale = std::min(1.0, 30000 / std::max(width, height));
    Canvas canvas(int(width * scale), int(height * scale));
    cairo_scale(canvas, scale, scale);
    SetColor(canvas, "#57507f");
    cairo_paint(canvas);
    double y = 0;
    for (const Row& row : rows) {
        Write(canvas, Upper(row.clip->name), 8, y + 8, LABEL - 5, "#ffffff");
        y += LABEL + GAP - row.cell.top;
        Flat(canvas, Box(0, y, width, row.cell.bottom), "#4a4370");
        double x = GAP - row.cell.left;
        for (size_t i = 0; i < row.drawings.size(); ++i) {
            Saved saved(canvas);
            cairo_translate(canvas, x, y);
            DrawParts(canvas, row.pictures[i]);
            DrawBoxes(canvas, row.drawings[i].boxes);
            if (!row.drawings[i].event.empty()) Flat(canvas, Star(0, row.cell.top + 4, 7, 5), "#ffd23e", 2);
            x += row.cell.Width() + GAP;
        }
        y += row.cell.bottom + GAP;
    }
    canvas.WritePng(png);
}

}  // namespace rig
