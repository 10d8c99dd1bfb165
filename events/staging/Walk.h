// Walks fighters somewhere by pressing their directions for them, whatever locks their input. Who is stuck on
// the way is put at the goal, so a walk always ends.
#pragma once

#include "engine/object/Component.h"

class NormalPlayerController;

struct Gait {
    float allowedOffset = 10;  // so near is there
    bool ignoreY = false;
    bool run = false;
    float longestStall = 7, longestWalk = 12;  // seconds; paused ones don't count
    bool putsAtGoal = true;                    // after them; otherwise it stays where it is
    bool isInAFight = false;                   // who is struck or held on the way isn't stuck
};

Routine Walk(Ref<NormalPlayerController> fighter, Vector2 goal, Gait gait = {});
// All at the same time, into a row whose foremost, or middle, is at `place`. They look to where it leads.
Routine WalkPlayers(Vector2 place, bool toRight, Gait gait = {}, bool aroundIt = false);
// So that each is seen whole: out of each other, out from behind a boss, and none in `front` of the floor,
// where a lowered dialog box lies. Who stands well stays there. They look where they looked, or at the boss.
Routine SpreadPlayers(float front = 0);

void PlaceFighter(NormalPlayerController& fighter, Vector2 place);  // at once, on the floor
void StopScriptedInput(NormalPlayerController& fighter);            // ends its walk
