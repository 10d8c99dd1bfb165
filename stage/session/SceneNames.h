// Every scene by the name of its file in content/scenes. frontend/README.md shows how they follow each other.
#pragma once

#include "engine/object/ForEach.h"

#define SCENES                                                                                           \
    Launch, Splashes, Opening, TitleScreen, Tutorial, CharacterSelect, OnlineLobby, PlainLobby, Gallery, \
        LevelSelectScreen, LevelTransitionScreen, ComboShopScene, SaveGameScene, Loading, LoadingAsync,  \
        Level01, Level02, Level03, Level04, Level05, Level06, Level07, Level08, Versus_Level01,          \
        Versus_Level02, Versus_Level03, Versus_Level04, Versus_Level05, Versus_Level06, Versus_Level07,  \
        Versus_Level08, ModeTrovalis_Level06, Ending, Credits, EndGameOver, Quarto_Final_Jogo
#define SCENE_NAME(unused, scene) constexpr const char* scene = #scene;
#define SCENE_IN_LIST(unused, scene) scene,

namespace SceneName {
FOR_EACH(SCENE_NAME, , SCENES)
constexpr const char* ALL[] = {FOR_EACH(SCENE_IN_LIST, , SCENES)};
}  // namespace SceneName
