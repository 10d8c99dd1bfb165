// Stands in the seat of somebody who plays on another machine. Nothing is ever pressed.
#pragma once

#include "platform/IPlatformInput.h"

class NetworkDummyInput : public IPlatformInput {
public:
    bool Is(INPUT_TYPE, ButtonEdge) const override { return false; }
    void ResetAll() override {}
    std::string DisplayName() const override { return ""; }
    int PlayerID() const override { return m_playerID; }
    void AssociateWithPlayer(int aPlayerID) override { m_playerID = aPlayerID; }
    void PlayAudio(const std::shared_ptr<SoundClip>&) override {}

private:
    int m_playerID = 0;
};
