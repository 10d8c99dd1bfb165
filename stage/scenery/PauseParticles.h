// Particles hang in the air while the game is paused.
#pragma once

#include "engine/animation/ParticleSystem.h"

class PauseParticles : public Component {
public:
    Ref<ParticleSystem> particles;  // none: those on the object

    void Created() override;
    void Frame() override;
    DESCRIBED
};
