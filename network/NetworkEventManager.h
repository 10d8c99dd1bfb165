// Looks after a game that several machines play.
#pragma once

#include "engine/object/Component.h"

class IPlatformInput;

class NetworkEventManager : public Component {
public:
    static Ref<NetworkEventManager> instance;

    bool IsFriendlyFireOn() const;  // whoever made the room decides
    void OnInputTimeout(IPlatformInput& aUser);

    void Created() override { instance = this; }
    DESCRIBED
};
