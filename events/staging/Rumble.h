// Shakes the pads of all who play. They rest while the world stands still, and stop however the routine ends.
#pragma once

#include "engine/routine/Routine.h"

Routine RumblePads(float seconds, float leftMotor, float rightMotor);
void SetPadsRumbling(float leftMotor, float rightMotor);  // for who decides anew in each frame; 0, 0 stops
