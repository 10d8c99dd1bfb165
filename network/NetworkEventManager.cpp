#include "network/NetworkEventManager.h"

#include "engine/loop/Clock.h"
#include "engine/service/Rooms.h"

Ref<NetworkEventManager> NetworkEventManager::instance;

DESCRIBE(NetworkEventManager, Component, FIELDS(), METHODS())

bool NetworkEventManager::IsFriendlyFireOn() const {
    return !Rooms::IsOffline() && Rooms::RoomProperties().Get<bool>("FriendlyFire").value_or(false);
}

void NetworkEventManager::OnInputTimeout(IPlatformInput&) {}

void NetworkEventManager::StartSyncState() {
    waitsSince_ = Clock::RealTime();
    Rooms::ChangeMe({{"Arrived", ++barrier_}});
}

bool NetworkEventManager::IsSyncDone() const {
    constexpr double PATIENCE = 180;
    if (waitsSince_ < 0) return false;
    const auto& players = Rooms::Players();
    return Clock::RealTime() - waitsSince_ > PATIENCE ||
           std::all_of(players.begin(), players.end(), [&](const RoomPlayer& player) {
               return player.properties.Get<int>("Arrived").value_or(0) >= barrier_;
           });
}

void NetworkEventManager::SetCurrentLevel(Level level) {
    if (Rooms::IsOffline() || !Rooms::InRoom() || !Rooms::IsMaster() ||
        Rooms::RoomProperties().Get<int>("Level") == int(level))
        return;
    const Level next = level >= Level::Level1 && level <= Level::Level5 ? Level(int(level) + 1)
                       : level == Level::LevelEX1                       ? Level::Level5
                       : level == Level::LevelEX2                       ? Level::Level3
                                                                        : Level::None;
    Rooms::ChangeRoom({{"Level", int(level)}, {"NextLevel", int(next)}});
}
