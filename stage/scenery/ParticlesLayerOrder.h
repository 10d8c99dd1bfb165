// Draws a particle effect at a fixed depth.
#pragma once

#include "engine/render/Renderer.h"

class ParticlesLayerOrder : public Component {
public:
    Ref<Renderer> particleSystem_system;
    std::string str_layer;  // none: its own
    int i_defaulOrder = 0;

    void Created() override;
    DESCRIBED
};
