#include "bake/Jobs.h"
#include "bake/scenery/Street.h"

std::vector<Job> SceneryJobs() {
    const std::string street = "content/scenery/street.json";
    return {{"scenery/street.sheet",
             {street, "bake/scenery", "bake/draw", "bake/lettering", "content/lettering"},
             [=](const std::filesystem::path& file) { BakeStreet(street, file); }}};
}
