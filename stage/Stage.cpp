#include "stage/Stage.h"

#include "stage/Scenery.h"

void RegisterStage() { RegisterTypes<Scenery>(); }
