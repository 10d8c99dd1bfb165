// The second stage: a quay in teal fog, and then the bathhouse from within, all brass and tiles.
#include "bake/stages/steam_docks/SteamDocks.h"

#include "bake/stages/steam_docks/Bathhouse.h"
#include "bake/stages/steam_docks/Harbour.h"
#include "bake/stages/steam_docks/Props.h"
#include "bake/stages/steam_docks/Quay.h"

void BakeSteamDocks(const std::filesystem::path& output) {
    StageSheet sheet;
    steam_docks::AddHarbour(sheet);
    steam_docks::AddQuay(sheet);
    steam_docks::AddBathhouse(sheet);
    steam_docks::AddProps(sheet);
    sheet.Write(output);
}
