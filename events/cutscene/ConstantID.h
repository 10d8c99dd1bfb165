// A number by which an object is found where no path leads to it.
#pragma once

#include "engine/object/World.h"

class ConstantID : public Component {
public:
    int constantID = 0;  // 0: none
    DESCRIBED
};

struct Serializer {
    // Among the active ones.
    template<class T>
    static T* returnComponent(int constantID) {
        if (constantID == 0) return nullptr;
        for (T* component : World::FindAll<T>())
            if (auto* id = component->template Get<ConstantID>(); id && id->constantID == constantID)
                return component;
        return nullptr;
    }
};
