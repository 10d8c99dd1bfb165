#include "bake/Jobs.h"
#include "bake/stages/gantry_bridge/GantryBridge.h"
#include "bake/stages/gantry_tower/GantryTower.h"
#include "bake/stages/grid_zero/GridZero.h"
#include "bake/stages/moss_park/MossPark.h"
#include "bake/stages/neon_mile/NeonMile.h"
#include "bake/stages/paper_town/PaperTown.h"
#include "bake/stages/power_plant/PowerPlant.h"
#include "bake/stages/steam_docks/Cashier.h"
#include "bake/stages/steam_docks/SteamDocks.h"
#include "bake/stages/tiger_fair/TigerFair.h"

std::vector<Job> StageJobs() {
    return {
        {"scenery/neon_mile.sheet", {"bake/stages/neon_mile"}, BakeNeonMile},
        {"scenery/steam_docks.sheet", {"bake/stages/steam_docks/SteamDocks.cpp"}, BakeSteamDocks},
        {"scenery/cashier.sheet", WithCast({"bake/stages/steam_docks/Cashier.cpp"}), BakeCashier},
        {"scenery/moss_park.sheet", {"bake/stages/moss_park"}, BakeMossPark},
        {"scenery/power_plant.sheet", {"bake/stages/power_plant"}, BakePowerPlant},
        {"scenery/tiger_fair.sheet", {"bake/stages/tiger_fair"}, BakeTigerFair},
        {"scenery/gantry_bridge.sheet", {"bake/stages/gantry_bridge"}, BakeGantryBridge},
        {"scenery/gantry_tower.sheet", {"bake/stages/gantry_tower"}, BakeGantryTower},
        {"scenery/grid_zero.sheet", {"bake/stages/grid_zero"}, BakeGridZero},
        {"scenery/paper_town.sheet", {"bake/stages/paper_town"}, BakePaperTown},
    };
}
