// Collects the items. Each is drawn on as much canvas as it needs, and its box is what it covers.
#pragma once

#include "bake/draw/Paint.h"
#include "bake/sheet/PictureSheet.h"

using Parts = std::vector<Part>;

class ItemSheet : public PictureSheet {
public:
    int AddItem(const std::string& name, const Parts& parts, const std::string& box, const Draw& above = {});
    int AddDrawing(const std::string& name, const Extent& reach, const Draw& draw, const Boxes& boxes = {});
    // It lies on the ground; now and then a glint runs over it.
    void AddLying(const std::string& name, const Parts& parts);
};

Part Round(const std::vector<Path>& paths, const Color& color, double depth = 1,
           std::vector<Detail> details = {});
Parts Moved(Parts parts, double x, double y);
