// A small state machine that animates an object and what is below it. Each state moves values along keys, may
// play a sprite clip and call methods by name; it changes when a parameter says so or when it has run out.
//
//   "StateAnimator": {"states": [
//       {"name": "Hidden", "transitions": [{"to": "Shown", "when": "Start"}]},
//       {"name": "Shown", "seconds": 0.5, "tracks": [{"value": "Scale", "keys": [[0, 0], [0.5, 1]]}],
//        "calls": [{"at": 0.2, "method": "PlaySound", "text": "whoosh"}], "next": "Hidden"}]}
#pragma once

#include <string>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Read.h"

class StateAnimator : public Component {
public:
    enum class Animated { X, Y, Scale, ScaleX, ScaleY, Rotation, Red, Green, Blue, Alpha, Active };
    enum class Test { Is, Above, Below };

    struct Track {
        std::string object;  // below this one; empty for itself
        Animated value{};
        std::vector<Vector2> keys;  // seconds, value; straight in between
        bool smooth = true;         // slows down towards each key
    };
    struct TimedCall {
        float at = 0;
        std::string method, text{};  // sent to this object with the text, if there is one
    };
    struct Transition {
        std::string to, when;
        Test test = Test::Is;
        float value = 1;
    };
    struct State {
        std::string name, clip{}, next{};
        float seconds = 0;  // 0: as long as its clip, or for ever
        bool loops = false;
        std::vector<Track> tracks{};
        std::vector<TimedCall> calls{};
        std::vector<Transition> transitions{};
    };

    std::vector<State> states;  // it begins in the first one
    float speed = 1;
    bool realTime = false, paused = false;

    Event<StateAnimator&, const std::string&> STATE_ENTERED;

    void Set(const std::string& parameter, float value);
    void Trigger(const std::string& parameter);  // set until the first transition that asks for it
    float GetParameter(const std::string& parameter) const;

    bool Play(const std::string& state,
              float share = 0);  // from that share of its length; false for no such state
    const std::string& CurrentState() const;
    float Length() const;  // seconds of the current state
    float Share() const;   // of its length that has passed; counts on over 1 while it loops
    bool HasCompleted() const { return completed_; }

    static void StepAll();  // the loop's

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    struct Parameter {
        std::string name;
        float value;
        bool trigger;
    };
    void Enter(size_t state, float time);
    void Step(float time);
    void Apply() const;
    void CallBetween(float from, float to);
    bool FollowTransitions();
    long Find(const std::string& state) const;

    std::vector<Parameter> parameters_;
    size_t state_ = 0;
    float time_ = 0;
    bool completed_ = false;
};
NAMED_VALUES(StateAnimator::Animated, X, Y, Scale, ScaleX, ScaleY, Rotation, Red, Green, Blue, Alpha, Active)
NAMED_VALUES(StateAnimator::Test, Is, Above, Below)
DESCRIBED_RECORD(StateAnimator::Track)
DESCRIBED_RECORD(StateAnimator::TimedCall)
DESCRIBED_RECORD(StateAnimator::Transition)
DESCRIBED_RECORD(StateAnimator::State)
