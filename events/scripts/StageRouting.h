// Where the campaign goes on after a cleared stage, and what players keep of it.
#pragma once

#include <string>

namespace StageRouting {
void RecordClear();    // the stage counts from now on, whatever happens to the game
std::string LeadOn();  // answers the next scene; records the stage if that wasn't done
}  // namespace StageRouting
