// Other colours for a sprite whose sheet has palettes.
#pragma once

#include <string>

#include "engine/sprite/Sprite.h"

class MaterialPropertyApplyPalette : public Component {
public:
    std::string palette;
    bool isDestroyable = false;  // not in the bonus stages, which have colours of their own

    void ApplyPallete(const std::string& name) { palette = name; }

    void Enabled() override;
    void AfterFrame() override;
    DESCRIBED

private:
    Ref<Sprite> sprite;
    bool m_active = true;
};
