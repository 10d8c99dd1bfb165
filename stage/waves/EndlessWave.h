// The one wave of the lives mode. Level by level: a pause, a time in which enemies keep coming, and the wait
// until the last one is down. From level to level more come at once, and others.
#pragma once

#include "stage/waves/Wave.h"

class PlayerController;
class StageController_Trovalis;

struct EndlessEnemyConfig {
    Ref<PlayableCharacter> Enemy;
    int StartAppearingAtLevel = 0;
    int StopAppearingAfterLevel = 0;  // 0: never
    int MaximumNumberInScreen = 0;    // 0: any number
    bool UseMaxNumberPerPlayer = false;
    int CurrentNumberInScreen = 0;  // and on their way

    bool AppearsAt(int level) const;
    int MostFor(int players) const { return MaximumNumberInScreen * (UseMaxNumberPerPlayer ? players : 1); }
};
DESCRIBED_RECORD(EndlessEnemyConfig)

class EndlessWave : public Wave {
public:
    using Kind = std::shared_ptr<EndlessEnemyConfig>;

    Event<EndlessWave&> OnWaveLeveledUp;

    // Content. Limits are for one player; the multiplier makes them those of several. Times are in seconds,
    // of which only every second frame counts.
    int m_maximumWaveLevel = -1;  // ends there; 0 or less: never
    float m_waveTime = 0, m_timeBetweenLevels = 0;
    float m_waveWidth = 0;  // of the street, from its own place on
    std::vector<Kind> m_enemies;
    int m_maxEnemiesInScenePerPlayer = 0, m_increaseEnemiesInSceneEachLevels = 0;
    float m_increaseEnemiesInSceneBy = 0;
    int m_maxEnemiesAttackPerPlayer = 0, m_increaseEnemiesInAttackEachLevels = 0;
    float m_increaseEnemiesInAttackBy = 0;
    float m_enemiesPerPlayerMultiplier = 1;

    bool m_wavePaused = false;  // a script holds it

    int CurrentWaveLevel() const { return m_waveLevel; }
    int CurrentEnemiesInScene() const;
    int CurrentEnemiesInAttack() const { return int(m_enemiesInAttack); }
    int GetEnemiesPerPlayerMultiplier() const;
    int MaximumAvailableNumberOfEnemies() const;  // of the kinds that come now; -1 for any number
    const std::vector<Kind>& EnemiesToCreate() const { return m_enemiesToCreate; }
    void IncrementWaveLevel();

    void Created() override;
    void InRange() override;
    int GetMaxEnemiesAttack() const override;
    float GetLeftLimit() const override;
    float GetRightLimit() const override;
    DESCRIBED

protected:
    Routine WaveProcessor() override;
    void EnemiesCreation() override;

private:
    bool HasReachedItsEnd() const { return m_maximumWaveLevel > 0 && m_waveLevel >= m_maximumWaveLevel; }
    bool SpendTime(float elapsed);  // true in wave time
    void UpdateWaveLevel();
    void UpdateEnemiesToCreate();
    Kind DrawKind() const;
    const SceneObject* DrawFreePlace() const;
    void Arrived(const Kind& kind, Enemy* enemy);
    void OnEnemyDead(PlayerController& p_enemy, Vector2 pos);
    void ForgetWhoLeft(const PlayerController* dead = nullptr);

    int m_waveLevel = 0;
    float m_timer = 0;  // the pause before the next level
    float m_enemiesInScene = 0, m_enemiesInAttack = 0;
    std::vector<Kind> m_enemiesToCreate;
    Ref<StageController_Trovalis> m_stageControllerTrovalis;
    struct Present {
        Ref<PlayerController> enemy;
        Kind kind;
    };
    std::vector<Present> present_;
};
