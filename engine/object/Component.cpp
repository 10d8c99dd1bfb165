/*
 * Keeps a component's running state in step with its conditions and turns each change of it into
 * an Enabled or Disabled call; delayed calls run as small routines that belong to the component.
 */
#include "engine/object/Component.h"

const TypeInfo& Component::Type() {
    static const TypeInfo type{"Component", &Object::Type(), {}, {}};
    return type;
}

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    UpdateRunning();
}

void Component::UpdateRunning() {
    bool runs = created_ && enabled_ && host_->IsActive() && !IsDestroyed();
    if (runs == running_) return;
    running_ = runs;
    if (runs) return Enabled();
    Disabled();
    // Switching off just the component doesn't stop its routines here; an inactive object does.
    if (!host_->IsActive()) StopRoutines();
}

static Routine CallAfter(float seconds, std::function<void()> call) {
    co_await WaitSeconds{seconds};
    call();
}

void Component::CallLater(float seconds, std::function<void()> call) {
    Routines::Start(*this, CallAfter(seconds, std::move(call)), Routines::Kind::DelayedCall);
}

void Component::CallLater(float seconds, const std::string& method) {
    CallLater(seconds, [this, method] { Call(method); });
}
