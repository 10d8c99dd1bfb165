// The picture of a key or of a pad's button, around its object and as wide as its name needs.
#pragma once

#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"
#include "gui/widgets/KeyLabel.h"

class KeyCap : public Component {
public:
    // Content.
    Ref<Sprite> cap;
    Ref<TextMesh> label;

    void Show(const KeyLabel& key);
    float Width() const { return cap->size.x; }
    DESCRIBED
};
