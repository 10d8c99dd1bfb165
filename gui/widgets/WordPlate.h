// What words lie on: as large as they are, and only there while there are any.
#pragma once

#include "engine/sprite/Sprite.h"
#include "gui/widgets/ButtonHints.h"

class WordPlate : public Component {
public:
    // Content: all that may stand on it.
    std::vector<Ref<TextMesh>> texts;
    std::vector<Ref<ButtonHints>> rows;
    Vector2 margin;  // around the letters, on either side

    void AfterFrame() override;
    DESCRIBED

private:
    std::optional<Rect> Words() const;
};
