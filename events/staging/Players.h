// Taking the game out of the players' hands for a script, and giving it back. One script may hold them and a
// later one release them.
#pragma once

#include "engine/object/Component.h"
#include "stage/session/GameSession.h"

// Locks fighters and menus, stops the clock, makes the players immune; in a pause, when that is over. Ends
// when all stand on their feet.
Routine HoldPlayers();
void ReleasePlayers();  // the reverse; they are kept in the picture and on the floor again

void SetEventFlag(bool inEvent);                                 // the touch controls go and come with it
void SetInEvent(NormalPlayerController& fighter, bool inEvent);  // every machine moves its own copy meanwhile
Routine PoseFighter(NormalPlayerController& fighter, std::string clip, float seconds);  // once it stands
void LockPlayersInScreen(bool lock);
void PlacePlayers(const std::vector<Ref<SceneObject>>& placeOfSeat);  // also outside the picture
const SceneObject* PlaceOfSeat(const std::vector<Ref<SceneObject>>& places,
                               const NormalPlayerController& fighter);
