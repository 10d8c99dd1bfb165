// For who wonders why a test went no further: the scene, its wave, and who is where and does what.
#pragma once

#include <string>

std::string Whereabouts();
