// The stick as the layout page shows it: it goes where the finger on its button goes.
#pragma once

#include "engine/object/Component.h"

class DummyJoysitck : public Component {
public:
    // As layouts store it: on a canvas 1080 high, from the lower left corner.
    Vector2 AnchoredPosition() const { return anchoredPosition_; }
    void SetAnchoredPosition(Vector2 position);
    static Vector2 ToUnits(Vector2 onCanvas);
    static Vector2 OnPicture(Vector2 onCanvas);  // the nearest place where all of it can be seen and used

    void Frame() override;
    DESCRIBED

private:
    Vector2 anchoredPosition_;
};
