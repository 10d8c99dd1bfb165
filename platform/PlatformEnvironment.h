// The one door to the platform that the game runs on.
#pragma once

#include "platform/IPlatformInput.h"
#include "save/SaveData.h"

namespace PlatformEnvironment {
IPlatformInput* GetAppOwnerInput();
SaveData* GetAppOwnerSaveData();  // null for none
SaveData* GetSaveDataForPlayerInput(IPlatformInput* aPlayer);
}  // namespace PlatformEnvironment
