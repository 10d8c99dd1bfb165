/*
 * Describes the sound bank and the sources, and defines playing, stopping and fading with empty
 * bodies. GetAudioBank and Source return null.
 */
#include "core/FighterSounds.h"

#include "core/PlayerController.h"
#include "engine/object/Read.h"
#include "engine/sound/SoundSource.h"

DESCRIBE_RECORD(FighterSounds, enum_bankId, list_sources)

void FighterSounds::PlayAudio(const AttackAudioSetup&, int, bool) {}
void FighterSounds::PlayAudio(PLAYERS_SFX, int, bool) {}
void FighterSounds::PlayAudio(const std::shared_ptr<SoundClip>&, int, bool) {}
void FighterSounds::StopAudio(int) {}
void FighterSounds::ClearAllSFX() {}
void FighterSounds::ChangeAudioVolume(int, float, float, float) {}
void FighterSounds::EnableAllSFX(bool) {}
AudioBank* FighterSounds::GetAudioBank() { return nullptr; }
void FighterSounds::InitializeVolumes() {}
SoundSource* FighterSounds::Source(int) { return nullptr; }
void FighterSounds::SetVolume(int, float) {}
// The co_return makes this a coroutine; with an empty body it would be a plain function that
// returns no Routine.
Routine FighterSounds::Fade(int, float, float, float) { co_return; }
