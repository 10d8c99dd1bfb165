// A box that notices others on its layer. The components of its object hear of each contact: ContactBegan
// once, ContactStays every physics step, ContactEnded when they part. A box that is switched off and on again
// begins its contacts anew; one that is only moved or resized does not. A box without size touches nothing.
#pragma once

#include "engine/object/Component.h"

class TriggerBox : public Component {
public:
    Vector2 centre, size;
    float angle = 0;  // degrees, besides the object's own

    struct Corners {
        Vector2 at[4];
        Rect bounds;
    };
    Corners InWorld() const;
    bool Touches(const TriggerBox& other) const;

    // The loop's: finds all contacts of now. `stays` is off for a pass outside a physics step.
    static void FindContacts(bool stays);

    void Enabled() override;
    void Disabled() override;
    DESCRIBED

private:
    long switchedOn_ = 0;  // a new number each time
};
