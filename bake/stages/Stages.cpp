#include "bake/Jobs.h"
#include "bake/stages/neon_mile/NeonMile.h"
#include "bake/stages/steam_docks/Cashier.h"
#include "bake/stages/steam_docks/SteamDocks.h"

std::vector<Job> StageJobs() {
    return {
        {"scenery/neon_mile.sheet", {"bake/stages/neon_mile"}, BakeNeonMile},
        {"scenery/steam_docks.sheet", {"bake/stages/steam_docks/SteamDocks.cpp"}, BakeSteamDocks},
        {"scenery/cashier.sheet", WithCast({"bake/stages/steam_docks/Cashier.cpp"}), BakeCashier},
    };
}
