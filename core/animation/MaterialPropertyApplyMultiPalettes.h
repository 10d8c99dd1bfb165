// Other colours for a sprite whose sheet has several pages, each with its own palette.
#pragma once

#include <string>
#include <vector>

#include "engine/sprite/Sprite.h"

class MaterialPropertyApplyMultiPalettes : public Component {
public:
    std::vector<std::string> palettes;  // by page
    bool isDestroyable = false;         // not in the bonus stages, which have colours of their own

    void Enabled() override;
    void AfterFrame() override;
    DESCRIBED

private:
    Ref<Sprite> sprite;
    int _materialIdx = -1;
    bool m_active = true;
};
