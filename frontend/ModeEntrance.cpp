/*
 * Waits for a press, then hands the stage of the current mode to the loading scene.
 */
#include "frontend/ModeEntrance.h"

#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "frontend/loading/TempLoadAsync.h"
#include "gui/menu/GUIState.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"

DESCRIBE(ModeEntrance, Component, FIELDS(newRun), METHODS())

const char* ModeEntrance::StageOf(Game_Mode mode) {
    // VERSUS gives "Versus_Level01"; a mode without a case of its own starts at "Level01".
    switch (mode) {
        case Game_Mode::VERSUS:
            return "Versus_Level01";
        case Game_Mode::MODETROVALIS:
            return "Survival";
        default:
            return "Level01";
    }
}

void ModeEntrance::Created() {
    Rooms::SetPaused(false);
    GUIState::ResetState();
    // A session left from the last run would carry its players into the new one.
    if (newRun && GameSession::Instance) World::Destroy(GameSession::Instance->Host());
}

void ModeEntrance::Frame() {
    auto master = PlatformEnvironment::GetMasterInput();
    PlatformInput device;
    if (!master || GUIState::IsAllInputBlocked()) return;
    master->UpdatePressingInputs();
    if (!master->StartPress(device) && !master->GUIActionPress(device)) return;
    // Blocks input before the load, so that a second press is turned away by the check above.
    GUIState::SetAllInputBlocked(true);
    TempLoadAsync::SetLevelName(StageOf(GameState::currentPlayMode));
    Scenes::Load("LoadingAsync");
}
