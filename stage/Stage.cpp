#include "stage/Stage.h"

#include "stage/GameVersusSession.h"
#include "stage/Scenery.h"

void RegisterStage() { RegisterTypes<GameSession, GameVersusSession, Scenery>(); }
