/*
 * Loads the owner's save and creates one if it was never written. The routine starts a task and
 * waits on IsIdle, while the result handlers clear m_currentUser and, after a failure, hold the
 * wait until ContinueOperation.
 */
#include "frontend/boot/SaveCheck.h"

#include "frontend/SavedSettings.h"
#include "localization/LocalizationTool.h"

DESCRIBE(SaveCheck, Component, FIELDS(), METHODS())

Routine SaveCheck::LoadOrCreateSave() {
    using namespace PlatformEnvironment;
    co_await NextFrame{};
    m_waitDialogDismiss = false;
    SAVE_DATA_FINISHED_LOADING.Add<&SaveCheck::OnLoadTaskResult>(*this);
    SAVE_DATA_FINISHED_SAVING.Add<&SaveCheck::OnSaveTaskResult>(*this);
    co_await NextFrame{};

    // Set before the task starts, because a result that came at once would otherwise be
    // overwritten and the wait never end.
    m_currentUser = GetAppOwnerInput();
    Log::Info("Load SaveData");
    LoadSaveData(GetAppOwnerInput());
    co_await WaitUntil{[this] { return IsIdle(); }};

    SaveData& save = *GetAppOwnerSaveData();
    // Noted before the commit value is raised, so it stays false for a save created here.
    wasSaveFound_ = save.CurCommitVal() != 0;
    if (!wasSaveFound_) {
        m_currentUser = GetAppOwnerInput();
        Log::Info("Creating save data");
        // A language asked for on the command line is in use now but must not be saved, so the
        // machine's own is stored.
        save.GetPreferences().SetLanguageID(
            SavedSettings::askedLanguage ? BestLocalizationLanguage() : LocalizationTool::CurrentLanguage());
        save.IncreaseCommitVal();
        CommitSaveData(GetAppOwnerInput(), /*aQuick=*/false);
    }
    co_await WaitUntil{[this] { return IsIdle(); }};
    SAVE_DATA_FINISHED_LOADING.Remove(*this);
    SAVE_DATA_FINISHED_SAVING.Remove(*this);
}

void SaveCheck::OnResult(Mode mode, SaveData::Result result) {
    using enum SaveData::Result;
    m_currentUser = nullptr;
    // Without a callback nobody would dismiss a warning, so the failure must not hold up the wait.
    if (result == Success || result == TaskIgnored || result == Canceled || !m_resultCallback) return;
    m_resultCallback(mode, result);
    m_waitDialogDismiss = true;
}
