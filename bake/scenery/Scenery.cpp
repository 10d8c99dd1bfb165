#include "bake/Jobs.h"
#include "bake/scenery/Hud.h"
#include "bake/scenery/Items.h"
#include "bake/scenery/Street.h"
#include "bake/scenery/Title.h"

std::vector<Job> SceneryJobs() {
    const std::vector<std::string> code = {"bake/scenery", "bake/draw", "bake/lettering",
                                           "content/lettering"};
    auto with = [&](const char* content) {
        std::vector<std::string> inputs = code;
        inputs.push_back(content);
        return inputs;
    };
    const char* street = "content/scenery/street.json";
    return {{"scenery/street.sheet", with(street), [=](const auto& file) { BakeStreet(street, file); }},
            {"sprites/items.sheet", code, BakeItems},
            {"sprites/hud.sheet", code, BakeHud},
            {"scenery/title.sheet", code, BakeTitle}};
}
