// What a game takes from the other players of its room. It is asked before anything of theirs counts, while
// Rooms::Sender() is who wants it. What it refuses is ignored, with a line in the log.
#pragma once

#include <string>

#include "engine/math/Vector.h"
#include "engine/object/Value.h"

class Component;
class NetView;

class RoomGuard {
public:
    virtual ~RoomGuard() = default;
    virtual bool TakesCall(const NetView& view, const std::string& method, const Values& arguments) const = 0;
    virtual bool TakesState(const NetView& view, const Component& component, const Values& state) const = 0;
    virtual bool TakesOwner(const NetView& view) const = 0;  // another one
    virtual bool TakesEnd(const NetView& view) const = 0;    // of its object
    virtual bool TakesObject(const std::string& templateName, Vector3 position) const = 0;
    virtual bool TakesRoomProperty(const std::string& name, const Value& value) const = 0;

    static void Set(const RoomGuard* guard);  // none: all is taken

    // A message may have left before its sender heard that somebody else decides now.
    static bool HasDecided(const NetView& view, int player);  // its owner, or the last one
    static bool HasBeenMaster(int player);                    // lately

    // Whether others do no more to a thing than this: `most` at once, and `aSecond` after that. Who wasn't
    // heard for a while may have done as much in that time.
    static bool KeepsPace(const NetView& view, double amount, double aSecond, double most);
};
