// Tells the hints beside it what a seat without a fighter can press: to join in, choose, pause or leave.
#pragma once

#include "gui/hud/InGameCharSelectSlot.h"
#include "gui/widgets/ButtonHints.h"

class SeatHints : public Component {
public:
    Ref<InGameCharSelectSlot> chooser;

    void Frame() override;
    DESCRIBED
};
