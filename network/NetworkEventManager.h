// Looks after a game that several machines play.
#pragma once

#include "engine/object/Component.h"

class IPlatformInput;

class NetworkEventManager : public Component {
public:
    static Ref<NetworkEventManager> instance;

    bool IsFriendlyFireOn = false;
    void OnInputTimeout(IPlatformInput& aUser);

    DESCRIBED
};
