#include "events/triggers/Triggers.h"

#include "events/triggers/BecameVisibleDispatcher.h"
#include "events/triggers/DynamicObjectTrigger.h"
#include "events/triggers/PlayerProximityTrigger.h"
#include "events/triggers/VisibleInFrustum.h"

void RegisterTriggers() {
    RegisterTypes<BecameVisibleDispatcher, ConfigurableFrustumEvent, DynamicObjectTrigger,
                  PlayerProximityTrigger, VisibleInFrustum, VisibleInFrustumTurnOnOff>();
}
