// The head of who sits in the car: at the wheel the first of those who play, then the second.
#pragma once

#include "engine/object/Component.h"

class EscortRider : public Component {
public:
    int i_place = 0;  // content

    void Started() override;
    DESCRIBED
};
