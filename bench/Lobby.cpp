// A long list of rooms while it scrolls.
#include <epoxy/gl.h>

#include "bench/Frames.h"
#include "engine/loop/Loop.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/service/Http.h"
#include "engine/service/hall/RoomHall.h"
#include "lobby/LobbyGUI.h"
#include "lobby/views/RoomListGUI.h"
#include "network/OnlineSettings.h"
#include "stage/session/GameState.h"

static void LobbyOf500Rooms(benchmark::State& state) {
    RoomHall hall;
    OnlineSettings::askedServer = "127.0.0.1";
    Http::AnswerWith([](const std::string&) { return Http::Answer{}; });
    Rooms::SetService([&](const Rooms::Settings&) { return hall.Open(); });
    Enter("OnlineLobby");
    for (int i = 0; i < 60; ++i) Loop::Frame(1 / 60.f);
    const OnlineScreen::RoomListGUI& view = *OnlineScreen::LobbyGUI::Instance->m_roomListManager;
    SelectableScrollController& list = *view.m_scrollController;
    for (int i = 0; i < 500; ++i) {
        SceneObject& line = World::Spawn(view.lineTemplate);
        line.Get<OnlineScreen::RoomScrollLine>()->Initialize(
            OnlineScreen::Data(RoomInfo{"ROOM " + std::to_string(i), true, true, 2, 1, {}}));
        list.AddItem(line);
    }
    for (auto _ : state) {
        list.Area().SetValue(std::fmod(list.Area().Value() + 0.001f, 1.f));
        Loop::Frame(1 / 60.f);
        if (state.range(0)) Camera::DrawAll(), glFinish();
    }
    World::Clear(/*alsoKept=*/true);
    Rooms::Reset();
    GameState::isOnline = false;
}
BENCHMARK(LobbyOf500Rooms)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();
