// What this game takes from the other players of its room: one table says who may tell it what, and within
// which bounds.
#pragma once

#include "engine/service/RoomGuard.h"

class Authority : public RoomGuard {
public:
    bool TakesCall(const NetView& view, const std::string& method, const Values& arguments) const override;
    bool TakesState(const NetView& view, const Component& component, const Values& state) const override;
    bool TakesOwner(const NetView& view) const override;
    bool TakesEnd(const NetView& view) const override;
    bool TakesObject(const std::string& templateName, Vector3 position) const override;
    bool TakesRoomProperty(const std::string& name, const Value& value) const override;

    static bool Lists(const std::string& what);  // a call, or a component with a state
};
