// What stands in the stage, for headless runs: who and what is in play, the clock, the wave, the seats.
#pragma once

#include <nlohmann/json_fwd.hpp>

void WriteReport(nlohmann::ordered_json& report);
