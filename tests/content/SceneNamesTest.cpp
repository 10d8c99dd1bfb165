// A wrong scene name only leads to the title, so nobody would notice it at once.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "engine/object/Content.h"
#include "start/Game.h"

static std::set<std::string> ScenesNamedIn(std::initializer_list<const char*> folders) {
    const std::regex leadsOn(
        R"((Scenes|LoadingLevel|TempLoadAsync)::Load\(|(Leave|ChangeToScene|FadeAndLoad|SetLevelName)\()"
        R"re(|[nN]ext(Level|Scene) = |"(sceneToLoad|nextScene|m_loadLevel)": )re");
    const std::regex quoted(R"re("([A-Z]\w+)")re");
    std::set<std::string> names;
    for (const char* folder : folders)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (!entry.is_regular_file()) continue;
            std::ifstream file(entry.path());
            std::smatch found;
            for (std::string line; std::getline(file, line);) {
                if (line.find('"') == line.npos || !std::regex_search(line, found, leadsOn)) continue;
                const std::string rest = found.suffix();
                for (std::sregex_iterator name(rest.begin(), rest.end(), quoted), end; name != end; ++name)
                    names.insert((*name)[1]);
            }
        }
    return names;
}

TEST(Content, EverySceneThatIsNamedExists) {
    Game::Start();
    const auto names = ScenesNamedIn(
        {"events", "frontend", "gui", "lobby", "network", "content/scenes", "content/templates"});
    EXPECT_TRUE(names.contains("Credits") && names.contains("Ending")) << "the search finds too little";
    for (const std::string& name : names) {
        EXPECT_TRUE(Content::HasScene(name)) << name;
        if (!name.starts_with("Level0")) continue;
        EXPECT_EQ(Content::HasScene("Versus_" + name), Content::HasScene(name)) << name;
    }
}
