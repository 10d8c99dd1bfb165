// The last stage, from the door to the roof: black marble, a lift of glass, a hall in crimson, and the dawn.
#include "bake/stages/gantry_tower/GantryTower.h"

namespace gantry_tower {

void AddStage(PictureSheet& sheet) {
    AddLobby(sheet);
    AddLift(sheet);
    AddHall(sheet);
    AddRoof(sheet);
}

}  // namespace gantry_tower
