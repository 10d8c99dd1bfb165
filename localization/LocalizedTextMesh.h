// Shows one text of the current language on the text mesh beside it.
#pragma once

#include <array>

#include "engine/object/Component.h"
#include "localization/Language.h"
#include "localization/LocalizedTextID.h"

class LocalizedTextMesh : public Component {
public:
    LocalizedTextID referenceID = NO_TEXT;          // none: the label keeps the text of its scene
    std::array<float, LANGUAGE_COUNT> scaleAdjust;  // the label's size in each language

    LocalizedTextMesh() { scaleAdjust.fill(1); }
    void Created() override { RefreshString(); }
    void RefreshString();
    DESCRIBED
};
