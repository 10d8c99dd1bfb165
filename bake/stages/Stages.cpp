#include "bake/Jobs.h"
#include "bake/stages/gantry_bridge/GantryBridge.h"
#include "bake/stages/gantry_tower/GantryTower.h"
#include "bake/stages/grid_zero/GridZero.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/neon_mile/NeonMile.h"
#include "bake/stages/paper_town/PaperTown.h"
#include "bake/stages/power_plant/PowerPlant.h"
#include "bake/stages/steam_docks/SteamDocks.h"
#include "bake/stages/tiger_fair/TigerFair.h"

static Job StageJob(const std::string& name, void (*add)(PictureSheet&)) {
    return {
        "scenery/" + name + ".sheet", {"bake/stages/" + name}, [add](const std::filesystem::path& output) {
            PictureSheet sheet;
            add(sheet);
            sheet.Write(output);
        }};
}

std::vector<Job> StageJobs() {
    return {
        StageJob("neon_mile", neon_mile::AddStage),       StageJob("steam_docks", steam_docks::AddStage),
        StageJob("moss_park", moss_park::AddStage),       StageJob("power_plant", power_plant::AddStage),
        StageJob("tiger_fair", tiger_fair::AddStage),     StageJob("gantry_bridge", gantry_bridge::AddStage),
        StageJob("gantry_tower", gantry_tower::AddStage), StageJob("grid_zero", grid_zero::AddStage),
        StageJob("paper_town", paper_town::AddStage),
    };
}
