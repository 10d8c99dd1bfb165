// A script of a stage that an action list runs to its end.
#pragma once

#include "engine/object/Component.h"

class ComplexEvent : public Component {
public:
    virtual Routine Run() = 0;
    DESCRIBED
};
