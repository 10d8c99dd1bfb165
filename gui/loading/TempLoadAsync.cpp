#include "gui/loading/TempLoadAsync.h"

#include "audio/AudioPlayerMenus.h"
#include "engine/log/Log.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/menu/GUIState.h"
#include "stage/session/SceneNames.h"

DESCRIBE(TempLoadAsync, Component, FIELDS(bonusEX1Icon, bonusEX2Icon), METHODS())

void TempLoadAsync::SetLevelName(const std::string& name) {
    levelName_ = name;
    Log::Info("TempLoadAsync:: LevelName = " + name);
}

void TempLoadAsync::Load(const std::string& scene) {
    SetLevelName(scene);
    Rooms::SetPaused(true);
    Scenes::Load(SceneName::LoadingAsync);
}

void TempLoadAsync::Created() {
    Rooms::SetPaused(true);
    if (levelName_.empty()) SetLevelName(SceneName::TitleScreen);
}

// The stages of all modes, and the map between two of them.
static bool HasOwnMusic(const std::string& scene) {
    return (scene.starts_with("Level") && scene != SceneName::LevelSelectScreen) ||
           scene.find("Level0") != scene.npos;
}

void TempLoadAsync::Started() {
    Loop::StaysAwake.Set(true, *this);
    GUIState::SetAllInputBlocked(true);
    if (HasOwnMusic(levelName_)) AudioPlayerMenus::FadeAway();
    if (levelName_ == SceneName::Level07 && bonusEX1Icon) bonusEX1Icon->SetActive(true);
    if (levelName_ == SceneName::Level08 && bonusEX2Icon) bonusEX2Icon->SetActive(true);
    StartRoutine(LoadAsync());
}

Routine TempLoadAsync::LoadAsync() {
    const double start = Clock::Time();
    co_await NextFrame{};
    if (!Content::HasScene(levelName_)) {
        Log::Error("There is no scene \"" + levelName_ + "\".");
        SetLevelName(SceneName::TitleScreen);
    }
    Log::Info("TempLoadAsync::LoadAsync LevelName = " + levelName_);
    Scenes::Prepare(levelName_);
    co_await WaitUntil{[] { return Scenes::Progress() >= 1; }};
    Log::Info("Total Wait: " + std::to_string(Clock::Time() - start));
    Scenes::Enter();
}
