#include "gui/loading/LoadingLevel.h"

#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/service/Rooms.h"
#include "stage/scenery/SpriteAnimationClipExtensions.h"
#include "stage/session/GameSession.h"
#include "stage/session/SceneNames.h"

DESCRIBE(LoadingLevel, Component, FIELDS(), METHODS())

void LoadingLevel::Load(const std::string& scene) {
    nextLevel = scene;
    Rooms::SetPaused(true);
    Scenes::Load(SceneName::Loading);
}

void LoadingLevel::EndIn(const std::string& scene) {
    Load(scene);
    Scenes::KeepTo({SceneName::Loading, scene});
}

void LoadingLevel::Created() {
    Rooms::SetPaused(true);
    if (nextLevel.empty()) nextLevel = SceneName::TitleScreen;
    SpriteAnimationClipExtensions::Clear();
    if (!GameSession::Instance) return;
    for (const auto& seat : GameSession::Instance->m_players)
        if (seat) seat->actionDead.Clear();
}

Routine LoadingLevel::LoadNextLevel() {
    co_await WaitSeconds{float(waitToLoadNextLevel)};
    Scenes::Load(std::exchange(nextLevel, ""));
    waitToLoadNextLevel = 0;
}
