/*
 * Registers sound with the scenes and passes the frame on to card and sources.
 */
#include "engine/sound/Sound.h"

#include "engine/log/Log.h"
#include "engine/object/Scenes.h"
#include "engine/sound/SoundSource.h"

void RegisterSound() {
    RegisterTypes<SoundSource>();
    Scenes::AddReadAhead(SoundClip::ReadAhead);
    static Object& listener = *new Object;
    Scenes::UNLOADED.Add(listener, [](const std::string&) { Voices::StopLetGo(); });
}

void Sound::Open() {
    if (!Voices::Open()) Log::Warning("There is no sound card: the game is silent");
}

void Sound::Close() { Voices::Close(); }
void Sound::Update() {
    // Goes first, so that a card found now is there when the sources restart lost voices.
    Voices::Update();
    SoundSource::UpdateAll();
}
