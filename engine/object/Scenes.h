// Which scene runs, and the change to another.
#pragma once

#include <deque>
#include <future>
#include <string>

#include "engine/object/Event.h"

namespace Scenes {
const std::string& Current();

// The scene changes at the end of this frame. Objects kept across scenes stay.
void Load(const std::string& name);

// Goes through these scenes, one after the other. Whatever scene is asked for on the way, the next of these
// comes.
void KeepTo(std::deque<std::string> way);

// Reads the scene's files beside the running game. It changes when all is read and `Enter` was called.
void Prepare(const std::string& name);
float Progress();  // 0 to 1
void Enter();

extern Event<const std::string&> LOADED;    // everything is created and enabled
extern Event<const std::string&> UNLOADED;  // the objects of the last scene are gone

// Called, on another thread, with every text of a scene that is prepared: sheets and sounds read ahead.
using ReadAhead = void (*)(const std::string& text);
void AddReadAhead(ReadAhead readAhead);
std::future<void> ReadTemplateAhead(const std::string& name);  // ready when it can be spawned without a wait

// The loop's.
// Only a game in real time goes on while files are read; else the frame of arrival would be left to chance.
void ReadBesideTheGame();
bool ChangeIfAsked();  // true when another scene runs now
void End();            // nothing is read any more, and all objects are gone
}  // namespace Scenes
