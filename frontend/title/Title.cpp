/*
 * Registers the title's component types with the engine, all in one call.
 */
#include "frontend/title/Title.h"

#include "frontend/title/MainMenuGUI.h"
#include "frontend/title/OptionsGUI.h"
#include "frontend/title/TitleSceneController.h"
#include "frontend/title/TitleSceneGUI.h"

void RegisterTitle() {
    RegisterTypes<MainMenuGUI, OptionsGUI, TitleSceneCheckSaveDataGUI, TitleSceneController, TitleSceneGUI>();
}
