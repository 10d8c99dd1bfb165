// Tells what a seat without a fighter can press: to join in, choose, pause or leave.
#pragma once

#include "gui/hud/InGameCharSelectSlot.h"
#include "gui/widgets/ButtonHints.h"

class SeatHints : public Component {
public:
    // Content.
    int seat = 0;
    Ref<InGameCharSelectSlot> chooser;
    std::array<Ref<ButtonHints>, 3> lines;

    void Frame() override;
    DESCRIBED
};
