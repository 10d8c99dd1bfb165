// The session of a match against each other. It is found in the scene, and ends with it unless somebody keeps
// its object.
#pragma once

#include "stage/session/GameSession.h"

class GameVersusSession : public GameSession {
public:
    static GameVersusSession& CreateVersus(Seats aSlots);
    static GameVersusSession& CreateDefaultVersus();  // for a match that is started by itself
    DESCRIBED
};
