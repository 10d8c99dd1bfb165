// Two players' machines in one room, for tests: all that one sends reaches the other as bytes.
#pragma once

#include "engine/loop/Clock.h"
#include "engine/service/NetView.h"
#include "engine/service/hall/RoomHall.h"

class TwoMachines {
public:
    RoomHall hall;
    Rooms::SecondMachine second;

    explicit TwoMachines(const RoomInfo& room = {}, const std::vector<std::string>& listed = {}) {
        Rooms::SetOffline(false);
        Rooms::SetService([this](const Rooms::Settings&) { return hall.Open(); });
        Rooms::Connect({});
        Rooms::Deliver();
        Rooms::Create("room", room, listed);
        second.Do([] { Rooms::Connect({}); });
        Rooms::Deliver();
        second.Do([] { Rooms::Join("room"); });
        Rooms::Deliver();
        Rooms::Deliver();  // the first one hears of it
    }

    // Long enough for the next states to be sent and to arrive.
    static void PassStates() {
        Clock::Advance(0.1f);
        Rooms::SendStates();
        Rooms::Deliver();
    }

    NetView* CopyOf(const NetView& view) const {
        NetView* copy = nullptr;
        second.Do([&] { copy = Rooms::FindView(view.Id()); });
        return copy;
    }
};
