/*
 * Turns lists of painted parts into pictures whose canvas is cut to fit them. AddItem measures the
 * parts and passes their extent to AddDrawing, which works out the canvas and its origin. AddLying
 * builds on AddItem to make a resting clip with a passing glint.
 */
#include "bake/items/ItemSheet.h"

#include <cmath>

int ItemSheet::AddItem(const std::string& name, const Parts& parts, const std::string& box,
                       const Draw& above) {
    const Extent reach = ExtentOfAll(parts);
    const auto draw = [&](Canvas& c) {
        DrawParts(c, parts);
        if (above) above(c);
    };
    return AddDrawing(name, reach, draw, {BoxOf(box, reach)});
}

int ItemSheet::AddDrawing(const std::string& name, const Extent& reach, const Draw& draw,
                          const Boxes& boxes) {
    // An extent from -20 to 30 across and -50 to 0 down gives a canvas of 82 by 82 with its origin
    // at 36, 66.
    const int room = 16;
    return AddAt(name, int(reach.Width()) + 2 * room, int(reach.Height()) + 2 * room,
                 std::round(room - reach.left), std::round(room - reach.top), draw, boxes);
}

void ItemSheet::AddLying(const std::string& name, const Parts& parts) {
    const Extent reach = ExtentOfAll(parts);
    // AddItem runs once here; its one picture fills 20 steps, and four glint pictures bring the
    // clip to 24.
    std::vector<int> steps(20, AddItem(name, parts, "C_BODY"));
    for (int i = 0; i < 4; ++i) {
        double size = std::array{6.0, 12.0, 15.0, 8.0}[size_t(i)];
        steps.push_back(AddItem(name + "_glint_" + std::to_string(i), parts, "C_BODY", [&](cairo_t* c) {
            double x = reach.left + reach.Width() * (0.3 + i * 0.08), y = reach.top + reach.Height() * 0.28;
            Glow(c, x, y, size * 1.3, size * 1.3, CREAM.Alpha(0.6));
            Flat(c, Star(x, y, size, 4, i * 0.2, 0.2), "#ffffff");
        }));
    }
    AddClip(name + "_floor", 12, steps);
}

Part Round(const std::vector<Path>& paths, const Color& color, double depth, std::vector<Detail> details) {
    return {.paths = paths, .color = color, .details = std::move(details), .depth = depth};
}

Parts Moved(Parts parts, double x, double y) {
    // Details have paths of their own, so they have to move along with their part.
    for (Part& part : parts) {
        for (Path& path : part.paths) path = Moved(path, x, y);
        for (Detail& detail : part.details) detail.path = Moved(detail.path, x, y);
    }
    return parts;
}
