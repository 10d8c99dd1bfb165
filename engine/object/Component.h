// A behaviour of a scene object. The engine calls it in this order over its life:
//   Created, Enabled, Started (before its first frame), then each frame
//   PhysicsStep and contacts (every 0.02 s), Frame, routines, AfterFrame; Disabled, Destroyed.
// Components run in the order of their creation; a type with `static constexpr int ORDER` below or above 0
// runs before or after the others.
#pragma once

#include "engine/object/Object.h"
#include "engine/object/SceneObject.h"
#include "engine/routine/Routines.h"

class TriggerBox;
struct Reading;

class Component : public Object {
public:
    static const TypeInfo& Type();
    const TypeInfo& GetType() const override { return Type(); }

    SceneObject& Host() const { return *host_; }
    template<class T>
    T* Get() const {
        return host_->Get<T>();
    }
    Vector3 Position() const { return host_->Position(); }
    void SetPosition(Vector3 position) { host_->SetPosition(position); }

    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    bool IsRunning() const { return running_; }  // enabled, on an active object

    // Routines end with the component, or when its object is switched off.
    long StartRoutine(Routine routine) { return Routines::Start(*this, std::move(routine)); }
    void StopRoutine(long number) { Routines::Stop(number); }
    void StopRoutines() { Routines::StopAll(*this, Routines::Kind::Sequence); }

    // Delayed calls are not routines: StopRoutines leaves them.
    void CallLater(float seconds, std::function<void()> call);
    void CallLater(float seconds, const std::string& method);
    void CancelCalls() { Routines::StopAll(*this, Routines::Kind::DelayedCall); }

    virtual void Created() {}
    virtual void Enabled() {}
    virtual void Started() {}
    virtual void PhysicsStep() {}
    virtual void Frame() {}
    virtual void AfterFrame() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}
    virtual void AppPaused(bool /*paused*/) {}
    virtual void AppQuits() {}

    // `mine` is a box of this object.
    virtual void ContactBegan(TriggerBox& /*mine*/, TriggerBox& /*other*/) {}
    virtual void ContactStays(TriggerBox& /*mine*/, TriggerBox& /*other*/) {}
    virtual void ContactEnded(TriggerBox& /*mine*/, TriggerBox& /*other*/) {}

    // Something of this object came into the picture of any camera, or left it.
    virtual void BecameSeen() {}
    virtual void BecameUnseen() {}

    // Called once when its scene or template has been read, to name mistakes that no single field shows.
    virtual void CheckContent(Reading& /*reading*/) const {}

private:
    friend class SceneObject;
    friend class World;
    void UpdateRunning();

    SceneObject* host_ = nullptr;
    bool enabled_ = true;
    bool created_ = false;
    bool running_ = false;
    bool started_ = false;
};
