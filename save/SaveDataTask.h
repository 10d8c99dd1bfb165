// Loads and writes the save file, one thing at a time, as sequences that their owner runs. Every request ends
// with one event of PlatformEnvironment.
#pragma once

#include "engine/routine/Routine.h"
#include "platform/PlatformTypes.h"
#include "save/SaveFile.h"

class SaveDataTask {
public:
    SaveDataTask(SaveData& record, std::string aSavePath) : record_(record), file_(std::move(aSavePath)) {}

    Routine RunSaveTask(PlatformInput aUser);
    Routine RunLoadTask(PlatformInput aUser);
    bool IsSavingInProgress() const { return m_isSavingInProgress; }
    bool IsLoadingInProgress() const { return m_isLoadingInProgress; }

    // Writes at once all that the file doesn't have yet: there may be no next frame.
    void FinishSaving();

    // Success, or Corrupted and the record as it was.
    static SaveData::Result Read(const Bytes& file, SaveData& record);

private:
    Routine WaitForTurn(long turn);
    bool HasChanged() const;
    SaveData::Result Write();
    SaveData::Result Load();

    SaveData& record_;
    SaveFile file_;
    bool m_isSavingInProgress = false, m_isLoadingInProgress = false;
    bool wanted_ = false;  // the record has changes that the file hasn't
    bool unread_ = true;   // the file may hold what the record hasn't
    std::string onFile_;   // the record as it was last read or written
    long lastTurn_ = 0, turn_ = 1, savingTurn_ = 0;
};
