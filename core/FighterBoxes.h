// Puts a fighter's boxes and grab points where the frame on show has them.
#pragma once

#include "engine/math/Vector.h"

class NormalPlayerController;
struct SheetBox;

class FighterBoxes {
public:
    explicit FighterBoxes(NormalPlayerController& fighter) : fighter(fighter) {}

    void AdjustCollidersAndPivos();
    void ForceAdjustPivos();     // from the reference frames of a hold
    void ForceAdjustCaptured();  // the point that it is held by, from the frame on show

    // Where the last point of this name in the frame on show lies; false when there is none.
    bool FindPoint(const char* name, Vector2& place) const;

private:
    NormalPlayerController& fighter;
};
