// A long list of rooms while it scrolls, and while it comes in.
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

// Puts the hall and an empty web answer in the place of the real services before the lobby loads,
// so it finds them there from its first frame. The service keeps a reference to the hall, which
// must live until LeaveLobby resets it.
static void EnterLobby(RoomHall& hall) {
    OnlineSettings::askedServer = "127.0.0.1";
    Http::AnswerWith([](const std::string&) { return Http::Answer{}; });
    Rooms::SetService([&](const Rooms::Settings&) { return hall.Open(); });
    Enter("OnlineLobby");
    // One second for the lobby to come in.
    for (int i = 0; i < 60; ++i) Loop::Frame(1 / 60.f);
}

// Undoes what EnterLobby has set up, for the sake of later benchmarks. It must run before the
// caller's hall is destroyed.
static void LeaveLobby() {
    World::Clear(/*alsoKept=*/true);
    Rooms::Reset();
    GameState::isOnline = false;
}

static void LobbyOf500Rooms(benchmark::State& state) {
    RoomHall hall;
    EnterLobby(hall);
    const OnlineScreen::RoomListGUI& view = *OnlineScreen::LobbyGUI::Instance->m_roomListManager;
    SelectableScrollController& list = *view.m_scrollController;
    // The hall has no rooms here; the lines are put into the list directly, so that scrolling is
    // measured without the traffic.
    for (int i = 0; i < 500; ++i) {
        SceneObject& line = World::Spawn(view.lineTemplate);
        line.Get<OnlineScreen::RoomScrollLine>()->Initialize(
            OnlineScreen::Data(RoomInfo{"ROOM " + std::to_string(i), true, true, 2, 1, {}}));
        list.AddItem(line);
    }
    for (auto _ : state) {
        // Moves on by a thousandth per frame and starts again at the end, so a pass takes about
        // 1000 frames.
        list.Area().SetValue(std::fmod(list.Area().Value() + 0.001f, 1.f));
        Loop::Frame(1 / 60.f);
        if (state.range(0)) Camera::DrawAll(), glFinish();
    }
    LeaveLobby();
}
BENCHMARK(LobbyOf500Rooms)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

static void RefreshOf1000Rooms(benchmark::State& state) {
    RoomHall hall;
    // Declared after the hall, so the links are destroyed before it.
    std::vector<std::unique_ptr<RoomLink>> hosts;
    const Values room{"NumPlayers", 1, "OnlineService", 6, "Mode", 0, "Level", -3};
    // Each host enters first and then creates a room named by its number. This happens before the
    // lobby is entered, which thus meets a full hall.
    for (int i = 0; i < 1000; ++i) {
        hosts.push_back(hall.Open());
        hosts.back()->Send(*Wire::Write({Ask::Enter, ROOM_PROTOCOL, "", "", Values{}}));
        hosts.back()->Send(*Wire::Write({Ask::Create, std::to_string(i), true, true, 2, room,
                                         Values{"NumPlayers", "OnlineService", "Mode", "Level"}, Bytes{},
                                         "host", Values{}}));
    }
    EnterLobby(hall);
    OnlineScreen::RoomListGUI& view = *OnlineScreen::LobbyGUI::Instance->m_roomListManager;
    // The slowest frame of all iterations, since a single hitch would vanish in the average.
    double worst = 0;
    for (auto _ : state) {
        // An iteration is one refresh and the 60 frames after it, so its time is that of a second
        // of play, not of a frame.
        view.m_forceListRefresh = true;
        for (int frame = 0; frame < 60; ++frame) {
            const auto began = std::chrono::steady_clock::now();
            Loop::Frame(1 / 60.f);
            worst = std::max(
                worst,
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - began).count());
        }
    }
    // Shows how many rooms have really come in. It must be read before LeaveLobby, which clears
    // the view away.
    state.counters["lines"] = view.m_scrollController->LineCount();
    state.counters["worst frame ms"] = worst;
    LeaveLobby();
}
BENCHMARK(RefreshOf1000Rooms)->Iterations(3)->Unit(benchmark::kMillisecond)->UseRealTime();
