#include "engine/widget/ScrollArea.h"

#include "engine/object/Read.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

DESCRIBE(ScrollArea, Component, FIELDS(content, contentLength), METHODS())

static constexpr float DRAG_BEGINS = 4;  // units; a finger that taps is never quite still
static constexpr float WHEEL_LINE = 12;  // units

void ScrollArea::CheckContent(Reading& reading) const {
    if (!content || !Get<Button>() || VisibleLength() <= 0)
        reading.Mistake("a ScrollArea needs a content, and a Button with an area beside it");
}

void ScrollArea::Created() { top_ = content ? content->LocalPosition().y : 0; }

void ScrollArea::SetValue(float value) {
    value_ = Hidden() > 0 ? std::clamp(value, 0.f, 1.f) : 0;
    Vector3 place = content->LocalPosition();
    place.y = top_ + value_ * Hidden();
    content->SetLocalPosition(place);
}

void ScrollArea::Scroll(float units) {
    float before = value_;
    if (Hidden() > 0) SetValue(value_ + units / Hidden());
    if (value_ != before) SCROLLED(*this);
}

void ScrollArea::Frame() {
    const Button& background = Background();
    float height = background.TouchPoint().y;
    if (background.IsPressed()) {
        if (!pressed_) {
            pressed_ = true;
            drags_ = false;
            dragged_ = height;
        }
        drags_ = drags_ || std::abs(height - dragged_) > DRAG_BEGINS;
        if (drags_) {
            Scroll(height - dragged_);
            dragged_ = height;
        }
    } else {
        pressed_ = false;
    }
    if (Input::Wheel() != 0 && background.Contains(Input::Pointer())) Scroll(-Input::Wheel() * WHEEL_LINE);
}

static void CutBelow(SceneObject& object, const Rect& seen) {
    for (const auto& component : object.Components())
        if (auto* renderer = dynamic_cast<Renderer*>(component.get())) renderer->CutTo(seen);
    for (const auto& child : object.Children()) CutBelow(*child, seen);
}

void ScrollArea::AfterFrame() { CutBelow(*content, Host().Place().BoundsOf(Background().area)); }
