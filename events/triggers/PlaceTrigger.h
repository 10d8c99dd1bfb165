// What begins something when the players or the picture have come to its place.
#pragma once

class SceneObject;

class PlaceTrigger {
public:
    virtual ~PlaceTrigger() = default;
    virtual const SceneObject* Receiver() const = 0;
    void ComeToMeet() { hasCome_ = true; }  // they count as there

protected:
    bool hasCome_ = false;
};
