/*
 * Makes the network components and value types known to the engine, creates the session manager
 * and installs the guard that judges what other machines send.
 */
#include "network/Network.h"

#include "network/Authority.h"
#include "network/NetworkEnemy.h"
#include "network/NetworkEventManager.h"
#include "network/NetworkPlayer.h"
#include "network/NetworkPoolBridge.h"
#include "network/NetworkRegisterCustomTypes.h"
#include "network/NetworkSessionManager.h"
#include "network/Spawner.h"

void RegisterNetwork() {
    RegisterTypes<NetworkCharacter, NetworkEnemy, NetworkEventManager, NetworkPlayer, NetworkPoolBridge>();
    RegisterTypes<Spawner>();
    NetworkRegisterCustomTypes::RegisterGameCustomTypes();
    NetworkSessionManager::GetInstance();
    // Static because RoomGuard gets its address, which must outlast this call.
    static const Authority authority;
    RoomGuard::Set(&authority);
}
