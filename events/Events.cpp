#include "events/Events.h"

#include "events/cutscene/ActionList.h"
#include "events/props/BecameVisibleDispatcher.h"
#include "events/props/DynamicObjectTrigger.h"
#include "events/props/VisibleInFrustum.h"
#include "events/scripts/ConfigEndVersusGUI.h"
#include "events/scripts/FirstAchievement.h"
#include "events/scripts/StageClearEvent.h"

void RegisterEvents() {
    RegisterTypes<ActionList, BecameVisibleDispatcher, ConfigEndVersusGUI, DynamicObjectTrigger,
                  FirstAchievement, StageClearEvent, VisibleInFrustum>();
}
