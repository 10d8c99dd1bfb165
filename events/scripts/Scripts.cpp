#include "events/scripts/Scripts.h"

#include "events/scripts/BossShowEvent.h"
#include "events/scripts/BossStartEvent.h"
#include "events/scripts/ConfigEndVersusGUI.h"
#include "events/scripts/EspirroBossFightEndEvent.h"
#include "events/scripts/FirstAchievement.h"
#include "events/scripts/OnBossDeadEvent.h"
#include "events/scripts/ParqueEndEvent.h"
#include "events/scripts/StageClearEvent.h"

void RegisterScripts() {
    RegisterTypes<BossShowEvent, BossStartEvent, ConfigEndVersusGUI, EspirroBossFightEndEvent,
                  FirstAchievement, HUDZoomEvent, OnBossDeadEvent, StageClearEvent>();
    RegisterTypes<BecoStartEvent, LocadoraBalcaoEvent, LocadoraStartEvent, ParqueEndEvent>();
}
