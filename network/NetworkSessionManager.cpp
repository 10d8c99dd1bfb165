#include "network/NetworkSessionManager.h"

#include "engine/service/Rooms.h"

void NetworkSessionManager::PlayInOfflineMode() {
    Rooms::SetOffline(true);
    if (!Rooms::InRoom()) Rooms::Create("offline_room");
}
