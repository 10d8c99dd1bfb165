// The third stage: a funfair without visitors, all red, gold and bulbs, from its gate to the end of its pier.
#include "bake/stages/tiger_fair/TigerFair.h"
#include "bake/stages/kit/Layer.h"

namespace tiger_fair {

static void AddGrounds(PictureSheet& sheet) {
    const int HEIGHT = 440;
    Canvas c = LayerCanvas(GROUNDS_LENGTH, 1, HEIGHT, 4);
    Dice dice(3);
    DrawEntrance(c, dice);
    DrawMidway(c, dice);
    DrawRides(c, dice);
    AddGround(sheet, c);
    Haze(c, Box(-MARGIN, -HEIGHT, c.Width(), HEIGHT + 4),
         {PLUM.Alpha(0.15), PLUM.Alpha(0.08), PLUM.Alpha(0.42)});
    sheet.AddWide("grounds", c);
}

void AddStage(PictureSheet& sheet) {
    AddBackdrop(sheet);
    AddFireworks(sheet);
    AddGrounds(sheet);
    AddBooth(sheet);
    AddGames(sheet);
    AddRides(sheet);
    AddBigTop(sheet);
    AddPier(sheet);
    AddProps(sheet);
}

}  // namespace tiger_fair
