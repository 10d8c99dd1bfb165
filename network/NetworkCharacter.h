// Keeps a fighter in step with its copies on other machines: the owner's decides and tells, the others
// follow.
#pragma once

#include "engine/service/NetView.h"

class NormalPlayerController;

class NetworkCharacter : public Component, public SharedState {
public:
    bool PauseNetworkVO = false;  // neither tells nor follows

    void CheckInputs();  // who drives the fighter?

    void WriteState(ValueStream& out) override;
    void ReadState(ValueStream& in) override;

    void Created() override;
    void Enabled() override { CheckInputs(); }
    DESCRIBED

protected:
    bool IsInPlay() const;

    Ref<NormalPlayerController> controller;
};
