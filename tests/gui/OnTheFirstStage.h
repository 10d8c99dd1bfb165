// The first stage with its screen, and the keys of its players.
#pragma once

#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/service/Rooms.h"
#include "gui/InGameGUI.h"
#include "gui/StageDialogs.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "platform/PlatformEnvironment.h"
#include "stage/StageController.h"
#include "stage/session/GameSession.h"
#include "start/Game.h"
#include "tests/frontend/Reading.h"
#include "tests/support/SeatPlayer.h"

class OnTheFirstStage : public testing::Test {
protected:
    using View = StageGUI::ViewState;
    using Playing = PlayerSlot::PlayableState;

    static void SetUpTestSuite() {
        Game::Start();
        LocalizationTool::InitWithLanguage(Language::English);
    }
    OnTheFirstStage() { Begin(); }
    ~OnTheFirstStage() override { End(); }

    static void Begin() {
        GameState::currentPlayMode = Game_Mode::CAMPAIGN;
        Scenes::Load("Level01");
        Scenes::ChangeIfAsked();
        StageGUI::Current->firstLevelEvent = nullptr;
        Pass(0.2f);
    }
    static void End() {
        GUIState::ResetState();
        Input::Reset();
        for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
            device->AssociateWithPlayer(-1);
        World::Clear(true);
        Rooms::Reset();
    }

    static void Pass(float seconds) {
        for (int frames = int(std::lround(seconds * 60)); frames > 0; --frames) Loop::Frame(1 / 60.f);
    }
    // False when it took longer than that.
    template<class Condition>
    static bool PassUntil(float seconds, Condition condition) {
        for (int frames = int(std::lround(seconds * 60)); frames > 0 && !condition(); --frames)
            Loop::Frame(1 / 60.f);
        return condition();
    }
    static void TapKey(int key) {
        Input::Press(key);
        Pass(0.05f);
        Input::Release(key);
        Pass(0.05f);
    }
    static void Tap(int seat, const std::string& button) { TapKey(KeyOfSeat(seat, button)); }
    static InGameGUI& Screen() { return *InGameGUI::Instance; }
    static StageController& Stage() { return *StageController::Instance; }
    static PlayerSlot& Seat(int seat) { return *GameSession::Instance->GetPlayer(seat); }
    static NormalPlayerController& Fighter() { return *Seat(0).m_playerController; }
    static SceneObject& Part(const std::string& path) { return The("Screen/" + path); }
    static SceneObject& PartOf(int seat, const std::string& path) {
        return Part("Main/Seat " + std::to_string(seat + 1) + "/" + path);
    }
    static const std::string& TextOf(const std::string& path) { return Part(path).Get<TextMesh>()->text; }
};
