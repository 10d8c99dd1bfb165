// A wrong scene name only leads to the title, so nobody would notice it at once.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "engine/object/Content.h"
#include "start/Game.h"

// What the functions in these files return is the scene to go to.
static const std::string ROUTERS[] = {"NewRun", "StageRouting", "LeavingActions"};

static std::set<std::string> ScenesNamedIn(std::initializer_list<const char*> folders) {
    const std::regex leadsOn(
        R"((Scenes|LoadingLevel|TempLoadAsync)::Load\(|(Leave|ChangeToScene|FadeAndLoad|SetLevelName|ChooseStart)\()"
        R"(|([nN]ext(Level|Scene)|SCENE|SHOP|MAP) = |NextScene\(\) const)"
        R"re(|"(sceneToLoad|sceneToCall|str_scene|nextScene|m_loadLevel)": )re");
    const std::regex returns("return "), quoted(R"re("([A-Z]\w+)")re");
    std::set<std::string> names;
    for (const char* folder : folders)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (!entry.is_regular_file()) continue;
            std::ifstream file(entry.path());
            const bool returnsScenes = std::ranges::count(ROUTERS, entry.path().stem().string()) > 0;
            std::smatch found;
            for (std::string line; std::getline(file, line);) {
                if (line.find('"') == line.npos) continue;
                if (!std::regex_search(line, found, leadsOn) &&
                    !(returnsScenes && std::regex_search(line, found, returns)))
                    continue;
                const std::string rest = found.suffix();
                for (std::sregex_iterator name(rest.begin(), rest.end(), quoted), end; name != end; ++name)
                    names.insert((*name)[1]);
            }
        }
    return names;
}

TEST(Content, EverySceneThatIsNamedExists) {
    Game::Start();
    auto names = ScenesNamedIn({"core", "debug", "events", "frontend", "gui", "lobby", "network", "stage",
                                "content/data", "content/scenes", "content/templates"});
    for (const std::string& name : std::set(names))
        if (name.starts_with("Level0")) names.insert("Versus_" + name);
    for (const std::string& name : names) EXPECT_TRUE(Content::HasScene(name)) << name;

    // The other way round, it shows that the search finds enough. The rest is only started by --scene.
    for (const auto& file : std::filesystem::directory_iterator("content/scenes")) {
        const std::string name = file.path().stem();
        EXPECT_TRUE(names.contains(name) || name == "arenas" || name == "PlainLobby") << name;
    }
}
