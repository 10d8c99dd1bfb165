#include "bake/stages/power_plant/PowerPlant.h"

#include "bake/stages/kit/Floor.h"
#include "bake/stages/kit/Layer.h"
#include "bake/stages/kit/Light.h"
#include "bake/stages/power_plant/Steel.h"

namespace power_plant {

static void AddStorey(PictureSheet& sheet, const std::string& name, double width,
                      const std::vector<void (*)(cairo_t*)>& places,
                      void (*paintFloors)(Canvas&, const Canvas&)) {
    Canvas walls = LayerCanvas(width / UNIT, 1, int(-CEILING));
    for (const auto paint : places) paint(walls);
    Canvas floors = LayerCanvas(width / UNIT, 1, 0, int(FLOOR_DEPTH) + 30);
    paintFloors(floors, walls);
    sheet.AddWide(name + "_ground", floors);

    // Darker under the bars, and pale where fighters stand before it.
    Haze(walls, Box(-MARGIN, CEILING, walls.Width(), -CEILING),
         {DEEP.Alpha(0.7), DEEP.Alpha(0.16), PALE.Alpha(0.08), PALE.Alpha(0.16)});
    Flat(walls, Box(-MARGIN, -2, walls.Width(), 2), INK);
    sheet.AddWide(name, walls);
}

void AddStage(PictureSheet& sheet) {
    AddDistance(sheet);
    AddStorey(sheet, "halls", LIFT, {PaintTurbineHall, PaintEntrance, PaintSwitchRoom}, PaintLowerFloors);
    AddStorey(sheet, "upstairs", END, {PaintUpstairs}, PaintUpperFloors);
    AddHandrail(sheet);
    AddMachinery(sheet);
    AddHazards(sheet);
    AddNichePanes(sheet);
}

}  // namespace power_plant
