#include "platform/IPlatform.h"

#include "engine/log/Log.h"
#include "platform/devices/NetworkDummyInput.h"

void IPlatform::CommitSaveData(const PlatformInput& aPlayer) {
    if (aPlayer) StartRoutine(m_saveDataTask.RunSaveTask(aPlayer));
}
void IPlatform::LoadSaveData(const PlatformInput& aPlayer) {
    if (aPlayer) StartRoutine(m_saveDataTask.RunLoadTask(aPlayer));
}
void IPlatform::QuickSave(const PlatformInput& aPlayer) {
    if (aPlayer && !dynamic_cast<const NetworkDummyInput*>(aPlayer.get())) StartRoutine(SaveQuickly(aPlayer));
}

Routine IPlatform::SaveQuickly(PlatformInput aPlayer) {
    auto& finished = PlatformEnvironment::SAVE_DATA_FINISHED_SAVING;
    bool logs = !m_saveDataTask.IsSavingInProgress();
    if (logs) finished.Add<&IPlatform::LogQuickSave>(*this);
    co_await m_saveDataTask.RunSaveTask(aPlayer);
    if (logs) finished.Remove<&IPlatform::LogQuickSave>(*this);
}

void IPlatform::LogQuickSave(const PlatformInput& aPlayer, SaveData::Result aResult) {
    Log::Info("QuickSave for " + aPlayer->DisplayName() + " : " + NameOf(aResult));
}

void IPlatform::AppPaused(bool paused) {
    if (paused) m_saveDataTask.FinishSaving();
}
