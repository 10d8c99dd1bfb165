// What begins something when the players or the picture have come to its place.
#pragma once

class SceneObject;

class PlaceTrigger {
public:
    virtual ~PlaceTrigger() = default;
    virtual const SceneObject* Receiver() const = 0;
    virtual float PlaceInPicture() const = 0;  // at that moment, from 0 at its left edge to 1 at the right
    void ComeToMeet() { hasCome_ = true; }     // they count as there

protected:
    bool hasCome_ = false;
};
