#include "gui/widgets/ScrollBar.h"

#include "engine/object/Read.h"

DESCRIBE(ScrollBar, Component, FIELDS(area, track, thumb), METHODS())

void ScrollBar::CheckContent(Reading& reading) const {
    if (!area || !track || !thumb) reading.Mistake("a ScrollBar needs an area, a track and a thumb");
}

void ScrollBar::AfterFrame() {
    constexpr float SHORTEST = 8;
    const float seen = area->VisibleLength(), all = area->contentLength;
    track->Host().SetActive(all > seen);
    if (all <= seen) return;
    const float length = track->size.y;
    thumb->size.y = std::max(length * seen / all, SHORTEST);
    thumb->Host().SetLocalPosition({0, (length - thumb->size.y) * (0.5f - area->Value())});
}
