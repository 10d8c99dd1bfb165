/*
 * Shows the loading screen while the scene named beforehand is read, then enters it. The name is
 * static, so it survives the change of scene between SetLevelName and Started.
 */
#include "frontend/TempLoadAsync.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/menu/GUIState.h"

DESCRIBE(TempLoadAsync, Component, FIELDS(animatedLoadingTxt, bonusEX1Icon, bonusEX2Icon), METHODS())

void TempLoadAsync::SetLevelName(const std::string& name) {
    levelName_ = name;
    Log::Info("TempLoadAsync:: LevelName = " + name);
}

void TempLoadAsync::Created() { Rooms::SetPaused(true); }

void TempLoadAsync::Started() {
    GUIState::SetAllInputBlocked(true);
    if (animatedLoadingTxt) StartRoutine(GUIState::AnimateLoadingText(*animatedLoadingTxt));
    // "LevelSelectScreen" also begins with "Level" but is a menu, so it keeps the menu music,
    // while "Level07" ends it.
    const bool isStage = levelName_.starts_with("Level") && levelName_ != "LevelSelectScreen";
    if (isStage && AudioPlayerMenus::Instance) World::Destroy(AudioPlayerMenus::Instance->Host());
    if (levelName_ == "Level07" && bonusEX1Icon) bonusEX1Icon->SetActive(true);
    if (levelName_ == "Level08" && bonusEX2Icon) bonusEX2Icon->SetActive(true);
    StartRoutine(LoadAsync());
}

Routine TempLoadAsync::LoadAsync() {
    // Gives the loading screen a frame of its own before the reading begins.
    co_await NextFrame{};
    Log::Info("TempLoadAsync::LoadAsync LevelName = " + levelName_);
    Scenes::Prepare(levelName_);
    co_await WaitUntil{[] { return Scenes::Progress() >= 1; }};
    Scenes::Enter();
}
