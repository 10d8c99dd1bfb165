// The third stage: a funfair without visitors, all red, gold and bulbs, from its gate to the end of its pier.
#include "bake/stages/tiger_fair/TigerFair.h"

#include "bake/stages/tiger_fair/Places.h"

namespace tiger_fair {

static void AddGrounds(StageSheet& sheet) {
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

}  // namespace tiger_fair

void BakeTigerFair(const std::filesystem::path& output) {
    StageSheet sheet;
    tiger_fair::AddBackdrop(sheet);
    tiger_fair::AddFireworks(sheet);
    tiger_fair::AddGrounds(sheet);
    tiger_fair::AddBooth(sheet);
    tiger_fair::AddGames(sheet);
    tiger_fair::AddRides(sheet);
    tiger_fair::AddBigTop(sheet);
    tiger_fair::AddPier(sheet);
    tiger_fair::AddProps(sheet);
    sheet.Write(output);
}
