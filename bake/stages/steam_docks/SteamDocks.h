#pragma once

#include "bake/sheet/PictureSheet.h"

namespace steam_docks {

void AddStage(PictureSheet& sheet);

// What lies beyond the quay: sky, sea, the far shore, the island and the ships.
void AddHarbour(PictureSheet& sheet);
// The quay from the first warehouse to the bathhouse's door.
void AddQuay(PictureSheet& sheet);
// The bathhouse from within: changing rooms, boiler room, showers, the long pool and the baths.
void AddBathhouse(PictureSheet& sheet);
// What moves in the docks, what passes in front, and what rolls at the players.
void AddProps(PictureSheet& sheet);

}  // namespace steam_docks
