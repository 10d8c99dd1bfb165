// Shows a part of a long content, which a finger or the mouse wheel moves. The button on the same object is
// its background and takes the finger; its area is all that is seen of the content.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/widget/Button.h"

class ScrollArea : public Component {
public:
    static constexpr int ORDER = 100;  // content that was moved or added this frame is cut too

    Ref<SceneObject> content;  // whatever is put below it scrolls
    float contentLength = 0;   // units, downwards

    Event<ScrollArea&> SCROLLED;  // by the player

    float VisibleLength() const { return Background().area.Height(); }
    float Value() const { return value_; }  // 0 at the top, 1 at the bottom
    void SetValue(float value);             // tells nobody
    Button& Background() const { return *Get<Button>(); }

    void Created() override;
    void Frame() override;
    void AfterFrame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    float Hidden() const { return std::max(contentLength - VisibleLength(), 0.f); }
    void Scroll(float units);

    float value_ = 0, top_ = 0;
    bool pressed_ = false, drags_ = false;
    float dragged_ = 0;  // the height at which the finger was last
};
