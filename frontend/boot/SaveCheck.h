// Reads the owner's save, and writes a first one where there is none. A failure holds it up until the player
// has been told.
#pragma once

#include "gui/loading/SaveWarningDialog.h"

class SaveCheck : public Component {
public:
    using Mode = SaveWarningDialog::Mode;
    using ResultCallback = std::function<void(Mode mode, SaveData::Result result)>;

    void SetResultCallback(ResultCallback callback) {
        m_resultCallback = std::move(callback);
    }  // of failures
    void ContinueOperation() { m_waitDialogDismiss = false; }
    DESCRIBED

protected:
    Routine LoadOrCreateSave();
    bool WasSaveFound() const { return wasSaveFound_; }  // otherwise one was written, and is to be read again

private:
    void OnLoadTaskResult(const PlatformInput&, SaveData::Result result) {
        OnResult(Mode::SaveLoading, result);
    }
    void OnSaveTaskResult(const PlatformInput&, SaveData::Result result) {
        OnResult(Mode::CreatingSave, result);
    }
    void OnResult(Mode mode, SaveData::Result result);
    bool IsIdle() const { return !m_currentUser && !m_waitDialogDismiss; }

    PlatformInput m_currentUser;  // for whom a task runs
    bool m_waitDialogDismiss = false, wasSaveFound_ = false;
    ResultCallback m_resultCallback;
};
