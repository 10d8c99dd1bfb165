/*
 * Runs a list of states, each with its own clock, tracks, timed calls and ways out. StepAll steps
 * each running animator, and Step first looks for a fitting transition, then advances the time,
 * sends the calls that fell due and writes the track values through Apply. Changes of state go
 * through Enter, which resets the clock and tells the listeners. Parameters are the memory between
 * the outside and the transitions: Set and Trigger write them, FollowTransitions reads them.
 */
#include "engine/animation/StateAnimator.h"

#include "engine/loop/Clock.h"
#include "engine/sprite/SpriteAnimator.h"
#include "engine/sprite/TextMesh.h"

DESCRIBE(StateAnimator, Component, FIELDS(states, speed, realTime, paused), METHODS())
DESCRIBE_RECORD(StateAnimator::Track, object, value, keys, smooth)
DESCRIBE_RECORD(StateAnimator::TimedCall, at, method, text)
DESCRIBE_RECORD(StateAnimator::Transition, to, when, test, value)
DESCRIBE_RECORD(StateAnimator::State, name, clip, next, seconds, loops, tracks, calls, transitions)

static std::vector<Ref<StateAnimator>> running;

void StateAnimator::Created() {
    // With no states there is nothing that state_ could point at, so Enter, Apply and Step must
    // not run then.
    if (!states.empty()) Enter(0, 0);
}
void StateAnimator::Enabled() { running.push_back(this); }
void StateAnimator::Disabled() {
    // The entry is blanked, not erased, since a method called during StepAll may switch an
    // animator off and erasing would shift the entries under that loop. StepAll sweeps the blanks
    // out at its end.
    for (Ref<StateAnimator>& animator : running)
        if (animator == this) animator = nullptr;
}

void StateAnimator::CheckContent(Reading& reading) const {
    auto check = [&](const std::string& name) {
        // An empty name passes, as a state without a next one simply stays at its end.
        if (!name.empty() && Find(name) < 0) reading.Mistake("there is no state \"" + name + "\"");
    };
    for (const State& state : states) {
        check(state.next);
        for (const Transition& transition : state.transitions) check(transition.to);
    }
}

long StateAnimator::Find(const std::string& name) const {
    // Of two states with the same name the first is found.
    for (size_t i = 0; i < states.size(); ++i)
        if (states[i].name == name) return long(i);
    return -1;
}

void StateAnimator::Set(const std::string& name, float value) {
    for (Parameter& parameter : parameters_) {
        if (parameter.name != name) continue;
        // This clears the trigger mark as well, so a value given by Set after Trigger lasts until
        // it is set again.
        parameter = {name, value, false};
        return;
    }
    parameters_.push_back({name, value, false});
}

void StateAnimator::Trigger(const std::string& name) {
    // The value 1 is what a transition asks for by default. Set clears the mark, so it has to be
    // put on afterwards.
    Set(name, 1);
    for (Parameter& parameter : parameters_)
        if (parameter.name == name) parameter.trigger = true;
}

float StateAnimator::GetParameter(const std::string& name) const {
    for (const Parameter& parameter : parameters_)
        if (parameter.name == name) return parameter.value;
    // An unknown parameter counts as 0, so a test for Is 0 or Below 1 fits before anything has
    // been set.
    return 0;
}

bool StateAnimator::Play(const std::string& name, float share) {
    long found = Find(name);
    if (found < 0) return false;
    // Length reads state_, so the new state must be in place before the share is turned into
    // seconds: 0.5 of a state of 0.8 seconds starts at 0.4.
    state_ = size_t(found);
    Enter(state_, share * Length());
    return true;
}

const std::string& StateAnimator::CurrentState() const {
    static const std::string none;
    return states.empty() ? none : states[state_].name;
}

float StateAnimator::Length() const {
    if (states.empty()) return 0;
    const State& state = states[state_];
    // Seconds given in the state win over the length of its clip. A result of 0 means that the
    // state has no end of its own.
    if (state.seconds > 0 || state.clip.empty()) return state.seconds;
    const auto* animator = Get<SpriteAnimator>();
    const SheetClip* clip = animator ? animator->FindClip(state.clip) : nullptr;
    // Eight steps at 10 frames per second make 0.8 seconds.
    return clip ? float(clip->steps.size()) / clip->framesPerSecond : 0;
}

float StateAnimator::Share() const { return Length() > 0 ? time_ / Length() : 0; }

void StateAnimator::Enter(size_t state, float time) {
    state_ = state;
    time_ = time;
    completed_ = false;
    const State& entered = states[state];
    if (!entered.clip.empty())
        if (auto* animator = Get<SpriteAnimator>()) animator->Play(entered.clip);
    Apply();
    // Listeners come last, so they find the new state, its time and its first values already in
    // place.
    STATE_ENTERED(*this, entered.name);
}

// Needs at least one key, which Apply makes sure of, and keys in order of time. Before the first
// key and after the last one the value stands still.
static float ValueAt(const StateAnimator::Track& track, float time) {
    const std::vector<Vector2>& keys = track.keys;
    size_t next = 0;
    while (next < keys.size() && keys[next].x <= time) ++next;
    if (next == 0) return keys.front().y;
    if (next == keys.size()) return keys.back().y;
    // The search leaves the earlier key at or before the time and the later one after it, so the
    // divisor is above 0 and two keys at the same time make a jump. With keys (0, 0) and (0.5, 1),
    // time 0.125 has share 0.25, which smoothing turns into 0.0625 * 2.5 = 0.156.
    float share = (time - keys[next - 1].x) / (keys[next].x - keys[next - 1].x);
    if (track.smooth) share = share * share * (3 - 2 * share);
    return Lerp(keys[next - 1].y, keys[next].y, share);
}

