/*
 * Decides when a waiting coroutine goes on. Each co_await notes in the promise what it waits for
 * and in which frame that began; Step() tests this and resumes the coroutine once the wait is
 * over. An inner routine is stepped through its outer one, so a step passes down to the innermost,
 * and when that ends, the outer one goes on within the same step.
 */
#include "engine/routine/Routine.h"

#include "engine/loop/Clock.h"

using Promise = Routine::promise_type;

// Sums of frame times miss a round figure by less than this.
static constexpr double ROUNDING = 1e-4;

static std::suspend_always BeginWait(Promise& promise, Promise::Wait wait, double until = 0) {
    promise.wait = wait;
    // The deadline is set slightly early, or a sum of frame times that falls just short would cost
    // one more frame.
    promise.until = until - ROUNDING;
    promise.frame = Clock::FrameCount();
    return {};
}

std::suspend_always Promise::await_transform(WaitSeconds time) {
    return BeginWait(*this, Wait::Time, Clock::Time() + double(time.seconds));
}
std::suspend_always Promise::await_transform(WaitRealSeconds time) {
    return BeginWait(*this, Wait::RealTime, Clock::RealTime() + double(time.seconds));
}
std::suspend_always Promise::await_transform(WaitUntil until) {
    condition = std::move(until.condition);
    return BeginWait(*this, Wait::Condition);
}
std::suspend_always Promise::await_transform(NextFrame) { return BeginWait(*this, Wait::Frame); }
std::suspend_always Promise::await_transform(EndOfFrame) { return BeginWait(*this, Wait::EndOfFrame); }

static bool IsOver(Promise& promise, RoutinePhase phase) {
    // This is the state before the first step, as a routine is created suspended.
    if (promise.wait == Promise::Wait::None) return true;
    if (promise.wait == Promise::Wait::EndOfFrame) return phase == RoutinePhase::EndOfFrame;
    // Both phases are passed on, so that an inner routine can itself wait for the end of the
    // frame.
    if (promise.wait == Promise::Wait::Inner) return promise.inner->Step(phase);
    // A wait never ends in the frame in which it began, so even WaitSeconds{0} lasts until the
    // next one.
    if (phase != RoutinePhase::Frame || promise.frame == Clock::FrameCount()) return false;
    switch (promise.wait) {
        case Promise::Wait::Time:
            return Clock::Time() >= promise.until;
        case Promise::Wait::RealTime:
            return Clock::RealTime() >= promise.until;
        case Promise::Wait::Condition:
            return promise.condition();
        default:
            return true;
    }
}

bool Routine::Step(RoutinePhase phase) {
    if (handle_.done()) return true;
    Promise& promise = handle_.promise();
    if (!IsOver(promise, phase)) return false;
    // The old wait is cleared before resuming, because the coroutine notes its next one while it
    // runs; clearing afterwards would wipe that out.
    promise.wait = Promise::Wait::None;
    promise.condition = nullptr;
    promise.inner.reset();
    handle_.resume();
    // What the coroutine threw was kept in the promise and now goes on to whoever called Step().
    if (promise.error) std::rethrow_exception(promise.error);
    return handle_.done();
}
