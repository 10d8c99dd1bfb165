/*
 * Waits frame by frame for a loop to end, and finishes too if the loop disappears meanwhile.
 */
#include "events/setpieces/loops/CheckScenarioLoopEnded.h"

#include "engine/log/Log.h"
#include "engine/object/Read.h"

DESCRIBE(CheckScenarioLoopEnded, ComplexEvent, FIELDS(_scenarioLoopToCheck), METHODS())

Routine CheckScenarioLoopEnded::Run() {
    if (!_scenarioLoopToCheck) co_return;
    // Copied now, because the loop may be gone by the last log line.
    const std::string name = _scenarioLoopToCheck->Host().Name();
    Log::Info("[CheckScenarioLoopEnded] Waiting for Scenario Loop " + name + " to End.");
    while (_scenarioLoopToCheck && !_scenarioLoopToCheck->Ended()) co_await NextFrame{};
    Log::Info("[CheckScenarioLoopEnded] Scenario Loop " + name + " Ended!");
}
