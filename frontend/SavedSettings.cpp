#include "frontend/SavedSettings.h"

#include "localization/LocalizationTool.h"
#include "platform/PlatformEnvironment.h"

Language SavedSettings::FirstLanguage() {
    return askedLanguage.value_or(PlatformEnvironment::BestLocalizationLanguage());
}

void SavedSettings::Apply() {
    SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
    const bool wasEverSaved = save.CurCommitVal() != 0;
    broughtLanguage = wasEverSaved && !askedLanguage ? save.GetPreferences().LanguageID() : FirstLanguage();
    LocalizationTool::InitWithLanguage(broughtLanguage);
    RestoreControls();
}

void SavedSettings::RestoreControls() {
    const SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        save.GetFromJoystickProfile(*device);
}
