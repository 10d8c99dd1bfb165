// How loud the player wants it, from 0 to 1. All of it while nothing is known.
#pragma once

float VolumeSFX();
float VolumeBGM();
