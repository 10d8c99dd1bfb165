#include "stage/session/SavedRun.h"

#include "platform/PlatformEnvironment.h"
#include "stage/session/PlayerSlot.h"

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

// While the first seat's pad is pulled, the menus' own keys stand for the owner.
static bool IsOwners(const PlayerSlot& seat) {
    const PlatformInput owner = PlatformEnvironment::GetAppOwnerInput();
    return owner == PlatformEnvironment::GetMasterInput() ? seat.m_slotIdx == 0 : seat.m_playerInput == owner;
}

void UpdateSavedRun(const PlayerSlot& seat) {
    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    SaveData::ContinueData* run = save ? save->GetContinueData() : nullptr;
    if (!run || !IsOwners(seat)) return;
    run->UpdateFromPlayer(seat);
    save->SetAmountXP(seat.m_totalScore);
    save->PreviousAmountXP = save->AmountXP();
}
