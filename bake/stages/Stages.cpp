#include "bake/Jobs.h"
#include "bake/stages/neon_mile/Street.h"

std::vector<Job> StageJobs() {
    const char* street = "content/scenery/street.json";
    return {
        {"scenery/street.sheet",
         {"bake/stages/neon_mile", street},
         [=](const auto& file) { BakeStreet(street, file); }},
    };
}
