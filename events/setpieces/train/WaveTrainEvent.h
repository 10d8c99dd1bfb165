// A wave whose first enemies come by train. They wait at their places in it, walk out when the wave starts,
// and the players are free until it is over. Then they are held again.
#pragma once

#include "events/cutscene/ComplexEvent.h"
#include "events/cutscene/PlayerControllerContainer.h"
#include "stage/waves/Wave.h"

class WaveTrainEvent : public ComplexEvent {
public:
    // Content. The lists have an entry for each place; one that is missing leaves its place empty.
    Ref<::Wave> Wave;  // needs a gang of its own too, or its time never runs
    std::vector<Ref<PlayerControllerContainer>> Players;
    WaveConfig::Enemies list_enemies_easy, list_enemies_normal, list_enemies_hard, list_enemies_elite;
    std::vector<Ref<SceneObject>> SpawnPosition, EnemiesEndPosition;
    float m_allowedOffset = 10;

    std::vector<Ref<NormalPlayerController>> Enemies;  // empty places where another machine brings them

    void InstantiateEnemies();  // at least half a second before Run
    Routine Run() override;

    void Started() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    const WaveConfig::Enemies& Passengers() const;
    void Board(size_t place, NormalPlayerController& enemy);
    Routine LetCopiesStandInTheTrain();
    Routine GetOff(Ref<NormalPlayerController> enemy, Vector2 goal);
    void LockPlayers(bool lock) const;
};

void RegisterTrain();
