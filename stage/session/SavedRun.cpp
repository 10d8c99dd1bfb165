#include "stage/session/SavedRun.h"

#include "platform/PlatformEnvironment.h"

void BeginSavedRun(const PlayerSlot& seat, Level stage) {
    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    SaveData::ContinueData* run = save ? save->GetContinueData() : nullptr;
    if (!run) return;
    run->DisableData();
    run->UpdateFromPlayer(seat);
    run->SetSelectedDifficulty(GameState::currentDifficulty);
    run->SetCurStage(stage);
    run->SetUsedSuper(stage != Level::Level1);  // only a whole run counts as one without a super
    run->SetNewGamePlus(false);
    if (stage <= Level::Level6) run->EnableData();
}
