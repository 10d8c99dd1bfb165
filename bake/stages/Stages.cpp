#include "bake/Jobs.h"
#include "bake/stages/neon_mile/NeonMile.h"

std::vector<Job> StageJobs() {
    return {
        {"scenery/neon_mile.sheet", {"bake/stages/neon_mile"}, BakeNeonMile},
    };
}
