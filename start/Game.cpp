/*
 * Sets the game up before its first scene: registers the types of every module, opens the content
 * and takes the sorting layers from it. ShowLog and ReadSave are extra steps for particular
 * starts; both build on what Start has set up, since one spawns an object from content and the
 * other runs frames of the loop. ForHeadlessRuns hands over the button names an input file may use
 * and the function that writes the report.
 */
#include "start/Game.h"

#include <malloc.h>

#include <cstdio>
#include <nlohmann/json.hpp>

#include "audio/Audio.h"
#include "bosses/Bosses.h"
#include "core/Core.h"
#include "debug/Debug.h"
#include "enemies/Enemies.h"
#include "engine/animation/ParticleSystem.h"
#include "engine/animation/StateAnimator.h"
#include "engine/contact/TriggerBox.h"
#include "engine/input/Keys.h"
#include "engine/log/Log.h"
#include "engine/loop/Loop.h"
#include "engine/object/Content.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/service/NetView.h"
#include "engine/sound/Sound.h"
#include "engine/sprite/ColorBox.h"
#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"
#include "engine/widget/Widgets.h"
#include "events/Events.h"
#include "frontend/Frontend.h"
#include "frontend/SavedSettings.h"
#include "gui/Gui.h"
#include "items/Items.h"
#include "lobby/Lobby.h"
#include "localization/LocalizedTextMesh.h"
#include "network/Network.h"
#include "platform/Platform.h"
#include "platform/PlatformEnvironment.h"
#include "stage/Stage.h"
#include "start/Report.h"

void Game::Start() {
    mallopt(M_ARENA_MAX, 1);  // or the thread that reads ahead keeps some 50 MB of its own
    RegisterTypes<Camera, ColorBox, NetView, ParticleSystem, Sprite, SpriteAnimator, StateAnimator, TextMesh,
                  TriggerBox>();
    Scenes::AddReadAhead(&SpriteCollection::ReadAhead);
    RegisterSound();
    RegisterWidgets();
    RegisterTypes<LocalizedTextMesh>();
    RegisterAudio();
    RegisterCore();
    RegisterStage();
    RegisterPlatform();
    RegisterNetwork();
    RegisterEnemies();
    RegisterItems();
    RegisterGui();
    RegisterDebug();
    RegisterEvents();
    RegisterBosses();
    RegisterFrontend();
    RegisterLobby();
    Content::Open("content");
    // The layers are themselves content, so this has to follow Open.
    Renderer::SetSortingLayers(Content::Data("layers"));
}

void Game::ShowLog() {
    Log::AddListener([](Log::Type type, const std::string& text) {  // warnings and errors come there anyway
        // Passes on plain messages only; printing the other types here would show them twice.
        if (type == Log::Type::Log) std::fprintf(stderr, "%s\n", text.c_str());
    });
    World::Spawn("Debug/Console");
}

void Game::ReadSave() {
    using namespace PlatformEnvironment;
    // The callback below writes to a local by reference, so it must not outlive this function. It
    // is added under this object, which lives just as long as the call.
    const Object listener;
    std::optional<SaveData::Result> result;
    // Added before the load is asked for, so that an answer given during that very call is not
    // missed.
    SAVE_DATA_FINISHED_LOADING.Add(listener, [&](const PlatformInput&, SaveData::Result answer) {
        // An ignored task says nothing about the save, so the wait goes on.
        if (answer != SaveData::Result::TaskIgnored) result = answer;
    });
    // The loop after this runs frames of no length, which lets the load finish without game time
    // passing. It has no time limit and ends only with an answer.
    LoadSaveData(GetAppOwnerInput());
    while (!result) Loop::Frame(0);
    // A save that can't be read is no reason to stop: it is logged, and the settings are applied
    // all the same.
    if (result != SaveData::Result::Success) Log::Warning("The save can't be read: " + NameOf(*result));
    SavedSettings::Apply();
}

HeadlessGame Game::ForHeadlessRuns() {
    using namespace Keys;
    // Two sets of the same ten button names, the first on letter keys and Return, the second on
    // the arrows and the keypad, so that two seats can play on one keyboard. Keypad0 + 7 relies on
    // the keypad's digits having consecutive codes.
    return {{{{"UP", 'w'},
              {"DOWN", 's'},
              {"LEFT", 'a'},
              {"RIGHT", 'd'},
              {"PUNCH", 'u'},
              {"KICK", 'i'},
              {"JUMP", 'o'},
              {"SPECIAL", 'l'},
              {"SUPER", 'p'},
              {"START", Return}},
             {{"UP", Up},
              {"DOWN", Down},
              {"LEFT", Left},
              {"RIGHT", Right},
              {"PUNCH", Keypad0 + 7},
              {"KICK", Keypad0 + 8},
              {"JUMP", Keypad0 + 9},
              {"SPECIAL", Keypad0 + 6},
              {"SUPER", KeypadPlus},
              {"START", KeypadEnter}}},
            &WriteReport};
}
