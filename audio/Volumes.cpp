#include "audio/Volumes.h"

#include "platform/PlatformEnvironment.h"

float VolumeSFX() {
    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    return save ? save->GetPreferences().VolumeSFX() : 1;
}

float VolumeBGM() {
    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    return save ? save->GetPreferences().VolumeBGM() : 1;
}
