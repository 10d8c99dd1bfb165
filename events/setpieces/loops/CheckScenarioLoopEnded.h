// A script that lasts until a loop of scenery has ended.
#pragma once

#include "events/cutscene/ComplexEvent.h"
#include "events/setpieces/loops/ScenarioLoop.h"

class CheckScenarioLoopEnded : public ComplexEvent {
public:
    Ref<ScenarioLoop> _scenarioLoopToCheck;

    Routine Run() override;
    DESCRIBED
};
