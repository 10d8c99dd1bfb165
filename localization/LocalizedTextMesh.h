// Shows one text of the current language on the text mesh beside it.
#pragma once

#include <array>

#include "engine/object/Component.h"
#include "localization/LocalizedTextID.h"

class LocalizedTextMesh : public Component {
public:
    LocalizedTextID referenceID = NO_TEXT;               // none: the label keeps the text of its scene
    std::array<float, 6> scaleAdjust{1, 1, 1, 1, 1, 1};  // the label's size in each language

    void Created() override { RefreshString(); }
    void RefreshString();
    DESCRIBED
};
