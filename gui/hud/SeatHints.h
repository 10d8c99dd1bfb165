// Tells what a seat without a fighter can press: to join in, choose, pause or leave. And who has lost all
// lives that he may come back.
#pragma once

#include "gui/hud/InGameCharSelectSlot.h"
#include "gui/widgets/ButtonHints.h"

class SeatHints : public Component {
public:
    // Content.
    int seat = 0;
    Ref<InGameCharSelectSlot> chooser;
    std::array<Ref<ButtonHints>, 3> lines;
    Ref<TextMesh> backInShop;

    void Frame() override;
    DESCRIBED
};
