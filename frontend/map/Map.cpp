#include "frontend/map/Map.h"

#include "frontend/map/LevelSelectGUI.h"
#include "frontend/map/LevelTransitionGUI.h"

void RegisterMap() {
    RegisterTypes<LevelDetail, LevelSelectController, LevelSelectGUI, LevelTransitionController,
                  LevelTransitionGUI>();
}
