// A pad that notes how it is shaken.
#pragma once

#include <algorithm>

#include "platform/devices/NetworkDummyInput.h"

class FeltPad : public NetworkDummyInput {
public:
    float leftMotor = 0, rightMotor = 0;  // at present
    float strongest = 0;

    void SetRumble(float aLeftMotor, float aRightMotor) override {
        leftMotor = aLeftMotor;
        rightMotor = aRightMotor;
        strongest = std::max({strongest, leftMotor, rightMotor});
    }
    bool Rests() const { return leftMotor == 0 && rightMotor == 0; }
};
