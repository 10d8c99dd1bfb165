// The second stage: a quay in teal fog, and then the bathhouse from within, all brass and tiles.
#include "bake/stages/steam_docks/SteamDocks.h"

namespace steam_docks {

void AddStage(PictureSheet& sheet) {
    AddHarbour(sheet);
    AddQuay(sheet);
    AddBathhouse(sheet);
    AddProps(sheet);
}

}  // namespace steam_docks