static void SetColor(SceneObject& object, float Color::*part, float value) {
    for (const auto& component : object.Components())
        if (auto* tinted = dynamic_cast<Tinted*>(component.get())) tinted->Tint().*part = value;
}

void StateAnimator::Apply() const {
    // In a loop time_ keeps growing, so it is wrapped here: 2.3 seconds in a state of length 1
    // reads the keys at 0.3.
    float time = states[state_].loops && Length() > 0 ? std::fmod(time_, Length()) : time_;
    for (const Track& track : states[state_].tracks) {
        SceneObject* object = track.object.empty() ? &Host() : Host().Find(track.object);
        if (!object || track.keys.empty()) continue;
        float value = ValueAt(track, time);
        // Read afresh for each track, so that an X track and a Y track on one object don't undo
        // each other.
        Vector3 place = object->LocalPosition();
        Vector2 scale = object->LocalScale();
        switch (track.value) {
            case Animated::X:
                object->SetLocalPosition({value, place.y, place.z});
                break;
            case Animated::Y:
                object->SetLocalPosition({place.x, value, place.z});
                break;
            case Animated::Scale:
                object->SetLocalScale({value, value});
                break;
            case Animated::ScaleX:
                object->SetLocalScale({value, scale.y});
                break;
            case Animated::ScaleY:
                object->SetLocalScale({scale.x, value});
                break;
            case Animated::Rotation:
                object->SetRotation(value);
                break;
            case Animated::Red:
                SetColor(*object, &Color::r, value);
                break;
            case Animated::Green:
                SetColor(*object, &Color::g, value);
                break;
            case Animated::Blue:
                SetColor(*object, &Color::b, value);
                break;
            case Animated::Alpha:
                SetColor(*object, &Color::a, value);
                break;
            case Animated::Active:
                object->SetActive(value > 0.5f);
                break;
        }
    }
}

// Sends the calls from `from` up to but without `to`, so a call on the border of two steps goes
// out once. A called method may change the state, and the rest of the old state's calls are then
// left out.
void StateAnimator::CallBetween(float from, float to) {
    size_t state = state_;
    for (size_t i = 0; i < states[state].calls.size() && state == state_; ++i) {
        const TimedCall& call = states[state].calls[i];
        if (call.at < from || call.at >= to) continue;
        if (call.text.empty())
            Host().Send(call.method);
        else
            Host().Send(call.method, {call.text});
    }
}

bool StateAnimator::FollowTransitions() {
    // The first transition that fits wins, so their order in the state is their rank.
    for (const Transition& transition : states[state_].transitions) {
        float value = GetParameter(transition.when);
        bool fits = transition.test == Test::Is      ? value == transition.value
                    : transition.test == Test::Above ? value > transition.value
                                                     : value < transition.value;
        if (!fits) continue;
        // A trigger is used up only by a transition that is taken. Until then it waits, even
        // through other states.
        for (Parameter& parameter : parameters_)
            if (parameter.name == transition.when && parameter.trigger) parameter.value = 0;
        Enter(size_t(Find(transition.to)), 0);
        return true;
    }
    return false;
}

void StateAnimator::Step(float delta) {
    // A change of state takes up the whole step, so the new state begins at time 0 and moves on
    // with the next one.
    if (FollowTransitions()) return;
    float before = time_, length = Length();
    time_ += delta * speed;
    const State& state = states[state_];
    if (length <= 0 || time_ < length) {
        CallBetween(before, time_);
    } else if (state.loops) {
        const float from = std::fmod(before, length), to = std::fmod(time_, length);
        // A smaller remainder means the end was passed. With length 1, going from 0.9 to 1.1 sends
        // the calls from 0.9 to the end, then those from 0 to 0.1.
        const bool comesRound = to < from;
        CallBetween(from, comesRound ? length : to);
        if (comesRound) CallBetween(0, to);
    } else if (!completed_) {
        // CallBetween leaves out its upper end, so the small extra lets a call set exactly at the
        // state's length go out.
        CallBetween(before, length + 1e-3f);
        time_ = length;
        // Keeps the last calls from being sent again while the state rests at its end. Transitions
        // are still tried on each later step.
        completed_ = true;
        if (!state.next.empty()) return Enter(size_t(Find(state.next)), 0);
    }
    Apply();
}

void StateAnimator::StepAll() {
    // The count is taken beforehand, so animators switched on during the walk wait for the next
    // one. They may make the list grow and move, which an index survives and an iterator would
    // not.
    for (size_t i = 0, count = running.size(); i < count; ++i) {
        StateAnimator* animator = running[i].Get();
        if (animator && !animator->paused && !animator->states.empty())
            animator->Step(animator->realTime ? Clock::RealDelta() : Clock::Delta());
    }
    std::erase_if(running, [](const Ref<StateAnimator>& animator) { return !animator; });
}
