// The dots in the box over a fighter whom somebody is about to join.
#pragma once

#include "engine/sprite/TextMesh.h"

class WaitingBoxBlink : public Component {
public:
    Ref<TextMesh> waitingDotsLbl;

    void Frame() override;
    DESCRIBED

private:
    float blinkTime = 0;  // of the next change
};
