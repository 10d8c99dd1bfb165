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
Routine WalkPlayers(std::vector<Ref<SceneObject>> goalOfSeat, Gait gait = {});  // all at the same time
// So that each is seen: out of each other, where one makes up for the other who can't, and out from behind a
// boss.
Routine SpreadPlayers();
Routine StepBack();  // the players at the street's front, so that they look over a lowered dialog box

void PlaceFighter(NormalPlayerController& fighter, Vector2 place);  // at once, on the floor
void StopScriptedInput(NormalPlayerController& fighter);            // ends its walk
