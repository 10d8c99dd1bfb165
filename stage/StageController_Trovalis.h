// The stage of the lives mode: no clock and no arrow, one endless wave, and a score for the leaderboard.
#pragma once

#include "stage/StageController.h"
#include "stage/session/GameState.h"

class EndlessWave;

class StageController_Trovalis : public StageController {
public:
    Event<EndlessWave*> OnWaveStarted, OnWaveLeveledUp, OnWaveEnded;

    // Content.
    Game_Difficulty BaseDifficulty = Game_Difficulty::ELITE;
    int MaximumNumberOfEnemies = 60;
    float m_addSpecialOnWaveLevelUp = 0.1f;

    static int GetWaveLevel() { return m_waveLevel; }  // as players count: from 1
    static void ResetWaveLevel() { m_waveLevel = 0; }

    void OnLivesEmpty(PlayerSlot& playerSlot, Vector2 deadPos, bool lifeEmpty) override;
    bool WaveStarted(Wave& wave, int ignoreIDsLessThan) override;
    void WaveEnded(Wave& wave) override;

    void WriteState(ValueStream& out) override;
    void ReadState(ValueStream& in) override;
    void Started() override;
    void Frame() override;
    void AppQuits() override { SendScoresOfWhoFights(); }
    void Destroyed() override;
    DESCRIBED

private:
    void WaveLeveledUp(EndlessWave& wave);
    void SendScoresOfWhoFights();
    void SendScore(const PlayerSlot& seat);

    static inline int m_waveLevel = 0;
    std::array<bool, GameState::kMaxPlayerSlots> hasSentScore_{};
};
