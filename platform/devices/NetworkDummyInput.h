// Stands in the seat of somebody who plays on another machine. Nothing is ever pressed.
#pragma once

#include "platform/devices/IPlatformInput.h"

class NetworkDummyInput : public IPlatformInput {
public:
    NetworkDummyInput() { m_playerID = 0; }
    bool Is(INPUT_TYPE, ButtonEdge) const override { return false; }
    std::string DisplayName() const override { return ""; }
    int GetKeyBinding(INPUT_TYPE) const override { return -1; }
};
