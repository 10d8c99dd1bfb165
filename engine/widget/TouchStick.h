// A stick on the screen, for the fingers that no button wants. The newest one that has leaned it goes on
// leaning it, so a hand that rests somewhere takes it from nobody.
#pragma once

#include <vector>

#include "engine/object/Component.h"

class TouchStick : public Component {
public:
    static constexpr int ORDER = -100;  // others read it in the same frame

    enum class Mode {
        Fixed,    // stays where it rests
        Dynamic,  // comes to the finger, follows it and returns
    };
    Mode mode = Mode::Dynamic;
    Rect area;  // where a finger may land; in the object's own units, as are all lengths
    Vector2 rest;
    float range = 20;         // from the middle to full deflection
    float deadZone = 0.25f;   // less than this along an axis counts as none
    float followFrom = 30;    // a finger further off drags a dynamic stick along
    float reach = 36;         // as far as it is drawn, a fixed stick takes a finger
    Ref<SceneObject> base;    // what is seen of it ...
    Ref<SceneObject> handle;  // ... and of its handle, below the base

    // Hidden, it doesn't lean. It still knows its fingers, and goes on with them when it is back.
    void Hide(bool hide);
    Vector2 Deflection() const { return hidden_ ? Vector2{} : deflection_; }  // -1 to 1, up is positive
    float Magnitude() const { return hidden_ ? 0 : magnitude_; }              // 0 to 1, without the dead zone
    float TouchTime() const { return touchTime_; }                            // seconds that it has been held

    void Enabled() override { LetGo(); }
    void Frame() override;
    void Disabled() override;
    DESCRIBED

private:
    enum class Hold { None, Rests, Leans };
    struct Finger {
        int id;
        bool isBeside;
        Vector2 place, middle;  // where it landed; once a fixed stick has it, the stick's
        Hold hold = Hold::None;
    };

    void HearTouches();
    bool IsOnStick(const Finger& finger) const;
    Vector2 DeflectionOf(Vector2 lean) const;
    void Lean(Finger& finger);
    void LetGo();
    void Show(Vector2 middle, Vector2 lean);

    std::vector<Finger> fingers_;  // in its area, as they have landed
    Vector2 deflection_;
    float magnitude_ = 0, touchTime_ = 0;
    bool hidden_ = false;
};
NAMED_VALUES(TouchStick::Mode, Fixed, Dynamic)
