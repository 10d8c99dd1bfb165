// A stick on the screen. The button beside it takes the finger, its area is where one may land.
#pragma once

#include "engine/object/Component.h"

class TouchStick : public Component {
public:
    static constexpr int ORDER = -100;  // others read it in the same frame

    enum class Mode {
        Fixed,    // stays where it rests
        Dynamic,  // comes to the finger, follows it and returns
    };
    Mode mode = Mode::Dynamic;
    Vector2 rest;             // in the object's own units, as are all lengths
    float range = 20;         // from the middle to full deflection
    float deadZone = 0.25f;   // less than this along an axis counts as none
    float followFrom = 30;    // a finger further off drags a dynamic stick along
    Ref<SceneObject> base;    // what is seen of it ...
    Ref<SceneObject> handle;  // ... and of its handle, below the base

    // Hidden, it doesn't lean. It still knows its finger, and goes on with it when it is back.
    void Hide(bool hide);
    Vector2 Deflection() const { return hidden_ ? Vector2{} : deflection_; }  // -1 to 1, up is positive
    float Magnitude() const { return hidden_ ? 0 : magnitude_; }              // 0 to 1, without the dead zone
    float TouchTime() const { return touchTime_; }                            // seconds that it has been held

    void Enabled() override { LetGo(); }
    void Frame() override;
    void Disabled() override { LetGo(); }
    DESCRIBED

private:
    void LetGo();
    void Show(Vector2 lean);

    Vector2 middle_, deflection_;
    float magnitude_ = 0, touchTime_ = 0;
    bool held_ = false, meant_ = false, hidden_ = false;
};
NAMED_VALUES(TouchStick::Mode, Fixed, Dynamic)
