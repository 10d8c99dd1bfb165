#include "events/props/Props.h"

#include "events/props/BecameVisibleDispatcher.h"
#include "events/props/BlinkArea.h"
#include "events/props/DynamicObjectTrigger.h"
#include "events/props/OnScreen.h"
#include "events/props/SpriteAnimatorTimeControled.h"
#include "events/props/StageClearDisabler.h"
#include "events/props/VisibleInFrustum.h"

void RegisterProps() {
    RegisterTypes<BecameVisibleDispatcher, BlinkArea, ConfigurableFrustumEvent, DynamicObjectTrigger,
                  OnScreen, SpriteAnimatorTimeControled, StageClearDisabler, VisibleInFrustum,
                  VisibleInFrustumTurnOnOff>();
}
