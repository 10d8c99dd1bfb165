#include "events/Events.h"

#include "events/ActionList.h"
#include "events/BecameVisibleDispatcher.h"
#include "events/ConfigEndVersusGUI.h"
#include "events/DynamicObjectTrigger.h"
#include "events/FirstAchievement.h"
#include "events/StageClearEvent.h"
#include "events/VisibleInFrustum.h"

void RegisterEvents() {
    RegisterTypes<ActionList, BecameVisibleDispatcher, ConfigEndVersusGUI, DynamicObjectTrigger,
                  FirstAchievement, StageClearEvent, VisibleInFrustum>();
}
