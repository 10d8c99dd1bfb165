// Puts a fighter's boxes and grab points where the frame on show has them.
#pragma once

#include <string>

#include "engine/math/Vector.h"

class NormalPlayerController;
class PlayerAnimation;
class PlayerColliderInfo;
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
    void ReleaseBoxes();
    void Take(const SheetBox& box, const PlayerAnimation& animation);
    PlayerColliderInfo* FindFree(const std::string& name) const;

    NormalPlayerController& fighter;
};
