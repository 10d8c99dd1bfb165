// A street to try fighters in: each of them listens to one half of the keyboard.
#pragma once

#include <vector>

#include "engine/object/Component.h"

class PlayerInput;

class Gym : public Component {
public:
    std::vector<Ref<PlayerInput>> players;

    void Started() override;
    DESCRIBED
};
