// Other objects that wake up, act or rest when a wave starts, after a share of its time, or when it ends.
#pragma once

#include "engine/object/Component.h"

class Wave;

class WaveFollower : public Component {
public:
    // Content.
    Ref<Wave> m_wave;
    Ref<SceneObject> m_onWaveStartEventReceiver, m_onWaveEndEventReceiver;
    float m_triggerAfterWavePercentage = 0;  // of 1; only counts for the start

    void Started() override;
    DESCRIBED

protected:
    virtual void Act(SceneObject& receiver) = 0;

private:
    void OnWaveStarted(Wave& wave);
    void OnWaveEnded(Wave& wave);
    Routine ActLater(float seconds);
    void ActOnStart();
};

class TriggerOnWave : public WaveFollower {
public:
    bool m_enableReceiver = false;  // otherwise it is told to "Interact"
    DESCRIBED

protected:
    void Act(SceneObject& receiver) override;
};

class TriggerOnWaveDisable : public WaveFollower {
public:
    bool m_disableReceiver = false;  // otherwise it is told to "Interact"
    DESCRIBED

protected:
    void Act(SceneObject& receiver) override;
};
