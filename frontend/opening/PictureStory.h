// Pictures, which are the objects below it, shown one at a time with a line of text. A cutscene turns the
// pages.
#pragma once

#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"

class PictureStory : public Component {
public:
    // Content.
    Ref<TextMesh> caption;
    Ref<Sprite> cover;  // each picture comes out of it

    void Show(const std::string& picture);
    void Tell(const std::string& textId);

    void Frame() override;
    DESCRIBED
};
