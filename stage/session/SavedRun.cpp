/*
 * Writes the campaign run and the owner's points to the app owner's save. BeginSavedRun replaces
 * the stored run when a stage is chosen, and SaveRun and SavePoints later write through the shared
 * helper Save. RunInPlay decides whether there is a run to write.
 */
#include "stage/session/SavedRun.h"

#include "core/fighter/PlayableCharacter.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"

SaveData::ContinueData* RunInPlay() {
    const GameSession* session = GameSession::Instance.Get();
    const bool isPlayed =
        GameState::currentPlayMode == Game_Mode::CAMPAIGN && !(session && session->playsBesideRun);
    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    return save && isPlayed ? save->GetContinueData() : nullptr;
}

void BeginSavedRun(Level stage) {
    GameSession& session = *GameSession::Instance.Get();
    session.PassRunOn();  // the last stage's owner may have fallen
    // Must precede RunInPlay below, which returns null for a bonus stage and so leaves the saved
    // run untouched.
    session.playsBesideRun = IsBonusStage(stage);
    for (const auto& each : session.m_players) each->paidForLives = 0;
    const PlayerSlot& seat = *session.OwnersSeat();
    // The score has already been lowered by what was paid for lives, so from here on the save
    // lacks those points too.
    if (SaveData* save = PlatformEnvironment::GetAppOwnerSaveData(); save && !GameState::isOnline)
        save->SetAmountXP(seat.m_totalScore);
    SaveData::ContinueData* run = RunInPlay();
    if (!run) return;
    run->UpdateFromPlayer(seat);
    run->SetSelectedDifficulty(GameState::currentDifficulty);
    run->SetCurStage(stage);
    run->SetUsedSuper(stage != Level::Level1);  // only a whole run counts as one without a super
    run->SetNewGamePlus(false);
    run->EnableData();
}

static void Save(bool alsoRun) {
    SaveData* save = PlatformEnvironment::GetAppOwnerSaveData();
    SaveData::ContinueData* run = save ? save->GetContinueData() : nullptr;
    const GameSession* session = GameSession::Instance.Get();
    const PlayerSlot* seat = session ? session->OwnersSeat() : nullptr;
    if (seat && seat->m_selectedCharacter && run) {
        if (alsoRun) run->UpdateFromPlayer(*seat);
        // Without the run, points paid for lives are added back: 700 left after paying 300 are
        // saved as 1000. With the run, 700 are saved.
        save->SetAmountXP(seat->m_totalScore + (alsoRun ? 0 : seat->paidForLives));
        save->PreviousAmountXP = save->AmountXP();
    }
    PlatformEnvironment::CommitSaveData(PlatformEnvironment::GetAppOwnerInput(), /*aQuick=*/true);
}

// The pointer turns into a bool: without a run in play, this saves the same as SavePoints.
void SaveRun() { Save(/*alsoRun=*/RunInPlay()); }
void SavePoints() { Save(/*alsoRun=*/false); }
