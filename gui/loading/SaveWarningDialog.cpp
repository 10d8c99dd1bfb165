#include "gui/loading/SaveWarningDialog.h"

#include "audio/AudioPlayerMenus.h"
#include "gui/menu/GUIState.h"
#include "localization/LocalizationTool.h"
#include "localization/TextNames.h"

using Result = SaveData::Result;

DESCRIBE(SaveWarningDialog, Component,
         FIELDS(warningDialogPanelTitleTxt, warningDialogPanelDescTxt, warningDialogDismissBtn), METHODS())

static LocalizedTextID Explain(Result result, bool wasLoading) {
    struct Reason {
        Result result;
        LocalizedTextID saving, loading;
    };
    static constexpr Reason REASONS[] = {
        {Result::Corrupted, IDS_SAVE_DATA_SAVE_ERROR_CORRUPTED, IDS_SAVE_DATA_LOAD_ERROR_CORRUPTED},
        {Result::NoSpaceAvailable, IDS_SAVE_DATA_SAVE_NO_SPACE, IDS_SAVE_DATA_SAVE_NO_SPACE},
        {Result::OnlineSyncError, IDS_SAVE_DATA_SAVE_SYNC_ERROR, IDS_SAVE_DATA_LOAD_SYNC_ERROR},
        {Result::OnlineSyncMaintenance, IDS_SAVE_DATA_SAVE_SYNC_MAINTENANCE,
         IDS_SAVE_DATA_LOAD_SYNC_MAINTENANCE},
        {Result::OnlineSyncNotConnected, IDS_SAVE_DATA_SAVE_SYNC_NOT_ONLINE,
         IDS_SAVE_DATA_LOAD_SYNC_NOT_ONLINE},
    };
    for (const Reason& reason : REASONS)
        if (reason.result == result) return wasLoading ? reason.loading : reason.saving;
    if (wasLoading)
        Log::Info("Load error result: " + NameOf(result));
    else if (result != Result::GenericError)
        Log::Info("Save error result: " + NameOf(result));
    return wasLoading ? IDS_SAVE_DATA_LOAD_GENERIC_ERROR : IDS_SAVE_DATA_SAVE_GENERIC_ERROR;
}

void SaveWarningDialog::Open(Mode mode, Result result, const std::string& beforeTitle) {
    const bool wasLoading = mode == Mode::SaveLoading;
    Host().SetActive(true);
    warningDialogPanelTitleTxt->text =
        beforeTitle + LocalizationTool::GetText(wasLoading ? IDS_SAVE_DATA_LOAD_ERROR_TITLE
                                                           : IDS_SAVE_DATA_SAVE_ERROR_TITLE);
    warningDialogPanelDescTxt->text = LocalizationTool::GetText(Explain(result, wasLoading));
    warningDialogDismissBtn->ShowSelector(true);
    MenuSound::Refuse();
    GUIState::SetAllInputBlocked(false);
}

void SaveWarningDialog::Close() {
    Host().SetActive(false);
    MenuSound::Select();
    GUIState::SetAllInputBlocked(true);
}

void SaveWarningDialog::UpdateState(const PlatformInput& user) {
    const auto master = PlatformEnvironment::GetMasterInput();
    master->UpdatePressingInputs();
    if (!IsOpen() || !user) return;
    PlatformInput anybody;
    if (user == master ? master->GUIActionPress(anybody) : user->GUIActionPress())
        warningDialogDismissBtn->SimulateClick();
}
