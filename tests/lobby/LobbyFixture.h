// The lobby by itself, on a service within this process.
#pragma once

#include <list>

#include "core/Utils.h"
#include "engine/service/Http.h"
#include "engine/service/hall/RoomHall.h"
#include "lobby/LobbyGUI.h"
#include "lobby/views/RoomListGUI.h"
#include "network/OnlineSettings.h"
#include "tests/frontend/BetweenStages.h"

class LobbyTest : public BetweenStages {
protected:
    using View = OnlineScreen::LobbyGUI::ViewState;
    using Error = OnlineScreen::PopupGUI::ErrorType;
    using Popup = OnlineScreen::PopupGUI::State;

    LobbyTest() {
        Input::SetTouchScreen(false);
        OnlineScreen::LobbyGUI::m_mode = OnlineScreen::LobbyGUI::Mode::None;
        OnlineScreen::LobbyController::s_lastMode = Game_Mode::CAMPAIGN;
        OnlineScreen::LobbyController::s_lastSettings.clear();
        OnlineSettings::askedServer = "127.0.0.1";
        Http::AnswerWith([this](const std::string& url) {
            questions.push_back(url);
            return status;
        });
        Rooms::SetService([this](const Rooms::Settings&) { return hall.Open(); });
    }
    ~LobbyTest() override { Http::AnswerWith(nullptr); }

    // Its maker never answers anybody.
    void OpenRoom(const std::string& name, const Properties& changes = {}) {
        RoomInfo room;
        std::vector<std::string> listed;
        room.properties = {
            {"NumPlayers", 1}, {"OnlineService", 6}, {"Mode", 0}, {"Level", -3}, {"Slot_0", "999;4;;"}};
        room.properties.Change(changes);
        for (const auto& [property, value] : room.properties) listed.push_back(property);
        Rooms::SecondMachine& stranger = strangers.emplace_back();
        stranger.Do([] { Rooms::Connect({}); });
        Rooms::Deliver();
        stranger.Do([&] { Rooms::Create(name, room, listed); });
        Rooms::Deliver();
    }
    static void Enter() {
        Open("OnlineLobby");
        Wait(0.5f);
    }
    // The picture goes dark before the next one comes, which hears all that is said meanwhile.
    static void WaitFor(const std::string& scene) {
        float darkness = 1;
        WaitUntil([&] {
            if (Scenes::Current() == "OnlineLobby") darkness = MenuScreen::Instance->screenFade->color.a;
            EXPECT_TRUE(Rooms::IsPaused() || Scenes::Current() != "Loading");
            return Scenes::Current() == scene;
        });
        EXPECT_GT(darkness, 0.9f);
    }
    static void PressKeys(const std::vector<int>& keys) {
        for (int key : keys) {
            PressKey(key);
            Wait(0.25f);
        }
    }

    // As a keyboard tells it.
    static void Type(const std::string& letters) {
        for (char letter : letters) {
            Input::Type({letter});
            PressKey(letter);
        }
    }

    // What a row of settings shows behind its label.
    static std::string ChoiceIn(const std::string& row) {
        std::string shown;
        for (const auto& option : World::Find(row)->Children())
            if (option->Name() != "Label" && option->IsActive() && option->Get<TextMesh>())
                shown += option->Get<TextMesh>()->text;
        return shown;
    }

    // What each of these keys brings: its sounds, and where the cursor is then.
    static std::string Walk(const std::vector<int>& keys) {
        std::string way;
        for (int key : keys) {
            const long before = Clock::FrameCount();
            PressKeys({key});
            way += (way.empty() ? "" : ", ") + HeardSince(before) + Cursor(*World::Find("Screen"));
        }
        return way;
    }
    static std::string HeardSince(long frame) {
        const AudioPlayerMenus& menu = *AudioPlayerMenus::Instance;
        std::string heard;
        for (const auto& [name, sound] : {std::pair{"move ", menu.buttonSfx},
                                          {"select ", menu.selectedSfx},
                                          {"refuse ", menu.refusedSfx}})
            if (sound->heardIn > frame) heard += name;
        return heard;
    }
    // By name, all that is shown as selected there.
    static std::string Cursor(const SceneObject& place) {
        std::string selected;
        for (const auto& each : place.Children())
            if (each->IsActive())
                selected += each->Name() == "Selected" ? place.Name()
                            : each->Name() == "Cursor" ? "line"
                                                       : Cursor(*each);
        return selected;
    }

    static OnlineScreen::LobbyGUI& Lobby() { return *OnlineScreen::LobbyGUI::Instance; }
    static Error ShownError() { return Lobby().m_popupManager->CurrentError(); }
    static int Lines() { return Lobby().m_roomListManager->m_scrollController->LineCount(); }

    RoomHall hall;
    std::list<Rooms::SecondMachine> strangers;
    Http::Answer status;
    std::vector<std::string> questions;  // to the status server
};
