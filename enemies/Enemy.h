// What a common enemy thinks with.
#pragma once

#include "engine/object/Component.h"

class NormalPlayerController;
class PlayerController;

enum class IA_ACTION { NONE, HUNT, DODGE, ATTACK, STAY, PEEKING };

class Enemy : public Component {
public:
    Ref<NormalPlayerController> playerController_controller;  // its own fighter
    Ref<PlayerController> playerController_target;            // whom it is after, if anybody
    IA_ACTION enum_action = IA_ACTION::NONE;

    void Created() override;
    DESCRIBED
};
