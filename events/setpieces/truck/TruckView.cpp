/*
 * Connects the truck's events to virtual handlers, so that a view reacts by overriding the ones it
 * needs. The spark and smoke views use them to start, stop or freeze the particle system on their
 * own object.
 */
#include "events/setpieces/truck/TruckView.h"

#include "engine/object/Read.h"

DESCRIBE(TruckView, Component, FIELDS(Caminhao), METHODS())
DESCRIBE(EmitSparkParticle, TruckView, FIELDS(), METHODS())
DESCRIBE(EmitSmokeParticle, EmitSparkParticle, FIELDS(StartOnBreaking), METHODS())

void TruckView::CheckContent(Reading& reading) const {
    // Created uses the truck without a null test.
    if (!Caminhao) reading.Mistake("a view needs its truck");
}

// The handlers are virtual, so each call reaches the override of the derived view. A view that
// overrides Created must call this one, or it hears nothing.
void TruckView::Created() {
    Caminhao->OnPause.Add<&TruckView::GamePaused>(*this);
    Caminhao->OnResume.Add<&TruckView::GameResumed>(*this);
    Caminhao->OnBroke.Add<&TruckView::Broke>(*this);
    Caminhao->OnBreaking.Add<&TruckView::Breaking>(*this);
    Caminhao->OnHit.Add<&TruckView::Hited>(*this);
    Caminhao->OnWorking.Add<&TruckView::Working>(*this);
    Caminhao->OnAnctionEnded.Add<&TruckView::OnEnd>(*this);
    Caminhao->OnStop.Add<&TruckView::Stoped>(*this);
    Caminhao->OnSlowAdvance.Add<&TruckView::SlowAdvance>(*this);
    Caminhao->OnFullBreak.Add<&TruckView::FullBreak>(*this);
    Caminhao->OnFullSpeed.Add<&TruckView::FullSpeed>(*this);
    Caminhao->OnKillAll.Add<&TruckView::OnScreenEdge>(*this);
}

void EmitSparkParticle::Emit(bool isOn) {
    ParticleSystem* particles = Get<ParticleSystem>();
    // An object without a particle system is passed over.
    if (particles && isOn) particles->Play();
    if (particles && !isOn) particles->Stop();
}

void EmitSmokeParticle::Breaking() {
    if (StartOnBreaking) Emit(true);
}

void EmitSmokeParticle::Hold(bool isHeld) {
    // Pausing leaves Play and Stop alone, so the smoke carries on afterwards as it was.
    if (ParticleSystem* particles = Get<ParticleSystem>()) particles->paused = isHeld;
}
