#include "network/NetworkEventManager.h"

Ref<NetworkEventManager> NetworkEventManager::instance;

DESCRIBE(NetworkEventManager, Component, FIELDS(), METHODS())

void NetworkEventManager::OnInputTimeout(IPlatformInput&) {}
