// Sends a message, once, to an object that has come as far to the right as this one stands.
#pragma once

#include "core/object/DynamicLevelObject.h"

class DynamicObjectTrigger : public Component {
public:
    // Content.
    Ref<DynamicLevelObject> Target;
    std::string Message = "Interact";

    void AfterFrame() override;
    DESCRIBED

private:
    bool _once = false;
};
