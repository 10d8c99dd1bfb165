// Dots that come and go on the text beside it, while something is saved or loaded.
#pragma once

#include "engine/object/Component.h"

class DotAnimation : public Component {
public:
    bool m_playOnEnabled = true;

    void Play();

    void Enabled() override;
    DESCRIBED
};
