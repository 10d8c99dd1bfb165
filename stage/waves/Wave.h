// A gang that bars the way. When the camera comes near, it is held between two limits; enemies come as long
// as the wave has time, never more than a few at once, and the way is free when the last one is down. The
// gang of a boss only comes when the boss calls.
#pragma once

#include "engine/object/Event.h"
#include "stage/waves/EventTrigger.h"
#include "stage/waves/Gang.h"

class Enemy;
class StageController;

enum class WAVE_TYPE { TIME, BOSS };
NAMED_VALUES(WAVE_TYPE, TIME, BOSS)

class Wave : public EventTrigger {
public:
    static inline int IgnoreWavesWithIDLessThan = -1;  // developers skip the waves up to this one

    Event<Wave&> WaveStarted, WaveEnded;
    Event<> OnFinish;

    // Content.
    int i_id = 0;
    WAVE_TYPE enum_type = WAVE_TYPE::TIME;
    Ref<StageController> stageController_stageController;  // none: the one of the scene
    std::vector<Ref<SceneObject>> list_spawnPoint;
    Ref<SceneObject> go_leftWaveLimit, go_rightWaveLimit;  // of the picture
    int i_maxInstantiate = 10;                             // at a time
    WaveConfig waveConfig_easy, waveConfig_normal, waveConfig_hard, waveConfig_elite;
    Gang gang;  // in place of the four, when it names somebody

    float f_currentTime = 0;  // that is left
    bool b_waveStarted = false, b_waveEnded = false;
    bool EnemyCreated = false;  // from then on its time runs

    void StartWave() { InRange(); }
    void FinishWave();
    void CallEnemies() { b_callEnemies = true; }
    void ForceLists(const WaveConfig& config);
    const WaveConfig& GetCurrentWaveConfig() const;
    virtual int GetMaxEnemiesAttack() const;  // who may go for one player at once
    virtual float GetLeftLimit() const;
    virtual float GetRightLimit() const;

    void CheckContent(Reading& reading) const override;
    void InRange() override;
    void Created() override;
    DESCRIBED

protected:
    virtual Routine WaveProcessor();
    virtual void EnemiesCreation();

    StageController* GetStageController() const;
    size_t CountPlayers() const;
    int CountMissing(int ceiling) const;  // who may be called now
    bool IsAnybodyOnTheWay() const { return !requests_.empty(); }
    const SceneObject* DrawSpawnPoint() const;
    // `arrived` is called once: with none when nobody could come.
    void Request(PlayableCharacter& character, const SceneObject& place, std::function<void(Enemy*)> arrived);

private:
    void Step(float elapsed);
    bool IsInPlay(const PlayableCharacter& character) const;

    bool b_callEnemies = false;
    size_t i_currentEnemyCreationIndex = 0;  // whose turn it is
    std::vector<long> requests_;             // of enemies who are on their way
};
