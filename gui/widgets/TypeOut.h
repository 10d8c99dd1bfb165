#pragma once

#include "engine/sprite/TextMesh.h"

// Shows a text letter by letter, each where it stands in the end.
Routine TypeOut(TextMesh& label, std::string text, float secondsPerLetter);
