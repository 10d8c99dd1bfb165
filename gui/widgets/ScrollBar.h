// Shows which part of a long list is seen, and nothing where that is all of it.
#pragma once

#include "engine/sprite/ColorBox.h"
#include "engine/widget/ScrollArea.h"

class ScrollBar : public Component {
public:
    Ref<ScrollArea> area;
    Ref<ColorBox> track, thumb;  // the latter below the former

    void AfterFrame() override;
    void CheckContent(Reading& reading) const override;
    DESCRIBED
};
