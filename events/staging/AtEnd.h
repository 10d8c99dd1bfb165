// In a routine: what must be put right however it ends, also when it is stopped half way. Not when its owner
// is gone.
#pragma once

#include <functional>

#include "engine/object/Object.h"

class AtEnd {
public:
    AtEnd(Object& owner, std::function<void()> call) : owner_(&owner), call_(std::move(call)) {}
    AtEnd(const AtEnd&) = delete;
    ~AtEnd() {
        if (owner_) call_();
    }

private:
    Ref<Object> owner_;
    std::function<void()> call_;
};
