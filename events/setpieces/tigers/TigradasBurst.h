// A stampede: a pack of runners crosses the picture from the right, behind a warning sign. It comes twice in
// each of its waves, once more in the last one, and on "Interact".
#pragma once

#include "audio/AudioSFX.h"
#include "events/cutscene/ComplexEvent.h"
#include "events/setpieces/MovingObstacleWarning.h"
#include "events/setpieces/tigers/TigradaObject.h"
#include "stage/camera/StageReferences.h"
#include "stage/waves/Wave.h"

class TigradasBurst : public ComplexEvent {
public:
    // Content.
    Ref<TigradaObject> Tigrada;  // the first runner; the others are copies of it
    int QntOnEvent = 4;          // divided by ...
    int MaxVertical = 2;         // ... the runners of the first row gives the number of rows
    Ref<SceneObject> SpawnPoint, Root;
    Rect Size;  // left and right: how far behind the first the columns run; bottom and top: the lanes
    Ref<MovingObstacleWarning> BlinkWarning;
    Ref<AudioSFX> sfx;
    std::vector<Ref<Wave>> Waves;
    Ref<Wave> LastWaves;

    std::vector<Ref<TigradaObject>> m_tigradas;

    virtual void Interact() { TriggerBurst(); }
    void TriggerBurst() { StartRoutine(Rush(/*isEnd=*/false)); }
    void TriggerBurstEnd() { StartRoutine(Rush(/*isEnd=*/true)); }
    bool IsAnyRunning() const;
    Routine Run() override;  // until they have passed

    void Started() override { Setup(); }
    void CheckContent(Reading& reading) const override;
    DESCRIBED

protected:
    virtual void Setup();
    void GenerateTigradas(const StageReferences* picture);

private:
    void AddRunner(TigradaObject& runner, float lane);
    void WaitForBurst(Wave& wave);
    void WaitForBurstEnd(Wave& wave);
    Routine InvokeBurstAfterSeconds(float p_seconds, bool p_isEnd);
    Routine Rush(bool isEnd);

    Ref<SceneObject> Left;
};

// For the endless waves: bursts come by chance, from one "Interact" to the next. The master says when.
class TigradasBurst_Trovalis : public TigradasBurst {
public:
    // Content.
    Ref<StageReferences> m_stageReferences;  // none: the stage's
    float m_minTimeBetweenTigradas = 5, m_maxTimeBetweenTigradas = 10;
    bool m_startOnAwake = false;

    void Interact() override;
    void RPCStartTigrada() { TriggerBurst(); }
    Routine Run() override;  // until it has been switched off and the last runner has passed

    void Frame() override;
    DESCRIBED

private:
    void Setup() override;
    void DrawInterval();
    void StartTigrada();

    bool m_isRunning = false, m_wantToEnd = false;
    float m_timeBetweenTigradas = 0;  // until the next burst
};

void RegisterTigers();
