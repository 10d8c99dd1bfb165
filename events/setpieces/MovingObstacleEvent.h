// Sends vehicles across the fight, one after the other, from "Interact" until "CutsceneEnded". Online the
// owner of its NetView decides who comes when; every machine moves its own.
#pragma once

#include "engine/object/Component.h"
#include "events/cutscene/SceneryRun.h"

class MovingObstacles;
class MovingObstacleWarning;

class MovingObstacleEvent : public Component, public SceneryRun {
public:
    // Content.
    bool m_startOnAwake = false;
    Ref<MovingObstacleWarning> m_obstacleWarning;  // none: the scene's
    std::vector<Ref<SceneObject>> Obstacles;       // each is a vehicle, or has one below it in its own lane
    float Speed = 0;
    Vector2 m_moveDirection{1, 0};
    Ref<SceneObject> m_startLimit, m_endLimit;  // the left or lower one, and the other; both out of sight
    float m_timeToWaitBeforeSpawns = 0;         // since the last one came or left
    bool m_randomizeRespawnTime = false;
    float m_minTimeToRespawn = 0, m_maxTimeToRespawn = 1;
    int m_maximumNumberOfSpawnedObstacles = 1;
    bool m_randomizePooling = false;
    float m_randomizePoolingChance = 20;  // percent
    bool m_delayedEnd = false;            // until one of these:
    bool m_endWhenPieceIsPooled = false, m_endWhenLastSpawnedPieceCrossScreen = false;

    void Interact();
    void CutsceneEnded();
    void RPCSpawnObstacle(int index);

    void Created() override;
    void Frame() override;
    DESCRIBED

private:
    struct Vehicle {
        Ref<SceneObject> carrier;
        Ref<MovingObstacles> obstacle;
        bool isOut = false;
    };

    void Initialize();
    void Reset();
    void End();
    bool Decides() const;
    int CountOut() const;

    void Move(size_t index);
    bool IsBeyond(const Vehicle& vehicle, Vector2 lower, Vector2 upper) const;
    void TrySpawn();
    void Spawn(Vehicle& vehicle);
    void Pool(Vehicle& vehicle);
    static void Park(Vehicle& vehicle);
    void DrawWait();
    void ChooseNext();
    void ChooseLast();

    std::vector<Vehicle> m_movingObstacles;
    bool m_initialized = false, m_isRunning = false, m_wantToEnd = false;
    bool m_spawningObstacle = false;  // decided, and on its way through the server
    bool isCalledOff_ = false;        // on this machine, since the last "Interact"
    int staleSpawns_ = 0;             // on their way, but decided before an end
    int m_nextObjectToSpawn = -1;
    int m_lastSpawnedObject = -1;  // whose leaving ends it
    float m_spawnTimer = 0;
};
