// Where the campaign goes on after a cleared stage, and what players keep of it.
#pragma once

#include <string>

namespace StageRouting {
std::string LeadOn();  // records the progress; answers the next scene
}
