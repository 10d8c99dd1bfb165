// Tells another object when this one comes into view and when it leaves it, as if that one were seen itself.
#pragma once

#include "engine/object/Component.h"

class BecameVisibleDispatcher : public Component {
public:
    Ref<SceneObject> Target;

    void BecameSeen() override { Tell(&Component::BecameSeen); }
    void BecameUnseen() override { Tell(&Component::BecameUnseen); }
    DESCRIBED

private:
    void Tell(void (Component::*notice)());
};
