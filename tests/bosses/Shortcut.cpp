#include "tests/bosses/Shortcut.h"

#include <nlohmann/json.hpp>

#include "engine/object/Content.h"

void Shortcut::Take() const {
    constexpr int LAST_WAVE = 50;  // but for the bosses' own
    nlohmann::json scene = Content::SceneData(stage);
    std::erase_if(scene["objects"].get_ref<nlohmann::json::array_t&>(), [&](const nlohmann::json& object) {
        return object["name"] == "Shortcut" ||
               std::ranges::count(leftOut, object["name"].get<std::string>()) > 0;
    });
    nlohmann::json cheats = {{"m_overrideFirstEvent", true},         {"CameraPosition", {cameraAt, 0}},
                             {"_IgnoreWavesUntilThisID", LAST_WAVE}, {"DeactivateOnStart", switchedOff},
                             {"PlayerOneSpawnPosition", "."},        {"PlayerTwoSpawnPosition", "."}};
    if (!firstEvent.empty()) cheats["EventObject"] = firstEvent;
    scene["objects"].push_back(
        {{"name", "Shortcut"}, {"position", {playersAt, 40}}, {"components", {{"EnableCheats", cheats}}}});
    Content::AddScene(stage, scene.dump());
}
