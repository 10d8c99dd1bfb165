// One half of the keyboard.
#pragma once

#include <array>

#include "platform/IPlatformInput.h"

class KeyboardInput : public IPlatformInput {
public:
    explicit KeyboardInput(int aControllerID);

    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;
    void ResetAll() override {}
    std::string DisplayName() const override;
    int PlayerID() const override { return m_playerID; }
    void AssociateWithPlayer(int aPlayerID) override { m_playerID = aPlayerID; }
    void PlayAudio(const std::shared_ptr<SoundClip>&) override {}

private:
    const int m_controllerID;
    int m_playerID = -1;
    std::array<int, 10> m_keyBindings;  // by INPUT_TYPE
};
