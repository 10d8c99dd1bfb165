/*
 * Lists the jobs that bake the scenery and sprite sheets, each with its output, the inputs it is
 * made from and the function that draws it.
 */
#include "bake/Jobs.h"
#include "bake/scenery/Achievements.h"
#include "bake/scenery/Effects.h"
#include "bake/scenery/GameOver.h"
#include "bake/scenery/Hud.h"
#include "bake/scenery/Items.h"
#include "bake/scenery/Street.h"
#include "bake/scenery/Title.h"

std::vector<Job> SceneryJobs() {
    using Inputs = std::vector<std::string>;
    // Puts the folders that all these sheets share before those of a single sheet.
    auto with = [](const Inputs& more) {
        Inputs inputs = {"bake/scenery", "bake/draw", "bake/lettering", "content/lettering"};
        inputs.insert(inputs.end(), more.begin(), more.end());
        return inputs;
    };
    const Inputs cast = {"bake/rig", "content/characters", "content/poses"};
    const char* street = "content/scenery/street.json";
    // The lambda copies a pointer to a literal, which lives as long as the program, so the job can
    // run after this function has returned.
    return {{"scenery/street.sheet", with({street}), [=](const auto& file) { BakeStreet(street, file); }},
            {"sprites/items.sheet", with({}), BakeItems},
            {"sprites/hud.sheet", with(cast), BakeHud},
            {"sprites/achievements.sheet", with(cast), BakeAchievements},
            {"sprites/game_over.sheet", with({}), BakeGameOver},
            {"sprites/effects.sheet", with(cast), BakeEffects},
            {"scenery/title.sheet", with(cast), BakeTitle}};
}
