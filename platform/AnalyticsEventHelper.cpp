#include "platform/AnalyticsEventHelper.h"

#include "engine/object/World.h"
#include "engine/service/Analytics.h"

DESCRIBE(AnalyticsEventHelper, Component, FIELDS(), METHODS())

Ref<AnalyticsEventHelper> AnalyticsEventHelper::Instance;

void AnalyticsEventHelper::Created() {
    if (Instance) return World::Destroy(Host());  // one start, one event
    Instance = this;
    World::KeepAcrossScenes(Host());
    LogEvent("Jogo_Iniciado", "Iniciado", 0);
}

void AnalyticsEventHelper::LogEvent(const std::string& category, const std::string& action, int value) {
    Analytics::Send(category, {{action, value}});
}
