// A timed sequence written from top to bottom, resumed once per frame.
//
//   Routine Vent::Blow() {
//       co_await WaitSeconds{f_warningTime};
//       co_await WaitUntil{[this] { return !IsBlocked(); }};
//       co_await FadeOut();   // another routine, to its end
//   }
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

struct WaitSeconds {
    float seconds;
};  // scaled game time
struct WaitRealSeconds {
    float seconds;
};
struct WaitUntil {
    std::function<bool()> condition;
};  // tested once per frame
struct NextFrame {};
struct EndOfFrame {};  // goes on when everything of this frame is done, before it is drawn

enum class RoutinePhase { Frame, EndOfFrame };

class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Routine() {
        if (handle_) handle_.destroy();
    }

    // Goes on unless it still waits; true once it has ended.
    bool Step(RoutinePhase phase);

private:
    explicit Routine(Handle handle) : handle_(handle) {}
    Handle handle_;
};

struct Routine::promise_type {
    enum class Wait { None, Time, RealTime, Condition, Frame, EndOfFrame, Inner };
    Wait wait = Wait::None;
    double until = 0;
    long frame = 0;  // in which the wait began
    std::function<bool()> condition;
    std::unique_ptr<Routine> inner;
    std::exception_ptr error;

    struct InnerAwaiter {
        promise_type& outer;
        bool await_ready() {
            if (!outer.inner->Step(RoutinePhase::Frame)) return false;
            outer.inner.reset();
            return true;
        }
        void await_suspend(Handle) { outer.wait = Wait::Inner; }
        void await_resume() {}
    };

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    std::suspend_always await_transform(WaitSeconds time);
    std::suspend_always await_transform(WaitRealSeconds time);
    std::suspend_always await_transform(WaitUntil until);
    std::suspend_always await_transform(NextFrame);
    std::suspend_always await_transform(EndOfFrame);
    InnerAwaiter await_transform(Routine routine) {
        inner = std::make_unique<Routine>(std::move(routine));
        return {*this};
    }
};
