#include "platform/PlatformEnvironment.h"

IPlatformInput* PlatformEnvironment::GetAppOwnerInput() { return nullptr; }
SaveData* PlatformEnvironment::GetAppOwnerSaveData() { return nullptr; }
SaveData* PlatformEnvironment::GetSaveDataForPlayerInput(IPlatformInput*) { return nullptr; }
