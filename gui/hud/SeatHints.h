// Tells the hints beside it what a seat without a fighter can press: to join in, to choose, to pause.
#pragma once

#include "gui/widgets/ButtonHints.h"

class SeatHints : public Component {
public:
    void Frame() override;
    DESCRIBED
};
