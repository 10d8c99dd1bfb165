#pragma once

#include "stage/session/GameState.h"

class PlayerSlot;

// Replaces the run that the owner could continue by one that begins at this stage. One that begins in a bonus
// stage can't be continued.
void BeginSavedRun(const PlayerSlot& seat, Level stage);

// The owner's seat leaves its fighter, lives and points in the save; any other, and any online, nothing.
void UpdateSavedRun(const PlayerSlot& seat);
