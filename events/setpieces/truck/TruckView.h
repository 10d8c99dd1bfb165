// What is seen and heard of the truck besides its sprite. A view listens to it and never changes it.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "events/setpieces/truck/Truck.h"

class TruckView : public Component {
public:
    Ref<Truck> Caminhao;

    void Created() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

protected:
    virtual void GamePaused() {}
    virtual void GameResumed() {}
    virtual void Broke() {}
    virtual void Breaking() {}
    virtual void Hited() {}
    virtual void Working() {}
    virtual void OnEnd() {}
    virtual void Stoped() {}
    virtual void SlowAdvance() {}
    virtual void FullBreak() {}
    virtual void FullSpeed() {}
    virtual void OnScreenEdge() {}
};

// The particles of its object fly while the truck is broken.
class EmitSparkParticle : public TruckView {
public:
    DESCRIBED

protected:
    void Broke() override { Emit(true); }
    void OnEnd() override { Emit(true); }
    void Working() override { Emit(false); }
    void SlowAdvance() override { Emit(false); }
    void Emit(bool isOn);
};

// These also come while it brakes, and hang in the air in a pause.
class EmitSmokeParticle : public EmitSparkParticle {
public:
    bool StartOnBreaking = true;
    DESCRIBED

private:
    void Breaking() override;
    void GamePaused() override { Hold(true); }
    void GameResumed() override { Hold(false); }
    void Hold(bool isHeld);
};
