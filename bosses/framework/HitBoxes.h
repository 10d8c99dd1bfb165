// For what a boss sends out: lays its boxes on the "C_HIT" of a frame, and switches the rest of them off.
#pragma once

#include <algorithm>

#include "core/attack/PlayerColliderInfo.h"
#include "engine/sprite/SheetFile.h"

template<class Box>
void PlaceHitBoxes(const std::vector<Ref<Box>>& boxes, const SheetFrame& frame, bool facesRight) {
    auto next = frame.boxes.begin();
    for (const Ref<Box>& box : boxes) {
        if (!box) continue;
        next = std::ranges::find(next, frame.boxes.end(), "C_HIT", &SheetBox::name);
        if (next == frame.boxes.end()) {
            box->Host().SetActive(false);
            continue;
        }
        box->ConfigureCollider(*next, {1, 1}, facesRight, /*firstOrientationIsRight=*/true);
        ++next;
    }
}
