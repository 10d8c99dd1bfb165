// Stands in a scene for a fighter who isn't there yet: that of a seat, or a fixed one.
#pragma once

#include "engine/object/Component.h"

class NormalPlayerController;
class PlayerSlot;

class PlayerControllerContainer : public Component {
public:
    // Content.
    bool isPlayer = false;
    int playerIdx = 0;                             // the seat
    Ref<NormalPlayerController> playerController;  // where it is no player

    NormalPlayerController* AquirePlayerController() const;
    bool CanAquire() const;  // there is a fighter, or one is on its way
    bool IsAvailable() const { return CanAquire() && AquirePlayerController(); }
    Routine WaitForFighter() const;  // until it is available, or never will be
    DESCRIBED

private:
    PlayerSlot* Seat() const;
};
