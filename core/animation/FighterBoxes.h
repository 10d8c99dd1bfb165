// Puts the boxes and grab points of a fighter or a boss where the frame on show has them.
#pragma once

#include <functional>
#include <string>

#include "engine/math/Vector.h"

class PlayerAnimation;
class PlayerColliderInfo;
class PlayerController;
struct SheetBox;

class FighterBoxes {
public:
    explicit FighterBoxes(PlayerController& fighter) : fighter(fighter) {}

    void AdjustCollidersAndPivos();
    void ForceAdjustPivos();     // from the reference frames of a hold
    void SwitchOff();            // until the next frame is shown
    void ForceAdjustCaptured();  // the point that it is held by, from the frame on show

    // Where the last point of this name in the frame on show lies; false when there is none.
    bool FindPoint(const char* name, Vector2& place) const;
    void ForEachPoint(const char* name, const std::function<void(Vector2 place)>& visit) const;

private:
    void ReleaseBoxes();
    void Take(const SheetBox& box, const PlayerAnimation& animation);
    PlayerColliderInfo* FindFree(const std::string& name) const;

    PlayerController& fighter;
};
