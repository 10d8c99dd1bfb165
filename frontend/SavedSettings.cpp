/*
 * Chooses the language at the start and gives the connected controllers their saved bindings.
 */
#include "frontend/SavedSettings.h"

#include <algorithm>

#include "localization/LocalizationTool.h"
#include "platform/PlatformEnvironment.h"

Language SavedSettings::FirstLanguage() {
    return askedLanguage.value_or(PlatformEnvironment::BestLocalizationLanguage());
}

void SavedSettings::Apply() {
    SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
    // A commit value of 0 means a save never written, whose language says nothing yet.
    const bool wasEverSaved = save.CurCommitVal() != 0;
    const Language saved = save.GetPreferences().LanguageID();
    // With Portuguese saved, Portuguese is used, unless English was asked for: then English wins.
    const Language language = wasEverSaved && !askedLanguage ? saved : FirstLanguage();
    for (Language each : {saved, language})
        if (!std::ranges::count(offeredLanguages, each)) offeredLanguages.push_back(each);
    LocalizationTool::InitWithLanguage(language);
    RestoreControls();
}

void SavedSettings::RestoreControls() {
    const SaveData& save = *PlatformEnvironment::GetAppOwnerSaveData();
    // Each device is filled from the owner's one save.
    for (const PlatformInput& device : PlatformEnvironment::GetConnectedControllerList())
        save.GetFromJoystickProfile(*device);
}
