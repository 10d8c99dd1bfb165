// What the single values of another machine's messages may be. Content and the stage give the measures, with
// some room for what comes late.
#pragma once

#include "engine/service/NetView.h"

namespace Bounds {
struct Message {
    const NetView* view;  // the thing that it is about; none for a new one or the room
    const Values& values;
};
using Bound = bool (*)(const Value& value, const Message& message);

bool Any(const Value& value, const Message& message);
bool Never(const Value& value, const Message& message);  // only false

// Places and movements.
bool Place(const Value& value, const Message& message);  // of others' things about where the camera is
// The picture may pan through a script, and whoever enters may be far ahead after a silence of the line.
bool Entrance(const Value& value, const Message& message);
bool Height(const Value& value, const Message& message);
bool Speed(const Value& value, const Message& message);
bool Push(const Value& value, const Message& message);  // a speed in both directions
bool Seconds(const Value& value, const Message& message);

// Fighters.
bool Life(const Value& value, const Message& message);  // of who is hit, before the blow
// Who strikes. The attack itself, which is another value, is bounded too, and what all of them take together.
bool Blow(const Value& value, const Message& message);
bool Forced(const Value& value, const Message& message);
bool Super(const Value& value, const Message& message);
bool Stun(const Value& value, const Message& message);    // of who is hit, before the blow
bool Prey(const Value& value, const Message& message);    // whom a fighter takes hold of
bool Stance(const Value& value, const Message& message);  // a fighter's record

// Bosses.
bool Count(const Value& value, const Message& message);  // of blows, shots or barrels that he means to do

// Things.
bool OwnThing(const Value& value, const Message& message);  // the sender's
bool Taker(const Value& value, const Message& message);     // a fighter of the sender's, who is there
bool Wear(const Value& value, const Message& message);      // of a weapon: what it still endures

// The room.
bool Sender(const Value& value, const Message& message);
bool Seat(const Value& value, const Message& message);
bool NextLevel(const Value& value, const Message& message);  // of who has taken a ticket

bool IsAboutPicture(Vector2 place, float widths);
}  // namespace Bounds
