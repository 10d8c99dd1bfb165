/*
 * Turns the stage into an endless fight in which levels take the place of separate waves.
 * WaveStarted listens to the endless wave and WaveEnded stops listening; both, like each level-up
 * between them, are passed on through this class's own events. The level also travels in the
 * shared state, so that a machine that lags can catch up. A seat's score goes out once: at the
 * last death, on quitting, or when the stage is destroyed.
 */
#include "stage/StageController_Trovalis.h"

#include "core/fighter/PlayableCharacter.h"
#include "engine/log/Log.h"
#include "engine/object/Read.h"
#include "engine/service/Rooms.h"
#include "platform/PlatformEnvironment.h"
#include "stage/session/GameSession.h"
#include "stage/waves/EndlessWave.h"

DESCRIBE(StageController_Trovalis, StageController,
         FIELDS(BaseDifficulty, MaximumNumberOfEnemies, m_addSpecialOnWaveLevelUp), METHODS())

void StageController_Trovalis::Started() {
    // The level is static and would carry over from the last stage. The base's Started isn't
    // called, so neither the arrow's routine nor a full clock is set up.
    ResetWaveLevel();
    FindSparks();
    GameState::currentLocalGameMode = "Survival";
    GameState::currentDifficulty = BaseDifficulty;
}

void StageController_Trovalis::Frame() {
    if (!IsGamePaused) UpdateWalkableRegion();
}

// The street may look empty for a moment on one machine only, so the master says when a level is over.
void StageController_Trovalis::WriteState(ValueStream& out) {
    StageController::WriteState(out);
    const auto* wave = dynamic_cast<const EndlessWave*>(wave_currentWave.Get());
    // When the base has written nothing, the level stays out too, as a reader expects it only
    // behind the base's values.
    if (!out.All().empty()) out.Write(wave ? wave->CurrentWaveLevel() : 0);
}

void StageController_Trovalis::ReadState(ValueStream& in) {
    StageController::ReadState(in);
    auto* wave = dynamic_cast<EndlessWave*>(wave_currentWave.Get());
    int level;
    // One step for each state read: a machine that is several levels behind catches up over
    // several reads, and one that is ahead is never set back.
    if (wave && in.Read(level) && level > wave->CurrentWaveLevel()) wave->IncrementWaveLevel();
}

bool StageController_Trovalis::WaveStarted(Wave& wave, int ignoreIDsLessThan) {
    if (!StageController::WaveStarted(wave, ignoreIDsLessThan)) return false;
    if (auto* endless = dynamic_cast<EndlessWave*>(&wave)) {
        // The start itself makes level 1, and each level-up adds one.
        ++m_waveLevel;
        endless->OnWaveLeveledUp.Add<&StageController_Trovalis::WaveLeveledUp>(*this);
        OnWaveStarted(endless);
    }
    return true;
}

void StageController_Trovalis::WaveLeveledUp(EndlessWave& wave) {
    ++m_waveLevel;
    AddSpecialToPlayers(m_addSpecialOnWaveLevelUp);
    OnWaveLeveledUp(&wave);
}

void StageController_Trovalis::WaveEnded(Wave& wave) {
    if (Rooms::IsMaster()) i_lastBeatenWave = wave.i_id;
    if (auto* current = dynamic_cast<EndlessWave*>(wave_currentWave.Get())) {
        current->OnWaveLeveledUp.Remove<&StageController_Trovalis::WaveLeveledUp>(*this);
        OnWaveEnded(dynamic_cast<EndlessWave*>(&wave));
        AddSpecialToPlayers(m_addSpecialOnWaveLevelUp);
    }
    // Comes last, because it clears wave_currentWave, which is needed above to stop listening.
    LeaveWave(wave);
}

void StageController_Trovalis::OnLivesEmpty(PlayerSlot& playerSlot, Vector2 deadPos, bool lifeEmpty) {
    StageController::OnLivesEmpty(playerSlot, deadPos, lifeEmpty);
    if (lifeEmpty) SendScore(playerSlot);
}

void StageController_Trovalis::Destroyed() {
    StageController::Destroyed();
    SendScoresOfWhoFights();
}

// Whoever leaves, or is cut off, before the last life is lost has played, too.
void StageController_Trovalis::SendScoresOfWhoFights() {
    for (const PlayerSlot* seat : SeatsInGame())
        if (seat->m_totalScore > 0) SendScore(*seat);
}

void StageController_Trovalis::SendScore(const PlayerSlot& seat) {
    // Each machine sends for its own players only, or a score would go out once from each.
    if (seat.IsRemote()) return;
    // Who has lost the last life may be dropped later.
    if (std::exchange(hasSentScore_[size_t(seat.m_slotIdx)], true)) return;
    Log::Info("Sending Player " + std::to_string(seat.m_slotIdx) +
              " score: " + std::to_string(seat.m_totalScore));
    const PlayableCharacter* fighter = seat.m_selectedCharacter.Get();
    PlatformEnvironment::SendLeaderboardScoreInt(GameLeaderboard::BestOfTrovalisMode, seat.m_totalScore,
                                                 seat.m_playerInput.get(),
                                                 fighter ? fighter->characterName() : "");
}
