// A lock or a pause that several may want at once. It lasts while anybody holds it; a holder lets go only of
// its own hold, and a hold ends with its holder.
//
// Assigning sets the one hold that has no holder. It is for those who take turns: one script stops the clock,
// the next one starts it again.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/object/Object.h"

class Holds {
public:
    operator bool() const { return (isShared_ || Any(holders_)) && !Any(lifters_); }

    Holds& operator=(bool hold) {
        isShared_ = hold;
        return *this;
    }
    bool IsShared() const { return isShared_; }

    void Set(bool hold, const Object& holder) { Enter(holders_, hold, holder); }
    // While it is lifted nobody's hold counts, and none is lost.
    void Lift(bool lift, const Object& lifter) { Enter(lifters_, lift, lifter); }

private:
    using List = std::vector<LifelineHold>;

    static bool Any(const List& list) {
        return std::any_of(list.begin(), list.end(), [](const LifelineHold& each) { return each.Get(); });
    }
    static void Enter(List& list, bool isIn, const Object& who) {
        std::erase_if(list, [&](const LifelineHold& each) { return !each.Get() || each.Get() == &who; });
        if (isIn) list.emplace_back(who.GetLifeline());
    }

    bool isShared_ = false;
    List holders_, lifters_;
};
