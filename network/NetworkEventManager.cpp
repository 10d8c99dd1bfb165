#include "network/NetworkEventManager.h"

#include "engine/service/Rooms.h"

Ref<NetworkEventManager> NetworkEventManager::instance;

DESCRIBE(NetworkEventManager, Component, FIELDS(), METHODS())

bool NetworkEventManager::IsFriendlyFireOn() const {
    return !Rooms::IsOffline() && Rooms::RoomProperties().Get<bool>("FriendlyFire").value_or(false);
}

void NetworkEventManager::OnInputTimeout(IPlatformInput&) {}
